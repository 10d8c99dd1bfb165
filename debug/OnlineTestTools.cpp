#include "debug/OnlineTestTools.h"

#include "engine/input/Input.h"
#include "engine/object/Read.h"
#include "network/NetworkSessionManager.h"

DESCRIBE(ChooseCharacterTest, Component, FIELDS(slot, characterID), METHODS())
DESCRIBE(NetworkPlay, Component, FIELDS(), METHODS(StartNetworkTraffic, SetSelectedCharacter))
DESCRIBE(NetworkGUII, Component, FIELDS(), METHODS())

void ChooseCharacterTest::Frame() {
    if (Input::WentDown(Keys::Return)) NetworkSessionManager::ChooseCharater(slot, characterID);
}

void NetworkPlay::StartNetworkTraffic() { Rooms::SetPaused(false); }

void NetworkPlay::SetSelectedCharacter(int slot, int playerIndex) {
    constexpr int SLOTS = 4;
    Properties choices;
    for (int each = 0; each < SLOTS; ++each)
        choices["s" + std::to_string(each)] = each == slot ? playerIndex : -1;
    Rooms::ChangeRoom(choices);
}
