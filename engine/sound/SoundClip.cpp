/*
 * Finds clips by name, reads their files into samples and hands these to the card on first use.
 * `loaded` shares one clip per name among threads, under `guard`, and keeps it until
 * ReleaseUnused. After the upload a clip from a file drops its samples; for another card
 * ReadForNewCard reads them again, ahead of time or from within Buffer.
 */
#include "engine/sound/SoundClip.h"

#include <sndfile.h>

#include <map>
#include <mutex>
#include <stdexcept>

#include "engine/log/Log.h"
#include "engine/sound/Voices.h"

namespace fs = std::filesystem;

namespace {
std::mutex guard;
// Never destroyed: something may still be read ahead when the program ends.
auto& loaded = *new std::map<std::string, std::shared_ptr<SoundClip>>;
}  // namespace

// Listed on the first call and kept, so files added later are not found. sounds/a/b.wav becomes
// "a/b"; if music/a/b.flac is there too, it wins, as music comes second.
static const std::map<std::string, fs::path>& Files() {
    static const auto& files = *new auto([] {
        std::map<std::string, fs::path> found;
        std::error_code missing;
        for (auto [folder, format] :
             {std::pair{"build/content/sounds", ".wav"}, {"build/content/music", ".flac"}})
            for (const auto& entry : fs::recursive_directory_iterator(folder, missing))
                if (entry.path().extension() == format)
                    found[entry.path().lexically_relative(folder).replace_extension().generic_string()] =
                        entry.path();
        return found;
    }());
    return files;
}

std::shared_ptr<SoundClip> SoundClip::Load(const std::string& name) {
    auto file = Files().find(name);
    if (file == Files().end()) return nullptr;
    {
        std::lock_guard lock(guard);
        if (auto found = loaded.find(name); found != loaded.end()) return found->second;
    }
    // Read outside the lock, so that others needn't wait. Two threads may read one file at once;
    // emplace then keeps the first clip and both get it.
    auto clip = std::make_shared<SoundClip>(file->second);
    std::lock_guard lock(guard);
    return loaded.emplace(name, clip).first->second;
}

void SoundClip::ReadAhead(const std::string& name) {
    try {
        Load(name);
    } catch (const std::exception& error) {
        Log::Error(error.what());  // whoever needs it tells where it is named
    }
}

void SoundClip::ReleaseUnused() {
    std::lock_guard lock(guard);
    // A count of 1 is the map's own; under the lock Load can't hand out another.
    std::erase_if(loaded, [](auto& entry) { return entry.second.use_count() == 1; });
}

SoundClip::SoundClip(const fs::path& file) : file_(file) {
    SF_INFO info{};
    SNDFILE* in = sf_open(file.c_str(), SFM_READ, &info);
    if (!in) throw std::runtime_error(file.string() + ": " + sf_strerror(nullptr));
    rate_ = info.samplerate;
    channels_ = info.channels;
    length_ = float(double(info.frames) / info.samplerate);
    samples_.resize(size_t(info.frames * info.channels));
    sf_count_t read = sf_readf_short(in, samples_.data(), info.frames);
    sf_close(in);
    if (read != info.frames) throw std::runtime_error(file.string() + ": is cut off");
    if (channels_ > 2) throw std::runtime_error(file.string() + ": has more than two channels");
}

SoundClip::SoundClip(int rate, int channels, std::vector<short> samples)
    : rate_(rate),
      channels_(channels),
      length_(float(samples.size()) / float(rate * channels)),
      samples_(std::move(samples)) {}

SoundClip::~SoundClip() {
    // A buffer of an earlier card went with it, and its number may now be another clip's.
    if (card_ == Voices::Card()) Voices::DeleteBuffer(buffer_);
}

unsigned SoundClip::Buffer() {
    if (card_ == Voices::Card()) return buffer_;
    ReadForNewCard();
    buffer_ = Voices::MakeBuffer(rate_, channels_, samples_);
    card_ = Voices::Card();
    // What a program made has no file to come back from, so its samples stay.
    if (!file_.empty()) samples_ = std::vector<short>();  // `= {}` would keep the memory
    return buffer_;
}

// samples_ has no lock of its own: the search for a card runs this while there is none, and
// Voices::Start then returns before it reaches Buffer.
void SoundClip::ReadForNewCard() {
    if (!samples_.empty() || file_.empty()) return;
    try {
        samples_ = std::move(SoundClip(file_).samples_);
    } catch (const std::exception& error) {
        Log::Error(error.what());  // it is silent then
    }
}

void Reader<std::shared_ptr<SoundClip>>::Read(std::shared_ptr<SoundClip>& clip, const Node& node) {
    clip = nullptr;
    if (node.IsEmpty()) return;
    std::string name = node.Text();
    try {
        clip = SoundClip::Load(name);
        if (!clip) node.Mistake("there is no sound \"" + name + "\"");
    } catch (const std::exception& error) {
        node.Mistake(error.what());
    }
}
