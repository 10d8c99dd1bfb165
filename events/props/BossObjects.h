// The figures that stand in for bosses in their cutscenes.
#pragma once

#include "audio/AudioSFX.h"
#include "core/animation/Shadow.h"
#include "core/object/DynamicLevelObject.h"

class SrWilmaroObject : public DynamicLevelObject {
    DESCRIBED
};
class HardOkkoObject : public DynamicLevelObject {
    DESCRIBED
};
class EspirroObject : public DynamicLevelObject {
    DESCRIBED
};
class CyberVelmoObject : public DynamicLevelObject {
    DESCRIBED
};

// Leaps or falls while its shadow stays on the floor.
class AirborneLevelObject : public DynamicLevelObject {
public:
    Ref<Shadow> shadow;
    float y = 0;  // of the floor, while it is in the air
    bool onGround = false;

    void OnGround() { onGround = true; }
    void FixY() { FixY(Position().y); }
    void FixY(float newY);

    void MovimentationProcessor() override;
    DESCRIBED
};

class TatalmiroObject : public AirborneLevelObject {
    DESCRIBED
};

class BigBossEvent : public AirborneLevelObject {
public:
    void OnStart() override { y = Position().y; }
    DESCRIBED
};

// For the frame events of the giant's entrance.
class BigBossIntroSound : public Component {
public:
    Ref<AudioSFX> m_audio1, m_audio2;

    void PlaySound1();
    void PlaySound2();
    DESCRIBED
};
