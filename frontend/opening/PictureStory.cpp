#include "frontend/opening/PictureStory.h"

#include "engine/loop/Clock.h"
#include "localization/LocalizationTool.h"

DESCRIBE(PictureStory, Component, FIELDS(caption, cover), METHODS(Show, Tell))

void PictureStory::Show(const std::string& picture) {
    for (const auto& each : Host().Children()) each->SetActive(each->Name() == picture);
    cover->color.a = 1;
}

void PictureStory::Tell(const std::string& textId) {
    caption->text = LocalizationTool::GetText(textId);
    caption->color.a = 0;
}

void PictureStory::Frame() {
    constexpr float SECONDS = 0.22f;
    cover->color.a = MoveTowards(cover->color.a, 0, Clock::Delta() / SECONDS);
    caption->color.a = MoveTowards(caption->color.a, 1, Clock::Delta() / SECONDS);
}
