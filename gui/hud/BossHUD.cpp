/*
 * Shows a boss's name, face and life, and fades them when they would hide a fighter. Init ties the
 * display to playerController and can be called again for another boss; Frame then refreshes the
 * bar, the face and the fading. Hits arrive between frames by RECEIVE_HIT, and listenedTo_
 * remembers whose event that is.
 */
#include "gui/hud/BossHUD.h"

#include "engine/object/Read.h"
#include "gui/hud/HUDBar.h"
#include "gui/hud/SeeThrough.h"
#include "localization/LocalizationTool.h"
#include "stage/StageController.h"

DESCRIBE(BossHUD, Component,
         FIELDS(playerController, bossType, localizedName_EN, localizedName_BR, characterName, barFrame,
                hpBar, faceSprite, hpBarColors, faceSets),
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
    for (const Ref<Sprite>& part : {barFrame, faceSprite})  // pale since the last boss fell
        if (part) part->color.a = 1;
    // Let go of the former boss first, or his hits would still change the face, and a second Init
    // for the same boss would listen twice.
    if (listenedTo_) listenedTo_->RECEIVE_HIT.Remove<&BossHUD::OnEnemyHit>(*this);
    listenedTo_ = playerController;
    if (listenedTo_) listenedTo_->RECEIVE_HIT.Add<&BossHUD::OnEnemyHit>(*this);
}

void BossHUD::OnEnemyHit(PlayerController&, PlayerController*) {
    if (!StageController::IsWorldStill() && Host().IsActive()) face_.ShowHit();
}

static bool StandsBehind(const PlayerController& fighter, const Sprite& part) {
    constexpr float HALF_A_BODY = 15, HEIGHT = 60;
    const Vector2 feet = SeeThrough::OnScreen(fighter.GetTransformPosition(), part);
    // Feet at (100, 20) give a body from 85 to 115 across and from 20 to 80 up.
    const Rect body{feet.x - HALF_A_BODY, feet.y, feet.x + HALF_A_BODY, feet.y + HEIGHT};
    return body.Overlaps(part.Bounds());
}

static bool HidesSomebody(const Sprite& part) {
    const StageController& stage = *StageController::Instance;
    for (const auto* fighters : {&stage.players, &stage.enemies, &stage.bosses})
        for (const Ref<PlayerController>& fighter : *fighters)
            if (fighter && StandsBehind(*fighter, part)) return true;
    return false;
}

// Whoever fights on the nearest lanes, behind the bar, stays in sight. When its boss falls, it goes.
void BossHUD::LetThrough(Sprite& part) const {
    constexpr float FOR_GOOD = 1;
    // Checked before anything else, so a body behind the bar can't keep a fallen boss's display at
    // half sight.
    if (HasFallen()) return SeeThrough::Fade(part.color, 0, FOR_GOOD);
    SeeThrough::Fade(part.color, HidesSomebody(part) ? SeeThrough::PALE : 1);
}

void BossHUD::Frame() {
    if (!playerController) return;
    FillBar(hpBar, ShareOfLife(playerController->f_currentLife, playerController->f_maxLife));
    hpBar->color = hpBarColors[size_t(playerController->enum_lifeLevel)];
    face_.Follow(*playerController);
    LetThrough(*faceSprite);
    LetThrough(*barFrame);
    // The bar and the name copy the frame's alpha to fade as one. This must follow the choice from
    // hpBarColors, which overwrites the alpha too.
    hpBar->color.a = barFrame->color.a;
    characterName->color.a = barFrame->color.a;
}
