// The button of the title's menu that leads back into the saved run.
#pragma once

#include "save/SaveData.h"

namespace ContinueButton {
// Of who has finished the game and hasn't played on yet.
bool IsNewGamePlus(const SaveData::ContinueData& run);
std::string NameFor(const SaveData::ContinueData& run);
}  // namespace ContinueButton
