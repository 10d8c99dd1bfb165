// The poses, faces and clips that all fighters share, from content/poses/.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "bake/rig/Character.h"
#include "bake/rig/Fields.h"

namespace rig {

enum Side { NEAR, FAR };  // toward the viewer and behind the body

// A leg either stands on the ground or hangs from the hip.
struct Leg {
    bool planted = true;
    // planted: place of the heel ahead of the anchor in leg lengths, degrees that the heel is raised.
    // free: thigh, shin, foot pitch. Limb angles: 0 hangs down, 90 points forward, 180 up.
    std::array<double, 3> v{};
    double stretch = 1;  // of a free leg
};

struct Pose {
    double lean = 0, head = 0, spin = 0;  // degrees, clockwise: torso, skull, whole body
    double twist = 0;                     // which shoulder leads
    double x = 0;                         // hip ahead of the anchor, pixels of a middling fighter
    double hip = 0.93;                    // height of the hip in leg lengths; 0: rests on the lowest point
    double lift = 0;                      // pixels above that
    double squash = 1;                    // above 1 stretched, below 1 squashed
    double over = 0;                      // 1: the far hand is in front of the face
    double weapon = -70;                  // angle of a weapon to the forearm that holds it
    std::array<double, 3> arm[2];         // upper, lower, stretch
    Leg leg[2];
    std::string face = "calm", hands = "fist";
};

struct Face {
    double lid = 0, tilt = 0, raise = 0;
    std::string eyes = "open", mouth = "smirk";
};

struct Gait {
    std::string pose;
    std::string stance;  // what it starts out of and ends in; none: both at once
    double ticks = 32;   // sixtieths of a second that one cycle takes
    double stride = 1;   // in leg lengths, while a foot is down
    double duty = 0.5;   // share of the cycle that a foot is down
    double height = 0.9, bob = 0, beat = 0;
    double step = 0.14, roll = 34, kick = 18;
    std::array<double, 2> swing{30, 30};  // near and far arm
    bool back = false;

    int Drawings() const;  // of one cycle
};

struct Key {
    std::string pose;
    int ticks = 1;  // drawings from the key before to this one, its own included
    int hold = 0;   // times that its drawing is shown again
    std::string ease = "io";
    std::vector<std::string> strike;  // what hits: fistF, fistB, footF, footB, weapon, body
    int strikes = 2;                  // drawings that hit
    bool smear = true;
    bool grabHit = false;            // hits the held opponent
    std::vector<std::string> boxes;  // on this key's drawing alone
    bool letGo = false;              // the weapon has left the hand
    bool loop = false;               // the clip repeats from after this key on
    std::string event;
    int eventInt = 0;
    float eventFloat = 0;
};

struct Clip {
    std::string name;
    float fps = 16;
    std::string wrap = "once";  // once, loop, pingpong, section
    int loopStart = 0;
    std::string from = "guard";  // what a clip that plays once starts out of; not drawn
    std::vector<std::string>
        boxes;              // besides C_BODY: C_GRAB_AREA, C_GRAB_HAND, C_FOOT, P_GRAB, P_CAPTURED...
    bool body = true;       // can be hit
    bool seizable = false;  // until its first blow
    bool attack = false;
    double reach = 0;    // pixels ahead that its blows hit at least, however short the arm
    double trail = 1;    // how broad their streak is; above 1 it stays for a second drawing
    bool area = false;   // they hit all round, as far as the ring on the road shows
    bool stars = false;  // circle above the head
    std::vector<Key> keys;
    bool walks = false;
    enum class Between { None, StanceAndWalk, WalkAndStance } between = Between::None;
    Gait gait;
    std::string weapon;     // drawn in the near hand
    bool fromBlow = false;  // without what comes before it strikes
};

struct Moves {
    std::map<std::string, Pose> poses;
    std::map<std::string, Face> faces;
    std::vector<Clip> clips;

    const Pose& PoseNamed(const std::string& name) const { return poses.at(name); }
    const Clip& ClipNamed(const std::string& name) const;
};

// The shared moves with a character's temper laid over them. Throws a list of all mistakes.
Moves LoadMoves(const Character& character);

}  // namespace rig
