// What ./play can be told until there are menus: --mode, --character, --language.
#pragma once

#include <string>

namespace Choices {
std::string ChooseMode(const std::string& name);  // answers its stage
void ChooseCharacter(const std::string& name);
std::string Characters();  // their names, each after a blank
}  // namespace Choices
