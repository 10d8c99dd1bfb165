#include "gui/leaderboard/AchievementsPanel.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/object/World.h"
#include "engine/widget/Button.h"
#include "gui/hud/AchievementPopup.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(AchievementsPanel, Component, FIELDS(icons, count, deed), METHODS(Close))

constexpr int COLUMNS = 10;
constexpr Color UNLIT{0.2f, 0.16f, 0.34f}, UNLIT_BUT_CHOSEN{0.42f, 0.37f, 0.58f};

// A phone's services know them, and have one more: for all the others.
void AchievementsPanel::Open() {
    Host().SetActive(true);
    if (!PlatformEnvironment::SupportsTouchGUI())
        return Show(int(GameAchievement::Platinum), [](GameAchievement achievement) {
            return PlatformEnvironment::GetAppOwnerSaveData()->IsAchievementUnlocked(achievement);
        });
    GameServices::LoadAchievements(*this, [this](const std::vector<GameServices::Achievement>& known) {
        Show(PlatformEnvironment::TOTAL_ACHIEVEMENTS, [&](GameAchievement achievement) {
            return std::ranges::any_of(known, [&](const GameServices::Achievement& each) {
                return each.id == NameOf(achievement) && each.IsComplete();
            });
        });
    });
}

void AchievementsPanel::Close() {
    MenuSound::Back();
    Host().SetActive(false);
}

void AchievementsPanel::Show(int all, const std::function<bool(GameAchievement)>& isEarned) {
    constexpr float STEP = 31;
    for (const auto& icon : shown_) World::Destroy(*icon);
    shown_.clear();
    int earned = 0;
    for (int i = 0; i < all; ++i) {
        SceneObject& icon = World::Spawn("Title/AchievementIcon", {}, icons.Get());
        shown_.push_back(&icon);
        icon.SetLocalPosition({STEP * float(i % COLUMNS), -STEP * float(i / COLUMNS)});
        icon.Get<Sprite>()->SetFrame(AchievementPopup::IconOf(GameAchievement(i)));
        icon.Get<Sprite>()->color = isEarned(GameAchievement(i)) ? Color{} : UNLIT;
        icon.Get<Button>()->CLICK.Add(icon, [this, i](Button&) {
            MenuSound::Move();
            Choose(i);
        });
        earned += isEarned(GameAchievement(i));
    }
    count->text = std::to_string(earned) + " / " + std::to_string(all);
    Choose(0);
}

void AchievementsPanel::Step(int right, int down) {
    const int next = chosen_ + right + down * COLUMNS;
    if (next == chosen_ || next < 0 || next >= int(shown_.size())) return;
    MenuSound::Move();
    Choose(next);
}

void AchievementsPanel::Choose(int achievement) {
    constexpr float GROWS = 1.25f;
    const auto show = [this](float scale, const Color& from, const Color& to) {
        SceneObject& icon = *shown_[size_t(chosen_)];
        icon.SetLocalScale({scale, scale});
        if (Color& color = icon.Get<Sprite>()->color; color == from) color = to;
    };
    show(1, UNLIT_BUT_CHOSEN, UNLIT);
    chosen_ = achievement;
    show(GROWS, UNLIT, UNLIT_BUT_CHOSEN);
    deed->text = AchievementPopup::DeedOf(GameAchievement(achievement));
}
