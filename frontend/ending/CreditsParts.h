// Small things that the body of the credits is made of.
#pragma once

#include "engine/sprite/Sprite.h"

// A sprite that goes away for a while, or comes for a while.
class CreditsMask : public Component {
public:
    bool m_increaseAndDecreaseAlpha = false;  // starts clear

    void Activate();
    void BecameSeen() override { Activate(); }

    void Created() override { Get<Sprite>()->color.a = RestingAlpha(); }
    DESCRIBED

private:
    float RestingAlpha() const { return m_increaseAndDecreaseAlpha ? 0 : 1; }
    Routine Cycle();
};

// Writes a figure's name, in the language of the game, on the text beside it.
class CreditsName : public Component {
public:
    std::string file, entry;  // of content; without an entry the file itself has the name

    void Created() override;
    DESCRIBED
};

// What the credits are laid out with.
class CreditsTextGenerator : public Component {
public:
    Ref<SceneObject> m_creditsCenter, m_creditsLeft, m_creditsRight;
    std::string m_prefabLineNormal, m_prefabLineTitle;
    Ref<class CreditsController> m_creditsController;
    DESCRIBED
};
