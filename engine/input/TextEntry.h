// One line of text that a player types, on the keyboard or on the one that the system shows on the screen.
// There is one entry at a time: to begin another ends the last.
#pragma once

#include <string>

namespace TextEntry {
// No most letters: as many as one likes. The first letter replaces a text that was only proposed.
void Begin(const std::string& text, int mostLetters = 0, bool isProposed = false);
void End();

// Input hears of typed text only during an entry, or while somebody listens for its first letter. Not so on a
// touch screen, which would show its keyboard.
void Listen(bool listens);

const std::string& Text();  // the last entry's, also after its end

// On a touch screen the player ends it too: Return keeps the text, Escape cancels. Elsewhere both are for the
// screen that asked.
bool IsOpen();
bool WasCancelled();

std::string FirstLetters(const std::string& text, int mostLetters);  // never cuts a letter

void Sample();  // Input's
}  // namespace TextEntry
