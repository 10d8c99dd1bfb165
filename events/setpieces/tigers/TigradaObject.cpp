/*
 * Sends one runner of a pack leftwards through an area, moves it around walls and lets it strike
 * fighters. SetLane and SetColumn give its place in the pack, StartRush sets it off, and
 * MovimentationProcessor carries it until it is out of the picture. TigradaHitInfo reports to it
 * through Root: PhysicsStep calls Evade for walls, and Collide passes on the hit. _ini ties the
 * steps together, as the place to start from and the lane to return to.
 */
#include "events/setpieces/tigers/TigradaObject.h"

#include "core/attack/NormalPlayerColliderInfo.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

DESCRIBE(TigradaObject, StrikingLevelObject,
         FIELDS(HorizontalSpeed, VerticalSpeed, OffScreenOffset, m_animator, m_spriteRenderer, HitCollider,
                BodyCollider, hit),
         METHODS(UpdateGround))
DESCRIBE(TigradaHitInfo, PlayerColliderInfo, FIELDS(), METHODS())

void TigradaObject::CheckContent(Reading& reading) const {
    if (!HitCollider || !BodyCollider || !hit || hit->list_configurations.empty())
        reading.Mistake("a runner needs both its boxes and its hit");
}

void TigradaObject::Started() {
    StrikingLevelObject::Started();
    // PhysicsStep and Collide do nothing without Root. Only HitCollider gets the hit here, which
    // Collide dereferences for a box of type HIT.
    HitCollider->Root = BodyCollider->Root = this;
    HitCollider->hit = hit;
}

void TigradaObject::MoveTo(Vector3 place) {
    SetPosition(place);
    UpdateGround();
}

// ---- Its place in the pack

void TigradaObject::SetLane(std::optional<float> share) {
    _ini = Position();
    // A share of 0.25 between -100 and 100 gives -50; without a share the lane is drawn at random.
    _ini.y = Lerp(_size.bottom, _size.top, share ? *share : Random::Value());
    MoveTo(_ini);
}

void TigradaObject::SetColumn(float share) {
    // A share of 1.5 in an area from 0 to 200 gives 300. StartRush adds this to its start, so the
    // column has to be set before.
    _column = _size.left + _size.Width() * share;  // also beyond the area
    _ini = Position() + Vector3{_column, 0, 0};
    MoveTo(_ini);
}

// ---- Its run

void TigradaObject::StartRush(float startPositionX) {
    _isRunning = true;
    // Only x is new; y remains the lane. The runner is moved before it is switched on, so it
    // doesn't show at its old place.
    _ini.x = startPositionX + _column;
    MoveTo(_ini);
    Host().SetActive(true);
    if (const SheetClip* clip = m_animator ? m_animator->FindClip("TigradaBlitzInfinity") : nullptr)
        m_animator->Play(clip->name,
                         Random::Range(0, int(clip->steps.size())));  // out of step with the others
}

void TigradaObject::MovimentationProcessor() {
    constexpr float IN_LANE = 1, DRIFT = 1 / 6.f;
    if (!_isRunning) return;
    Vector3 place = Position();
    place.x -= HorizontalSpeed * GetFrameTime();
    // Pulls it back after Evade has pushed it off its lane, at a sixth of VerticalSpeed so that
    // evading wins while a wall is touched. Within 1 of the lane it is left alone, so it doesn't
    // swing around it.
    if (const float off = place.y - _ini.y; std::abs(off) > IN_LANE)
        place.y -= std::copysign(VerticalSpeed * DRIFT * GetFrameTime(), off);
    MoveTo(place);

    // With Left at 0 and an offset of 40 it runs on down to -40. Without Left it counts as out at
    // once.
    if (Left && place.x >= Left->Position().x - OffScreenOffset) return;
    Host().SetActive(false);
    if (hasEnded) return;
    _isRunning = false;
    // Back at its start and hidden, ready for the next StartRush.
    MoveTo(_ini);
}

// Where the wall leaves room in the area, and the shorter way where it does on both sides.
void TigradaObject::Evade(const AABBObject& wall) {
    const float top = wall.v2_upperRightPoint.y, bottom = wall.v2_lowerLeftPoint.y, y = Position().y;
    // In an area from 0 to 100 with the runner at 50, a wall from 30 to 60 sends it up, 10 against
    // 20. A wall from 30 to 110 leaves no room above and sends it down, as does one that leaves
    // none on either side.
    const bool goesUp = top <= _size.top && (bottom < _size.bottom || top - y < y - bottom);
    MoveTo(Position() + Vector3{0, (goesUp ? 1.f : -1.f) * VerticalSpeed * Clock::PHYSICS_STEP, 0});
}

void TigradaObject::Hited(NormalPlayerColliderInfo& other) {
    ShowHitSpark(HitCollider->Get<TriggerBox>(), other.Get<TriggerBox>(), m_spriteRenderer.Get());
}

// ---- Its boxes

// Walls lie on another layer than the boxes of a fight, so no contact tells of them.
void TigradaHitInfo::PhysicsStep() {
    const StageController* stage = StageController::Instance.Get();
    const TriggerBox* mine = Get<TriggerBox>();
    if (!Root || !mine || !stage || !stage->map_collision || StageController::IsWorldStill()) return;
    // Each touched wall gives its own push, so two can move it twice in one step.
    for (const Ref<Wall>& wall : stage->map_collision->list_walls)
        if (wall && wall->IsRunning() && wall->collider_area && mine->Touches(*wall->collider_area))
            Root->Evade(wall->aabb_myObject);
}

void TigradaHitInfo::Collide(TriggerBox& mine, TriggerBox& other) {
    if (!Root || StageController::IsWorldStill()) return;
    auto* its = other.Get<NormalPlayerColliderInfo>();
    // Only a box of type HIT strikes, and only a player's box can be struck.
    if (enum_colliderType != COLLIDER_TYPE::HIT || !its) return;
    NormalPlayerController* fighter = its->FighterInReach(Root->v2_groundReference, *hit);
    if (!fighter) return;
    Root->Hited(*its);
    const Vector2 ahead = fighter->GetTransformPosition() + Vector2{1, 0};  // they all run to the left
    fighter->ReceiveHit(&mine, &other, nullptr, hit, ahead, /*forceHitSuccess=*/false, /*blockRPC=*/false);
}
