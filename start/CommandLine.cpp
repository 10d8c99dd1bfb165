/*
 * Turns the words after the program's name into a CommandLine, driven by one table that also
 * yields the help text. Read looks up each word in the table and calls that entry's function,
 * which checks the value through one of the From helpers and stores it. Whatever is wrong ends in
 * a Mistake, which Read passes on with the switch's name in front. Files are tried here and made
 * absolute, so a bad path stops the start.
 */
#include "start/CommandLine.h"

#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <filesystem>

#include "engine/render/Painter.h"
#include "engine/service/rooms/NetLink.h"
#include "platform/Installation.h"

namespace fs = std::filesystem;
using Mistake = CommandLine::Mistake;
using Text = const std::string&;

// The type of least decides the type of the number, unless it is named, as for the 64-bit seed.
template<class Number>
static Number NumberFrom(Text text, Number least) {
    Number number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character that doesn't fit, so "12x" parses as 12 with end
    // before the x and is refused here. Empty text and numbers too large for the type come back as
    // an error.
    if (error != std::errc{} || end != text.data() + text.size() || number < least)
        throw Mistake("\"" + text + "\" is no whole number from " + std::to_string(least) + " on");
    return number;
}

// Each name has a blank before it, so the list can directly follow "none of" or a colon.
static std::string Languages() {
    std::string all;
    for (const NamedValue& language : NamesOf(Language{})) all += " " + std::string(language.name);
    return all;
}

static Language LanguageFrom(Text text) {
    for (const NamedValue& language : NamesOf(Language{}))
        if (language.name == text) return Language(language.value);
    throw Mistake("\"" + text + "\" is none of" + Languages());
}

static std::string ServerFrom(Text text) {
    if (!ServerAddress::From(text))
        throw Mistake("\"" + text + "\" is no name or IPv4 address with a port up to 65535");
    return text;
}

// Compares text, not numbers, so "0720" is refused although it has the same value.
static int LinesFrom(Text text) {
    for (int lines : {SCREEN_HEIGHT, Painter::FINE_LINES})
        if (text == std::to_string(lines)) return lines;
    throw Mistake("\"" + text + "\" is neither " + std::to_string(SCREEN_HEIGHT) + " nor " +
                  std::to_string(Painter::FINE_LINES));
}

static std::string FileToRead(Text text) {
    // access alone would let a folder pass, since folders can be readable too.
    if (access(text.c_str(), R_OK) != 0 || fs::is_directory(text)) throw Mistake(text + " can't be read");
    return fs::absolute(text);
}

// Found out now, not at the end of a long run.
static std::string FileToWrite(Text text) {
    // Empty text has no file to make absolute; the current folder stands in for it and is then
    // refused as a folder.
    const fs::path file = text.empty() ? fs::current_path() : fs::absolute(text);
    // A file that exists must itself be writable; for a new one its folder must be. The "." at the
    // end makes the check fail if the parent is a plain file instead of a folder. Nothing is
    // created or emptied here.
    const bool isWritable = fs::exists(file) ? !fs::is_directory(file) && access(file.c_str(), W_OK) == 0
                                             : access((file.parent_path() / ".").c_str(), W_OK) == 0;
    if (!isWritable) throw Mistake(text + " can't be written");
    return file;
}

namespace {
// An empty value means that the switch stands alone; otherwise it is the placeholder shown in the
// help and in the error for a missing value. take is a plain function pointer, so the lambdas in
// the table can't capture anything.
struct Switch {
    std::string name, value, meaning;
    void (*take)(CommandLine& line, Text value);
};
}  // namespace

// clang-format off
static const Switch SWITCHES[] = {
    {"--help", "", "shows this", [](CommandLine& line, Text) { line.help = true; }},
    {"--window", "", "starts in a window; F11 or Alt+Enter lead to full screen and back",
     [](CommandLine& line, Text) { line.window = true; }},
    {"--lines", "720|1080", "how finely it is drawn; else 1080 where a graphics card does it and the window is larger",
     [](CommandLine& line, Text lines) { line.lines = LinesFrom(lines); }},
    {"--phone", "", "plays as on a phone; the mouse is the finger", [](CommandLine& line, Text) { line.phone = true; }},
    {"--language", "NAME", "holds for this run, whatever the save says",
     [](CommandLine& line, Text name) { line.language = LanguageFrom(name); }},
    {"--scene", "NAME", "starts there", [](CommandLine& line, Text name) { line.run.scene = name; }},
    {"--server", "HOST[:PORT]", "online games meet there",
     [](CommandLine& line, Text server) { line.server = ServerFrom(server); }},
    {"--save", "FILE", "the save to read and write; a headless run has none without it",
     [](CommandLine& line, Text file) { line.saveFile = FileToWrite(file); }},
    {"--console", "", "shows the log over the game (F12 hides it), and writes all of it to the terminal",
     [](CommandLine& line, Text) { line.console = true; }},
    {"--seed", "N", "the same chance each time; headless, the same input then gives the same run",
     [](CommandLine& line, Text seed) { line.run.seed = NumberFrom<uint64_t>(seed, 0); }},
    {"--headless", "", "runs without a display, as fast as it can, with the switches below",
     [](CommandLine& line, Text) { line.headless = true; }},
    {"--frames", "N", "how long, at 60 a second",
     [](CommandLine& line, Text count) { line.run.frames = NumberFrom(count, 1); }},
    {"--input", "FILE", "lines of FRAME SEAT BUTTONS...",
     [](CommandLine& line, Text file) { line.run.inputFile = FileToRead(file); }},
    {"--shot", "FILE.png", "the last picture",
     [](CommandLine& line, Text file) { line.run.shotFile = FileToWrite(file); }},
    {"--every", "N", "and one each so many frames",
     [](CommandLine& line, Text count) { line.run.every = NumberFrom(count, 1); }},
    {"--strip", "FILE.png", "all those pictures on one sheet",
     [](CommandLine& line, Text file) { line.run.stripFile = FileToWrite(file); }},
    {"--report", "FILE.json", "the scenes gone through, and who stands where at the end",
     [](CommandLine& line, Text file) { line.run.reportFile = FileToWrite(file); }},
};
// clang-format on

CommandLine CommandLine::Read(const std::vector<std::string>& words) {
    CommandLine line;
    for (size_t at = 0; at < words.size(); ++at) {
        const Switch* asked = std::ranges::find(SWITCHES, words[at], &Switch::name);
        if (asked == std::end(SWITCHES)) throw Mistake("there is no switch " + words[at] + "; try --help");
        // Moves on to the value, whatever it looks like: in "--scene --help" the scene is named
        // "--help". A switch without a value stays put and gets its own name, which its function
        // ignores.
        if (!asked->value.empty()) ++at;
        // Only a switch that wants a value can get here with at past the end, as when "--seed" is
        // the last word.
        if (at == words.size()) throw Mistake(asked->name + " needs its " + asked->value);
        try {
            // A switch given twice is taken twice, so for one that stores a value the later one
            // holds.
            asked->take(line, words[at]);
        } catch (const Mistake& mistake) {
            // Puts the switch in front, as in: --frames: "0" is no whole number from 1 on.
            throw Mistake(asked->name + ": " + mistake.what());
        }
    }
    return line;
}

std::string CommandLine::Help() {
    constexpr size_t MEANING_COLUMN = 25;
    std::string help = Installation::Play() + " [SWITCH...]\n\n";
    for (const Switch& each : SWITCHES) {
        std::string form = "  " + each.name + " " + each.value;
        // Pads the form to 25 characters so that the meanings line up, but would also cut a longer
        // one. The longest now, "  --server HOST[:PORT]", has 22.
        form.resize(MEANING_COLUMN, ' ');
        help += form + each.meaning + "\n";
    }
    return help + "\nLanguages:" + Languages() + "\n";
}
