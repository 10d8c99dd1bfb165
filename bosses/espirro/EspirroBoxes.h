// The boxes of Tigro, of Pip and of the tigers.
#pragma once

#include "bosses/framework/StageBossColliderInfo.h"

class EspirroColliderInfo : public StageBossColliderInfo {
public:
    bool b_gasporinho = false;  // it is the body of Pip on his back

    bool Takes(std::string_view boxName) const override;
    DESCRIBED
};

class EspirroCompanionColliderInfo : public StageBossColliderInfo {
public:
    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
};

class GasporinhoColliderInfo : public EspirroCompanionColliderInfo {
    DESCRIBED
};

class TigradaInfinityBlitz_ColliderInfo : public EspirroCompanionColliderInfo {
    DESCRIBED
};
