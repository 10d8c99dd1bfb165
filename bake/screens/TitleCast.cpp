// Who squares up on the title's avenue, larger than in a fight: a clip for each, by its name.
#include "bake/screens/TitleCast.h"

#include "bake/draw/PictureShelf.h"
#include "bake/rig/Portraits.h"

void BakeTitleCast(const std::filesystem::path& output) {
    PictureShelf shelf;
    for (auto [name, size] : {std::pair{"rook", 1.42},
                              {"tansy", 1.3},
                              {"quill", 1.16},
                              {"mungo", 1.24},
                              {"nip", 1.42},
                              {"hush", 1.26},
                              {"dollop", 1.3},
                              {"gantry", 0.98}}) {
        const Sitter sitter("content/characters/" + std::string(name) + ".json");
        const std::vector<std::vector<Part>> drawings = sitter.InClip("idle");
        SheetClip clip{name, sitter.SpeedOf("idle"), SheetClip::Wrap::Loop, 0, {}};
        for (size_t i = 0; i < drawings.size(); ++i) {
            const int frame =
                shelf.Add(clip.name + "_" + std::to_string(i), 560, 560, 280, 520, [&](Canvas& c) {
                    cairo_scale(c, size, size);
                    Flat(c, Oval(0, 3, 62, 11), INK.Alpha(0.5));
                    DrawParts(c, drawings[i]);
                });
            clip.steps.push_back({frame, {}, 0, 0});
        }
        shelf.AddClip(clip);
    }
    shelf.Write(output);
}
