#pragma once

#include <string>
#include <vector>

// The text with the values in place of "{0}", "{1}" and so on.
std::string FillIn(std::string text, const std::vector<std::string>& values);
