// The cast as it poses for pictures outside the fight.
#pragma once

#include <optional>

#include "bake/rig/Animation.h"

// Angles as in content/poses. What isn't given stays as the pose has it.
struct Acting {
    using Arm = std::optional<std::array<double, 3>>;

    std::string pose = "at_ease", mood = "happy";
    Arm near = {}, far = {};
    std::optional<double> lean = {}, head = {};
    std::string hands = "fist";
    Point sway = {};  // of cloth and hair
    std::optional<double> lift = {};
};

// Where the figure's parts ended up, for what it holds.
struct Posed {
    Point nearHand, farHand, head, hip;
};

class Troupe {
public:
    explicit Troupe(cairo_t* c) : c_(c) {}

    // A negative size looks left. Besides the poses of the fight there are "at_ease" and "seated".
    Posed Draw(const std::string& who, Point feet, double size, const Acting& acting);
    Posed Play(const std::string& who, Point feet, double size, const std::string& clip, double share,
               const std::string& mood = "");

private:
    struct Member {
        rig::Character character;
        rig::Moves moves;
    };
    const Member& Find(const std::string& who);
    Posed Paint(const Member& member, const rig::Stance& stance, const std::vector<Part>& parts, Point feet,
                double size);

    cairo_t* c_;
    std::map<std::string, Member> members_;
};
