// Runs a scene without a display, as fast as the processor allows, with scripted devices; writes pictures and
// a report. The same seed and input give the same picture and report, byte for byte.
#pragma once

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

struct HeadlessRun {
    std::string scene;
    int frames = 60;
    std::string inputFile;  // lines of "FRAME SEAT BUTTONS...", "-" for none
    std::string shotFile;
    int every = 0;          // a numbered picture each so many frames
    std::string stripFile;  // all of them on one sheet
    std::string reportFile;
    std::optional<uint64_t> seed;  // none: the same one on every machine
};

// Which keys a seat's buttons are, and what stands in the scene at the end: the game knows, the engine asks.
using SeatKeys = std::map<std::string, int>;
struct HeadlessGame {
    std::vector<SeatKeys> seats;
    void (*report)(nlohmann::ordered_json& report) = nullptr;
};

int RunHeadless(const HeadlessRun& run, const HeadlessGame& game);

// The buttons that the seats hold, frame by frame. Also used by tests.
class InputScript {
public:
    InputScript(std::vector<SeatKeys> seats) : seats_(std::move(seats)) {}
    void Read(const std::string& text);  // throws a ContentError that names the line
    void Feed(int frame);                // presses and releases what changes in this frame

private:
    struct Change {
        int frame;
        std::vector<int> keys, ofSeat;
    };
    std::vector<SeatKeys> seats_;
    std::vector<Change> changes_;
    size_t next_ = 0;
    std::vector<int> held_;
};
