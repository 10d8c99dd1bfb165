// The words in which the game and its platform speak. Rooms, saves and menus keep their numbers.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Describe.h"

// A declaration is enough for the shared_ptr below, and spares this header the include of the
// device's own.
class IPlatformInput;

using PlatformInput = std::shared_ptr<IPlatformInput>;

enum class GameLeaderboard { BestOfTrovalisMode };
NAMED_VALUES(GameLeaderboard, BestOfTrovalisMode)
enum class GameAnalyticsStats { MaxCombo, EnemyHit, FoodGrabbed };
enum class RichPresence { InMenus, InStage };

// The numbers are written out because 1 is left out. Counted automatically, SteamPlay would become
// 1 and MicrosoftStore 6 instead of 7, and stored values would change their meaning.
enum class OnlineService {
    None = 0,
    SteamPlay = 2,
    PSN = 3,
    XboxLive = 4,
    GameCenter = 5,
    AndroidGameServices = 6,
    MicrosoftStore = 7
};
enum class OnlineServiceUserStatus { NotSigned, SignedInOnlineMode, SignedInOfflineMode };
// Numbered by place, from Authorized as 0 to ConnectionError as 5, so a new result belongs at the
// end. The list of names below has to grow with it.
enum class OnlineMultiplayerResult {
    Authorized,
    NotSignedIn,
    ParentalRestriction,
    PaidServiceRequired,
    GenericNotAuthorized,
    ConnectionError
};
NAMED_VALUES(OnlineMultiplayerResult, Authorized, NotSignedIn, ParentalRestriction, PaidServiceRequired,
             GenericNotAuthorized, ConnectionError)
enum class UserMode { SingleUser, MultiUser };

struct LeaderboardEntry {
    int Position = 0;  // none: not among the best
    uint32_t UserID = 0;
    std::string UserName;
    int Score = 0;
    bool IsNew = false;  // just played

    // Position 3, ID 7, name Fox and score 1200 give "#3 Fox (ID 7) = 1200". IsNew isn't shown.
    std::string ToString() const {
        return "#" + std::to_string(Position) + " " + UserName + " (ID " + std::to_string(UserID) +
               ") = " + std::to_string(Score);
    }
};

// A line that a player types on the screen.
class IPlatformVirtualKeyboard {
public:
    virtual ~IPlatformVirtualKeyboard() = default;
    virtual bool IsOpen() const = 0;
    // A reference, in MobileVirtualKeyboard to its own member: copy the text to keep it.
    virtual const std::string& EnteredText() const = 0;
    virtual bool Launch(const std::string& aStartTxt, int aMaxLen) = 0;
    virtual void Dismiss() = 0;
};

using OnSigninAnswer = std::function<void(const PlatformInput& aInput, int aResult)>;  // 1: signed in
using OnOnlineAuthorization = std::function<void(const std::vector<PlatformInput>& aPlayerList,
                                                 const std::vector<OnlineMultiplayerResult>& aResults)>;
using OnDownloadedLeaderboardEntries =
    std::function<void(const std::vector<LeaderboardEntry>& aEntries, OnlineMultiplayerResult aResult)>;
