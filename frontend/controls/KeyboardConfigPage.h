// The keys of one half of the keyboard. No key does two things, nor belongs to both halves. Who came with a
// pad leaves a capture by its way back.
#pragma once

#include "frontend/controls/ConfigPage.h"

class KeyboardConfigPage : public CapturePage {
public:
    void InitConfig() override;
    void UpdateState() override;
    int KeyUsed(int keyCode) const;  // by which keyboard; -1 for neither

    void AfterFrame() override;
    DESCRIBED

private:
    void Offer(int keyCode);

    std::array<std::vector<int>, 2> m_usedKeys;  // by the keyboard's id
};
