// A sound or tune, shared by all that play it. Content names it by its file: "punch_1" is sounds/punch_1.wav
// or music/punch_1.flac of the baked content.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Read.h"

class SoundClip {
public:
    static std::shared_ptr<SoundClip> Load(const std::string& name);  // null when there is none
    static void ReadAhead(const std::string& name);                   // on any thread
    static void ReleaseUnused();

    explicit SoundClip(const std::filesystem::path& file);  // throws when it can't be read
    SoundClip(int rate, int channels, std::vector<short> samples);
    ~SoundClip();

    long heardIn = -1;  // the frame in which it last began

    float Length() const { return length_; }  // seconds

    // For voices.
    unsigned Buffer();      // the card's copy
    void ReadForNewCard();  // while there is none, on any thread

private:
    std::filesystem::path file_;  // none of what a program makes
    int rate_ = 0, channels_ = 0;
    float length_ = 0;
    std::vector<short> samples_;  // until the card has them
    unsigned buffer_ = 0;
    int card_ = 0;  // whose it is
};

template<>
struct Reader<std::shared_ptr<SoundClip>> {
    static void Read(std::shared_ptr<SoundClip>& clip, const Node& node);
};
