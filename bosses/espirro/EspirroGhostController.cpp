#include "bosses/espirro/EspirroGhostController.h"

#include "stage/StageController.h"

DESCRIBE(EspirroGhostController, Component,
         FIELDS(list_sprites, espirro_myController, espirro_myMaster, espirro_otherGhost, f_blinkInterval,
                f_bornBlinkTime, f_forceDeathTimer, sprColor),
         METHODS())

void EspirroGhostController::CheckContent(Reading& reading) const {
    if (f_blinkInterval <= 0 || f_bornBlinkTime <= 0 || f_forceDeathTimer <= 0)
        reading.Mistake("its times must be above 0");
}

void EspirroGhostController::StartAction(Vector3 position) {
    if (!Figure()) return;
    espirro_myController->ResetCloneGhost();
    espirro_myController->Host().SetParent(nullptr);
    Figure()->SetActive(true);
    espirro_myController->ComeOutAt(position);
    if (espirro_myMaster) espirro_myController->ForceOrientation(espirro_myMaster->b_right);
    b_inAction = true;
    b_inDeath = false;
    f_currentBornTime = f_bornBlinkTime;
    f_currentBlinkTime = f_blinkInterval;
    Show(true);
}

void EspirroGhostController::StartDeath() {
    b_inAction = false;
    b_inDeath = true;
    f_currentBornTime = 0;
    f_currentBlinkTime = f_blinkInterval;
    f_currentDeathTimer = f_forceDeathTimer;
}

void EspirroGhostController::KillGhost() {
    if (!Figure() || !espirro_myMaster) return;
    b_inAction = b_inDeath = false;
    f_currentBornTime = f_currentDeathTimer = 0;
    espirro_myController->Host().SetParent(espirro_myMaster->Host().Parent());
    espirro_myController->Host().SetLocalPosition({});
    Figure()->SetActive(false);
    espirro_myController->ResetCloneGhost();
    espirro_myMaster->KillCloneMaster(this);
}

void EspirroGhostController::Frame() {
    if (StageController::IsWorldStill() || (f_currentBornTime <= 0 && !b_inDeath)) return Show(true);
    Blink();
    f_currentBornTime -= Clock::Delta();
    if (!b_inDeath) return;
    f_currentDeathTimer -= Clock::Delta();
    if (f_currentDeathTimer <= 0) KillGhost();
}

void EspirroGhostController::Blink() {
    f_currentBlinkTime -= Clock::Delta();
    if (f_currentBlinkTime > 0) return;
    f_currentBlinkTime = f_blinkInterval;
    Show(!b_show);
}

void EspirroGhostController::Show(bool show) {
    b_show = show;
    for (const Ref<Sprite>& sprite : list_sprites)
        if (sprite) sprite->color = sprColor.WithAlpha(show ? 1 : 0);
}
