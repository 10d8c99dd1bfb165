#include "bosses/espirro/EspirroBoxes.h"

#include "bosses/espirro/EspirroCompanion.h"
#include "bosses/espirro/EspirroController.h"
#include "core/fighter/NormalPlayerController.h"
#include "items/ItemContainer.h"

DESCRIBE(EspirroColliderInfo, StageBossColliderInfo, FIELDS(b_gasporinho), METHODS())
DESCRIBE(GasporinhoColliderInfo, StageBossColliderInfo, FIELDS(), METHODS())
DESCRIBE(TigradaInfinityBlitz_ColliderInfo, StageBossColliderInfo, FIELDS(), METHODS())

bool EspirroColliderInfo::Takes(std::string_view boxName) const {
    return b_gasporinho ? boxName == "C_BODY_GASPORINHO" : StageBossColliderInfo::Takes(boxName);
}

void EspirroCompanionColliderInfo::ContactBegan(TriggerBox&, TriggerBox& other) {
    auto* companion = dynamic_cast<EspirroCompanion*>(playerController_player.Get());
    if (!companion || !companion->Hurts()) return;
    if (auto* item = other.Get<ItemColliderInfo>()) return StrikeContainer(*companion, *item);
    auto* its = other.Get<PlayerColliderInfo>();
    auto* player = its ? dynamic_cast<NormalPlayerController*>(its->playerController_player.Get()) : nullptr;
    if (player && player->GetPlayerIsOwner()) StrikePlayer(*companion, companion->Attacker(), *player, *its);
}
