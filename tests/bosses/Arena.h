// A boss in his arena, from the moment his battle begins. Nobody runs out of lives there.
//
//   Arena arena("SrWilmaro");
//   arena.PlacePlayer({-50, 0});
//   arena.WaitUntil([&] { return arena.boss->b_attackInAction; });
#pragma once

#include <set>

#include "stage/session/GameState.h"
#include "tests/bosses/BossCase.h"

// What can be seen of a boss over his fight.
struct BossWatch {
    explicit BossWatch(StageBoss& boss);
    void Look();  // once a frame

    Ref<StageBoss> boss;
    std::set<std::string> moments;
    std::set<BossPhase> phases;
    int deathsBegun = 0, deathsEnded = 0;

private:
    Object listener_;
};

// All that he has to say and do; of a list from which chance draws, one will do.
std::vector<std::vector<std::string>> SoundsOf(const std::string& boss);
bool BeginsNow(const std::vector<std::string>& sounds);
bool IsShown(const std::string& clip);
// What shows him and all that belongs to him.
std::vector<const SpriteAnimator*> PicturesOf(const StageBoss& boss);

class Arena {
public:
    struct Setup {
        int seats = 1;
        Game_Difficulty difficulty = Game_Difficulty::NORMAL;
        uint64_t seed = 1;
    };
    explicit Arena(const std::string& name) : Arena(name, Setup{}) {}
    Arena(const std::string& name, const Setup& setup);
    ~Arena();

    void LetPlay(const BossCase& row);  // every seat by his own kind of player
    void Step(int frames = 1);
    void Wait(float time) { Step(int(std::lround(time * 60))); }
    bool WaitUntil(const std::function<bool()>& condition, float longest = 10);  // false when it didn't come

    NormalPlayerController& Player(int seat = 0) const;
    void PlacePlayer(Vector2 fromBoss, int seat = 0);
    void Fell(int seat = 0);  // that player lies for a while
    bool Hit(float damage, const AttackConfigurations& blow = {},
             int seat = 0);                          // from wherever that one stands
    float LossFrom(float damage);                    // the life that such a blow costs him
    bool Hums(const std::string& sound = {}) const;  // that one, or any of his, goes on and on
    template<class Boss>
    Boss& As() const {
        return dynamic_cast<Boss&>(*boss);
    }

    Ref<StageBoss> boss;
    std::unique_ptr<BossWatch> watch;
    std::vector<std::unique_ptr<BossPlayer>> players;
    float seconds = 0;  // since the battle began
    int livesLost = 0;

private:
    int seats_;
    Object listener_;
};
