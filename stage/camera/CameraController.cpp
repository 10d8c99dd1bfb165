/*
 * Moves the camera along the street after the frame, in one of two ways. With a camera target it
 * glides to the place which that target gives. Without one it gathers the fighters, chooses a
 * leader who pulls towards an edge, and goes as far as the slowest who moves the same way.
 * SetInWave and DisableWave change the limits for both: they hand them to the target and keep a
 * copy that the second way reads. While the world stands still the camera does too.
 */
#include "stage/camera/CameraController.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/render/QuadList.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"

DESCRIBE(CameraController, Component,
         FIELDS(m_cameraTarget, m_stageReferences, f_limitLeft, f_limitRight, b_lockedByStep,
                f_minMargemToStartMove),
         METHODS())

CameraController* CameraController::Main() {
    // The camera is found through the references, so the two must sit on the same object.
    const StageReferences* view = StageReferences::Main();
    return view ? view->Get<CameraController>() : nullptr;
}

void CameraController::Created() {
    if (!m_stageReferences) m_stageReferences = Get<StageReferences>();
    if (!m_cameraTarget) m_cameraTarget = World::FindFirst<CameraTargetController>(true);
    // Needs the references found above, and the target in turn is initialized with this width, so
    // the order must stay.
    cameraSize = ViewWidth();
    if (m_cameraTarget) m_cameraTarget->Initialize(cameraSize, m_stageReferences.Get(), Position());
}

float CameraController::ViewWidth() const {
    if (!m_stageReferences || !m_stageReferences->HasAnchors()) return 0;
    return std::abs(m_stageReferences->anchor_lowerLeft->Position().x -
                    m_stageReferences->anchor_upperRight->Position().x);
}

void CameraController::SetInWave(float limitLeft, float limitRight) {
    b_waveInAction = true;
    f_waveLimitLeft = limitLeft;
    f_waveLimitRight = limitRight;
    if (m_cameraTarget)
        m_cameraTarget->SetLimits(limitLeft, limitRight, /*p_inWave=*/true, /*p_forceSmooth=*/false);
}

void CameraController::DisableWave() {
    b_waveInAction = false;
    // The zeros aren't used as limits: with b_waveInAction false, FollowFighters takes the stage's
    // own.
    f_waveLimitLeft = f_waveLimitRight = 0;
    if (m_cameraTarget)
        m_cameraTarget->SetLimits(f_limitLeft, f_limitRight, /*p_inWave=*/false, /*p_forceSmooth=*/false);
}

// x is the left edge of the picture, so the right limit is drawn in by its width: with limits 0
// and 1000 and a width of 320, x stays between 0 and 680. If the stage is narrower than the
// picture, the left limit wins.
float CameraController::KeepInLimits(float x) const {
    return std::max(std::min(x, f_limitRight - cameraSize), f_limitLeft);
}

void CameraController::EnableGameBoyEffect(bool enable) {
    if (m_stageReferences && m_stageReferences->go_gbEffect)
        m_stageReferences->go_gbEffect->SetActive(enable);
}

void CameraController::AfterFrame() {
    // Whoever takes over the camera ends its glide. A pause keeps the speed, so that the glide
    // goes on where it stopped.
    if (b_ignoreAnyProcessing) speed_ = 0;
    if (StageController::IsWorldStill() || b_ignoreAnyProcessing || !m_stageReferences ||
        !m_stageReferences->HasAnchors())
        return;
    if (m_cameraTarget)
        GlideToTarget();
    else
        FollowFighters();
}

// The way that is left gives the speed. But where the target leaps, because somebody falls or joins, the
// camera gathers speed and brakes like a thing with weight.
void CameraController::GlideToTarget() {
    Vector3 goal = m_cameraTarget->GetCameraPosition();
    const bool goalRests = goalX_ == goal.x;
    goalX_ = goal.x;
    // Only a resting goal is rounded; a moving one would advance in jerks of a whole pixel.
    if (goalRests) goal.x = ToWholePixel(goal.x);  // where nothing is rounded
    Vector3 way = goal - Position();
    float time = Clock::Delta(), rate = m_cameraTarget->MovementSpeed();
    // Never more than the whole way: with a rate of 5, a frame of 0.1 seconds covers half of it,
    // and one of 0.3 seconds covers all without overshooting.
    Vector3 step = way * std::min(rate * time, 1.f);
    if (m_cameraTarget->IgnoreProcessing) {  // a script moves the target, and has timed that move
        // Remembered so that the glide takes over at this speed when the script lets go. A frame
        // of no length mustn't be divided by.
        speed_ = time > 0 ? step.x / time : 0;
        return SetPosition(Position() + step);
    }

    float distance = std::abs(way.x), wanted = distance * rate;
    // Near the goal the speed shrinks with the distance; farther out it is the highest from which
    // steady braking still meets that curve. With an acceleration of 100 and a rate of 2 the two
    // meet at distance 25, both giving 50. At distance 125 the root gives 150, where distance
    // times rate would ask for 250.
    if (wanted * rate > MOST_ACCELERATION)  // it couldn't brake in time
        wanted = std::sqrt(MOST_ACCELERATION * (2 * distance - MOST_ACCELERATION / (rate * rate)));
    // The change is limited when turning as well: a camera that goes the wrong way first brakes to
    // a halt.
    speed_ = MoveTowards(speed_, std::copysign(wanted, way.x), MOST_ACCELERATION * time);
    step.x = speed_ * time;
    // A step that would reach or pass the goal ends exactly on it. A step away from the goal is
    // let through, since it is still braking.
    if (step.x * way.x >= 0 && std::abs(step.x) >= distance) {
        step.x = way.x;
        speed_ = 0;
    }
    SetPosition(Position() + step);
}

// ---- Without a target

static float DistanceMoved(const NormalPlayerController& fighter) {
    return fighter.v2_groundReference.x - fighter.v2_groundPositionInLastFrame.x;
}

static bool MovesTo(const NormalPlayerController& fighter, float direction) {
    // Either sign is enough: a fighter may be shifted without any speed, or have speed before
    // having moved.
    return DistanceMoved(fighter) * direction > 0 || fighter.v2_currentSpeed.x * direction > 0;
}

void CameraController::FollowFighters() {
    // The place reached becomes the left limit, so there is no way back.
    if (b_lockedByStep) f_limitLeft = Position().x;
    cameraSize = ViewWidth();
    limitLeft_ = b_waveInAction ? f_waveLimitLeft : f_limitLeft;
    limitRight_ = (b_waveInAction ? f_waveLimitRight : f_limitRight) - cameraSize;

    Vector3 before = Position();
    // Limits may have changed since the last frame. The camera is then set inside them, and nobody
    // is followed until the next frame.
    if (float inside = Clamped(before.x); inside != before.x)
        return SetPosition({inside, before.y, before.z});

    FindFighters();
    Side towards = Side::Left;
    player_lastPlayer = ChooseLeader(towards);
    if (player_lastPlayer && !StillLeads(*player_lastPlayer, towards)) player_lastPlayer = nullptr;
    if (!player_lastPlayer) return;

    float x = before.x + CommonStep(*player_lastPlayer), inside = Clamped(x);
    // The step is made first and judged after, because CheckLocked compares with anchors that move
    // with the picture. If somebody then stands at an edge, the step is taken back, unless a limit
    // has cut it.
    SetPosition({inside, before.y, before.z});
    bool pushesSomebody = std::any_of(players_.begin(), players_.end(), [this](const auto* fighter) {
        return CheckLocked(fighter) != Vector2{};
    });
    if (inside == x && pushesSomebody) SetPosition(before);
}

// Where the limits leave no room for the whole picture, the left one holds.
float CameraController::Clamped(float x) const { return std::max(std::min(x, limitRight_), limitLeft_); }

void CameraController::FindFighters() {
    players_.clear();
    leftPlayers.clear();
    rightPlayers.clear();
    GameSession* session = GameSession::Instance.Get();
    if (!session) return;
    float centre = m_stageReferences->anchor_middleCenter->Position().x;
    for (const auto& seat : session->m_players) {
        NormalPlayerController* fighter = seat ? seat->m_playerController.Get() : nullptr;
        if (!fighter) continue;
        players_.push_back(fighter);
        // Whoever stands exactly in the middle is in neither list and can't be newly chosen as
        // leader, but still counts in players_.
        if (fighter->v2_groundReference.x > centre) rightPlayers.push_back(fighter);
        if (fighter->v2_groundReference.x < centre) leftPlayers.push_back(fighter);
    }
}

bool CameraController::MayLead(const NormalPlayerController& fighter, Side towards) const {
    float x = fighter.v2_groundReference.x;
    const auto& attack = fighter.attackInfo_currentAttack;
    bool throws = fighter.b_attackInAction && attack && attack->enum_attackType == ATTACK_TYPE::THROW;
    // Up to one picture's width outside the stage's limits still counts. Fighters who are captured
    // or throwing don't lead, so a throw doesn't drag the picture along.
    return x > f_limitLeft - cameraSize && x < f_limitRight + cameraSize &&
           MovesTo(fighter, towards == Side::Right ? 1 : -1) && !fighter.IsIn(PLAYER_STATE::CAPTURED) &&
           !throws;
}

NormalPlayerController* CameraController::Farthest(const Fighters& fighters, Side towards) const {
    float centre = m_stageReferences->anchor_middleCenter->Position().x, most = 0;
    NormalPlayerController* farthest = nullptr;
    for (NormalPlayerController* fighter : fighters) {
        const float distance = std::abs(fighter->v2_groundReference.x - centre);
        if (distance <= most || !MayLead(*fighter, towards)) continue;
        farthest = fighter;
        most = distance;
    }
    return farthest;
}

NormalPlayerController* CameraController::ChooseLeader(Side& towards) const {
    bool lockedLeft = false, lockedRight = false;
    for (const NormalPlayerController* fighter : players_) {
        lockedLeft |= fighter->movement.b_lockedLeft;
        // A fighter locked on both sides counts as left only, so both flags together mean two
        // different fighters.
        lockedRight |= !fighter->movement.b_lockedLeft && fighter->movement.b_lockedRight;
    }
    if (lockedLeft && lockedRight) return nullptr;
    NormalPlayerController* rightmost = Farthest(rightPlayers, Side::Right);
    // With somebody locked on the left the camera may go left only, and it rests if anybody pulls
    // to the right.
    if (lockedLeft) return rightmost ? nullptr : Farthest(leftPlayers, Side::Left);
    // The right goes first when both sides pull. If somebody is locked there and nobody pulls that
    // way, the result is null and the camera rests.
    if (rightmost || lockedRight) {
        towards = Side::Right;
        return rightmost;
    }
    NormalPlayerController* leftmost = Farthest(leftPlayers, Side::Left);
    // With nobody new the last leader is proposed again, and StillLeads decides whether that still
    // holds.
    return leftmost ? leftmost : player_lastPlayer.Get();
}

bool CameraController::StillLeads(const NormalPlayerController& fighter, Side towards) const {
    float centre = m_stageReferences->anchor_middleCenter->Position().x, speed = fighter.v2_currentSpeed.x;
    bool turnedBack = towards == Side::Right ? speed < 0 : speed > 0;
    // The margin leaves a band around the middle in which a fighter moves without moving the
    // camera.
    return !turnedBack && std::abs(fighter.v2_groundReference.x - centre) >= f_minMargemToStartMove &&
           (DistanceMoved(fighter) != 0 || speed != 0);
}

// As far as the slowest of those who go the same way, so that nobody is left behind.
float CameraController::CommonStep(const NormalPlayerController& leader) const {
    float led = CalcDisplacement(&leader), step = led;
    for (const NormalPlayerController* fighter : players_) {
        float other = CalcDisplacement(fighter);
        // If the leader's step is 3 and the others' are 2 and -1, the camera goes 2. Whoever
        // stands still or goes the other way has no say.
        if (other * led > 0 && std::abs(other) < std::abs(step)) step = other;
    }
    return step;
}

float CameraController::CalcDisplacement(const NormalPlayerController* player) const {
    if (!player) return 0;
    float bySpeed = player->v2_currentSpeed.x * DynamicObject::GetFrameTime();
    float moved = DistanceMoved(*player);
    // When only one of the two measures says anything, that one counts.
    if (moved == 0 || bySpeed == 0) return moved == 0 ? bySpeed : moved;
    // Speed and real movement point opposite ways, so the camera doesn't follow either.
    if (moved * bySpeed < 0) return 0;
    return std::abs(moved) < std::abs(bySpeed) ? bySpeed : moved;
}

// The first number is 1 at the left edge of the picture and the second at the right edge; a zero
// vector means free on both sides. The fighter's own anchors widen the reach, and a side without a
// picture anchor counts as free.
Vector2 CameraController::CheckLocked(const NormalPlayerController* player) const {
    if (!player || !m_stageReferences) return {};
    auto reach = [player](const Ref<SceneObject>& anchor) {
        return player->Position().x + (anchor ? anchor->LocalPosition().x : 0);
    };
    const Ref<SceneObject>&left = m_stageReferences->anchor_lowerLeft,
          &right = m_stageReferences->anchor_upperRight;
    return {left && reach(player->info_anchors.go_lowerLeftAnchor) <= left->Position().x ? 1.f : 0.f,
            right && reach(player->info_anchors.go_upperRightAnchor) >= right->Position().x ? 1.f : 0.f};
}
