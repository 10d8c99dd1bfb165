// The scene "Quarto_Final_Jogo", the last of the game: a room to look at while its tune plays.
#pragma once

#include "engine/sound/SoundSource.h"

class AnimationControlQuarto3D : public Component {
public:
    Ref<SoundSource> sceneAudio;  // content; played once

    void Started() override { StartRoutine(Linger()); }
    DESCRIBED

private:
    Routine Linger();
};
