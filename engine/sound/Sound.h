// Switches the card on and off and keeps it in step with the game. Sounds are played by SoundSource.
#pragma once

void RegisterSound();

namespace Sound {
void Open();  // also without a card; then nothing is heard, and all else is the same
void Close();
void Update();  // once a frame
}  // namespace Sound
