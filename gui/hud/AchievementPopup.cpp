#include "gui/hud/AchievementPopup.h"

#include <nlohmann/json.hpp>

#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "gui/StageGUI.h"
#include "localization/LocalizationTool.h"
#include "localization/LocalizedTextMesh.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"

Ref<AchievementPopup> AchievementPopup::s_instance;

DESCRIBE(AchievementPopup, Component,
         FIELDS(onScreenPosY, offScreenPosY, onScreenPosYBelow, offScreenPosYBelow, onHeadingPosY, popupObj,
                title, deed, icon, anchor),
         METHODS())
DESCRIBE(TakesTop, Component, FIELDS(), METHODS())

// The icon of each achievement: a frame's place in the sheet.
static constexpr int iconIDs[] = {38, 1,  6,  8,  10, 11, 26, 21, 22, 28, 13, 15, 19,
                                  18, 9,  33, 14, 34, 0,  35, 16, 20, 32, 2,  7,  37,
                                  25, 30, 24, 29, 5,  27, 17, 31, 36, 23, 4,  12, 3};

int AchievementPopup::IconOf(GameAchievement achievement) { return iconIDs[size_t(achievement)]; }

std::string AchievementPopup::DeedOf(GameAchievement achievement) {
    return Content::Data("data/achievements")
        .at(NameOf(achievement))
        .at(size_t(LocalizationTool::CurrentLanguage()));
}

AchievementPopup& AchievementPopup::Instance() {
    if (!s_instance) s_instance = World::Spawn("AchievementsPopup").Get<AchievementPopup>();
    return *s_instance;
}

void AchievementPopup::Created() {
    s_instance = this;
    m_curYPos = offScreenPosY;
    popupObj->SetLocalPosition({0, m_curYPos});
    World::KeepAcrossScenes(Host());
}

void AchievementPopup::ShowUnlockAchievement(GameAchievement aAchievement) {
    m_listToShow.push_back(aAchievement);
    if (!m_isProcessing) StartRoutine(ShowAll());
}

void AchievementPopup::AfterFrame() {
    Sort();
    if (const Camera* camera = anchor->CurrentCamera())
        popupObj->SetLocalPosition({camera->Position().x, m_curYPos});
}

// In a stage it comes out from behind the clock. Anywhere else it lies over the menus.
void AchievementPopup::Sort() {
    constexpr int BEHIND_CLOCK = -3, OVER_MENUS = 1000;
    const int by = (StageGUI::Current ? BEHIND_CLOCK : OVER_MENUS) - popupObj->Get<Sprite>()->order;
    if (by == 0) return;
    for (Renderer* part : popupObj->GetAllBelow<Renderer>()) part->order += by;
}

void AchievementPopup::ShowUntold() {
    for (GameAchievement achievement : PlatformEnvironment::GetAppOwnerSaveData()->UntoldAchievements())
        Instance().ShowUnlockAchievement(achievement);
}

// The title's menu reads the save anew; a stage writes it when it ends.
static void KeepInMind(GameAchievement told) {
    PlatformEnvironment::GetAppOwnerSaveData()->MarkAchievementTold(told);
    if (!StageGUI::Current)
        PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/true);
}

// GO! has the same place.
static bool MayCome() {
    const StageGUI* stage = StageGUI::Current.Get();
    if (!stage) return AchievementPopup::HasRoom;
    const bool isGoLit = stage->Stage() && stage->Stage()->IsBoraOn();
    return stage->IsCalm() && !isGoLit && !AchievementPopup::IsTopTaken;
}

Routine AchievementPopup::ShowAll() {
    m_isProcessing = true;
    for (; !m_listToShow.empty(); m_listToShow.pop_front()) {
        if (m_listToShow.front() == GameAchievement::First) co_await WaitSeconds{3};
        co_await ShowUntilRead();
        co_await WaitSeconds{1.5f};
    }
    m_isProcessing = false;
}

// It gives way to a talk and to the game's end, and soon to any scene. If it had only just come, it comes
// again when there is room.
Routine AchievementPopup::ShowUntilRead() {
    constexpr float SETTLED = 0.1f;  // a stage is calm for a moment between a scene's end and a boss's bar
    for (float shown = 0; shown < ENOUGH;) {
        co_await WaitUntil{MayCome};
        co_await WaitSeconds{SETTLED};
        if (!MayCome()) continue;
        if (auto* text = title->Get<LocalizedTextMesh>()) text->RefreshString();  // in the language of now
        deed->text = DeedOf(m_listToShow.front());
        icon->SetFrame(IconOf(m_listToShow.front()));
        const bool isBelow = IsTopTaken;
        const float rest = isBelow ? onScreenPosYBelow : IsOnHeading ? onHeadingPosY : onScreenPosY;
        const float away = isBelow ? offScreenPosYBelow : offScreenPosY;
        m_curYPos = away;
        IsOut.Set(true, *this);
        co_await Slide(rest);
        m_curYPos = rest;
        auto mayStay = [&] {
            if (isBelow != IsTopTaken) return false;
            const StageGUI* stage = StageGUI::Current.Get();
            return !stage || (!stage->IsGameOver() && !(GameState::IsInEvent && shown >= ENOUGH));
        };
        for (shown = 0; shown < TIME_TO_READ && mayStay();) {
            co_await NextFrame{};
            if (!StageController::IsWorldStill()) shown += Clock::Delta();  // a menu or a super covers it
        }
        if (shown >= ENOUGH) KeepInMind(m_listToShow.front());
        co_await Slide(away);
        IsOut.Set(false, *this);
    }
}

Routine AchievementPopup::Slide(float target) {
    constexpr float SPEED = 125;
    const float way = target > popupObj->LocalPosition().y ? 1 : -1;
    while ((target - popupObj->LocalPosition().y) * way > 0) {
        if (anchor->CurrentCamera()) m_curYPos += way * SPEED * Clock::Delta();
        co_await NextFrame{};
    }
}
