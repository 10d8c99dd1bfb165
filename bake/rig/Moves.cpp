#include "bake/rig/Moves.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace rig {

static const std::set<std::string> EASES = {"lin", "in", "out", "io", "back"},
                                   WRAPS = {"once", "loop", "pingpong", "section"},
                                   STRIKERS = {"fistF", "fistB", "footF", "footB", "weapon", "body"},
                                   BOXES = {"C_HIT",       "C_GRAB_AREA", "C_GRAB_HAND", "C_FOOT",
                                            "C_ITEM_HAND", "P_GRAB",      "P_CAPTURED",  "P_BULLET"};

static void ReadLeg(Fields& fields, char side, Leg& leg) {
    std::string free = std::string("leg") + side, planted = std::string("foot") + side;
    std::array<double, 2> foot{};
    std::vector<double> angles;
    if (fields.Read(free, angles)) {
        if (angles.size() < 3 || angles.size() > 4)
            fields.Mistake(free, "is no [thigh, shin, foot] or [thigh, shin, foot, stretch]");
        angles.resize(4, 1);
        leg = {false, {angles[0], angles[1], angles[2]}, angles[3]};
    }
    if (fields.Read(planted, foot)) leg = {true, {foot[0], foot[1]}, 1};
}

// A pose lists only what differs from the one it comes from.
class PoseReader {
public:
    using Where = std::function<std::string(const std::string& name)>;

    PoseReader(const Json& json, Where where, Mistakes& mistakes)
        : json_(json), where_(std::move(where)), mistakes_(mistakes) {}

    Pose Read(const std::string& name, int depth = 0) {
        std::string where = where_(name);
        if (!json_.contains(name) || depth > 20) {
            mistakes_.Add(where, depth > 20 ? "comes from itself" : "missing");
            return {};
        }
        Fields fields(json_.at(name), where, mistakes_);
        Pose pose;
        std::string from;
        if (fields.Read("from", from)) pose = Read(from, depth + 1);
        fields.Read("lean", pose.lean);
        fields.Read("head", pose.head);
        fields.Read("spin", pose.spin);
        fields.Read("twist", pose.twist);
        fields.Read("x", pose.x);
        fields.Read("hip", pose.hip);
        fields.Read("lift", pose.lift);
        fields.Read("squash", pose.squash);
        fields.Read("over", pose.over);
        fields.Read("weapon", pose.weapon);
        fields.Read("face", pose.face);
        fields.Read("hands", pose.hands);
        for (Side side : {NEAR, FAR}) {
            char letter = side == NEAR ? 'F' : 'B';
            std::vector<double> arm;
            if (fields.Read(std::string("arm") + letter, arm)) {
                if (arm.size() < 2 || arm.size() > 3)
                    mistakes_.Add(where + ".arm" + letter, "is no [upper, lower] or [upper, lower, stretch]");
                arm.resize(3, 1);
                pose.arm[side] = {arm[0], arm[1], arm.size() > 2 ? arm[2] : 1};
            }
            ReadLeg(fields, letter, pose.leg[side]);
        }
        if (pose.hands != "fist" && pose.hands != "open")
            mistakes_.Add(where + ".hands", "is neither \"fist\" nor \"open\"");
        return pose;
    }

private:
    const Json& json_;
    Where where_;
    Mistakes& mistakes_;
};

static Face ReadFace(const Json& json, const std::string& where, Mistakes& mistakes) {
    Face face;
    Fields fields(json, where, mistakes);
    fields.Read("lid", face.lid);
    fields.Read("tilt", face.tilt);
    fields.Read("raise", face.raise);
    fields.Read("eyes", face.eyes);
    fields.Read("mouth", face.mouth);
    return face;
}

static Gait ReadGait(const Json& json, const std::string& where, Mistakes& mistakes) {
    Gait gait;
    Fields fields(json, where, mistakes);
    fields.Need("pose", gait.pose);
    fields.Read("stance", gait.stance);
    fields.Read("ticks", gait.ticks);
    fields.Read("stride", gait.stride);
    fields.Read("duty", gait.duty);
    fields.Read("height", gait.height);
    fields.Read("bob", gait.bob);
    fields.Read("beat", gait.beat);
    fields.Read("step", gait.step);
    fields.Read("roll", gait.roll);
    fields.Read("kick", gait.kick);
    if (json.contains("swing") && json["swing"].is_number()) {  // both arms alike
        fields.Read("swing", gait.swing[NEAR]);
        gait.swing[FAR] = gait.swing[NEAR];
    } else {
        fields.Read("swing", gait.swing);
    }
    fields.Read("back", gait.back);
    if (gait.ticks < 6 || gait.ticks > 240) mistakes.Add(fields.At("ticks"), "is not within 6 and 240");
    if (gait.duty <= 0.1 || gait.duty >= 0.9) mistakes.Add(fields.At("duty"), "is not within 0.1 and 0.9");
    return gait;
}

int Gait::Drawings() const { return std::clamp(int(ticks / 3.2 + 0.5), 8, 12); }

static Key ReadKey(const Json& json, const std::string& where, Mistakes& mistakes) {
    Key key;
    Fields fields(json, where, mistakes);
    fields.Need("pose", key.pose);
    fields.Read("ticks", key.ticks);
    fields.Read("hold", key.hold);
    fields.Read("ease", key.ease);
    fields.Read("strike", key.strike);
    fields.Read("strikes", key.strikes);
    fields.Read("smear", key.smear);
    fields.Read("grabHit", key.grabHit);
    fields.Read("boxes", key.boxes);
    fields.Read("letGo", key.letGo);
    fields.Read("loop", key.loop);
    fields.Read("event", key.event);
    fields.Read("int", key.eventInt);
    fields.Read("float", key.eventFloat);
    if (key.ticks < 1 || key.hold < 0) mistakes.Add(where, "ticks start at 1, hold at 0");
    if (!EASES.contains(key.ease)) mistakes.Add(fields.At("ease"), "unknown easing \"" + key.ease + "\"");
    for (const std::string& box : key.boxes)
        if (!BOXES.contains(box)) mistakes.Add(fields.At("boxes"), "unknown box \"" + box + "\"");
    for (const std::string& part : key.strike)
        if (!STRIKERS.contains(part)) mistakes.Add(fields.At("strike"), "unknown part \"" + part + "\"");
    return key;
}

static Clip ReadClip(const Json& json, const std::string& name, const std::string& where,
                     Mistakes& mistakes) {
    Clip clip;
    clip.name = name;
    Fields fields(json, where, mistakes);
    fields.Read("fps", clip.fps);
    fields.Read("wrap", clip.wrap);
    fields.Read("from", clip.from);
    fields.Read("boxes", clip.boxes);
    fields.Read("body", clip.body);
    fields.Read("attack", clip.attack);
    fields.Read("reach", clip.reach);
    fields.Read("trail", clip.trail);
    fields.Read("area", clip.area);
    fields.Read("stars", clip.stars);
    if (const Json* gait = fields.Find("gait")) {
        clip.walks = true;
        clip.wrap = "loop";
        clip.gait = ReadGait(*gait, fields.At("gait"), mistakes);
        clip.fps = float(clip.gait.Drawings() * 60 / clip.gait.ticks);
    }
    if (const Json* keys = fields.Find("keys"))
        for (size_t i = 0; i < keys->size(); ++i)
            clip.keys.push_back(ReadKey((*keys)[i], fields.At("keys[" + std::to_string(i) + "]"), mistakes));
    int drawings = 0;
    for (const Key& key : clip.keys) {
        drawings += key.ticks + key.hold;
        if (key.loop) clip.loopStart = drawings;
    }
    if ((clip.wrap == "section") != (clip.loopStart > 0) ||
        (clip.loopStart > 0 && clip.loopStart == drawings))
        mistakes.Add(fields.At("wrap"), "a section needs a key with \"loop\" and others after it");
    if (clip.walks == !clip.keys.empty()) mistakes.Add(where, "has either keys or a gait");
    if (clip.fps < 1 || clip.fps > 60) mistakes.Add(fields.At("fps"), "is not within 1 and 60");
    if (!WRAPS.contains(clip.wrap)) mistakes.Add(fields.At("wrap"), "unknown wrap \"" + clip.wrap + "\"");
    for (const std::string& box : clip.boxes)
        if (!BOXES.contains(box)) mistakes.Add(fields.At("boxes"), "unknown box \"" + box + "\"");
    return clip;
}

using WhereIs = std::function<std::string(const std::string& kind, const std::string& name)>;

static void CheckNames(const Moves& moves, const WhereIs& where, Mistakes& mistakes) {
    for (const auto& [name, pose] : moves.poses)
        if (!moves.faces.contains(pose.face))
            mistakes.Add(where("poses", name) + ".face", "unknown face \"" + pose.face + "\"");
    for (const Clip& clip : moves.clips) {
        std::vector<std::string> poses = {clip.walks ? clip.gait.pose : clip.from};
        if (!clip.gait.stance.empty()) poses.push_back(clip.gait.stance);
        for (const Key& key : clip.keys) poses.push_back(key.pose);
        for (const std::string& pose : poses)
            if (!moves.poses.contains(pose))
                mistakes.Add(where("clips", clip.name), "unknown pose \"" + pose + "\"");
    }
}

// The shared tables with a character's temper laid over them, then read record by record.
class MoveTables {
public:
    MoveTables(const std::filesystem::path& folder, const Character& character)
        : character_(character),
          poseFile_((folder / "poses.json").string()),
          clipFile_((folder / "clips.json").string()),
          buildFile_((folder / "builds.json").string()),
          poses_(ReadJson(poseFile_)),
          clips_(ReadJson(clipFile_)) {
        CheckFields(poses_, poseFile_, {"about", "poses", "faces"});
        CheckFields(clips_, clipFile_, {"about", "clips", "enemies", "armed", "punches", "weapons"});
        mistakes_.ThrowIfAny();
        LayTemperOver();
        JoinGaits(clips_["clips"]);
        JoinGaits(clips_["armed"]);
    }

    Moves Read() {
        Moves moves;
        PoseReader reader(
            poses_["poses"], [this](const std::string& name) { return WhereIs("poses", name); }, mistakes_);
        for (auto& [name, json] : poses_["poses"].items()) moves.poses[name] = reader.Read(name);
        for (auto& [name, json] : poses_["faces"].items())
            moves.faces[name] = ReadFace(json, poseFile_ + ": faces." + name, mistakes_);
        for (auto& [name, json] : clips_["clips"].items())
            moves.clips.push_back(ReadClip(json, name, WhereIs("clips", name), mistakes_));
        for (Clip& clip : moves.clips)
            if (clip.attack && clip.from == "guard") clip.fps *= tempo_;
        if (character_.role != "boss") {
            AddArmed(moves.clips);  // bosses never pick up a weapon
            AddSmashed(moves.clips);
            AddStartsAndEnds(moves.clips);
        }
        for (Clip& clip : moves.clips)
            if (clip.name == "punch_1" || clip.name == "kick_1" || clip.name == clip.weapon + "_punch")
                HoldBack(clip);
        CheckNames(
            moves, [this](const std::string& kind, const std::string& name) { return WhereIs(kind, name); },
            mistakes_);
        mistakes_.ThrowIfAny();
        return moves;
    }

private:
    void CheckFields(const Json& json, const std::string& file, const std::vector<std::string>& names) {
        Fields fields(json, file, mistakes_);
        for (const std::string& name : names)
            if (!fields.Find(name)) mistakes_.Add(fields.At(name), "missing");
    }

    // The file that a pose or clip comes from, for messages.
    std::string WhereIs(const std::string& kind, const std::string& name) const {
        auto holds = [&](const Json& changes) {
            return changes.contains(kind) && changes[kind].contains(name);
        };
        const std::string file = holds(character_.temper) ? character_.file + ": temper."
                                 : holds(build_)          ? buildFile_ + ": " + buildName_ + "."
                                 : kind == "poses"        ? poseFile_ + ": "
                                                          : clipFile_ + ": ";
        return file + kind + "." + name;
    }

    // What those of its build do their own way, and then the character itself.
    void LayTemperOver() {
        Fields temper(character_.temper, character_.file + ": temper", mistakes_);
        temper.Read("tempo", tempo_);
        temper.Read("warning", warning_);
        if (character_.role == "enemy")
            for (auto& [group, own] : clips_["enemies"].items()) clips_[group].update(own);
        if (temper.Read("build", buildName_)) {
            const Json builds = ReadJson(buildFile_);
            if (builds.contains(buildName_))
                build_ = builds[buildName_];
            else
                temper.Mistake("build", "there is no build \"" + buildName_ + "\"");
            Fields build(build_, buildFile_ + ": " + buildName_, mistakes_);
            LayOver(build);
        }
        LayOver(temper);
    }

    void LayOver(Fields& changes) {
        if (const Json* own = changes.Find("poses"))
            for (auto& [name, figures] : own->items()) {
                Json& pose = poses_["poses"][name];
                for (const char* side : {"F", "B"})  // a leg either stands or hangs free
                    for (auto [mine, other] : {std::pair("leg", "foot"), std::pair("foot", "leg")})
                        if (figures.contains(mine + std::string(side)) && pose.is_object())
                            pose.erase(other + std::string(side));
                pose.update(figures);
            }
        if (const Json* own = changes.Find("faces")) poses_["faces"].update(*own);
        if (const Json* own = changes.Find("clips")) clips_["clips"].update(*own);
        if (const Json* own = changes.Find("gait"))
            for (auto& [name, figures] : own->items()) {
                Json& clips = clips_["clips"];
                if (clips.contains(name) && clips[name].contains("gait"))
                    clips[name]["gait"].update(figures);
                else
                    mistakes_.Add(changes.At("gait." + name), "no such walk");
            }
    }

    // The pose before the blow is held until it has been seen for long enough, and who gives warning can be
    // seized meanwhile.
    void HoldBack(Clip& clip) const {
        const int needed = int(std::ceil((warning_ - 1) * clip.fps / 60));
        int drawings = 0;
        for (size_t i = 0; i + 1 < clip.keys.size(); ++i) {
            drawings += clip.keys[i].ticks + clip.keys[i].hold;
            if (clip.keys[i + 1].strike.empty()) continue;
            clip.keys[i].hold += std::max(needed - drawings, 0);
            clip.seizable = warning_ > 0;
            return;
        }
    }

    // Walks that are like another one take its figures, a character's own ones included.
    void JoinGaits(Json& group) {
        for (auto& [name, clip] : group.items()) {
            if (!clip.contains("gait") || !clip["gait"].contains("like")) continue;
            const Json& walks = clips_["clips"];
            std::string like = clip["gait"]["like"].get<std::string>();
            if (!walks.contains(like) || !walks[like].contains("gait") ||
                walks[like]["gait"].contains("like")) {
                mistakes_.Add(WhereIs("clips", name) + ".gait.like", "unknown walk \"" + like + "\"");
                continue;
            }
            Json gait = walks[like]["gait"];
            gait.erase("stance");
            gait.update(clip["gait"]);
            gait.erase("like");
            clip["gait"] = gait;
        }
    }

    // All weapons are handled alike, but for the punch. A character may have a clip of its own for any of it.
    void AddArmed(std::vector<Clip>& clips) {
        const Json& punches = clips_["punches"];
        for (auto& [weapon, entry] : clips_["weapons"].items()) {
            const std::string punch = entry.get<std::string>();
            if (!punches.contains(punch)) {
                mistakes_.Add(clipFile_ + ": weapons." + weapon, "there is no punch \"" + punch + "\"");
                continue;
            }
            Json moves = clips_["armed"];
            moves["punch"] = punches[punch];
            for (auto& [name, move] : moves.items()) {
                const std::string full = weapon + "_" + name;
                auto own = std::ranges::find(clips, full, &Clip::name);
                if (own == clips.end()) {
                    const std::string place = name == "punch" ? "punches." + punch : "armed." + name;
                    clips.push_back(ReadClip(move, full, clipFile_ + ": " + place, mistakes_));
                    own = clips.end() - 1;
                }
                own->weapon = weapon;
            }
        }
    }

    // A bottle breaks when it hits. The blow goes on with what is left of it.
    static void AddSmashed(std::vector<Clip>& clips) {
        std::vector<Clip> added;
        for (const Clip& blow : clips) {
            const bool strikes =
                std::ranges::any_of(blow.keys, [](const Key& key) { return !key.strike.empty(); });
            if (blow.weapon != "bottle" || !strikes) continue;
            Clip& clip = added.emplace_back(blow);
            clip.name = "smashed_" + blow.name;
            clip.weapon = "broken_bottle";
            clip.fromBlow = true;
        }
        clips.insert(clips.end(), added.begin(), added.end());
    }

    // The drawings between a stance and a walk, and back.
    static void AddStartsAndEnds(std::vector<Clip>& clips) {
        std::vector<Clip> added;
        for (const Clip& walk : clips) {
            if (!walk.walks || walk.gait.stance.empty()) continue;
            for (auto [ending, between] : {std::pair("_start", Clip::Between::StanceAndWalk),
                                           {"_end", Clip::Between::WalkAndStance}}) {
                Clip& clip = added.emplace_back(walk);
                clip.name += ending;
                clip.wrap = "once";
                clip.walks = false;
                clip.between = between;
                if (between == Clip::Between::WalkAndStance) std::erase(clip.boxes, "C_GRAB_HAND");
            }
        }
        clips.insert(clips.end(), added.begin(), added.end());
    }

    const Character& character_;
    std::string poseFile_, clipFile_, buildFile_, buildName_;
    Json poses_, clips_, build_ = Json::object();
    float tempo_ = 1;    // of the blows out of its guard
    float warning_ = 0;  // sixtieths of a second from the start of an opening blow until it lands
    Mistakes mistakes_;
};

const Clip& Moves::ClipNamed(const std::string& name) const {
    const auto found = std::ranges::find(clips, name, &Clip::name);
    if (found == clips.end()) throw std::runtime_error("there is no clip \"" + name + "\"");
    return *found;
}

Moves LoadMoves(const Character& character) { return MoveTables("content/poses", character).Read(); }

}  // namespace rig
