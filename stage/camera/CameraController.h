// Scrolls the stage: towards the stage's camera target or, where there is none, along with the fighters.
// Its object stands at the left edge of the picture; the camera itself is below it.
#pragma once

#include "engine/object/Component.h"

class CameraTargetController;
class NormalPlayerController;
class StageReferences;

class CameraController : public Component {
public:
    static constexpr int ORDER =
        900;  // when the fighters have moved, before what hangs at the picture's edges
    static constexpr float MOST_ACCELERATION = 450;  // towards the target: units a second, each second

    static CameraController* Main();  // the one beside StageReferences::Main()

    // Content. The limits are those of the picture's edges; the right one counts when no target leads.
    Ref<CameraTargetController> m_cameraTarget;  // none: the stage's
    Ref<StageReferences> m_stageReferences;      // none: those of the same object
    float f_limitLeft = 0, f_limitRight = 0;
    bool b_lockedByStep = false;  // never scrolls back
    float f_minMargemToStartMove = 50;

    bool b_ignoreAnyProcessing = false;  // a script moves the camera

    void SetInWave(float limitLeft, float limitRight);
    void DisableWave();
    float GetWaveLimitLeft() const { return f_waveLimitLeft; }
    float GetWaveLimitRight() const { return f_waveLimitRight; }
    float KeepInLimits(float x) const;  // of the stage, whatever wave is on
    float ViewWidth() const;
    void EnableGameBoyEffect(bool enable);

    // Does the fighter touch the left (x) or the right (y) edge of the picture? 1 for yes.
    Vector2 CheckLocked(const NormalPlayerController* player) const;
    float CalcDisplacement(const NormalPlayerController* player) const;  // along the street, in this frame

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    enum class Side { Left, Right };
    using Fighters = std::vector<NormalPlayerController*>;

    void GlideToTarget();

    void FollowFighters();
    void FindFighters();
    bool MayLead(const NormalPlayerController& fighter, Side towards) const;
    NormalPlayerController* Farthest(const Fighters& fighters, Side towards) const;
    NormalPlayerController* ChooseLeader(Side& towards) const;
    bool StillLeads(const NormalPlayerController& fighter, Side towards) const;
    float CommonStep(const NormalPlayerController& leader) const;
    float Clamped(float x) const;

    float cameraSize = 0;  // the width of the picture
    float speed_ = 0;      // towards the target, units a second
    float goalX_ = 0;      // in the last frame
    Fighters players_, leftPlayers, rightPlayers;
    Ref<NormalPlayerController> player_lastPlayer;  // whom it follows
    bool b_waveInAction = false;
    float f_waveLimitLeft = 0, f_waveLimitRight = 0;
    float limitLeft_ = 0, limitRight_ = 0;  // of this frame
};
