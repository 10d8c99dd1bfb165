// Who squares up on the title's avenue, larger than in a fight: a clip for each, by its name.
#include "bake/screens/title/TitleCast.h"

#include "bake/rig/Portraits.h"
#include "bake/sheet/PictureSheet.h"

void BakeTitleCast(const std::filesystem::path& output) {
    PictureSheet sheet;
    for (auto [name, size] : {std::pair{"rook", 1.42},
                              {"tansy", 1.3},
                              {"quill", 1.16},
                              {"mungo", 1.24},
                              {"nip", 1.42},
                              {"hush", 1.26},
                              {"dollop", 1.3},
                              {"gantry", 0.98}}) {
        const Sitter sitter(rig::CastFile(name));
        const std::vector<std::vector<Part>> drawings = sitter.InClip("idle");
        auto drawing = drawings.begin();
        sheet.AddLoop(name, sitter.SpeedOf("idle"), int(drawings.size()), {280, 520, 40},
                      [&](Canvas& c, double) {
                          cairo_scale(c, size, size);
                          Flat(c, Oval(0, 3, 62, 11), INK.Alpha(0.5));
                          DrawParts(c, *drawing++);
                      });
    }
    sheet.Write(output);
}
