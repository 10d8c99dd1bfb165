// Friends on a couch, with keyboards and pads that die and come back. They press whatever they like, or do
// what the screen tells them, through all screens after the title. Each press is watched: nobody plays for
// somebody else, and no run begins without a device for everybody who has joined.
//
//   Couch couch(seed, [] { Loop::Frame(1 / 60.f); });
//   couch.SitDown(2);
//   couch.PressAnything();
//   couch.DoWhatTheScreenSays();  // which always leads to another screen, or the test fails
#pragma once

#include <functional>
#include <random>

#include "core/input/InputType.h"
#include "localization/LocalizationTool.h"
#include "platform/PlatformTypes.h"

class ButtonHints;

class Couch {
public:
    static constexpr int PADS = 3;

    Couch(unsigned seed, std::function<void()> step) : dice_(seed), step_(std::move(step)) {}

    bool staysHere = false;  // nobody goes back a screen
    double seconds = 0;      // so far

    void SitDown(int people);  // each with any device
    const PlatformInput& FirstDevice() const { return devices_.front(); }
    void Tap(const PlatformInput& device, INPUT_TYPE button);
    void Pass(float time);
    void PressAnything();  // for a while, or until another screen comes
    void DoWhatTheScreenSays();

private:
    // What belongs to a player on the screen that is shown.
    struct Side {
        PlatformInput device, own;  // the one that counts now; the one that another stands in for
        std::string look;
        bool isReady = false, isAsking = false;  // whether the fighter is free
        bool isThere = false;

        std::string Text() const;
    };
    using Sides = std::array<Side, 2>;
    struct Offer {
        INPUT_TYPE button;
        LocalizedTextID does;
    };
    struct Press {
        std::string what;
        PlatformInput device;  // none: Escape or the mouse, which are nobody's
        bool isClick = false, isEscape = false;
        bool decides = false;  // takes over in a pause, or removes who is missing
    };

    static Sides Look();
    void Do(const Press& press, const std::function<void(bool isDown)>& push);
    static bool MayChange(const Press& press, const Sides& before, const Sides& after, size_t seat);
    void Frame();
    void CheckStart(const Sides& joined) const;

    int Below(int count) { return int(dice_() % unsigned(count)); }
    PlatformInput AnyFree();
    void Plug(int pad);
    void Meddle();
    void ClickAnything();

    std::vector<Offer> OffersTo(const PlatformInput& device, bool looksAround) const;
    void Follow(const PlatformInput& device, bool looksAround);
    void SeeWhoIsThere();
    void PlayStage();
    void Tell(const std::string& what) const;

    std::mt19937 dice_;
    const std::function<void()> step_;
    std::vector<PlatformInput> devices_;  // what each friend holds
    Sides atStart_;                       // as the choice of fighters ended
    float played_ = 0;                    // of this stage; negative once it ends
    bool isFollowing_ = false;            // what the screen says
};
