#include "gui/menu/ContinueButton.h"

#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"

bool ContinueButton::IsNewGamePlus(const SaveData::ContinueData& run) {
    return run.IsNewGamePlus() && run.InStage() == Level::Level1;
}

std::string ContinueButton::NameFor(const SaveData::ContinueData& run) {
    if (!IsNewGamePlus(run)) return LocalizationTool::GetText(IDS_MENU_CONTINUE_GAME);
    return LocalizationTool::GetText(IDS_MENU_NEW_GAME) + " + (" +
           LocalizationTool::GetText(uint32_t(IDS_MENU_DIFF_EASY) + uint32_t(run.SelectedDifficulty())) + ")";
}
