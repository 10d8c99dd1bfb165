#include "gui/loading/LoadingPicture.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/sprite/Sprite.h"

DESCRIBE(LoadingPicture, Component, FIELDS(comesAfter), METHODS())

void LoadingPicture::Created() {
    if (lastFrame_ != Clock::FrameCount()) light_ = 0;
    Show();
}

void LoadingPicture::Frame() {
    constexpr float SECONDS = 0.3f;  // of its fade
    if (light_ > 0 || Clock::SceneTime() > comesAfter)
        light_ = MoveTowards(light_, 1, Clock::Delta() / SECONDS);
    Show();
}

void LoadingPicture::Show() {
    lastFrame_ = Clock::FrameCount();
    Get<Sprite>()->color.a = light_;
}
