#include "stage/Gym.h"

#include "core/input/PlayerInput.h"
#include "engine/object/Read.h"
#include "platform/devices/KeyboardInput.h"

DESCRIBE(Gym, Component, FIELDS(players), METHODS())

void Gym::Started() {
    for (size_t i = 0; i < players.size(); ++i)
        players[i]->SetOriginalUserInput(std::make_shared<KeyboardInput>(int(i)));
}
