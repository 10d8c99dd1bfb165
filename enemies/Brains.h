// The kinds of enemies, but for SapoIA. Which of the ways to strike each has, one sees from the figures that
// it takes from its template.
#pragma once

#include "enemies/EnemyIA.h"

class SujinhoIA : public EnemyIA {
public:
    SujinhoIA() : EnemyIA({.keepsPeeking = true}) {}
    DESCRIBED
};

class MirvelIA : public EnemyIA {
public:
    MirvelIA() : EnemyIA({.keepsPeeking = true}) {}
    DESCRIBED
};

class SpiritualHandIA : public EnemyIA {
public:
    SpiritualHandIA() : EnemyIA({.keepsPeeking = true}) {}
    DESCRIBED
};

class KezIA : public EnemyIA {
public:
    KezIA() : EnemyIA({.keepsPeeking = true, .blitzButton = INPUT_TYPE::KICK}) {}
    DESCRIBED
};

class TigreIA : public EnemyIA {
public:
    TigreIA() : EnemyIA({.punchesInPassing = true}) {}
    DESCRIBED
};

class DonaFizziaIA : public EnemyIA {
public:
    DonaFizziaIA() : EnemyIA({.keepsPeeking = true}) {}
    DESCRIBED
};

class PunkIA : public EnemyIA {
public:
    PunkIA() : EnemyIA({.targetsGrabbed = true}) {}
    DESCRIBED
};

class BoxeadorIA : public EnemyIA {
public:
    BoxeadorIA() : EnemyIA({.keepsPeeking = true, .aimsBeforeBlitz = true}) {}
    DESCRIBED
};

class TetinhaIA : public EnemyIA {
public:
    TetinhaIA() : EnemyIA({.targetsGrabbed = true, .runsOnAfterBlitz = false, .shakesStreetInFall = true}) {}
    DESCRIBED
};

class Lorvat66IA : public EnemyIA {
public:
    Lorvat66IA()
        : EnemyIA({.keepsPeeking = true,
                   .targetsGrabbed = true,
                   .dodgesOnlyOnGround = true,
                   .blitzButton = INPUT_TYPE::KICK}) {}
    DESCRIBED
};
