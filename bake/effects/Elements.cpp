// Struck by an element, every fighter turns into the same poor figure for a moment.
#include <algorithm>
#include <cmath>
#include <list>

#include "bake/draw/EffectShelf.h"
#include "bake/draw/Kit.h"
#include "bake/rig/Figure.h"

static const auto ONCE = SheetClip::Wrap::Once, LOOP = SheetClip::Wrap::Loop;

class Victim {
public:
    Victim() : character_(rig::LoadCharacter("content/characters/rook.json")) {
        character_.wear.clear();
        character_.panels.clear();
        moves_ = rig::LoadMoves("content/poses", character_);
    }

    // All in one colour; gloves and boots a little brighter, so that the limbs stay readable.
    std::vector<Part> In(const Color& body, const Color& eyes, const std::string& pose,
                         const std::string& mood) const {
        rig::Character& painted = painted_.emplace_back(character_);
        for (auto& [name, color] : painted.colors) color = body;
        for (const char* name : {"glove", "boot", "cuff"}) painted.colors[name] = Mix(body, "#ffffff", 0.18);
        painted.eyes.white = eyes;
        return rig::Build(painted, rig::Stand(painted, moves_.PoseNamed(pose)),
                          {&moves_.faces.at(mood), "", {}});
    }

    rig::Skeleton Bones(const std::string& pose) const {
        return rig::MakeSkeleton(character_, rig::Stand(character_, moves_.PoseNamed(pose)));
    }

private:
    rig::Character character_;
    rig::Moves moves_;
    mutable std::list<rig::Character> painted_;  // a drawn face refers to whose it is
};

static Extent Reach(const std::vector<Part>& parts) {
    Extent all;
    for (const Part& part : parts)
        if (part.solid) all.Add(ExtentOf(part.paths));
    return all;
}

static std::vector<SheetBox> BodyBox(const std::vector<Part>& parts) {
    Extent all = Reach(parts);
    return {{"C_BODY", float((all.left + all.right) / 6), float(-(all.top + all.bottom) / 6),
             float(all.Width() / 3), float(all.Height() / 3), 0}};
}

static void Zigzag(cairo_t* c, Point from, Point to, double wide, Dice& dice, const Color& color) {
    std::vector<Point> line = {from};
    for (double t : {0.25, 0.5, 0.75})
        line.push_back({from.x + (to.x - from.x) * t + dice.Between(-wide, wide),
                        from.y + (to.y - from.y) * t + dice.Between(-wide, wide)});
    line.push_back(to);
    Strokes(c, {Polyline(line)}, {{7, INK}, {3.6, color}});
}

static void Bonework(cairo_t* c, const rig::Skeleton& s) {
    std::vector<Path> bones;
    for (const rig::Limb* limb : {&s.arm[0], &s.arm[1], &s.leg[0], &s.leg[1]})
        bones.push_back(Polyline({limb->root, limb->bend, limb->tip}));
    bones.push_back(Polyline({s.torso.At(0, 0), s.torso.At(0, -0.95)}));
    for (double y : {-0.75, -0.55, -0.35})
        bones.push_back(Polyline({s.torso.At(-0.6, y), s.torso.At(0.6, y)}));
    Strokes(c, bones, {{6, "#fffbe0"}});
    Flat(c,
         Blob({{-0.7, 0.1},
               {-0.6, -0.6},
               {0.05, -0.85},
               {0.65, -0.6},
               {0.75, 0.1},
               {0.45, 0.4},
               {0.4, 0.75},
               {-0.15, 0.75},
               {-0.25, 0.4}},
              s.head),
         "#fffbe0", 2);
    for (double x : {0.1, 0.52}) Flat(c, Oval(s.head.At(x, -0.08).x, s.head.At(x, -0.08).y, 5.4, 6.4), INK);
    for (const Bone* end : {&s.hand[0], &s.hand[1]})
        Flat(c, Oval(end->At(0.7, 0).x, end->At(0.7, 0).y, 7), "#fffbe0");
}

static void AddShock(EffectShelf& shelf, const Victim& victim) {
    auto draw = [&](const std::string& pose) {
        return [&, pose](Canvas& c, double t) {
            Dice dice(unsigned(t * 100) + 3);
            const bool through = int(t * 4 + 0.1) % 2 == 0;
            std::vector<Part> parts = victim.In(through ? "#1a1440" : "#ffe84a", "#ffffff", pose, "shock");
            Extent all = Reach(parts);
            Glow(c, (all.left + all.right) / 2, (all.top + all.bottom) / 2, 150, 150,
                 Color("#fff06a").Alpha(0.55));
            if (through) {
                std::vector<Path> outline;
                for (const Part& part : parts)
                    outline.insert(outline.end(), part.paths.begin(), part.paths.end());
                Strokes(c, outline, {{16, INK}, {11, "#ffe84a"}});
                for (const Path& path : outline) Flat(c, path, "#1a1440");
                Bonework(c, victim.Bones(pose));
            } else {
                DrawParts(c, parts);
            }
            for (int i = 0; i < 5; ++i) {
                double a = dice.Between(0, 6.28), x = (all.left + all.right) / 2,
                       y = (all.top + all.bottom) / 2;
                Zigzag(c, {x + 62 * std::cos(a), y + 76 * std::sin(a)},
                       {x + 104 * std::cos(a + 0.3), y + 118 * std::sin(a + 0.3)}, 9, dice, "#fffbe0");
            }
        };
    };
    shelf.Add("Shock_Hit", 16, LOOP, 4, 280, draw("hurt_head"),
              BodyBox(victim.In(INK, INK, "hurt_head", "shock")));
    shelf.Add("Shock_Stun", 16, LOOP, 4, 280, draw("blown"), BodyBox(victim.In(INK, INK, "blown", "shock")));
}

static void AddBurn(EffectShelf& shelf, const Victim& victim) {
    auto draw = [&](const std::string& pose) {
        return [&, pose](Canvas& c, double t) {
            std::vector<Part> parts = victim.In("#4a3848", "#ffffff", pose, "shock");
            Extent all = Reach(parts);
            auto flames = [&](double size, double late, int count) {
                for (int i = 0; i < count; ++i) {
                    double beat = std::sin((t + late) * 6.2832 + i * 2.1),
                           x = all.left + all.Width() * (i + 0.5) / count,
                           foot = all.top + all.Height() * (0.4 + 0.22 * std::sin(i * 1.7));
                    double h = size * (1 + 0.22 * beat), w = size * 0.36;
                    auto tongue = [&](double k) {
                        return Blob({{x - w * k, foot - h * 0.12},
                                     {x - w * 0.75 * k, foot - h * 0.42 * k},
                                     {x + beat * 7, foot - h * k, true},
                                     {x + w * 0.8 * k, foot - h * 0.4 * k},
                                     {x + w * k, foot - h * 0.1},
                                     {x, foot + h * 0.1 * k}});
                    };
                    Flat(c, tongue(1), "#f0502e", 4);
                    Flat(c, tongue(0.66), "#ffc83a");
                }
            };
            Glow(c, (all.left + all.right) / 2, (all.top + all.bottom) / 2, 150, 150,
                 Color("#ff8a3a").Alpha(0.5));
            flames(92, 0, 5);
            DrawParts(c, parts);
            flames(44, 0.4, 4);
        };
    };
    shelf.Add("Burn_Hit", 14, LOOP, 5, 280, draw("hurt_belly"),
              BodyBox(victim.In(INK, INK, "hurt_belly", "shock")));
    shelf.Add("Burn_Stun", 14, LOOP, 5, 280, draw("blown"), BodyBox(victim.In(INK, INK, "blown", "shock")));
}

// Bandages: bands around every part.
static void AddMummy(EffectShelf& shelf, const Victim& victim) {
    auto draw = [&](const std::string& pose) {
        return [&, pose](Canvas& c, double t) {
            std::vector<Part> parts = victim.In("#f0e2c0", "#ffe84a", pose, "dizzy");
            for (Part& part : parts) {
                Extent all = ExtentOf(part.paths);
                for (double y = all.top - all.Width() * 0.3; y < all.bottom + 10; y += 9)
                    part.details.push_back({Polygon({{all.left - 4, y},
                                                     {all.right + 4, y + all.Width() * 0.3},
                                                     {all.right + 4, y + all.Width() * 0.3 + 1.8},
                                                     {all.left - 4, y + 1.8}}),
                                            "#b89a78", 0});
            }
            Extent all = Reach(parts);
            for (double k : {0.3, 0.62}) {  // loose ends
                double y = all.top + all.Height() * k, swing = std::sin(t * 6.2832 + k * 9) * 9;
                Strokes(c,
                        {Curve({all.left + 24, y}, {all.left - 10, y - 14 + swing},
                               {all.left - 42, y + 8 - swing})},
                        {{13, INK}, {7.5, "#f0e2c0"}});
            }
            DrawParts(c, parts);
        };
    };
    shelf.Add("Mumified_Hit", 12, LOOP, 4, 280, draw("hurt_head"),
              BodyBox(victim.In(INK, INK, "hurt_head", "dizzy")));
    shelf.Add("Mumified_Stun", 12, LOOP, 4, 280, draw("blown"),
              BodyBox(victim.In(INK, INK, "blown", "dizzy")));
}

static Path IceBlock(const Extent& all) {
    const double l = all.left - 16, r = all.right + 16, t = all.top - 16, b = all.bottom + 4;
    return Polygon({{l + 14, t + 4},
                    {l + 50, t - 8},
                    {r - 26, t},
                    {r, t + 26},
                    {r + 6, b - 34},
                    {r - 8, b},
                    {l + 4, b},
                    {l - 7, b - 44},
                    {l, t + 32}});
}

static void AddFrozen(EffectShelf& shelf, const Victim& victim) {
    auto ice = [&](const std::string& pose) {
        return [&, pose](Canvas& c, double t) {
            std::vector<Part> parts = victim.In("#5aa8e0", "#e8fbff", pose, "shock");
            DrawParts(c, parts);
            Extent all = Reach(parts);
            const Path block = IceBlock(all);
            Flat(c, block, Color("#9ae4ff").Alpha(0.5));
            Clipped(c, block, [&] {
                for (double k : {0.12, 0.5, 0.62}) {
                    double x = all.left + all.Width() * k + (t < 0.5 ? 0 : 5);
                    Flat(c,
                         Polygon({{x, all.top - 30},
                                  {x + (k < 0.5 ? 22 : 8), all.top - 30},
                                  {x - 50, all.bottom + 10},
                                  {x - 72, all.bottom + 10}}),
                         Color(1, 1, 1, 0.4));
                }
            });
            Strokes(c, {block}, {{7, INK}, {3, "#e8fbff"}});
        };
    };
    shelf.Add("Ice_Hit", 8, LOOP, 2, 280, ice("hurt_head"),
              BodyBox(victim.In(INK, INK, "hurt_head", "shock")));
    shelf.Add("Ice_Stun", 8, LOOP, 2, 280, ice("blown"), BodyBox(victim.In(INK, INK, "blown", "shock")));
    shelf.Add(
        "Stone_Stun", 8, LOOP, 1, 280,
        [&](Canvas& c, double) {
            std::vector<Part> parts = victim.In("#9a94ac", "#d8d4e4", "blown", "shock");
            Dice dice(5);
            for (Part& part : parts) {
                Extent all = ExtentOf(part.paths);
                for (int i = 0; i < 2 && !part.paint; ++i) {
                    Point at{dice.Between(all.left, all.right), dice.Between(all.top, all.bottom)};
                    part.details.push_back({Polygon({at,
                                                     {at.x + 9, at.y + 6},
                                                     {at.x + 6, at.y + 12},
                                                     {at.x + 15, at.y + 19},
                                                     {at.x + 4, at.y + 13},
                                                     {at.x + 6, at.y + 7}}),
                                            "#4a4460", 0});
                }
            }
            DrawParts(c, parts);
        },
        BodyBox(victim.In(INK, INK, "blown", "shock")));

    // Shells that burst off the body that lies on the ground.
    for (auto [name, pale, deep] :
         {std::tuple("Ice_Break", "#c8f2ff", "#6ac0f0"), {"Stone_Break", "#b8b2c8", "#7a7490"}})
        shelf.Add(name, 18, ONCE, 10, 200, [&, pale = pale, deep = deep](Canvas& c, double t) {
            Dice dice(9);
            const double alpha = t < 0.7 ? 1 : (1 - t) / 0.3;
            cairo_push_group(c);
            for (int i = 0; i < 16; ++i) {
                double a = -3.14 * dice.Between(0.04, 0.96), speed = dice.Between(60, 150),
                       size = dice.Between(9, 19) * (1 - t * 0.3),
                       turn = dice.Between(0, 6) + t * dice.Between(-5, 5);
                double x = dice.Between(-50, 50) + std::cos(a) * speed * t,
                       y = std::min(-5.0, -22 + std::sin(a) * speed * 1.5 * t + 190 * t * t);
                const Bone shard({x, y}, turn * 57.3, size);
                DrawPart(c, {.paths = {Blob({{-0.9, 0.5, true},
                                             {-0.3, -0.8, true},
                                             {0.7, -0.6, true},
                                             {1, 0.3, true},
                                             {0.1, 0.8, true}},
                                            shard)},
                             .color = i % 3 ? pale : deep,
                             .line = 2.4,
                             .depth = 0.7});
            }
            if (t < 0.25) Flat(c, Star(0, -26, 62 + 60 * t, 11, 0.2, 0.6), "#ffffff", 4);
            cairo_pop_group_to_source(c);
            cairo_paint_with_alpha(c, alpha);
        });
}

static void AddWhirl(EffectShelf& shelf) {
    shelf.Add("Wind_Stun", 16, LOOP, 6, 180, [](Canvas& c, double t) {
        for (int i = 0; i < 7; ++i) {
            double y = -4 - i * 21.0, half = 22 + i * 11.0, swing = std::sin(t * 6.2832 + i * 0.9) * 8,
                   open = std::fmod(t + i * 0.23, 1) * 6.2832;
            Saved saved(c);
            cairo_translate(c, swing, y);
            cairo_scale(c, 1, 0.3);
            cairo_new_path(c);
            cairo_arc(c, 0, 0, half, open, open + 4.6);
            cairo_identity_matrix(c);
            cairo_set_line_cap(c, CAIRO_LINE_CAP_ROUND);
            for (auto [wide, color] :
                 {std::pair(12.0, INK.Alpha(0.75)), {7.0, Color("#d8fff2").Alpha(0.95)}}) {
                cairo_set_line_width(c, wide);
                SetColor(c, color);
                cairo_stroke_preserve(c);
            }
            cairo_new_path(c);
        }
    });
}

void AddElements(EffectShelf& shelf) {
    const Victim victim;
    AddShock(shelf, victim);
    AddBurn(shelf, victim);
    AddMummy(shelf, victim);
    AddFrozen(shelf, victim);
    AddWhirl(shelf);
}
