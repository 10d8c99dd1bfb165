/*
 * Builds a grid of achievement icons and lets one be chosen by steps or by a click. Open finds out
 * what is earned, from the save data or through a callback of the services, and hands Show a test
 * for it. Show replaces all icons and chooses the first. shown_ is ordered by achievement number,
 * so one index serves for icon, text and chosen_.
 */
#include "gui/leaderboard/AchievementsPanel.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/object/World.h"
#include "engine/widget/Button.h"
#include "gui/hud/AchievementPopup.h"
#include "gui/widgets/ButtonHints.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(AchievementsPanel, Component, FIELDS(icons, count, deed, menusHints), METHODS(Close))

constexpr int COLUMNS = 10;
// The colour is also the record of what is earned: Choose compares with EARNED, so no other tint
// may equal it.
constexpr Color EARNED, UNLIT{0.42f, 0.38f, 0.58f};

// A phone's services know them, and have one more: for all the others.
void AchievementsPanel::Open() {
    Host().SetActive(true);
    if (!PlatformEnvironment::SupportsTouchGUI())
        return Show(int(GameAchievement::Platinum), [](GameAchievement achievement) {
            return PlatformEnvironment::GetAppOwnerSaveData()->IsAchievementUnlocked(achievement);
        });
    // Until the answer comes, Step finds either no icons, and does nothing, or those of the last
    // opening.
    GameServices::LoadAchievements(*this, [this](const std::vector<GameServices::Achievement>& known) {
        Show(PlatformEnvironment::TOTAL_ACHIEVEMENTS, [&](GameAchievement achievement) {
            return std::ranges::any_of(known, [&](const GameServices::Achievement& each) {
                return each.id == NameOf(achievement) && each.IsComplete();
            });
        });
    });
}

// From below a banner would cover the way back.
void AchievementsPanel::Cover(bool on) {
    AchievementPopup::IsTopTaken.Lift(on, *this);
    AchievementPopup::IsOnHeading.Set(on, *this);
    if (menusHints) menusHints->visible = !on;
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
        // Number 23 stands in column 3 of row 2, at 93, -62.
        icon.SetLocalPosition({STEP * float(i % COLUMNS), -STEP * float(i / COLUMNS)});
        icon.Get<Sprite>()->SetFrame(AchievementPopup::IconOf(GameAchievement(i)));
        icon.Get<Sprite>()->color = isEarned(GameAchievement(i)) ? EARNED : UNLIT;
        icon.Get<Button>()->CLICK.Add(icon, [this, i](Button&) {
            MenuSound::Move();
            Choose(i);
        });
        earned += isEarned(GameAchievement(i));
    }
    count->text = std::to_string(earned) + " / " + std::to_string(all);
    // chosen_ may stem from an earlier opening. Choose first resets that icon, so the new list
    // must be long enough to hold it.
    Choose(0);
}

void AchievementsPanel::Step(int right, int down) {
    // A step right from the end of a row leads to the start of the next, 9 to 10. A step beyond
    // either end of the list is ignored.
    const int next = chosen_ + right + down * COLUMNS;
    if (next == chosen_ || next < 0 || next >= int(shown_.size())) return;
    MenuSound::Move();
    Choose(next);
}

void AchievementsPanel::Choose(int achievement) {
    constexpr float GROWS = 1.25f;
    constexpr Color PALE{0.6f, 0.6f, 0.6f}, GREY{0.3f, 0.28f, 0.36f, 0.6f}, NO_VEIL{0, 0, 0, 0};
    const auto show = [this](float scale, const Color& tint, const Color& veil) {
        SceneObject& icon = *shown_[size_t(chosen_)];
        icon.SetLocalScale({scale, scale});
        Sprite& picture = *icon.Get<Sprite>();
        if (picture.color == EARNED) return;
        picture.color = tint;
        picture.flash = veil;
    };
    // Resets the old icon before chosen_ changes, because show works on whichever icon chosen_
    // names.
    show(1, UNLIT, NO_VEIL);
    chosen_ = achievement;
    show(GROWS, PALE, GREY);
    deed->text = AchievementPopup::DeedOf(GameAchievement(achievement));
}
