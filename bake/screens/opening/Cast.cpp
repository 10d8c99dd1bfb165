// Who plays in the opening: a short loop for each appearance, standing on its anchor.
#include <cmath>

#include "bake/draw/Paint.h"
#include "bake/screens/ending/Players.h"
#include "bake/screens/opening/Opening.h"
#include "bake/sheet/PictureSheet.h"

namespace {
class Studio {
public:
    void Loop(const std::string& name, float speed, int count,
              const std::function<void(Troupe&, cairo_t*, int)>& draw) {
        std::vector<int> frames;
        for (int i = 0; i < count; ++i) {
            canvas_.Clear();
            draw(troupe_, canvas_, i);
            frames.push_back(sheet_.Add(name + "_" + std::to_string(i), canvas_));
        }
        sheet_.AddClip(name, speed, frames);
    }
    void Acts(const std::string& name, const std::string& who, double size, float speed,
              const std::vector<Acting>& acts) {
        Loop(name, speed, int(acts.size()), [&](Troupe& cast, cairo_t*, int i) {
            cast.Draw(who, {0, 0}, size, acts[size_t(i)]);
        });
    }
    void Plays(const std::string& name, const std::string& who, double size, const std::string& clip,
               float speed, const std::string& mood) {
        constexpr int DRAWINGS = 6;
        Loop(name, speed, DRAWINGS, [&](Troupe& cast, cairo_t*, int i) {
            cast.Play(who, {0, 0}, size, clip, double(i) / DRAWINGS, mood);
        });
    }
    void Write(const std::filesystem::path& output) { sheet_.Write(output); }

private:
    Canvas canvas_{1300, 1200, 650, 1140};
    Troupe troupe_{canvas_};
    PictureSheet sheet_;
};
}  // namespace

static void AddVillains(Studio& studio) {
    using Arm = std::array<double, 3>;
    studio.Acts("gantry_buys", "gantry", 1.35, 1.5f,
                {{.mood = "calm", .far = Arm{70, 100, 1}, .hands = "open"},
                 {.mood = "happy", .far = Arm{80, 125, 1}, .head = -4, .hands = "open"}});
    studio.Acts("gantry_wants", "gantry", 2.5, 1, {{.mood = "grit", .far = Arm{50, 140, 1}, .lean = 6}});
    studio.Acts("gantry_laughs", "gantry", 2.5, 7,
                {{.mood = "happy", .far = Arm{70, 150, 1}, .lean = -6, .head = -10},
                 {.mood = "shout", .far = Arm{66, 146, 1}, .lean = -8, .head = -15}});
    studio.Loop("nip_flies", 1, 1, [](Troupe& cast, cairo_t* c, int) {
        Clipped(c, Box(-600, -900, 1200, 884), [&] {  // without the shadow
            cast.Draw("nip", {0, 0}, 1.9, {.pose = "blown", .mood = "ko", .hands = "open", .lift = 50});
        });
    });
    for (const char* thug : {"nip", "hush", "dollop"})
        studio.Plays(std::string(thug) + "_sneaks", thug, 1.1, "walk", 9, "calm");
}

static void AddHeroes(Studio& studio) {
    studio.Acts("rook_laces", "rook", 4.2, 3,
                {{.pose = "crack", .mood = "grit"}, {.pose = "crack_press", .mood = "grit"}});
    for (auto [who, pose] :
         {std::pair{"rook", "poster"}, {"tansy", "fly"}, {"mungo", "mallet_wind"}, {"quill", "whirl"}}) {
        const std::string name = who;
        studio.Acts(name + "_poses", who, 2.3, 1,
                    {{.pose = pose, .mood = name == "mungo" ? "happy" : "shout"}});
        studio.Plays(name + "_waits", who, 1.45, "idle", 8, "grit");
        studio.Plays(name + "_runs", who, 1.3, "run", 13, "grit");
        studio.Acts(name + "_wonders", who, 1.45, 1, {{.mood = "shock", .head = -12, .hands = "open"}});
        studio.Acts(name + "_sulks", who, 1.45, 1, {{.mood = "calm", .lean = 6, .head = 8}});
    }
}

// No steam: a skin has formed on it, and an icicle hangs from the chopsticks.
static void DrawColdSoup(cairo_t* c) {
    DrawParts(c, {{.paths = {RoundBox(-250, -16, 500, 26, 8)}, .color = "#7a5a80"}});
    for (double x : {0.0, 16.0})
        DrawParts(c, {{.paths = {Capsule({x, -100}, {110 + x * 1.6, -214 + x}, 3, 5)}, .color = "#c8a078"}});
    DrawParts(c, {{.paths = {Polygon({{92, -176}, {110, -194}, {104, -132}})}, .color = "#c8f0ff"},
                  {.paths = {Oval(0, -104, 96, 20)},
                   .color = "#a8b088",
                   .details = {{Oval(-36, -108, 20, 7), "#e8f0f0"}, {Oval(-36, -108, 8, 3), "#d8c070", 0}}},
                  {.paths = {Blob({{-104, -100, true},
                                   {104, -100, true},
                                   {78, -42},
                                   {42, -16, true},
                                   {-42, -16, true},
                                   {-78, -42}})},
                   .color = "#d0d4f0",
                   .details = {{Box(-110, -84, 220, 16), "#6a78c0", 0}},
                   .depth = 2.4}});
}

void BakeOpeningCast(const std::filesystem::path& output) {
    Studio studio;
    AddVillains(studio);
    AddHeroes(studio);
    studio.Loop("soup", 1, 1, [](Troupe&, cairo_t* c, int) { DrawColdSoup(c); });
    studio.Write(output);
}
