// Who has won the campaign, and what they get for it.
#pragma once

#include <array>
#include <vector>

#include "engine/object/Describe.h"
#include "platform/GameAchievement.h"

class GameSession;
class PlayerSlot;
class SaveData;

class Winners {
public:
    // By their ids in the roster: Rook, Tansy, Mungo, Quill; Vesper; Bruno, Kiko, Ottilie, Dante; Marola,
    // Zeph.
    enum PLAYERS {
        NONE,
        Talmiro,
        Okko,
        Velmo,
        Gaspor,
        Lorvat66,
        Talmira,
        Tulka,
        Velmi,
        Gaspora,
        Keskar,
        Orvino
    };
    using Group = std::vector<PLAYERS>;
    static inline const Group FIRST_CREW{Talmiro, Okko, Velmo, Gaspor},
        SECOND_CREW{Talmira, Tulka, Velmi, Gaspora}, VISITORS{Keskar, Orvino};

    struct Winner {
        PLAYERS character;
        PlayerSlot* seat;
    };

    explicit Winners(GameSession* session = nullptr);  // whoever is still in its game

    const std::vector<Winner>& All() const { return winners_; }
    bool CheckPlayer(PLAYERS character) const { return HasOneOf({character}); }
    bool HasOneOf(const Group& group) const;

    // How many others must finish the campaign until this one is unlocked.
    static int StillNeededFor(int newcomer, const SaveData& save);

    // Only into the saves of this machine. True when something new was unlocked.
    bool UnlockCharacters() const;
    bool UnlockModeTrovalis() const;
    bool UnlockElite() const;
    void UnlockAchievements() const;  // after the characters, which marks who has finished

private:
    std::vector<GameAchievement> AchievementsOf(const Winner& winner) const;

    std::vector<Winner> winners_;
};

// All of it at once, and saved; for each session only the first time. The ending tells what was unlocked.
void RewardWinners();

NAMED_VALUES(Winners::PLAYERS, NONE, Talmiro, Okko, Velmo, Gaspor, Lorvat66, Talmira, Tulka, Velmi, Gaspora,
             Keskar, Orvino)
