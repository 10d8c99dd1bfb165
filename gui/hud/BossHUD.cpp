#include "gui/hud/BossHUD.h"

#include "engine/object/Read.h"
#include "gui/hud/HUDBar.h"
#include "localization/LocalizationTool.h"
#include "stage/StageController.h"

DESCRIBE(BossHUD, Component,
         FIELDS(playerController, bossType, localizedName_EN, localizedName_BR, characterName, hpBar,
                faceSprite, hpBarColors, faceSets),
         METHODS())

void BossHUD::Started() {
    if (playerController) Init();
}

void BossHUD::Init() {
    characterName->text = LocalizationTool::GetName(localizedName_EN, localizedName_BR);
    const std::string& faces = faceSets[size_t(bossType)];
    const auto own = playerController ? playerController->collectionData_playerSprites : nullptr;
    if (faceSprite && own && own->FindFrame(faces)) faceSprite->collection = own;  // a boss brings his faces
    face_.Choose(faceSprite.Get(), faces);
    if (listenedTo_) listenedTo_->RECEIVE_HIT.Remove<&BossHUD::OnEnemyHit>(*this);
    listenedTo_ = playerController;
    if (listenedTo_) listenedTo_->RECEIVE_HIT.Add<&BossHUD::OnEnemyHit>(*this);
}

void BossHUD::OnEnemyHit(PlayerController&, PlayerController*) {
    if (!StageController::IsWorldStill() && Host().IsActive()) face_.ShowHit();
}

void BossHUD::Frame() {
    if (!playerController) return;
    FillBar(hpBar, ShareOfLife(playerController->f_currentLife, playerController->f_maxLife));
    hpBar->color = hpBarColors[size_t(playerController->enum_lifeLevel)];
    face_.Follow(*playerController);
}
