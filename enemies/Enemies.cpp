#include "enemies/Enemies.h"

#include "enemies/Brains.h"
#include "enemies/SapoIA.h"

void RegisterEnemies() {
    RegisterTypes<BoxeadorIA, DonaFizziaIA, KezIA, Lorvat66IA, MirvelIA, PunkIA, SapoIA, SpiritualHandIA,
                  SujinhoIA, TetinhaIA, TigreIA>();
}
