// The letters of the game's texts as sprites: white, so that the game can tint them, on a dark outline.
#include <cmath>

#include "bake/Jobs.h"
#include "bake/draw/Paint.h"
#include "bake/lettering/Alphabet.h"
#include "bake/sheet/AtlasPacker.h"

static const char* ALPHABET = "content/lettering/alphabet.txt";

static void BakeLetters(const std::filesystem::path& output, const Hand& hand, double outline, bool shaded) {
    Alphabet alphabet(ALPHABET);
    AtlasPacker packer;
    std::map<std::string, float> advances;
    // The canvas made from this is four times the letter's height each way, which leaves space for
    // slant, accents and outline.
    const int room = int(hand.height * 2);
    for (const std::string& letter : alphabet.Letters()) {
        Canvas canvas(room * 2, room * 2, room / 2, room);
        std::vector<Path> strokes = alphabet.Write(letter, 0, 0, hand);
        // The dark strokes come first and are wider by the outline on both sides: 2.8 + 2 * 2 =
        // 6.8 for the small font.
        Strokes(canvas, strokes, {{hand.weight + outline * 2, INK}});
        // The group holds just the white strokes, so the ATOP shade colours them and leaves the
        // dark outline alone.
        cairo_push_group(canvas);
        Strokes(canvas, strokes, {{hand.weight, "#ffffff"}});
        if (shaded) {
            cairo_set_operator(canvas, CAIRO_OPERATOR_ATOP);
            // The shade starts 0.42 of the height above the base line, about 20 pixels for the
            // title, and runs down from there.
            Flat(canvas, Box(-room, -hand.height * 0.42, room * 2, room * 2), "#d3c6ea");
        }
        cairo_pop_group_to_source(canvas);
        cairo_paint(canvas);
        packer.Add(letter, canvas);
        advances[letter] = float(std::round(alphabet.Advance(letter, hand)));  // whole pixels stay crisp
    }
    Sheet sheet = packer.Pack(AtlasPacker::Format::Rgba);
    sheet.advances = advances;
    // A height of 14 gives 24.5, which rounds to 25.
    sheet.lineHeight = float(std::round(hand.height * 1.75));
    WriteSheet(output, sheet);
}

std::vector<Job> LetteringJobs() {
    auto job = [](const char* output, Hand hand, double outline, bool shaded = false) {
        // Captured by value, since the job runs after this function and its arguments are gone.
        return Job{output, {ALPHABET, "bake/lettering"}, [=](const std::filesystem::path& file) {
                       BakeLetters(file, hand, outline, shaded);
                   }};
    };
    return {job("fonts/small.sheet", {.height = 14, .weight = 2.8, .slant = 0.1, .spacing = 1.6}, 2),
            job("fonts/keys.sheet", {.height = 16, .weight = 3.2, .slant = 0.1, .spacing = 1.7}, 2.2),
            job("fonts/text.sheet", {.height = 20, .weight = 3.9, .slant = 0.1, .spacing = 2.1}, 2.5),
            job("fonts/talk.sheet", {.height = 24.6, .weight = 4.8, .slant = 0.1, .spacing = 2.6}, 3.1),
            job("fonts/title.sheet", {.height = 48, .weight = 10, .slant = 0.12, .spacing = 3.5}, 4.5, true)};
}
