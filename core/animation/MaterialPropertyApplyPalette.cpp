#include "core/animation/MaterialPropertyApplyPalette.h"

#include "core/Utils.h"

DESCRIBE(MaterialPropertyApplyPalette, Component, FIELDS(palette, isDestroyable), METHODS(ApplyPallete))

void MaterialPropertyApplyPalette::Enabled() {
    m_active = !isDestroyable || Utils::IsPlayingInBonusLevel() <= Level::Level6;
    sprite = Get<Sprite>();
}

void MaterialPropertyApplyPalette::AfterFrame() {
    if (m_active && sprite && !palette.empty() && sprite->palette != palette) sprite->palette = palette;
}
