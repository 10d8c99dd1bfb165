/*
 * Chooses, frame by frame, who presses a seat's keys: a player made for the boss that is fighting,
 * or else the StreetPlayer. Each is created when first needed and dropped when the other takes
 * over, so only one of them handles the keys at a time. The table of patterns links boss types to
 * their players.
 */
#include "tests/support/StagePlayer.h"

#include "stage/StageController.h"
#include "stage/session/GameState.h"
#include "tests/bosses/baron/BaronPlayer.h"
#include "tests/bosses/cybervelmo/CyberVelmoPlayer.h"
#include "tests/bosses/espirro/EspirroPlayer.h"
#include "tests/bosses/giant/BigBossPlayer.h"
#include "tests/bosses/hardokko/HardOkkoPlayer.h"
#include "tests/bosses/srwilmaro/SrWilmaroPlayer.h"
#include "tests/bosses/tatalmiro/TatalmiroPlayer.h"

// Null when the boss is of another type, which lets Play try one pattern after another.
template<class Boss, class Player>
static std::unique_ptr<BossPlayer> Against(const StageBoss& boss, int seat) {
    return dynamic_cast<const Boss*>(&boss) ? std::make_unique<Player>(seat) : nullptr;
}

static constexpr std::unique_ptr<BossPlayer> (*PATTERNS[])(const StageBoss&, int) = {
    Against<BossController, BaronPlayer>,          Against<EspirroController, EspirroPlayer>,
    Against<SrWilmaroController, SrWilmaroPlayer>, Against<CyberVelmoController, CyberVelmoPlayer>,
    Against<BigBossController, BigBossPlayer>,     Against<TatalmiroController, TatalmiroPlayer>,
    Against<HardOkkoController, HardOkkoPlayer>,
};

// Bosses that are present but not yet fighting don't count, nor does any during an event; until
// then the street player goes on.
static StageBoss* FightingBoss() {
    if (!StageController::Instance || GameState::IsInEvent) return nullptr;
    for (const Ref<PlayerController>& each : StageController::Instance->bosses)
        if (auto* boss = dynamic_cast<StageBoss*>(each.Get());
            boss && boss->IsRunning() && boss->IsFighting())
            return boss;
    return nullptr;
}

void StagePlayer::Play() {
    StageBoss* boss = manner_ == StreetPlayer::Manner::Mixes ? FightingBoss() : nullptr;
    // A pattern holds for one boss only. It is dropped when the fight ends or another boss takes
    // over, and the loop below then makes a new one. A boss that fits no entry leaves it empty and
    // is fought by the street player.
    if (!boss || boss != boss_.Get()) againstBoss_.reset();
    boss_ = boss;
    for (const auto pattern : PATTERNS)
        if (boss && !againstBoss_) againstBoss_ = pattern(*boss, seat_);
    if (againstBoss_) {
        // Comes before the boss player's turn, because dropping the street player releases the
        // keys it held.
        inTheStreet_.reset();
        return againstBoss_->Play(*boss);
    }
    if (!inTheStreet_) inTheStreet_.emplace(seat_, manner_);
    inTheStreet_->Play();
}
