#include "stage/scenery/SceneryMovers.h"

#include <numbers>

#include "engine/loop/Clock.h"
#include "engine/object/World.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(ReflectionCameraFollow, Component, FIELDS(anchorL, anchorR, SideObject, Limit), METHODS())
DESCRIBE(Environment_Scroll, Component, FIELDS(scrollSpeed, tileSize), METHODS())
DESCRIBE(SimpleMoveObject, Component, FIELDS(StartLocation, TargetLocation, Speed), METHODS())
DESCRIBE(ArteRotator, Component, FIELDS(RotatorSpeed), METHODS())
DESCRIBE(PictureSequence, Component, FIELDS(framesPerSecond), METHODS())
DESCRIBE(AnimatedLightCookie, PictureSequence, FIELDS(CookieFrames), METHODS())
DESCRIBE(PlayTextureSequence, PictureSequence, FIELDS(frames), METHODS())
DESCRIBE(ColorAnimator, Component, FIELDS(AnimatedColor, ColorToSync), METHODS())

void ReflectionCameraFollow::Started() {
    const auto* references = World::FindFirst<StageReferences>();
    if (!references || !anchorL || !anchorR) return;
    stageLeft = references->anchor_lowerLeft;
    stageRight = references->anchor_upperRight;
    offset = Distance(anchorL->Position(), anchorR->Position());
}

void ReflectionCameraFollow::Frame() {
    if (!stageLeft || !stageRight || !anchorL || !anchorR || !SideObject || !Limit) return;
    float left = anchorL->Position().x, right = anchorR->Position().x;
    float screenLeft = stageLeft->Position().x, screenRight = stageRight->Position().x;
    bool isSeen = left < screenRight && right > screenLeft;
    if (right >= Limit->Position().x || !isSeen) return;
    if (left > screenLeft)
        SideObject->SetPosition(Position() + Vector3{-offset, 0});
    else if (right < screenRight)
        SideObject->SetPosition(Position() + Vector3{offset, 0});
}

void Environment_Scroll::Frame() {
    if (tileSize <= 0) return;
    double way = Clock::Time() * double(scrollSpeed), tile = double(tileSize);
    Host().SetLocalPosition(startPosition + Vector3{-float(way - tile * std::floor(way / tile)), 0});
}

void SimpleMoveObject::Enabled() {
    if (StartLocation) SetPosition(StartLocation->Position());
}

void SimpleMoveObject::Frame() {
    if (!TargetLocation) return;
    Vector3 target = TargetLocation->Position(), way = target - Position();
    float distance = std::hypot(way.x, way.y, way.z), step = Speed * Clock::Delta();
    SetPosition(distance <= step ? target : Position() + way * (step / distance));
}

void ArteRotator::Frame() {
    const auto* picture = Host().GetBelow<Renderer>();
    if (!picture || !picture->IsSeen() || StageController::IsWorldStill()) return;
    angles_ += RotatorSpeed * Clock::Delta();
    auto seenWidth = [](float degrees) { return std::cos(degrees * std::numbers::pi_v<float> / 180); };
    Host().SetLocalScale({scale_.x * seenWidth(angles_.y), scale_.y * seenWidth(angles_.x)});
    Host().SetRotation(Host().Rotation() + RotatorSpeed.z * Clock::Delta());
}

void PictureSequence::Frame() {
    const std::vector<std::string>& pictures = Pictures();
    Sprite* sprite = Get<Sprite>();
    if (!sprite || pictures.empty()) return;
    sprite->SetFrame(pictures[size_t(Clock::Time() * double(framesPerSecond)) % pictures.size()]);
}

void ColorAnimator::AfterFrame() {
    if (ColorToSync) ColorToSync->color = AnimatedColor;
}
