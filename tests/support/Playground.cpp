/*
 * Sets up a small offline stage and fighters from the templates below, for tests in one process.
 * The constructor registers the types, resets chance and clock and spawns the street. Then
 * fighters, walls and sparks can be added, buttons set and time moved on by Step or WaitUntil.
 * Fighters share one drawn figure but have a dummy input each. World, rooms and the game's
 * switches are global, so the destructor puts them back, and two playgrounds must not live at
 * once.
 */
#include "tests/support/Playground.h"

#include "core/Core.h"
#include "core/animation/NormalPlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "engine/animation/StateAnimator.h"
#include "engine/loop/Loop.h"
#include "engine/math/Random.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/service/NetView.h"
#include "engine/service/Rooms.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/Sprite.h"
#include "network/Network.h"
#include "network/NetworkSessionManager.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameState.h"
#include "tests/support/Whereabouts.h"

// The names here tie three places together. Colliders and anchors name the children at the end,
// the animations name clips that Figure adds, and "grab" and "captured" name two of its frames.
// With an item in hand the prefix comes first: "knife_" and "item_idle" give the clip
// "knife_item_idle". Tests can count on round numbers: five punches of 10 stun reach the f_maxStun
// of 50, while one kick of 60 is already above it.
static const char* FIGHTER = R"({
  "components": {
    "NetView": {}, "PlayerInput": {},
    "NormalPlayerAnimation": {
      "animator_sprAnimatorBase": "Body", "animator_sprAnimatorElement": "Effect", "f_blinkTime": 0.05
    },
    "NormalPlayerController": {
      "f_maxLife": 100, "f_maxStun": 50, "f_maxSpecial": 100,
      "list_colliders": ["Box1", "Box2", "Box3", "Box4", "Box5", "Box6", "Box7", "Box8"],
      "go_grabPivo": "GrabPivot", "go_capturedPivo": "CapturedPivot",
      "str_grabPositionSpriteNameInCollection": "grab", "str_capturedPositionSpriteNameInCollection": "captured",
      "info_anchors": {"go_lowerLeftAnchor": "Left", "go_upperRightAnchor": "Right", "go_centerAnchor": "Centre"},
      "info_animations": {
        "str_idle": "idle", "str_fidget": "fidget", "str_walk": "walk", "str_walkBack": "walk_back", "str_run": "run",
        "str_prepareToJump": "jump_prepare", "str_jump": "jump", "str_jumpAirborne": "jump_air",
        "str_groundTouch": "ground_touch", "str_block": "block", "str_stun": "stun", "str_stunAnim": "stun_anim",
        "str_stunAir": "stun_air", "str_stunRecovery": "stun_recovery", "str_topple": "topple", "str_dead": "dead", "str_deadAir": "dead_air",
        "list_receiveDamageAnimations": ["hurt_1"], "str_grab": "grab", "str_captured": "captured",
        "str_capturedHorizontal": "captured_horizontal", "str_capturedVertical": "captured_vertical",
        "list_capturedHits": ["captured_hit_1"], "str_bigSpecialStart": "special_start",
        "str_bigSpecialEnd": "special_end", "str_getItem": "get_item", "str_getItemReturn": "get_item_return",
        "str_knife": "knife_", "str_itemIdle": "item_idle", "str_itemWalk": "item_walk", "str_itemRun": "item_run",
        "str_itemJump": "item_jump", "str_itemJumpAirborne": "item_jump_air", "str_itemGetItem": "item_get_item",
        "str_itemGetItemReturn": "item_get_item_return"
      },
      "movement": {
        "info_movimentation": {
          "v2_walkingSpeed": [60, 40], "v2_runningSpeed": [120, 60],
          "v2_inAirHorizontalMobility": [60, 20], "v2_inAirRunningHorizontalMobility": [120, 20],
          "f_lowerLimit": 10, "f_upperLimit": 90
        },
        "info_jump": {"f_jumpPower": 200, "f_gravity": 500, "b_prepareToJumpAnimationEnabled": true,
                      "b_groundTouchAnimationFromJumpEnabled": true}
      },
      "attacks": {
        "f_timeToClearHitCounts": 2,
        "info_attacks": {
          "attackInfo_commonPunch": {"enum_attackType": "PUNCH", "list_configurations": [
            {"str_animation": "punch_1", "f_damage": 10, "f_stun": 10, "f_timeToRecoveryFromDamage": 0.4,
             "f_timeToDisableCombo": 0.5, "f_enemyHorizontalSpeed": 40}]},
          "attackInfo_commonKick": {"enum_attackType": "KICK", "list_configurations": [
            {"str_animation": "kick_1", "f_damage": 15, "f_stun": 60, "f_enemyHorizontalSpeed": 100,
             "f_enemyVerticalSpeed": 100}]},
          "attackInfo_punchBreak": {"enum_attackType": "PUNCH", "list_configurations": [
            {"str_animation": "punch_break", "f_damage": 5}]},
          "attackInfo_kickBreak": {"enum_attackType": "KICK", "list_configurations": [
            {"str_animation": "kick_break", "f_damage": 5}]},
          "attackInfo_jumpPunch": {"enum_attackType": "AIR_PUNCH", "b_attackDisplacementEnabled": false,
            "list_configurations": [{"str_animation": "jump_punch", "f_damage": 10}]},
          "attackInfo_jumpKick": {"enum_attackType": "AIR_KICK", "b_attackDisplacementEnabled": false,
            "list_configurations": [{"str_animation": "jump_kick", "f_damage": 10}]},
          "attackInfo_areaSpecialAttack": {"enum_attackType": "SPECIAL_AREA", "list_configurations": [
            {"str_animation": "area_special", "f_damage": 20, "b_forceStun": true,
             "b_consumeResourcesInAction": true, "f_special": 25}]},
          "list_combos": ["Combos"],
          "list_blitzPunch": [{"enum_attackType": "BLITZ_PUNCH", "list_configurations": [
            {"str_animation": "blitz_punch", "f_damage": 20, "f_attackDisplacementInX": 100}]}],
          "list_blitzPunchInCombo": [
            {"enum_attackType": "BLITZ_PUNCH", "list_configurations": [{"str_animation": "combo_blitz_punch"}]},
            {"enum_attackType": "BLITZ_PUNCH", "list_configurations": [{"str_animation": "combo_blitz_punch"}]}],
          "attackInfo_grabCommonAttack": {"enum_attackType": "GRAB_HIT", "list_configurations": [
            {"str_animation": "grab_attack", "f_damage": 5}]},
          "attackInfo_grabFinisherAttack": {"enum_attackType": "GRAB_HIT", "list_configurations": [
            {"str_animation": "grab_finisher", "f_damage": 10, "b_forceStun": true}]},
          "attackInfo_grabForwardThrow": {"enum_attackType": "THROW", "list_configurations": [
            {"str_animation": "throw_forward", "f_damage": 10, "b_forceStun": true, "b_stunAirDamage": true,
             "f_enemyHorizontalSpeed": 150, "f_enemyHorizontalMinSpeed": 150, "f_enemyVerticalSpeed": 100}]},
          "attackInfo_grabBackThrow": {"enum_attackType": "THROW", "list_configurations": [
            {"str_animation": "throw_back", "f_damage": 10, "b_forceStun": true}]},
          "attackInfo_grabSuplexThrow": {"enum_attackType": "THROW", "list_configurations": [
            {"str_animation": "throw_suplex", "f_damage": 30, "b_forceStun": true}]},
          "attackInfo_itemPunch": {"enum_attackType": "PUNCH", "list_configurations": [
            {"str_animation": "punch", "f_damage": 15}]},
          "attackInfo_itemThrown": {"enum_attackType": "KICK", "list_configurations": [
            {"str_animation": "throw"}]}
        }
      },
      "hits": {"info_damage": {"f_timeToRecoveryFromStun": 1, "f_invincibilityTimeFromStunRecovery": 1,
                               "f_deadTimeToDestroy": 1, "attackInfo_stunAirDamage": {"list_configurations": [
                                 {"f_damage": 7, "b_forceStun": true}]}}},
      "grabs": {"info_grabInfo": {"i_maxGrabHits": 3, "f_timeToBreakGrab": 2}}
    }
  },
  "children": [
    {"name": "Body", "components": {"Sprite": {}, "SpriteAnimator": {}}},
    {"name": "Effect", "active": false, "components": {"Sprite": {}, "SpriteAnimator": {}}},
    {"name": "Left", "position": [-10, 0]}, {"name": "Right", "position": [10, 0]},
    {"name": "Centre", "position": [0, 30]}, {"name": "GrabPivot"}, {"name": "CapturedPivot"},
    {"name": "Combos", "components": {"ComboList": {"comboList": [{"attackList": [
      {"enum_attackType": "PUNCH", "list_configurations": [
        {"str_animation": "punch_2", "f_damage": 10, "f_timeToDisableCombo": 0.6}]},
      {"enum_attackType": "KICK", "list_configurations": [
        {"str_animation": "kick_2", "f_damage": 20, "b_forceStun": true}]}]}]}}},
    {"name": "Box1", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "BODY"}}},
    {"name": "Box2", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "HIT"}}},
    {"name": "Box3", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "HIT"}}},
    {"name": "Box4", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "GRAB_HIT"}}},
    {"name": "Box5", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "GRAB_AREA"}}},
    {"name": "Box6", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "GRAB_HAND"}}},
    {"name": "Box7", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "ITEM_HAND"}}},
    {"name": "Box8", "components": {"TriggerBox": {}, "NormalPlayerColliderInfo": {"enum_colliderType": "FOOT"}}}
  ]
})";

// StageReferences, the collision map and the controller sit on one object, so the controller
// refers to "Stage", its own. The middle is half of 400 by 240; move it along if a corner moves.
static const char* STREET = R"({"children": [
  {"name": "LowerLeft", "position": [0, 0]}, {"name": "UpperRight", "position": [400, 240]},
  {"name": "Middle", "position": [200, 120]},
  {"name": "Stage", "components": {
    "StageReferences": {"anchor_lowerLeft": "LowerLeft", "anchor_upperRight": "UpperRight",
                        "anchor_middleCenter": "Middle"},
    "CollisionMap": {},
    "StageController": {"stageRef_stageReferences": "Stage", "map_collision": "Stage"}}}
]})";

// A block with arms: what it does shows in its boxes alone. Clips that play once last 0.3 s, and strike in
// the middle.
static std::shared_ptr<SpriteCollection> Figure() {
    // Made on the first call and then shared by the fighters of later tests too, so a test that
    // changed the collection would change it for those after it.
    static const auto figure = [] {
        // The body's numbers agree with the anchors in FIGHTER: Left at -10, Right at 10 and
        // Centre at 30. The C_ names match the collider types there, such as C_HIT and HIT. The P_
        // names have no collider, and their boxes have no size.
        const SheetBox body{"C_BODY", 0, 30, 20, 60, 0}, fist{"C_HIT", 20, 40, 20, 10, 0};
        const SheetBox hold{"C_GRAB_HIT", 20, 40, 20, 10, 0}, hand{"C_GRAB_HAND", 12, 40, 6, 10, 0};
        const SheetBox area{"C_GRAB_AREA", 0, 40, 12, 20, 0}, foot{"C_FOOT", 0, 0, 0, 0, 0};
        const SheetBox reach{"C_ITEM_HAND", 10, 0, 0, 0, 0}, ball{"P_BULLET", 20, 40, 0, 0, 0};
        const SheetBox grip{"P_GRAB", 20, 0, 0, 0, 0}, neck{"P_CAPTURED", 0, 0, 0, 0, 0};
        // As large as the body, for a fighter in flight, who strikes with all of it.
        const SheetBox whole{"C_HIT", 0, 30, 20, 60, 0};
        // These are indexes into sheet.frames, so they must keep the order of the lists below:
        // STAND is the first list, with body, area, hand and foot, and FLY the ninth. A new frame
        // needs its name and its list in the same place.
        enum { STAND, STRIKE, HURT, LIE, REACH, HOLD, HELD, HOLD_STRIKE, FLY };
        Sheet sheet;
        for (auto& boxes : std::vector<std::vector<SheetBox>>{{body, area, hand, foot},
                                                              {body, fist, ball},
                                                              {body, area},
                                                              {},
                                                              {body, reach},
                                                              {body, grip},
                                                              {body, area, neck},
                                                              {body, grip, hold},
                                                              {body, whole}})
            sheet.frames.push_back({std::to_string(sheet.frames.size()), 0, 0, 0, 0, 0, 0, 0, boxes});
        // The frames are called "0" to "8" by their index. These two get the names by which
        // FIGHTER looks up the positions of a grab.
        sheet.frames[HOLD].name = "grab";
        sheet.frames[HELD].name = "captured";
        auto add = [&](std::initializer_list<const char*> names, SheetClip::Wrap wrap,
                       std::initializer_list<int> frames) {
            for (const char* name : names) {
                // Ten steps a second, so three steps make the 0.3 s and one step lasts 0.1 s.
                SheetClip clip{name, 10, wrap, 0, {}};
                for (int frame : frames) clip.steps.push_back({frame, "", 0, 0});
                sheet.clips.push_back(clip);
            }
        };
        using enum SheetClip::Wrap;
        // None of these clips strikes. STAND is the one frame with a grabbing hand, so a fighter
        // can take hold of somebody while idle or moving, but not while hurt, blocking or
        // attacking.
        add({"idle", "walk", "walk_back", "run", "jump_air", "knife_item_idle", "knife_item_walk",
             "knife_item_run"},
            Loop, {STAND, STAND});
        add({"block"}, Loop, {HURT});
        // The only looping clip with a C_HIT box: whoever is thrown through the air can hit others
        // on the way.
        add({"stun_air"}, Loop, {FLY});
        add({"dead_air"}, Loop, {LIE});
        add({"grab"}, Loop, {HOLD});
        add({"captured", "captured_horizontal", "captured_vertical"}, Loop, {HELD});
        add({"fidget", "jump_prepare", "jump", "ground_touch", "special_start", "special_end",
             "get_item_return", "knife_item_jump", "knife_item_jump_air", "knife_item_get_item_return"},
            Once, {STAND, STAND, STAND});
        add({"hurt_1"}, Once, {HURT, HURT, HURT});
        add({"captured_hit_1"}, Once, {HELD, HELD, HELD});
        // LIE has no boxes at all, so a fighter on the ground offers nothing to strike or to grab
        // until another clip begins.
        add({"topple", "stun", "stun_anim", "stun_recovery", "dead"}, Once, {LIE, LIE, LIE});
        add({"get_item", "knife_item_get_item"}, Once, {REACH, REACH, REACH});
        // The fist is out from 0.1 s to 0.2 s. Before and after it the frame is HURT, which has a
        // body and a grab area, so the attacker can be hit or grabbed then. A test that looks for
        // the hit has to let at least 0.1 s pass.
        add({"punch_1", "punch_2", "punch_3", "kick_1", "kick_2", "jump_punch", "jump_kick", "blitz_punch",
             "blitz_kick", "combo_blitz_punch", "area_special", "punch_break", "kick_break", "knife_punch",
             "knife_throw"},
            Once, {HURT, STRIKE, HURT});
        // The grip stays through all three steps, so the captured one keeps a place to hang on.
        // The box that strikes is there in the middle step alone.
        add({"grab_attack", "grab_finisher", "throw_forward", "throw_back", "throw_suplex"}, Once,
            {HOLD, HOLD_STRIKE, HOLD});
        return std::make_shared<SpriteCollection>("figure", std::move(sheet));
    }();
    return figure;
}

Playground::Playground() {
    // Types have to be known before a template with such components is spawned, so this comes
    // before the street.
    RegisterTypes<NetView, SoundSource, Sprite, SpriteAnimator, StageController, StageReferences,
                  TriggerBox>();
    RegisterCore();
    RegisterNetwork();
    NetworkSessionManager::PlayInOfflineMode();
    Rooms::CheckBytes(true);
    // With the same seed and a clock from zero, a test takes the same course whatever ran before
    // it.
    Random::Seed(1);
    Clock::Reset();
    // Templates outlive a playground, and the game's own list may be loaded already. It must not
    // be replaced by this empty one.
    if (!Content::HasTemplate("PlayableCharacters/PlayableCharacters"))  // a save lists them
        Content::AddTemplate("PlayableCharacters/PlayableCharacters",
                             R"({"components": {"PlayableCharacterList": {}}})");
    Content::AddTemplate("Test/Fighter", FIGHTER);
    Content::AddTemplate("Test/Street", STREET);
    World::Spawn("Test/Street");
}

Playground::~Playground() {
    World::Clear(true);
    Rooms::Reset();
    // These are static and survive the world. A test that stops during a pause or a special would
    // otherwise leave the next one frozen or offline mode mixed up.
    StageController::IsGamePaused = StageController::SpecialInAction = false;
    GameState::isOnline = false;
    GameState::currentPlayMode = Game_Mode::CAMPAIGN;
}

NormalPlayerController& Playground::AddFighter(Vector2 place) {
    return Dress(World::Spawn("Test/Fighter", place));
}

NormalPlayerController& Playground::AddEnemy(Vector2 place) {
    NormalPlayerController& enemy = AddFighter(place);
    ChangeSides(enemy);
    return enemy;
}

// Gives the object what its template can't: the figure and a device. The object needs a
// SpriteAnimator below it and a NormalPlayerController with its PlayerInput, as nothing is checked
// here. Do it before the first Step, so that no frame runs without sprites or input.
NormalPlayerController& Playground::Dress(SceneObject& object) {
    object.GetBelow<SpriteAnimator>()->collection = Figure();
    auto& fighter = *object.Get<NormalPlayerController>();
    fighter.input_playerInput->userInput_originalUserInput = std::make_shared<DummyPlayerInput>();
    fighter.collectionData_playerSprites = Figure();
    return fighter;
}

void Playground::ChangeSides(NormalPlayerController& enemy) {
    // The fighter leaves the global list under its old flag and joins again under the new one.
    // With the flag changed first, it would be taken out as an enemy that it never was in the
    // list.
    enemy.RemovePlayerInGlobalList();
    enemy.b_isEnemy = true;
    enemy.AddPlayerInGlobalList();
    enemy.b_right = false;
    // An enemy made here can't take hold of anybody. The entry becomes empty but stays in the
    // list, so the other boxes keep their places. Call ChangeSides once for each fighter, because
    // this loop reads the type of each entry and counts on none being empty.
    for (Ref<PlayerColliderInfo>& box : enemy.list_colliders)
        if (box->enum_colliderType == COLLIDER_TYPE::GRAB_HAND) box = nullptr;
}

Wall& Playground::AddWall(Rect area) {
    SceneObject& object = World::Create("wall");
    // The object stands in the middle of the area and the box has its full size. An area from x
    // 100 to 140 gives a position of 120 and a width of 40.
    object.SetPosition(area.Centre());
    object.Add<TriggerBox>().size = {area.Width(), area.Height()};
    return object.Add<Wall>();
}

HitSparkContainer& Playground::AddHitSparks(size_t count) {
    auto& sparks = World::Create("sparks").Add<HitSparkContainer>();
    while (sparks.list_sparks.size() < count) {
        SceneObject& object = World::Create("spark");
        auto& spark = object.Add<HitSparkItem>();
        // No template connects these parts, so it is done by hand. The animator gets a single
        // state with an empty clip, enough for a spark to be shown without any sprites.
        spark.sprRen_sprite = &object.Add<Sprite>();
        spark.anim_animator = &object.Add<StateAnimator>();
        spark.anim_animator->states = {{"Shown", "", "", 0, false, {}, {}, {}}};
        sparks.list_sparks.push_back(&spark);
    }
    // The stage knows one container, so a second call takes the place of the first.
    Stage().hitContainer_container = &sparks;
    return sparks;
}

DummyPlayerInput& Playground::Buttons(NormalPlayerController& fighter) {
    // The cast isn't checked. It holds for fighters that went through Dress and have kept the
    // input they got there.
    return static_cast<DummyPlayerInput&>(*fighter.input_playerInput->userInput_originalUserInput);
}

void Playground::Hold(NormalPlayerController& fighter, INPUT_TYPE button) {
    // Only notes the edge. The fighter learns of it in the next Step, so Hold for two buttons
    // without a Step between presses both in the same frame.
    Buttons(fighter).Set(button, ButtonEdge::Pressed, true);
}
void Playground::LetGo(NormalPlayerController& fighter, INPUT_TYPE button) {
    Buttons(fighter).Set(button, ButtonEdge::Release, true);
}
// One frame passes with the button down. The release is noted but not yet played when this
// returns, so it takes another Step before the fighter sees it.
void Playground::Press(NormalPlayerController& fighter, INPUT_TYPE button) {
    Hold(fighter, button);
    Step();
    LetGo(fighter, button);
}

void Playground::Step(int frames) {
    for (int i = 0; i < frames; ++i) {
        Loop::Frame(FRAME);
        // An edge lasts for one frame: without this, a single Hold would look like a new press in
        // each frame of a longer Step. Inputs with another device, or with none, give a null
        // pointer in the cast and are left alone.
        for (PlayerInput* input : World::FindAll<PlayerInput>())
            if (auto* buttons = dynamic_cast<DummyPlayerInput*>(input->userInput_originalUserInput.get()))
                buttons->ForgetEdges();
    }
}

float Playground::WaitUntil(const std::function<bool()>& condition, const std::source_location& caller) {
    // 600 frames of 1/60 s are the ten seconds. A condition that holds already returns 0 without a
    // frame. Unlike Side::WaitUntil, a vain wait doesn't throw: the failure is recorded, 10 is
    // returned and the test goes on, so what follows must bear that the condition isn't met.
    for (int frame = 0; frame < 600; ++frame) {
        if (condition()) return float(frame) * FRAME;
        Step();
    }
    ADD_FAILURE_AT(caller.file_name(), int(caller.line()))
        << "waited in vain for ten seconds in " << Whereabouts();
    return 10;
}
