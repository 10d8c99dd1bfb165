#include "frontend/shop/ShopItem.h"

#include <nlohmann/json.hpp>

#include "core/attack/Combo.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/sprite/Sprite.h"
#include "frontend/shop/ComboShopController.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "stage/session/PlayerSlot.h"

DESCRIBE(ShopItem, Component,
         FIELDS(itemType, itemPrice, actionInputList, levelBar, levelBarNext, elementalIcon, multiHitIcon,
                damageIcon, projectileIcon, newElementalIcon, newMultiHitIcon, newDamageIcon,
                newProjectileIcon, playerFace, totalLifesTxt, itemLivesTxt),
         METHODS())

constexpr int HIGHEST = SaveData::CharacterUpgrades::HIGHEST_LEVEL;
constexpr float kRepeatTime = 3.2f, BEFORE_FIRST_DEMO = 1, UNITS_PER_LEVEL = 10;
constexpr const char* NUM_LIVES_UNLOCKED = "1";
// Far apart, so that nothing of the last move is still flying about.
constexpr float m_posX[] = {0, 4000, -2000, 6000};
constexpr Color WHITE{1, 1, 1, 1}, RED{1, 0.42f, 0.54f, 1}, GREEN{0, 1, 0, 1};

int ShopItem::PriceOf(ComboItem item, int level) {
    return Content::Data("data/upgrades")
        .at("prices")
        .at(size_t(item))
        .at(size_t(std::clamp(level, 0, HIGHEST - 1)));
}

// Switched off and on, a fighter stands at rest wherever it is put.
static void PutAway(NormalPlayerController& fighter, float x) {
    fighter.ClearActionsForExecutions();
    fighter.attacks.StopCurrentAction();
    fighter.Host().SetActive(false);
    fighter.b_inAir = false;
    fighter.SetTransformPosition({x, fighter.v2_groundReference.y});
}

static void ReadLevels(const PlayerSlot& player, ComboShopInfo& info) {
    const SaveData* save = player.PlayerSaveData();
    const auto* own = save ? save->GetCharacterUpgrades(player.m_selectedCharacter->characterID) : nullptr;
    if (!own) return;
    info.blitzPunch = own->BlitzPunch();
    info.blitzKick = own->BlitzKick();
    info.comboPunch = own->ComboPunch();
    info.comboKick = own->ComboKick();
}

void ShopItem::Play(NormalPlayerController* aPlayerController, const PlayerSlot& aPlayer, int& aCurPosIdx,
                    ComboShopInfo& comboShopInfo) {
    for (const Ref<SceneObject>& blinking : m_toBlinkList) blinking->SetActive(true);
    m_toBlinkList.clear();
    aCurPosIdx = (aCurPosIdx + 1) % int(std::size(m_posX));
    if (aPlayerController) PutAway(*aPlayerController, m_posX[aCurPosIdx]);
    m_timetoRepeat = BEFORE_FIRST_DEMO;
    if (!aPlayer.m_selectedCharacter) return;

    if (itemType == ComboItem::ExtraLife) {
        playerFace->SetFrame("portrait_" + aPlayer.m_selectedCharacter->Host().Name());
        return ShowLives(aPlayer);
    }
    ReadLevels(aPlayer, comboShopInfo);
    const int level = comboShopInfo.LevelOf(itemType);
    ShowMove(aPlayer, level, aPlayer.m_totalScore);
    if (aPlayerController) PrepareDemo(*aPlayerController, std::min(level + 1, HIGHEST));
}

void ShopItem::ShowPrice(int price, int points) {
    m_curPrice = price;
    itemPrice->text = LocalizationTool::Format(IDS_UPGRADE_SHOP_PRICE, {std::to_string(price)});
    itemPrice->color = points >= price ? WHITE : RED;
}

void ShopItem::ShowLives(const PlayerSlot& player) {
    if (itemType != ComboItem::ExtraLife) return;
    const bool hasMost = player.RemainingLives() >= ComboShopController::MOST_LIVES;
    totalLifesTxt->text = std::to_string(player.RemainingLives());
    itemLivesTxt->text = NUM_LIVES_UNLOCKED;
    itemLivesTxt->Host().Parent()->SetActive(!hasMost);
    ShowPrice(PriceOf(itemType, 0), player.m_totalScore);
    if (!hasMost) return;
    itemPrice->text = LocalizationTool::GetText(IDS_CHAR_SELECT_STATS_MAX);
    itemPrice->color = GREEN;
}

void ShopItem::ShowMove(const PlayerSlot& player, int level, int points) {
    ShowProperties(CharUpgradeInfo::Of(player.m_selectedCharacter->characterID), level);
    levelBar->size.x = UNITS_PER_LEVEL * float(level);
    if (level == HIGHEST) {
        itemPrice->text = LocalizationTool::Format(IDS_CHAR_SELECT_STATS_LVL,
                                                   {LocalizationTool::GetText(IDS_CHAR_SELECT_STATS_MAX)});
        itemPrice->color = GREEN;
        return;
    }
    ShowPrice(PriceOf(itemType, level), points);
    levelBarNext->Host().SetActive(true);
    levelBarNext->size.x = UNITS_PER_LEVEL * float(level + 1);
    m_toBlinkList.push_back(&levelBarNext->Host());
}

// Those that the move has stand side by side. What this purchase improves for the first time blinks.
void ShopItem::ShowProperties(const CharUpgradeInfo& table, int level) {
    constexpr float STEP = 39;
    const std::pair<SceneObject&, SceneObject&> icons[] = {{*elementalIcon, *newElementalIcon},
                                                           {*multiHitIcon, *newMultiHitIcon},
                                                           {*damageIcon, *newDamageIcon},
                                                           {*projectileIcon, *newProjectileIcon}};
    Vector3 place = elementalIcon->Parent()->LocalPosition();
    for (int property = 0; property < int(std::size(icons)); ++property) {
        auto& [plain, improved] = icons[property];
        plain.SetActive(table.Get(int(itemType), 0, property) != 0);
        if (plain.IsActiveSelf()) {
            plain.Parent()->SetLocalPosition(place);
            place.x += STEP;
        }
        const int next = table.Get(int(itemType), std::min(level + 1, HIGHEST), property);
        improved.SetActive(next > 1);
        if (level < HIGHEST && next == 2) m_toBlinkList.push_back(&improved);
    }
}

// Chains are of different lengths; the demonstration ends with the finisher.
static size_t BlowsOfChain(const NormalPlayerController& fighter, bool punches) {
    const ATTACK_TYPE blow = punches ? ATTACK_TYPE::PUNCH : ATTACK_TYPE::KICK;
    for (const Ref<ComboList>& list : fighter.attacks.info_attacks.list_combos) {
        const auto& chain = list->comboList.front().attackList;
        if (chain.front()->enum_attackType == blow && chain.back()->enum_attackType == blow)
            return chain.size() + 1;
    }
    return 1;
}

void ShopItem::PrepareDemo(NormalPlayerController& fighter, int level) {
    ExecuteActions& demo = *actionInputList;
    int* const levels[] = {&demo.blitz1Level, &demo.blitz2Level, &demo.combo2Level, &demo.combo1Level};
    *levels[size_t(itemType)] = level;
    demo.actions.resize(
        std::min(demo.actions.size(), BlowsOfChain(fighter, itemType == ComboItem::ComboPunch)));
    demo.makeActions = false;
    demo.playerController = &fighter;
    fighter.Host().SetActive(true);
}

void ShopItem::BlinkIcons() {
    for (const Ref<SceneObject>& blinking : m_toBlinkList) blinking->SetActive(!blinking->IsActiveSelf());
}

void ShopItem::Frame() {
    if (m_timetoRepeat < 0) {
        if (actionInputList) actionInputList->makeActions = true;
        m_timetoRepeat = kRepeatTime;
    }
    m_timetoRepeat -= Clock::Delta();
}
