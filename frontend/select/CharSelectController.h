// Keeps who has chosen whom, and begins the run with them.
#pragma once

#include "core/fighter/PlayableCharacter.h"
#include "platform/PlatformTypes.h"
#include "stage/session/GameSession.h"

class CharSelectController : public Component {
public:
    // Where one plays again and again, matches and survival, a choice begins at the fighters of the last one.
    static bool BeginsAtLastFighters() {
        return !GameState::isOnline && GameState::currentPlayMode != Game_Mode::CAMPAIGN;
    }
    static inline std::array<int, GameState::kMaxPlayerSlots> lastFighters{1, 1};

    int AvailableSlots() const;  // for the devices of this machine

    void AssignSelectedCharacter(int aPlayerIdx, PlayableCharacter& aChar);
    void AssignSelectedInput(int aPlayerIdx, const PlatformInput& aInput);
    void AssignOnlineInfo(int aPlayerIdx, const std::string& aNickName, const std::string& aUid);
    void ForgetChoice(int aPlayerIdx) { choices_[size_t(aPlayerIdx)] = {}; }
    void InitGameplay();

    DESCRIBED

private:
    GameSession::Seats TakeSeats() const;

    struct Choice {
        Ref<PlayableCharacter> character;
        PlatformInput input;
        std::string nickName, uid;
    };
    std::array<Choice, GameState::kMaxPlayerSlots> choices_;
};
