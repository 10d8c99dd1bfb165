#include "frontend/select/RosterBoard.h"

#include "engine/widget/Button.h"
#include "gui/menu/GUIState.h"

DESCRIBE(RosterBoard, Component, FIELDS(screen, tileTemplate, step, cursors), METHODS())

void RosterBoard::Started() {
    for (const Ref<PlayableCharacter>& character : PlayableCharacterList::Get())
        if (character->IsPlayable()) AddTile(*character);
}

void RosterBoard::AddTile(const PlayableCharacter& character) {
    constexpr Color IN_THE_DARK{0.2f, 0.15f, 0.36f, 1};
    SceneObject& tile = World::Spawn(tileTemplate, {}, &Host());
    tile.SetLocalPosition({tiles_.size() % 2 ? step.x : -step.x, step.y * float(tiles_.size())});
    tiles_.push_back(&tile);
    const bool isLocked = !character.IsUnlockedForPlayer(nullptr);
    Sprite& face = *tile.Get<Sprite>();
    face.SetFrame("portrait_" + character.Host().Name());
    face.order -= int(tiles_.size());  // no hat covers the face above it
    if (isLocked) face.color = IN_THE_DARK;
    tile.Find("Lock")->SetActive(isLocked);
    tile.Get<Button>()->CLICK.Add(*this, [this, id = character.characterID](Button&) { OnTouch(id); });
}

void RosterBoard::OnTouch(int characterID) {
    using enum CharSelectSlot::ViewState;
    if (GUIState::IsAllInputBlocked()) return;
    for (const auto& column : screen->charSlotArr)
        if (column->TakesTouch() && column->IsIn(SelectingCharacter, CharacterSelected))
            return column->OnTouchPortrait(characterID);
}

void RosterBoard::AfterFrame() {
    for (const auto& column : screen->charSlotArr) {
        SceneObject& cursor = *cursors[size_t(column->Seat())];
        const size_t tile = size_t(PlayableCharacterList::GetCharacterIndex(column->SelectedCharacterID()));
        cursor.SetActive(column->AssignedInput() && !column->IsWaiting() && tile < tiles_.size());
        if (cursor.IsActiveSelf()) cursor.SetLocalPosition(tiles_[tile]->LocalPosition());
    }
}
