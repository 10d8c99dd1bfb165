#include "bake/screens/ending/Players.h"

#include <algorithm>

#include "bake/draw/Canvas.h"

static void AddPosesOfPeace(rig::Moves& moves) {
    rig::Pose pose = moves.PoseNamed("base");
    pose.lean = pose.head = 0;
    pose.hip = 0.98;
    pose.arm[rig::NEAR] = {-16, 8, 1};
    pose.arm[rig::FAR] = {16, 26, 1};
    pose.leg[rig::NEAR] = {true, {-0.2, 0, 0}};
    pose.leg[rig::FAR] = {true, {0.16, 0, 0}};
    moves.poses["at_ease"] = pose;
    pose.hip = 0;
    pose.leg[rig::NEAR] = {false, {84, -4, 0}};
    pose.leg[rig::FAR] = {false, {92, 8, 0}};
    moves.poses["seated"] = pose;
}

const Troupe::Member& Troupe::Find(const std::string& who) {
    if (!members_.contains(who)) {
        rig::Character character = rig::LoadCharacter(rig::CastFile(who));
        rig::Moves moves = rig::LoadMoves(character);
        AddPosesOfPeace(moves);
        members_.emplace(who, Member{std::move(character), std::move(moves)});
    }
    return members_.at(who);
}

Posed Troupe::Draw(const std::string& who, Point feet, double size, const Acting& acting) {
    const Member& member = Find(who);
    rig::Pose pose = member.moves.PoseNamed(acting.pose);
    pose.arm[rig::NEAR] = acting.near.value_or(pose.arm[rig::NEAR]);
    pose.arm[rig::FAR] = acting.far.value_or(pose.arm[rig::FAR]);
    pose.lean = acting.lean.value_or(pose.lean);
    pose.head = acting.head.value_or(pose.head);
    pose.hands = acting.hands;
    pose.lift = acting.lift.value_or(pose.lift);
    const rig::Stance stance = rig::Stand(member.character, pose);
    const rig::Dress dress{&member.moves.faces.at(acting.mood), "", acting.sway};
    return Paint(member, stance, rig::Build(member.character, stance, dress), feet, size);
}

Posed Troupe::Play(const std::string& who, Point feet, double size, const std::string& clipName, double share,
                   const std::string& mood) {
    const Member& member = Find(who);
    const rig::Clip& clip = member.moves.ClipNamed(clipName);
    const std::vector<rig::Drawing> drawings = rig::Animate(member.character, member.moves, clip);
    rig::Drawing drawing = drawings[size_t(share * double(drawings.size())) % drawings.size()];
    if (!mood.empty()) drawing.face = member.moves.faces.at(mood);
    return Paint(member, drawing.stance, drawing.Parts(member.character), feet, size);
}

Posed Troupe::Paint(const Member& member, const rig::Stance& stance, const std::vector<Part>& parts,
                    Point feet, double size) {
    const Saved saved(c_);
    cairo_translate(c_, feet.x, feet.y);
    cairo_scale(c_, size, std::abs(size));
    const rig::Skeleton bones = rig::MakeSkeleton(member.character, stance);
    const bool leaps = stance.pose.lift > 30;  // and is ahead of his place by then
    Flat(c_, Oval(leaps ? bones.pelvis.x : 0, 3, member.character.half * 2.2, 10), INK.Alpha(0.35));
    DrawParts(c_, parts);
    const auto placed = [&](const Bone& bone) {
        return Point{feet.x + bone.x * size, feet.y + bone.y * std::abs(size)};
    };
    return {placed(bones.hand[rig::NEAR]), placed(bones.hand[rig::FAR]), placed(bones.head),
            placed(bones.pelvis)};
}
