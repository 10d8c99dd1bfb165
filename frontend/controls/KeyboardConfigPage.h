// The keys of one half of the keyboard. No key does two things, nor belongs to both halves. Escape, or a
// pad's way back, ends a capture and leaves all as it was.
#pragma once

#include "frontend/controls/ConfigPage.h"

class KeyboardConfigPage : public CapturePage {
public:
    void InitConfig() override;
    void UpdateState() override;
    int KeyUsed(int keyCode) const;  // by which keyboard; -1 for neither
    DESCRIBED

private:
    void Offer(int keyCode);

    std::array<std::vector<int>, 2> m_usedKeys;  // by the keyboard's id
};
