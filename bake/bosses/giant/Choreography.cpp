/*
 * Turns the clips of a JSON file into dances with one full step for every tick. ReadDance keeps
 * one running pose: each key changes it through Apply, and AddKey then blends from the pose before
 * to the pose after. What a key leaves out therefore carries over from the keys before it. Marks
 * are timed last, for they can run across several keys.
 */
#include "bake/bosses/giant/Choreography.h"

#include <cmath>
#include "bake/draw/Motion.h"

namespace bosses::giant {

using rig::Json;

static double Eased(const std::string& ease, double t) {
    if (ease == "in") return t * t;
    if (ease == "out") return EaseOut(t);
    // Also for a key without an ease, or with an unknown one.
    return EaseInOut(t);
}

// A key says only what changes; "hands" says it for both.
static void Apply(Json& pose, const Json& change, const Json& poses) {
    // The named pose goes in first, so the key's own fields win over it. Poses may build on
    // others, but not in a circle, or this would never end.
    if (change.contains("pose")) Apply(pose, poses.at(change["pose"].get<std::string>()), poses);
    for (const char* hand : {"left", "right"})
        for (const char* field : {"hands", hand})
            if (change.contains(field)) pose[hand].merge_patch(change[field]);
    for (const char* field : {"rise", "head", "face", "leansOver", "mark"})
        if (change.contains(field)) pose[field] = change[field];
}

static double Blended(const Json& from, const Json& to, double t) {
    return std::lerp(from.get<double>(), to.get<double>(), t);
}

static HandStep HandAt(const Json& from, const Json& to, double side, double t, int tick) {
    constexpr int TICKS_TO_CHANGE_GRIP = 4;
    const Grip before = Grip::Named(from.at("grip")), after = Grip::Named(to.at("grip"));
    const bool changes = before.curl != after.curl && tick < TICKS_TO_CHANGE_GRIP;
    // Both hands are written alike and mirrored here: "at" of 100, 50, 20 puts the left hand at
    // 100 turned by -20, the right one at -100 turned by 20.
    HandStep hand{side * Blended(from.at("at")[0], to.at("at")[0], t),
                  Blended(from["at"][1], to["at"][1], t),
                  -side * Blended(from["at"][2], to["at"][2], t),
                  changes ? before.HalfWayTo(after) : after,
                  {},
                  to.value("does", std::set<std::string>{})};
    // Coming from a pose without a floor, the hand has the new depth at once instead of gliding
    // there. Going to one without, it loses its floor at the first tick.
    if (to.at("floor").is_number())
        hand.floor = Blended(from.at("floor").is_number() ? from["floor"] : to["floor"], to["floor"], t);
    return hand;
}

static void AddKey(Dance& dance, const Json& from, const Json& to, const Json& key) {
    const int ticks = key.at("ticks");
    for (int tick = 0; tick < ticks; ++tick) {
        // Counts from 1, so the last tick reaches the pose itself and the first has already left
        // the old one: four ticks give 0.25, 0.5, 0.75 and 1 before easing.
        const double t = Eased(key.value("ease", ""), double(tick + 1) / ticks);
        // Changes sign every two ticks.
        const double tremble = key.value("tremble", 0.0) * (tick / 2 % 2 ? 1 : -1);
        Step step{Blended(from.at("rise"), to.at("rise"), t),
                  Blended(from.at("head")[0], to.at("head")[0], t) + tremble * 0.6,
                  Blended(from["head"][1], to["head"][1], t),
                  Blended(from["head"][2], to["head"][2], t),
                  to.at("face"),
                  to.at("leansOver"),
                  HandAt(from.at("left"), to.at("left"), 1, t, tick),
                  HandAt(from.at("right"), to.at("right"), -1, t, tick),
                  to.at("mark"),
                  0,
                  tick == 0 ? key.value("event", "") : "",
                  tick == 0};
        // Opposite signs, so the hands shake apart and together. The pose itself is untouched, and
        // the next key starts without the tremble.
        step.left.x += tremble;
        step.right.x -= tremble;
        dance.steps.push_back(std::move(step));
    }
}

// A mark runs once over all the steps in a row that have it.
static void TimeMarks(std::vector<Step>& steps) {
    for (size_t first = 0, end = 0; first < steps.size(); first = end) {
        while (end < steps.size() && steps[end].mark == steps[first].mark) ++end;
        // Four steps get 0, 0.25, 0.5 and 0.75. It stays below 1, which DrawLight relies on to end
        // on the last drawing.
        for (size_t i = first; i < end; ++i) steps[i].markTime = double(i - first) / double(end - first);
    }
}

static Dance ReadDance(const std::string& name, const Json& clip, const Json& poses) {
    Dance dance{name, SheetClip::Wrap::Once, 0, {}};
    Json pose = Json::object();
    // The rest pose supplies every field, since AddKey reads them without defaults.
    Apply(pose, poses.at("rest"), poses);
    Apply(pose, poses.at(clip.value("from", "rest")), poses);
    for (const Json& key : clip.at("keys")) {
        if (key.value("repeats", false)) {
            dance.wrap = SheetClip::Wrap::LoopSection;
            // Taken before the key's steps are added, so the loop returns to its first one. If
            // several keys repeat, the last one counts.
            dance.loopStart = int(dance.steps.size());
        }
        const Json before = pose;
        Apply(pose, key, poses);
        AddKey(dance, before, pose, key);
    }
    TimeMarks(dance.steps);
    return dance;
}

std::vector<Dance> ReadChoreography() {
    const Json all = ReadJson("content/bosses/giant/clips.json");
    std::vector<Dance> dances;
    for (const auto& [name, clip] : all.at("clips").items())
        dances.push_back(ReadDance(name, clip, all.at("poses")));
    return dances;
}

}  // namespace bosses::giant
