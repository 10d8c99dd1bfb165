// Every script that takes the game out of the players' hands: each kind on a bare stage, where a new kind
// adds a row, and then all that the stages have, in their places.
#pragma once

#include <ostream>
#include <set>
#include <string>
#include <vector>

#include "engine/object/World.h"

// Lists what the script tests run through and starts it. A ScriptCase carries the JSON of the
// objects for a bare stage, to be opened first, after which StartScript switches on the object
// named "Script" and sets it going. The flags tell a test which outcome to expect instead of an
// ordinary return to play. A StageCase names a whole stage and holds its exceptions, for the tests
// that go through stages as they are.
struct ScriptCase {
    const char* name;
    // The objects are separated by commas without a bracket around them, so a row can hold
    // several. Paths such as "/Middle" refer to other objects of the same row.
    const char* objects;  // on a bare stage; the one named "Script" is switched on and told to "Interact"
    bool leavesStage = false;
    bool costsLife = false;  // with the last one the game is over
};
// GoogleTest finds this by the type of its argument, so it has to stay in the namespace of
// ScriptCase. Without it a failed case would be shown as raw bytes instead of by its name.
inline void PrintTo(const ScriptCase& script, std::ostream* out) { *out << script.name; }

// Rows are filled in by position, and flags left out are false; "Bomb" has to write out the first
// flag to reach the second. Where the scene belongs to another object, as in "Train" or
// "TruckAmbush", "Script" is a small cutscene that runs it by its path, so that every row can be
// started in the same way. Events that are waited for with ComplexEvent, as in "HUDZoom" and
// "Stampede", stand between HoldPlayers and ReleasePlayers. In "Bomb", "Defuse" stops the timer,
// resumes the stage's and then sends Kill to "Script", whose own wait is 60 seconds long.
inline const ScriptCase SCRIPTS[] = {
    {"Opening", R"({"name": "Script", "template": "Cutscenes/Opening",
                    "components": {"ConfigurableFrustumEvent": null}})"},
    {"NeonMileOpening", R"({"name": "Script", "template": "NeonMile/Opening",
                            "components": {"ConfigurableFrustumEvent": null}})"},
    {"Talk", R"({"name": "Script", "template": "Cutscenes/Talk", "position": [200, 0],
                 "components": {"Cutscene": {"actions": {"walk": {"isEnabled": true}}}}})"},
    {"BossShow", R"({"name": "Script", "template": "Cutscenes/BossShow", "position": [60, 0],
        "components": {"BossShowEvent": {"StartSpecialAction": "fidget", "MiddlePosition": "/Middle"}},
        "children": [{"name": "Standing", "components": {"Sprite": {"collection": "sprites/gristle"}}}]},
        {"name": "Middle", "position": [360, 40]})"},
    {"HUDZoom",
     R"({"name": "Script", "children": [{"name": "Zoom", "active": false, "components": {"Camera": {}}}],
        "components": {"HUDZoomEvent": {"ZoomCam": "./Zoom", "ZoomPos": "."}, "Cutscene": {"actions": [
            {"do": "HoldPlayers"}, {"do": "ComplexEvent", "m_complexEventScript": "."}, {"do": "ReleasePlayers"}]}}})"},
    {"OntoTheQuay", R"({"name": "Script", "components": {"LocadoraStartEvent": {}}})"},
    {"PastTheCounter",
     R"({"name": "Script", "position": [1545, 0], "components": {"LocadoraBalcaoEvent": {"m_leftLimits": 1972, "m_rightLimits": 5000}}}, {"position": [2100, 0],
        "components": {"BecoStartEvent": {}, "ConfigurableFrustumEvent": {"eventReceiver": "."}}})"},
    {"TruckAmbush", R"({"name": "Chase", "template": "GantryBridge/Chase"}, {"name": "Script", "components": {
        "Cutscene": {"actions": [{"do": "RunCutscene", "m_cutscene": "/Chase/Ambush", "m_waitCompletion": true}]}}})"},
    {"Passage", R"({"name": "Script", "template": "Cutscenes/Passage", "position": [1000, 0],
        "components": {"Cutscene": {"actions": {"limits": {"m_leftLimits": 1000, "m_rightLimits": 2000}}}}})"},
    {"Arrival", R"({"name": "Script", "template": "TigerFair/Arrival",
                    "components": {"ConfigurableFrustumEvent": null, "Escort": {"m_escortEndSpeed": 400, "m_cameraEndSpeed": 400}}})"},
    // Waves with the number -1 are skipped.
    {"TicketBooth",
     R"({"name": "Script", "components": {"Cutscene": {"actions": [{"do": "RunCutscene", "m_cutscene": "/Booth/Scene"}]}}},
        {"name": "Booth", "template": "TigerFair/Booth", "position": [60, 0], "components": {"Wave": {"i_id": -1}}, "children": [
            {"name": "Scene", "components": {"ConfigurableFrustumEvent": null}}, {"name": "Leader", "position": [2000, 70]}]})"},
    {"Train",
     R"({"name": "Script", "components": {"Cutscene": {"actions": [{"do": "RunCutscene", "m_cutscene": "/Gate/Scene"}]}}},
        {"name": "Gate", "template": "MossPark/Train", "components": {"Wave": {"i_id": -1}, "WaveTrainEvent": {"list_enemies_normal": []}},
         "children": [{"name": "Scene", "components": {"ConfigurableFrustumEvent": null}}]})"},
    {"Bandstand",
     R"({"name": "Script", "components": {"Cutscene": {"actions": [{"do": "RunCutscene", "m_cutscene": "/Bandstand/Scene"}]}}},
        {"name": "Bandstand", "template": "MossPark/Bandstand", "components": {"Wave": {"i_id": -1}}, "children": [
            {"name": "Scene", "components": {"ConfigurableFrustumEvent": null}}, {"name": "Leader", "components": {"Lorvat66IA": null}}]})"},
    {"GoodsLift", R"({"name": "Script", "components": {"Cutscene": {"actions": [
            {"do": "RunCutscene", "m_cutscene": "/Lift/Boarding"}, {"do": "WaitScenarioLoopEnded", "m_scenarioLoopToCheck": "/Lift/Shaft"}]}}},
        {"name": "Lift", "template": "PowerPlant/GoodsLift", "components": {"ElevatorEvent": {"BGLayerDuration": [0.5, 0.5, 0.5]}}, "children": [
            {"name": "Boarding", "components": {"ConfigurableFrustumEvent": null}},
            {"name": "Departure", "components": {"Cutscene": {"actions": {"boarding": {"m_amountTime": 0.2}}}}},
            {"name": "Wave 1", "components": {"Wave": {"i_id": -1}}}, {"name": "Wave 2", "components": {"Wave": {"i_id": -1}}},
            {"name": "Wave 3", "components": {"Wave": {"i_id": -1}}}]})"},
    {"Stampede",
     R"({"name": "Pack", "template": "TigerFair/Stampede"}, {"name": "Script", "components": {"Cutscene": {"actions": [
        {"do": "HoldPlayers"}, {"do": "SendMessage", "linkedObject": "/Pack", "customMessage": "TriggerBurst"},
        {"do": "ComplexEvent", "m_complexEventScript": "/Pack"}, {"do": "ReleasePlayers"}]}}})"},
    {"Rumble", R"({"name": "Script", "template": "TigerFair/Rumble",
                   "components": {"ConfigurableFrustumEvent": null}})"},
    {"Bomb",
     R"({"name": "Bomb", "template": "TigerFair/Bomb", "components": {"BombTimeEvent": {"TimeLimitNormal": 0}},
            "children": [{"name": "Again", "components": {"Cutscene": {"actions": {"again": {"linkedCutscene": "/Defuse"}}}}}]},
        {"name": "Script", "components": {"Cutscene": {"actions": [{"do": "ComplexEvent", "m_complexEventScript": "/Bomb"},
            {"do": "WaitForSeconds", "m_amountTime": 60}]}}},
        {"name": "Defuse", "components": {"Cutscene": {"actions": [
            {"do": "SendMessage", "linkedObject": "/Bomb", "customMessage": "StopTimer"}, {"do": "ResumeTimer"},
            {"do": "SendMessage", "linkedObject": "/Script", "messageToSend": "Kill"}]}}})",
     /*leavesStage=*/false, /*costsLife=*/true},
    {"StageClear", R"({"name": "Script", "template": "Cutscenes/StageClear",
                       "components": {"Cutscene": {"actions": {"talk": {"isEnabled": true}}}}})",
     /*leavesStage=*/true},
};

// The objects must have been opened before, since "Script" is looked up by its name. Any stage
// with an object of that name will do, not just the rows above.
inline void StartScript() {
    // Switched on first, so that a script which begins inactive is active when the message comes.
    The("Script").SetActive(true);
    The("Script").Send("Interact");
}

// A stage is hurried through from end to end. Each of its lists must run on the way, so a new one needs no
// row.
struct StageCase {
    std::string scene;
    // Names listed here are exempt from the rule that each list must run. Whatever is added should
    // be run by a row of SCRIPTS instead, as "Again" is by "Bomb".
    std::set<std::string> notOnTheWay = {};  // lists, by the names of their objects
    // Numbers count from 0, in the order in which the talks come. Level03 leaves out 3, and
    // Level06 has 5 before 4. Left empty, there is no exception.
    std::vector<long> talks = {};            // where one is missing or they don't come as in the stage's file
};
inline void PrintTo(const StageCase& stage, std::ostream* out) { *out << stage.scene; }

// A row with just a name has no exceptions. Level06 needs the empty braces in the middle, because
// the talks are the third field.
inline const StageCase STAGES[] = {
    {"Level01"}, {"Level02"}, {"Level03", {"Again"}, {0, 1, 2, 4}},  // the row "Bomb" above has it
    {"Level04"}, {"Level05"}, {"Level06", {}, {0, 1, 2, 3, 5, 4}},
    {"Level07"}, {"Level08"}, {"ModeTrovalis_Level06"},
};
