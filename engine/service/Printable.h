// Text that somebody else has written, for a line of the log or of the screen: whole letters, and none that a
// terminal obeys, that break the line or that turn it round. A '?' stands for each of those.
#pragma once

#include <string>
#include <string_view>

std::string Printable(std::string_view text);
