#include "core/animation/MaterialPropertyApplyMultiPalettes.h"

#include "core/Utils.h"

DESCRIBE(MaterialPropertyApplyMultiPalettes, Component, FIELDS(palettes, isDestroyable), METHODS())

void MaterialPropertyApplyMultiPalettes::Enabled() {
    if (isDestroyable && Utils::IsPlayingInBonusLevel() > Level::Level6) m_active = false;
    sprite = Get<Sprite>();
}

void MaterialPropertyApplyMultiPalettes::AfterFrame() {
    const SheetFrame* frame = m_active && sprite ? sprite->CurrentFrame() : nullptr;
    if (!frame || frame->page == _materialIdx) return;
    _materialIdx = frame->page;
    // A page without one keeps the colours of the last.
    if (size_t(_materialIdx) < palettes.size()) sprite->palette = palettes[size_t(_materialIdx)];
}
