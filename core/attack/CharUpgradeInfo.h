// What a fighter's four bought moves have at each of their levels: content/data/upgrades.json.
#pragma once

#include <array>

struct CharUpgradeInfo {
    enum Upgrade { BlitzPunch, BlitzKick, ComboPunch, ComboKick };
    enum Property { Elemental, MultiHit, Damage, Projectile };

    struct UpgradeInfo {
        std::array<std::array<int, 4>, 4> levels{};
        // 0: the move doesn't have it; 1: it has; 2 and 3: improved.
        int Get(int aLevel, int aProperty) const {
            return size_t(aLevel) < levels.size() ? levels[size_t(aLevel)][size_t(aProperty)] : 0;
        }
    };
    std::array<UpgradeInfo, 4> m_info;

    static CharUpgradeInfo Of(int characterID);  // nothing at all for who isn't in the table
    int Get(int aUpgrade, int aLevel, int aProperty) const {
        return m_info[size_t(aUpgrade)].Get(aLevel, aProperty);
    }
};
