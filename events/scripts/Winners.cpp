/*
 * Finds out who has won the campaign and writes what they earned into their saves. RewardWinners
 * leads: it builds a Winners from the session, unlocks characters, the mode and Elite, then
 * achievements, and last prepares the run for another round and saves. Each unlock method answers
 * whether anything was new, and that decides which texts go into session->unlocked. That list also
 * marks the session as rewarded.
 */
#include "events/scripts/Winners.h"

#include <algorithm>

#include "core/fighter/PlayableCharacter.h"
#include "localization/TextNames.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"

// Who is unlocked when so many have finished the campaign.
static constexpr std::pair<int, Winners::PLAYERS> NEWCOMERS[] = {{1, Winners::Velmi},
                                                                 {2, Winners::Gaspora},
                                                                 {3, Winners::Orvino},
                                                                 {4, Winners::Keskar},
                                                                 {10, Winners::Lorvat66}};

// Without a session the list stays empty, and every question and unlock then comes to nothing. The
// seats are kept as plain pointers, so the session must outlive this object.
Winners::Winners(GameSession* session) {
    if (!session) return;
    for (const auto& seat : session->m_players)
        if (seat && seat->IsInGame() && seat->m_selectedCharacter)
            winners_.push_back({PLAYERS(seat->m_selectedCharacter->characterID), seat.get()});
}

static bool IsIn(const Winners::Group& group, Winners::PLAYERS character) {
    return std::ranges::count(group, character) > 0;
}

bool Winners::HasOneOf(const Group& group) const {
    return std::ranges::any_of(winners_, [&](const Winner& winner) { return IsIn(group, winner.character); });
}

// Relies on the ids from Talmiro to Orvino being one unbroken row; a character put outside it
// would not count.
static int CountFinished(const SaveData& save) {
    int finished = 0;
    for (int id = Winners::Talmiro; id <= Winners::Orvino; ++id)
        finished += save.DidCharacterCompletedCampaign(id);
    return finished;
}

// With three finished, Lorvat66 still needs 10 - 3 = 7. The answer is at least 1 for a newcomer
// even if enough have finished, and 0 for a character who isn't in the table.
int Winners::StillNeededFor(int newcomer, const SaveData& save) {
    for (auto [needed, character] : NEWCOMERS)
        if (character == newcomer) return std::max(needed - CountFinished(save), 1);
    return 0;
}

bool Winners::UnlockCharacters() const {
    bool unlocked = false;
    for (const auto& [character, seat] : winners_) {
        SaveData* save = seat->PlayerSaveData();
        if (!save) continue;
        // Marked before counting, so that this win counts too. Finishing again with the same
        // character doesn't raise the number.
        save->MarkCharacterAsCompletedCampaign(character);
        const int finished = CountFinished(*save);
        // The whole table is gone through, so a save that lags behind catches up: with two
        // finished and both still locked, Velmi and Gaspora come together.
        for (auto [needed, newcomer] : NEWCOMERS) {
            if (finished < needed || save->IsCharacterUnlocked(newcomer)) continue;
            save->UnlockCharacter(newcomer);
            unlocked = true;
        }
    }
    return unlocked;
}

static void LogUnlock(const PlayerSlot& seat, const std::string& what) {
    Log::Info("P" + std::to_string(seat.m_slotIdx + 1) + " unlocked " + what);
}

bool Winners::UnlockModeTrovalis() const {
    bool unlocked = false;
    for (const Winner& winner : winners_) {
        SaveData* save = winner.seat->PlayerSaveData();
        // Who has the mode already is passed over, so the answer is true only for something new.
        if (!save || save->IsTrovalisModeUnlocked()) continue;
        save->UnlockTrovalisMode();
        LogUnlock(*winner.seat, "Mode Trovalis");
        unlocked = true;
    }
    return unlocked;
}

bool Winners::UnlockElite() const {
    if (GameState::currentDifficulty != Game_Difficulty::HARD) return false;
    bool unlocked = false;
    for (const Winner& winner : winners_) {
        SaveData* save = winner.seat->PlayerSaveData();
        // Progress at Level1 or beyond means that Elite is open already. Writing Level1 again
        // would throw such a player back to the start.
        if (!save || save->GetStageProgressForDifficulty(Game_Difficulty::ELITE) >= Level::Level1) continue;
        save->SetStageProgressForDifficulty(Game_Difficulty::ELITE, Level::Level1);
        LogUnlock(*winner.seat, "Elite");
        unlocked = true;
    }
    return unlocked;
}

// Partners stand equally far apart in the enum: Talmira - Talmiro is 6 - 1 = 5, and so is Tulka -
// Okko. The lower id must be in FIRST_CREW, or Lorvat66 and Keskar, 5 and 10, would pass as well.
// Changing the order of the enum breaks this.
static bool AreCouple(Winners::PLAYERS one, Winners::PLAYERS other) {
    const auto [first, second] = std::minmax(one, other);
    return IsIn(Winners::FIRST_CREW, first) && second - first == Winners::Talmira - Winners::Talmiro;
}

// The seat must have a save, which UnlockAchievements checks before it calls.
std::vector<GameAchievement> Winners::AchievementsOf(const Winner& winner) const {
    using enum GameAchievement;
    const SaveData& save = *winner.seat->PlayerSaveData();
    const SaveData::ContinueData* run = save.GetContinueData();
    const Game_Difficulty difficulty = GameState::currentDifficulty;
    // The winner must belong to the group, and all of the group must have finished in this save,
    // this win included. Finishing with Okko therefore can't earn the reward for SECOND_CREW, even
    // if that group is complete.
    const auto completes = [&](const Group& group) {
        return IsIn(group, winner.character) &&
               std::ranges::all_of(group, [&](int id) { return save.DidCharacterCompletedCampaign(id); });
    };
    // Counts winners without a save here too, so a partner on another machine makes it two.
    const bool wereTwo = winners_.size() == 2;
    // All rules are worked out at once, whether they apply or not. So the couple rule has to test
    // wereTwo before it touches winners_[1], and a missing run simply fails the first rule.
    const std::pair<GameAchievement, bool> rules[] = {
        {DidntUsedSuper, run && !run->UsedSuper()},
        {FinishedOkkoOnEasy, difficulty == Game_Difficulty::OKKO && winner.character == Okko},
        {FinishedOnNormal, difficulty == Game_Difficulty::NORMAL},
        {FinishedOnHard, difficulty == Game_Difficulty::HARD},
        {FinishedOnElite, difficulty == Game_Difficulty::ELITE},
        {FinishedWithLorvat66, winner.character == Lorvat66},
        {FinishedWith4Girls, completes(SECOND_CREW)},
        {FinishedWithBackers, completes(VISITORS)},
        {FinishedWith4Core, completes(FIRST_CREW)},
        {FinishedWithCoOp, wereTwo},
        {FinishedWithCouple, wereTwo && AreCouple(winners_[0].character, winners_[1].character)},
    };
    std::vector<GameAchievement> earned;
    for (auto [achievement, isEarned] : rules)
        if (isEarned) earned.push_back(achievement);
    return earned;
}

void Winners::UnlockAchievements() const {
    for (const Winner& winner : winners_) {
        if (!winner.seat->PlayerSaveData()) continue;
        for (GameAchievement achievement : AchievementsOf(winner))
            PlatformEnvironment::UnlockAchievement(achievement, winner.seat->m_playerInput.get());
    }
}

// The difficulty goes up one step and stays where it is at ELITE. The mark for the super is taken
// back so that the new round can earn DidntUsedSuper.
static void PrepareNewGamePlus() {
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    SaveData::ContinueData* run = save ? save->GetContinueData() : nullptr;
    if (!run) return;
    run->SetNewGamePlus(true);
    run->SetUsedSuper(false);
    run->SetCurStage(Level::Level1);
    if (run->SelectedDifficulty() < Game_Difficulty::ELITE)
        run->SetSelectedDifficulty(Game_Difficulty(int(run->SelectedDifficulty()) + 1));
}

void RewardWinners() {
    GameSession* session = GameSession::Instance.Get();
    if (!session || session->unlocked) return;
    // Set before anything is handed out. An empty list means that the rewards were given but
    // nothing new was unlocked, which is different from no list.
    session->unlocked.emplace();
    const Winners winners(session);
    if (winners.UnlockCharacters()) session->unlocked->push_back(IDS_ENDING_CHAR_UNLOCK);
    if (winners.UnlockModeTrovalis()) session->unlocked->push_back(IDS_ENDING_TROVALIS_MODE_UNLOCK);
    if (winners.UnlockElite()) session->unlocked->push_back(IDS_ENDING_ELITE_UNLOCK);
    winners.UnlockAchievements();
    // Must follow the achievements, which still read from the run whether the super was used.
    PrepareNewGamePlus();
    SaveRun();
}
