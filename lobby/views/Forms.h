// The lobby's three forms.
#pragma once

#include "lobby/views/SettingsForm.h"

namespace OnlineScreen {

class CreateRoomGUI : public SettingsForm {
    DESCRIBED

private:
    void FillIn() override;
    void Confirm(Settings settings) override;
    void Leave() override;
};

class SearchGUI : public SettingsForm {
    DESCRIBED

private:
    void FillIn() override;
    void Confirm(Settings settings) override;
    void Leave() override;
};

class InsertPasswordGUI : public SettingsForm {
public:
    Data m_roomData;
    DESCRIBED

private:
    void Confirm(Settings settings) override;
    void Leave() override;
    void ChangeIdx(int aGain) override;
};

}  // namespace OnlineScreen
