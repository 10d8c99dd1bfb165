#include "core/attack/Combo.h"

#include "engine/object/Read.h"

DESCRIBE_RECORD(Combo, comboName, comboId, enable, attackList)
DESCRIBE(ComboList, Component,
         FIELDS(str_comboName, b_finisherPunch, b_comboUnlocked, i_currentComboLevel, comboList), METHODS())

const Combo* ComboList::GetCurrentValidCombo() const {
    if (comboList.empty()) return nullptr;
    return &comboList[std::min(size_t(std::max(i_currentComboLevel, 0)), comboList.size() - 1)];
}
