/*
 * Applies purchases to a player's lives or move levels, unlocks the achievements that follow, and
 * saves when the shop closes. BuyItem relies on CanHaveMore for its checks, so the raise after it
 * needs no second one. SaveScreenController::NextLevel tells a shop opened from the map from one
 * within a run, and so decides both what is saved and which scene ShopEnd loads.
 */
#include "frontend/shop/ComboShopController.h"

#include "core/fighter/PlayableCharacter.h"
#include "frontend/shop/ShopSlot.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/loading/SaveScreen.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"
#include "stage/session/SceneNames.h"

DESCRIBE(ComboShopController, Component, FIELDS(P1ShopSlot, P2ShopSlot), METHODS(MobileBack))

using Upgrades = SaveData::CharacterUpgrades;

// By ComboItem.
static const struct {
    // ComboKick is 3 and finds the fourth row; ExtraLife and ExtraContinue, 4 and 5, lie past the
    // end, so an item is compared with std::size(MOVES) before it serves as an index.
    int (Upgrades::*level)() const;
    void (Upgrades::*raise)();
} MOVES[] = {{&Upgrades::BlitzPunch, &Upgrades::UpgradeBlitzPunch},
             {&Upgrades::BlitzKick, &Upgrades::UpgradeBlitzKick},
             {&Upgrades::ComboPunch, &Upgrades::UpgradeComboPunch},
             {&Upgrades::ComboKick, &Upgrades::UpgradeComboKick}};

// Null without a save or a chosen character; such a player has level 0 in each move but can still
// buy lives.
static Upgrades* UpgradesOf(const PlayerSlot& player) {
    SaveData* save = player.PlayerSaveData();
    return save && player.m_selectedCharacter
               ? save->GetCharacterUpgrades(player.m_selectedCharacter->characterID)
               : nullptr;
}

static void AwardAchievements(const PlayerSlot& player) {
    using enum GameAchievement;
    static const GameAchievement BY_CHARACTER[] = {
        TalmsFullyUpgraded,    OkkoFullyUpgraded,   VelmoFullyUpgraded, GaspyFullyUpgraded,
        Lorvat66FullyUpgraded, YrselFullyUpgraded,  TulkaFullyUpgraded, LysmarFullyUpgraded,
        VyxFullyUpgraded,      KeskarFullyUpgraded, OrvinoFullyUpgraded};
    const Upgrades* own = UpgradesOf(player);
    if (!own || !own->IsFullyUpgraded()) return;
    // Character IDs start at 1, so ID 11 gives place 10, the last entry. ID 0 wraps round as
    // size_t and, like other places past the end, falls back to entry 0.
    const size_t place = size_t(own->CharacterID() - 1);
    PlatformEnvironment::UnlockAchievement(BY_CHARACTER[place < std::size(BY_CHARACTER) ? place : 0],
                                           player.m_playerInput.get());
    // One character missing or short of full upgrades ends it before the achievement for all of
    // them.
    for (int id = 1; id <= int(std::size(BY_CHARACTER)); ++id)
        if (const Upgrades* other = player.PlayerSaveData()->GetCharacterUpgrades(id);
            !other || !other->IsFullyUpgraded())
            return;
    PlatformEnvironment::UnlockAchievement(AllFullyUpgraded, player.m_playerInput.get());
}

int ComboShopController::LevelOf(const PlayerSlot& player, ComboItem item) {
    const Upgrades* own = UpgradesOf(player);
    return own && size_t(item) < std::size(MOVES) ? (own->*MOVES[size_t(item)].level)() : 0;
}

bool ComboShopController::CanHaveMore(const PlayerSlot& player, ComboItem item) {
    if (player.IsRemote()) return false;
    if (item == ComboItem::ExtraLife) return player.RemainingLives() < MOST_LIVES;
    return UpgradesOf(player) && size_t(item) < std::size(MOVES) &&
           LevelOf(player, item) < Upgrades::HIGHEST_LEVEL;
}

bool ComboShopController::BuyItem(PlayerSlot& aPlayer, ComboItem aBoughtItem) {
    if (!CanHaveMore(aPlayer, aBoughtItem)) return false;
    if (aBoughtItem == ComboItem::ExtraLife)
        aPlayer.IncreaseLife();
    else
        (UpgradesOf(aPlayer)->*MOVES[size_t(aBoughtItem)].raise)();
    AwardAchievements(aPlayer);
    return true;
}

bool ComboShopController::IsOfMap() {
    return SaveScreenController::NextLevel == SceneName::LevelSelectScreen;
}

void ComboShopController::Save() {
    if (IsOfMap())
        SavePoints();
    else
        SaveRun();
}

void ComboShopController::ShopEnd() {
    // Whoever has fallen could continue here.
    if (GameSession::Instance && !IsOfMap()) GameSession::Instance->PassRunOn();
    // IsOfMap reads NextLevel, so saving and the choice of scene must come before the line below
    // that overwrites it.
    Save();
    if (IsOfMap()) return LoadingLevel::Load(SceneName::LevelSelectScreen);
    SaveScreenController::NextLevel = SceneName::LevelTransitionScreen;
    LoadingLevel::Load(SceneName::SaveGameScene);
}

// The player's own; once that is done, one whose device is gone.
ShopSlot* ComboShopController::SideOf(const IPlatformInput& device) const {
    ShopSlot* left = nullptr;
    for (const Ref<ShopSlot>& side : {P1ShopSlot, P2ShopSlot}) {
        const PlayerSlot* seat = side->CurrentPlayerSlot();
        if (!seat || seat->IsRemote() || side->IsDone()) continue;
        if (seat->m_playerInput.get() == &device) return side.Get();
        // Only remembered, since the other side may still belong to this device. With the first
        // side's pad unplugged and the second side's in hand, the second is returned until it is
        // done, then the first.
        if (!left && !seat->IsInputConnected()) left = side.Get();
    }
    return left;
}

void ComboShopController::MobileBack() {
    const auto touch = TouchJoystickInput::instance();
    for (const Ref<ShopSlot>& side : {P1ShopSlot, P2ShopSlot})
        if (touch && side && side->CurrentPlayerSlot() && side->CurrentPlayerSlot()->m_playerInput == touch)
            side->MobileBack();
}
