#include "gui/leaderboard/AchievementsPanel.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/object/World.h"
#include "gui/hud/AchievementPopup.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(AchievementsPanel, Component, FIELDS(icons, count), METHODS(Close))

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
    int earned = 0;
    for (int i = 0; i < ALL; ++i) {
        const bool isEarned = std::ranges::any_of(achievements, [i](const GameServices::Achievement& known) {
            return known.id == NameOf(GameAchievement(i)) && known.IsComplete();
        });
        SceneObject& icon = World::Spawn("Title/AchievementIcon", {}, icons.Get());
        icon.SetLocalPosition({STEP * float(i % COLUMNS), -STEP * float(i / COLUMNS)});
        icon.Get<Sprite>()->SetFrame(AchievementPopup::IconOf(GameAchievement(i)));
        icon.Get<Sprite>()->color = isEarned ? Color{} : UNLIT;
        earned += isEarned;
    }
    count->text = std::to_string(earned) + " / " + std::to_string(ALL);
}
