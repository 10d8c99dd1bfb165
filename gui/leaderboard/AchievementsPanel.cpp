#include "gui/leaderboard/AchievementsPanel.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/object/World.h"
#include "engine/widget/Button.h"
#include "gui/hud/AchievementPopup.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(AchievementsPanel, Component, FIELDS(icons, count, deed), METHODS(Close))

void AchievementsPanel::Open() {
    Host().SetActive(true);
    GameServices::LoadAchievements(*this, std::bind_front(&AchievementsPanel::Fill, this));
}

void AchievementsPanel::Close() {
    MenuSound::Back();
    Host().SetActive(false);
}

void AchievementsPanel::Fill(const std::vector<GameServices::Achievement>& achievements) {
    constexpr int COLUMNS = 10, ALL = PlatformEnvironment::TOTAL_ACHIEVEMENTS;
    constexpr float STEP = 31;
    constexpr Color UNLIT{0.2f, 0.16f, 0.34f};
    for (const auto& icon : icons->Children()) World::Destroy(*icon);
    deed->text.clear();
    int earned = 0;
    for (int i = 0; i < ALL; ++i) {
        const bool isEarned = std::ranges::any_of(achievements, [i](const GameServices::Achievement& known) {
            return known.id == NameOf(GameAchievement(i)) && known.IsComplete();
        });
        SceneObject& icon = World::Spawn("Title/AchievementIcon", {}, icons.Get());
        icon.SetLocalPosition({STEP * float(i % COLUMNS), -STEP * float(i / COLUMNS)});
        icon.Get<Sprite>()->SetFrame(AchievementPopup::IconOf(GameAchievement(i)));
        icon.Get<Sprite>()->color = isEarned ? Color{} : UNLIT;
        icon.Get<Button>()->CLICK.Add(
            icon, [this, i](Button& button) { Choose(button.Host(), GameAchievement(i)); });
        earned += isEarned;
    }
    count->text = std::to_string(earned) + " / " + std::to_string(ALL);
}

void AchievementsPanel::Choose(SceneObject& icon, GameAchievement achievement) {
    constexpr float GROWS = 1.25f;
    MenuSound::Move();
    if (chosen_) chosen_->SetLocalScale({1, 1});
    chosen_ = &icon;
    icon.SetLocalScale({GROWS, GROWS});
    deed->text = AchievementPopup::DeedOf(achievement);
}
