// The icons of all achievements, lit where they are earned; each tells what it is given for. For services that
// have no screen of their own.
#pragma once

#include "engine/service/GameServices.h"
#include "engine/sprite/TextMesh.h"
#include "platform/GameAchievement.h"

class AchievementsPanel : public Component {
public:
    // Content.
    Ref<SceneObject> icons;  // where the first one stands
    Ref<TextMesh> count, deed;

    void Open();
    void Close();
    bool IsOpen() const { return Host().IsActiveSelf(); }
    DESCRIBED

private:
    void Fill(const std::vector<GameServices::Achievement>& achievements);
    void Choose(SceneObject& icon, GameAchievement achievement);

    Ref<SceneObject> chosen_;
};
