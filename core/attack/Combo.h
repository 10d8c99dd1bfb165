// The chains that may follow an opening punch or kick.
#pragma once

#include "core/attack/AttackInfo.h"
#include "engine/object/Component.h"

struct Combo {
    std::string comboName = "Combo";
    int comboId = 0;
    bool enable = true;
    std::vector<std::shared_ptr<AttackInfo>>
        attackList;  // from the second hit on: the opener is the fighter's own
};
DESCRIBED_RECORD(Combo)

// One kind of chain, which grows with its level.
class ComboList : public Component {
public:
    std::string str_comboName;
    bool b_finisherPunch = true;
    bool b_comboUnlocked = true;
    int i_currentComboLevel = 0;
    std::vector<Combo> comboList{Combo{}};  // by level

    const Combo* GetCurrentValidCombo() const;  // the last one beyond the list
    void UnlockCombo() { b_comboUnlocked = true; }
    void ComboLevelUp() { ++i_currentComboLevel; }
    void ComboForceLevel(int level) { i_currentComboLevel = level; }

    DESCRIBED
};
