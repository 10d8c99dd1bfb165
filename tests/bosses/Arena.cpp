/*
 * Runs the whole game around one boss, so that a test can lead it frame by frame. The constructor
 * seats the players, loads the arena and waits for the battle; from then on time passes only
 * through Step, on which the waiting methods are built. A BossWatch looks at the boss after each
 * frame and collects what he did. The game's state is global, so only one Arena may live at a
 * time, and its end puts that state back.
 */
#include "tests/bosses/Arena.h"

#include "core/animation/PlayerAnimation.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"

// The callbacks hold this, so a watch must not move once it is built.
BossWatch::BossWatch(StageBoss& watched) : boss(&watched) {
    watched.DEAD_START.Add(listener_, [this](PlayerController&, Vector2) { ++deathsBegun; });
    watched.DEAD.Add(listener_, [this](PlayerController&, Vector2) { ++deathsEnded; });
}

void BossWatch::Look() {
    if (!boss) return;
    moments.insert({boss->StateName(), boss->ActionName()});
    phases.insert(boss->GetPhase());
}

// Each inner list is one demand, met by any of its sounds. A single name gives a list of one, an
// array under a field ending in "Voices" gives one list per name, and any other array stays
// together: ["a", "b"] becomes {a}, {b} in the first case and {a, b} in the second.
std::vector<std::vector<std::string>> SoundsOf(const std::string& boss) {
    std::vector<std::vector<std::string>> sounds;
    for (const auto& [component, fields] : Content::TemplateData("Bosses/" + boss)["components"].items())
        for (const auto& [field, names] : fields.items()) {
            const bool isSpare =
                field.starts_with("clip_barrelHit") || field.ends_with("Hits") || field.ends_with("Miss");
            if (!component.ends_with("AudioBank") || isSpare || field == "like" || field == "enum_bankId")
                continue;
            if (!names.is_array()) {
                sounds.push_back({names});
            } else if (field.ends_with("Voices")) {
                for (const std::string name : names) sounds.push_back({name});
            } else {
                sounds.push_back(names);
            }
        }
    return sounds;
}

// True only in the very frame in which a sound was heard, so who wants to miss none must ask in
// each frame.
bool BeginsNow(const std::vector<std::string>& sounds) {
    return std::ranges::any_of(
        sounds, [](auto& name) { return SoundClip::Load(name)->heardIn == Clock::FrameCount(); });
}

bool IsShown(const std::string& clip) {
    return std::ranges::any_of(World::FindAll<SpriteAnimator>(), [&](const SpriteAnimator* each) {
        return each->CurrentClip() && each->CurrentClip()->name == clip && each->GetSprite()->visible;
    });
}

// Goes by the beginning of the collection's name, so "Tiger" would also take in "TigerClaws".
// Hidden pictures are included, but none without a clip, so callers may use CurrentClip unchecked.
std::vector<const SpriteAnimator*> PicturesOf(const StageBoss& boss) {
    std::vector<const SpriteAnimator*> pictures;
    const std::string& his = boss.animation_playerAnimation->spr_base->collection->Name();
    for (const SpriteAnimator* each : World::FindAll<SpriteAnimator>()) {
        const Sprite* sprite = each->GetSprite();
        if (sprite && sprite->collection && each->CurrentClip() &&
            sprite->collection->Name().starts_with(his))
            pictures.push_back(each);
    }
    return pictures;
}

Arena::Arena(const std::string& name, const Setup& setup) : seats_(setup.seats) {
    Game::Start();
    // Difficulty and seed are set before the scene loads, so the boss already comes up under them.
    GameState::currentDifficulty = setup.difficulty;
    Random::Seed(setup.seed);
    GameSession::Seats seats = GameSession::FreeSeats();
    for (size_t i = 0; i < size_t(seats_); ++i) {
        // Characters are numbered from 1 and seats from 0. Each seat takes the controller of its
        // own index, so at least as many must be connected as there are seats.
        seats[i]->JoinGame(PlayableCharacterList::GetCharacter(int(i) + 1),
                           PlatformEnvironment::GetConnectedControllerList()[i]);
        seats[i]->actionDead.Add(listener_, [this](PlayerSlot&, Vector2, bool) { ++livesLost; });
    }
    GameSession::Create(std::move(seats));
    Scenes::Load("arenas/" + name);
    Scenes::ChangeIfAsked();
    boss = World::Find("Boss")->Get<StageBoss>();
    watch = std::make_unique<BossWatch>(*boss);
    // Step uses both the boss and the watch, so they must be set before this wait. The clock
    // restarts afterwards and counts the battle alone.
    EXPECT_TRUE(WaitUntil([this] { return boss->b_startBattle; }));
    seconds = 0;
}

Arena::~Arena() {
    players.clear();
    World::Clear(true);
    Rooms::Reset();
    GUIState::ResetState();
    GameState::currentDifficulty = Game_Difficulty::NORMAL;
    GameState::IsInEvent = false;
}

// Adds to the list without clearing it, so a second call would give each seat two players.
void Arena::LetPlay(const BossCase& row) {
    for (int seat = 0; seat < seats_; ++seat) players.push_back(row.player(seat));
}

// The players act before the frame and the watch looks after it. Lives are refilled to 9 each
// time, so deaths never use them up; livesLost counts them apart. Frames go on when the boss is
// gone, but then nobody plays.
void Arena::Step(int frames) {
    constexpr int PLENTY = 9;
    for (int i = 0; i < frames; ++i) {
        if (boss)
            for (const auto& player : players) player->Play(*boss);
        Loop::Frame(1 / 60.f);
        seconds += 1 / 60.f;
        watch->Look();
        for (int seat = 0; seat < seats_ && boss; ++seat)
            GameSession::Instance->GetPlayer(seat)->SetRemainingLives(PLENTY);
    }
}

// The condition is asked first, so one that already holds costs no frame, and one that comes true
// in the frame in which the boss vanishes still counts.
bool Arena::WaitUntil(const std::function<bool()>& condition, float longest) {
    for (const float end = seconds + longest; !condition(); Step())
        if (seconds >= end || !boss) return false;
    return true;
}

NormalPlayerController& Arena::Player(int seat) const {
    return *GameSession::Instance->GetPlayer(seat)->m_playerController;
}

// Keeps the player's height above the ground. With the boss's ground at {100, 20} and fromBoss
// {-50, 0}, the player's ground becomes {50, 20}, and who was {0, 8} above it ends at {50, 28}.
void Arena::PlacePlayer(Vector2 fromBoss, int seat) {
    NormalPlayerController& player = Player(seat);
    const Vector2 height = player.GetTransformPosition() - player.v2_groundReference;
    player.v2_groundReference = boss->v2_groundReference + fromBoss;
    player.SetTransformPosition(player.v2_groundReference + height);
}

void Arena::Fell(int seat) {
    AttackConfigurations blow;
    blow.b_forceStun = true;
    // Time left from an earlier hit could otherwise ward off this one.
    Player(seat).hits.f_currentInvincibilityTime = 0;
    Player(seat).ReceiveHit(nullptr, nullptr, nullptr, AttackInfo::Of(blow), {}, /*forceHitSuccess=*/false,
                            /*blockRPC=*/false);
}

bool Arena::Hit(float damage, const AttackConfigurations& blow, int seat) {
    // Works on a copy, in which damage replaces whatever the blow itself carried.
    AttackConfigurations configuration = blow;
    configuration.f_damage = damage;
    return boss->ReceiveHit(nullptr, nullptr, &Player(seat), AttackInfo::Of(configuration),
                            Player(seat).Position(), /*forceHitSuccess=*/false, /*blockRPC=*/false);
}

// Compares the life before and after, since the boss may lose another amount than the blow
// carries.
float Arena::LossFrom(float damage) {
    const float before = boss->f_currentLife;
    Hit(damage);
    return before - boss->f_currentLife;
}

bool Arena::Hums(const std::string& sound) const {
    return std::ranges::any_of(boss->sounds.list_sources, [&](const Ref<SoundSource>& source) {
        return source->loop && source->IsPlaying() &&
               (sound.empty() || source->clip == SoundClip::Load(sound));
    });
}
