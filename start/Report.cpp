/*
 * Writes a snapshot of the running game into a JSON object. WriteReport reads the stage and the
 * session, each of which may be absent, and DescribeAll turns their lists into arrays through the
 * Describe overload that fits the element. Fighters and items share Place for name and position.
 * The ordered JSON type keeps the fields in the order in which they are added here.
 */
#include "start/Report.h"

#include <nlohmann/json.hpp>

#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Scenes.h"
#include "engine/sprite/SpriteAnimator.h"
#include "items/Item.h"
#include "stage/StageController.h"
#include "stage/camera/CameraController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"

using Json = nlohmann::ordered_json;

// One decimal, halves away from zero: 0.25 becomes 0.3. It widens to double first, because a
// float's 0.1 would turn up in the report as 0.10000000149.
static double Rounded(float value) { return std::round(double(value) * 10) / 10; }

// Fighters are matched by address; -1 means that there is no session or that no seat holds this
// one, and Describe then leaves the field out.
static int SeatOf(const PlayerController& fighter) {
    if (const GameSession* session = GameSession::Instance.Get())
        for (const auto& seat : session->m_players)
            if (seat && seat->m_playerController.Get() == &fighter) return seat->m_slotIdx;
    return -1;
}

// The ground reference is the spot on the floor below the object, so height is what remains above
// it: at y 1.5 over a ground of 0.5 it is 1.
static Json Place(const DynamicObject& object) {
    return {{"name", object.Host().Name()},
            {"x", Rounded(object.v2_groundReference.x)},
            {"y", Rounded(object.v2_groundReference.y)},
            {"height", Rounded(object.GetTransformPosition().y - object.v2_groundReference.y)}};
}

// The animation, its animator and the current clip may each be missing; the action is then empty.
static std::string ClipOf(const PlayerController& fighter) {
    const PlayerAnimation* animation = fighter.animation_playerAnimation.Get();
    const SpriteAnimator* body = animation ? animation->animator_sprAnimatorBase.Get() : nullptr;
    const SheetClip* clip = body ? body->CurrentClip() : nullptr;
    return clip ? clip->name : "";
}

static Json Describe(const PlayerController& fighter) {
    Json record = Place(fighter);
    if (int seat = SeatOf(fighter); seat >= 0) record["seat"] = seat;
    // The state exists only for this kind of controller; other fighters are reported without the
    // field.
    if (auto* normal = dynamic_cast<const NormalPlayerController*>(&fighter))
        record["state"] = NameOf(normal->GetPlayerState());
    record["action"] = ClipOf(fighter);
    record["life"] = Rounded(fighter.f_currentLife);
    return record;
}

static Json Describe(const Item& item) {
    Json record = Place(item);
    record["inUse"] = item.b_inUse;
    return record;
}

static Json Describe(const PlayerSlot& seat) {
    return {{"character", seat.m_selectedCharacter ? seat.m_selectedCharacter->Host().Name() : ""},
            {"state", NamesOf(seat.SlotState())[size_t(seat.SlotState())].name},
            {"lives", seat.RemainingLives()},
            {"score", seat.m_totalScore}};
}

template<class List>
static Json DescribeAll(const List& list) {
    // Starts as an array, so that an empty list is written as [] and not as null.
    Json records = Json::array();
    // Empty entries are skipped, so a record's place in the array need not be its seat or slot
    // number.
    for (const auto& each : list)
        if (each) records.push_back(Describe(*each));
    return records;
}

void WriteReport(Json& report) {
    report["scene"] = Scenes::Current();
    if (const StageController* stage = StageController::Instance.Get()) {
        report["clock"] = stage->GetTimeLeft();
        // 0 stands for no wave running.
        report["wave"] = stage->wave_currentWave ? stage->wave_currentWave->i_id : 0;
        report["lastWave"] = stage->i_lastBeatenWave;
        // Without a camera the field is left out.
        if (stage->cameraController_camera)
            report["camera"] = Rounded(stage->cameraController_camera->Position().x);
        report["players"] = DescribeAll(stage->players);
        report["enemies"] = DescribeAll(stage->enemies);
        report["bosses"] = DescribeAll(stage->bosses);
        report["items"] = DescribeAll(stage->itens);
    }
    if (const GameSession* session = GameSession::Instance.Get())
        report["seats"] = DescribeAll(session->m_players);
}
