#include "network/Bounds.h"

#include <algorithm>

#include "core/fighter/NormalPlayerController.h"
#include "enemies/Enemy.h"
#include "engine/service/RoomGuard.h"
#include "engine/service/Rooms.h"
#include "items/ItemWeapon.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkPlayer.h"
#include "network/NetworkSessionManager.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

namespace Bounds {
// Well above all that content has.
constexpr float MOST_STUN = 100, LONGEST_TIME = 3, HIGHEST_DROP = 200, FASTEST = 1000;

// What others' blows may take from a fighter. The hardest honest fights leave a quarter of what enemies may
// do, and half of what players may, whose weapons and moves change more often.
struct Toll {
    float atOnce, aSecond;
};
constexpr Toll BY_ENEMIES{80, 3}, BY_PLAYERS{250, 120};
constexpr float LEAST_TOLL = 8;  // also of a blow that takes nothing

template<class T>
static const T* Find(const Value& value) {
    const NetView* view = Rooms::FindView(value.As<int>().value_or(-1));
    return view ? view->Get<T>() : nullptr;
}
static bool IsSenders(const PlayerController& fighter) {
    return !fighter.pv_netView || RoomGuard::HasDecided(*fighter.pv_netView, Rooms::Sender());
}
static bool IsWithin(std::optional<float> number, float least, float most) {
    return number && *number >= least && *number <= most;
}

bool Any(const Value&, const Message&) { return true; }
bool Never(const Value& value, const Message&) { return value.As<bool>() == false; }

// ---- Places and movements

// Each player keeps the other in the picture. After a broken line they may differ by as much.
bool IsAboutPicture(Vector2 place, float widths) {
    const StageReferences* view = StageReferences::Main();
    if (!view) return true;
    const Vector2 size = view->maximumPosition - view->minimumPosition;
    return place.x >= view->minimumPosition.x - widths * size.x &&
           place.x <= view->maximumPosition.x + widths * size.x &&
           place.y >= view->minimumPosition.y - size.y && place.y <= view->maximumPosition.y + size.y;
}

static bool IsHeld(const NetView* view) {  // by a script, so that it ignores all of this
    const auto* fighter = view ? view->Get<NormalPlayerController>() : nullptr;
    return fighter && fighter->b_inEvent;
}

// What is the sender's may be anywhere: his friend, who only watches, may be far behind him.
bool Place(const Value& value, const Message& message) {
    const std::optional<Vector2> place = value.As<Vector2>();
    return place &&
           (message.view->Owner() == Rooms::Sender() || IsHeld(message.view) || IsAboutPicture(*place, 1));
}
bool Entrance(const Value& value, const Message&) {
    constexpr float FARTHEST = 4;                                  // widths of the picture
    constexpr int MOST_FIGHTERS = 2 * GameState::kMaxPlayerSlots;  // one may go only after the next has come
    const StageController* stage = StageController::Instance.Get();
    const auto isSenders = [](const Ref<PlayerController>& each) { return each && IsSenders(*each); };
    const std::optional<Vector2> place = value.As<Vector2>();
    return place && IsAboutPicture(*place, FARTHEST) &&
           (!stage || std::ranges::count_if(stage->players, isSenders) < MOST_FIGHTERS);
}
bool Height(const Value& value, const Message&) { return IsWithin(value.As<float>(), 0, HIGHEST_DROP); }
bool Speed(const Value& value, const Message&) { return IsWithin(value.As<float>(), -FASTEST, FASTEST); }
bool Push(const Value& value, const Message&) {
    const std::optional<Vector2> speed = value.As<Vector2>();
    return speed && IsWithin(speed->x, -FASTEST, FASTEST) && IsWithin(speed->y, -FASTEST, FASTEST);
}
bool Seconds(const Value& value, const Message&) { return IsWithin(value.As<float>(), 0, LONGEST_TIME); }

// ---- Fighters

static bool IsPlayers(const PlayerController& fighter) { return !fighter.b_isEnemy && !fighter.IsBoss(); }

static bool MayLose(const PlayerController& victim, float life) {
    if (life <= 0 || !victim.GetPlayerIsOwner() || !victim.pv_netView) return true;  // it only hurts at home
    const Toll most = IsPlayers(victim) && !FighterHits::PlayersFightOnline() ? BY_ENEMIES : BY_PLAYERS;
    return RoomGuard::KeepsPace(*victim.pv_netView, life, most.aSecond, most.atOnce);
}

// Only its owner takes life off, so others know of more. An enemy that changes hands may have lost some
// already. A player's goes by his own count: he may have eaten.
bool Life(const Value& value, const Message& message) {
    const auto* victim = message.view->Get<PlayerController>();
    const std::optional<float> life = value.As<float>();
    return !victim || IsPlayers(*victim) || (life && MayLose(*victim, victim->f_currentLife - *life));
}

static bool IsFair(const AttackConfigurations& attack) {
    return attack.f_damage >= 0 && IsWithin(attack.f_timeToRecoveryFromDamage, 0, LONGEST_TIME) &&
           IsWithin(attack.f_enemyHorizontalSpeed, -FASTEST, FASTEST) &&
           IsWithin(attack.f_enemyHorizontalMinSpeed, 0, FASTEST) &&
           IsWithin(attack.f_enemyHorizontalDrag, 0, FASTEST) &&
           IsWithin(attack.f_enemyVerticalSpeed, 0, FASTEST);
}

// A friend only hurts by being thrown into one, unless the room lets players fight each other.
static bool MayStrike(const PlayerController& striker, const PlayerController& victim,
                      const AttackConfigurations& attack) {
    const auto* friendly = dynamic_cast<const NormalPlayerController*>(&striker);
    if (!friendly || striker.b_isEnemy || victim.b_isEnemy || FighterHits::PlayersFightOnline()) return true;
    const auto* player = friendly->Get<NetworkPlayer>();
    const auto& thrown = friendly->hits.info_damage.attackInfo_stunAirDamage;
    return player && player->HasJustFlown() && thrown && attack.b_forceStun &&
           attack.f_damage <= thrown->GetAttackConfigurations()->f_damage;
}

// The striker's machine tells of a blow, and the victim's of one by a boss or by nobody.
bool Blow(const Value& value, const Message& message) {
    const auto* victim = message.view->Get<PlayerController>();
    if (!victim) return false;
    const bool isVictimSenders = IsSenders(*victim);
    std::optional<AttackConfigurations> attack;
    for (const Value& each : message.values)
        if (!attack) attack = each.As<AttackConfigurations>();
    if (!attack || !IsFair(*attack)) return false;
    const auto* struckPlayer = victim->Get<NetworkPlayer>();
    if (struckPlayer && victim->GetPlayerIsOwner() && struckPlayer->NeedsBreather() &&
        GameState::currentPlayMode != Game_Mode::VERSUS)
        return false;
    const auto* striker = Find<PlayerController>(value);
    const bool isNobodys = !striker || (striker->IsBoss() && !victim->IsBoss());
    return (isNobodys ? isVictimSenders || victim->b_isEnemy
                      : IsSenders(*striker) && MayStrike(*striker, *victim, *attack)) &&
           MayLose(*victim, std::max(attack->f_damage, LEAST_TOLL));
}

// It strikes also who lies on the ground, or has just got up.
bool Forced(const Value& value, const Message& message) {
    const auto* victim = message.view->Get<PlayerController>();
    return value.As<bool>() == false || (victim && (victim->b_isEnemy || IsSenders(*victim)));
}

// It takes life also from who lies on the ground.
bool Super(const Value& value, const Message& message) {
    return FighterHits::PlayersFightOnline() || Forced(value, message);
}

bool Stun(const Value& value, const Message& message) {
    const auto* victim = message.view->Get<PlayerController>();
    return victim && IsWithin(value.As<float>(), 0, victim->f_maxStun + MOST_STUN);
}

bool Prey(const Value& value, const Message&) {
    const auto* prey = Find<PlayerController>(value);
    return !prey || prey->b_isEnemy || IsSenders(*prey);
}

static bool HasOwnSpeed(const NormalPlayerController& fighter, const NormalPlayerVO& told) {
    constexpr float SLOWEST = 0.9f, QUICKEST = 1.1f;
    const Enemy* enemy = fighter.enemy_config.Get();
    auto isIts = [](Vector2 speed, Vector2 least, Vector2 most) {
        return speed == Vector2{} || (IsWithin(speed.x, least.x * SLOWEST, most.x * QUICKEST) &&
                                      IsWithin(speed.y, least.y * SLOWEST, most.y * QUICKEST));
    };
    return !enemy || (isIts(told.v2_walkingSpeed, enemy->v2_minWalkingSpeed, enemy->v2_maxWalkingSpeed) &&
                      isIts(told.v2_runningSpeed, enemy->v2_minRunningSpeed, enemy->v2_maxRunningSpeed));
}

// An enemy goes on as it is when its owner leaves, so none gets stronger than it is. Each may be anywhere: an
// enemy comes from afar, and a player's copy never leaves the picture.
bool Stance(const Value& value, const Message& message) {
    const auto told = value.As<NormalPlayerVO>();
    const auto* fighter = message.view->Get<NormalPlayerController>();
    if (!told || !fighter) return false;
    if (fighter->b_inEvent) return true;
    const bool isUntouchable = told->Is(NormalPlayerVO::b_disableReceiveHit);
    return told->i_points >= 0 && told->f_currentLife <= fighter->f_maxLife + 1 &&
           told->f_currentSpecial <= fighter->f_maxSpecial + 1 &&
           IsWithin(told->f_currentStun, 0, fighter->f_maxStun + MOST_STUN) &&
           !(fighter->b_isEnemy && (isUntouchable || told->Is(NormalPlayerVO::b_friendlyFire))) &&
           HasOwnSpeed(*fighter, *told);
}

// ---- Bosses

bool Count(const Value& value, const Message&) {
    constexpr int MOST = 100;
    const auto action = value.As<ActionStruct>();
    const std::optional<int> count = action ? action->i_randomNumber : value.As<int>();
    return count && *count >= -MOST && *count <= MOST;
}

// ---- Things

bool OwnThing(const Value& value, const Message&) {
    const NetView* view = Rooms::FindView(value.As<int>().value_or(-1));
    return !view || RoomGuard::HasDecided(*view, Rooms::Sender());
}

// The copy here may be some steps behind its fighter.
bool Taker(const Value& value, const Message& message) {
    constexpr float FARTHEST = 100;
    const auto* fighter = Find<NormalPlayerController>(value);
    const auto* item = message.view->Get<Item>();
    return !fighter || (item && IsSenders(*fighter) &&
                        Distance(fighter->v2_groundReference, item->v2_groundReference) <= FARTHEST);
}

bool Wear(const Value& value, const Message& message) {
    const auto* weapon = message.view->Get<ItemWeapon>();
    return weapon && value.As<float>() <= std::max(weapon->f_weaponLife, float(weapon->i_dropQtd));
}

// ---- The room

bool Sender(const Value& value, const Message&) { return value.As<int>() == Rooms::Sender(); }
bool Seat(const Value& value, const Message&) {
    return value.As<int>().value_or(GameState::kMaxPlayerSlots) < GameState::kMaxPlayerSlots;
}

// A bonus stage comes between the stage where its ticket lies and the next.
bool NextLevel(const Value& value, const Message&) {
    const auto level =
        Level(Rooms::RoomProperties().Get<int>(NetworkSessionManager::KEY_LEVEL).value_or(int(Level::None)));
    const Level bonus = value.As<Level>().value_or(Level::None);
    return IsBonusStage(bonus) && !IsBonusStage(level) &&
           NetworkEventManager::After(bonus) == NetworkEventManager::After(level);
}
}  // namespace Bounds
