// The icons of all achievements, lit where they are earned; each tells what it is given for. For machines and
// services that have no screen of their own.
#pragma once

#include "engine/service/GameServices.h"
#include "engine/sprite/TextMesh.h"
#include "platform/GameAchievement.h"

class ButtonHints;

class AchievementsPanel : public Component {
public:
    // Content.
    Ref<SceneObject> icons;  // where the first one stands
    Ref<TextMesh> count, deed;
    Ref<ButtonHints> menusHints;  // of the menu that lies behind

    void Open();
    void Step(int right, int down);  // to another icon
    void Close();
    bool IsOpen() const { return Host().IsActiveSelf(); }

    void Enabled() override { Cover(true); }
    void Disabled() override { Cover(false); }
    DESCRIBED

private:
    void Cover(bool on);
    void Show(int all, const std::function<bool(GameAchievement)>& isEarned);
    void Choose(int achievement);

    std::vector<Ref<SceneObject>> shown_;
    int chosen_ = 0;
};
