// Brings one of Tigro's ghosts out, blinking, and takes it away again. The ghost is a whole second Tigro, who
// waits hidden in the scene.
#pragma once

#include "bosses/espirro/EspirroController.h"
#include "engine/sprite/Sprite.h"

class EspirroGhostController : public Component {
public:
    // Content.
    std::vector<Ref<Sprite>> list_sprites;  // that blink
    Ref<EspirroController> espirro_myController, espirro_myMaster, espirro_otherGhost;
    float f_blinkInterval = 0;
    float f_bornBlinkTime = 0, f_forceDeathTimer = 0;  // so long it blinks when it comes, and when it goes
    Color sprColor;

    void StartAction(Vector3 position);
    void StartDeath();  // it fights on while it blinks
    void KillGhost();   // at once

    bool GetGhostInAction() const { return b_inAction; }
    bool GetGhostInDeath() const { return b_inDeath; }
    EspirroController* GetMyController() const { return espirro_myController.Get(); }
    EspirroController* GetMasterController() const { return espirro_myMaster.Get(); }
    EspirroController* GetOtherGhostController() const { return espirro_otherGhost.Get(); }

    void Frame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    SceneObject* Figure() const {
        return espirro_myController ? espirro_myController->go_myContent.Get() : nullptr;
    }
    void Blink();
    void Show(bool show);

    bool b_inAction = false, b_inDeath = false, b_show = true;
    float f_currentBornTime = 0, f_currentBlinkTime = 0, f_currentDeathTimer = 0;
};
