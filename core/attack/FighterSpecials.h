// The super special: asked of the room's master, granted to one fighter at a time, done on every machine.
#pragma once

#include <vector>

#include "core/attack/AttackInfo.h"

class NormalPlayerController;
class SpecialContent;

class FighterSpecials {
public:
    int i_tutorialSpecialLevel = 1;

    explicit FighterSpecials(NormalPlayerController& fighter) : fighter(fighter) {}

    bool HasEnoughForOne();                    // in its gauge
    void SpecialScreen();                      // wants one
    void RequestSpecial(bool level1, int id);  // at the master
    void ForceSpecial(bool level1, int id);    // everywhere
    void SpecialStart();                       // ready: the screen's turn
    void SpecialEnd();                         // the screen is done
    void FinishFakeSpecial();
    void AddSpecial(float amount);

    SpecialContent* GetSpecialContent();
    int GetSpecial1ID();  // drawn anew at each call; -1 for none
    int GetSpecial2ID();
    void CacheAnimations();  // reads ahead what its specials show

private:
    using Attack = std::shared_ptr<AttackInfo>;

    int Draw(const std::vector<int>& own);
    bool ReadsFewAhead();
    Attack SpecialOf(bool level1, int id);
    void PlayClip(const std::string& name, bool locked);

    NormalPlayerController& fighter;
};
