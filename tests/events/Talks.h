// Which conversation of the stage's file somebody is having.
#pragma once

#include <algorithm>

#include "events/dialog/DialogBox.h"
#include "localization/LocalizationTool.h"
#include "tests/events/CutsceneTest.h"

inline long TalkIn(const DialogBox& box) {
    const auto isSaid = [&](const DialogData::DialogInfo& line) {
        return LocalizationTool::GetText(uint32_t(line.referenceID)) == box.Text->text;
    };
    const auto& talks = box.Dialogs().Scenes;
    const auto talk = std::ranges::find_if(talks, [&](const DialogData::Scene& scene) {
        return std::ranges::any_of(scene.conditions, [&](const DialogData::Condition& way) {
            return std::ranges::any_of(way.dialogs, isSaid);
        });
    });
    return talk - talks.begin();
}
