// How every screen outside the stages begins and ends: out of the dark with its tune, and back into it.
// Nothing can be pressed meanwhile.
#pragma once

#include "engine/sound/SoundSource.h"
#include "engine/sprite/Sprite.h"

class MenuScreen : public Component {
public:
    static constexpr int ORDER = -100;  // starts before the screen's own components
    static inline Ref<MenuScreen> Instance;

    // Content.
    Ref<Sprite> screenFade;
    std::shared_ptr<SoundClip> bgm;  // none: what plays goes on
    bool fadesIn = true;             // otherwise it stays dark and blocked until FadeIn

    Routine FadeIn();
    // When the sound of the last press has been heard. The tune goes too if the next screen has another.
    Routine FadeOut(bool endsTune = false);

    void Created() override;
    void Started() override;
    DESCRIBED
};
