/*
 * Builds one portrait tile per playable fighter and, after each frame, recolours the tiles and
 * moves the seats' cursors to match the select columns. Clicks go the other way: a tile hands its
 * character ID to a column of this machine. Tiles are found by roster index, so the playable
 * characters must come before the others in PlayableCharacterList, or faces and cursors would
 * shift.
 */
#include "frontend/select/RosterBoard.h"

#include "engine/widget/Button.h"
#include "gui/hud/HUDFace.h"
#include "gui/menu/GUIState.h"

DESCRIBE(RosterBoard, Component, FIELDS(screen, tileTemplate, step, cursors), METHODS())

void RosterBoard::Started() {
    for (const Ref<PlayableCharacter>& character : PlayableCharacterList::Get())
        if (character->IsPlayable()) AddTile(*character);
}

void RosterBoard::AddTile(const PlayableCharacter& character) {
    SceneObject& tile = World::Spawn(tileTemplate, {}, &Host());
    // The count is still that of the tiles before this one: the first goes to -step.x at height 0,
    // the second to +step.x at step.y.
    tile.SetLocalPosition({tiles_.size() % 2 ? step.x : -step.x, step.y * float(tiles_.size())});
    tiles_.push_back(&tile);
    Sprite& face = *tile.Get<Sprite>();
    face.SetFrame("portrait_" + character.Host().Name());
    face.order -= int(tiles_.size());  // no hat covers the face above it
    tile.Find("Lock")->SetActive(!character.IsUnlockedForPlayer(nullptr));
    tile.Find("Star")->SetActive(
        PlatformEnvironment::GetAppOwnerSaveData()->DidCharacterCompletedCampaign(character.characterID));
    tile.Get<Button>()->CLICK.Add(*this, [this, id = character.characterID](Button&) { OnTouch(id); });
}

// The first click joins as well.
void RosterBoard::OnTouch(int characterID) {
    using enum CharSelectSlot::ViewState;
    if (GUIState::IsAllInputBlocked()) return;
    // Read before JoinByTouch, which may seat somebody and so change the answer.
    const bool joins = screen->SeatedHere().empty();
    if (joins) screen->JoinByTouch();
    // Only the first column that takes touch and is still choosing or has chosen gets the click.
    for (CharSelectSlot* column : screen->SeatedHere())
        if (column->TakesTouch() && column->IsIn(SelectingCharacter, CharacterSelected))
            return joins ? column->Browse(characterID) : column->OnTouchPortrait(characterID);
}

// Who is taken looks so while somebody can still choose.
void RosterBoard::ColourFaces() {
    constexpr Color IN_THE_DARK{0.2f, 0.15f, 0.36f, 1};
    bool isAnybodyChoosing = false;
    for (const auto& column : screen->charSlotArr)
        isAnybodyChoosing |= column->Shows(CharSelectSlot::ViewState::SelectingCharacter);
    for (size_t i = 0; i < tiles_.size(); ++i) {
        const bool isTaken =
            isAnybodyChoosing && screen->IsTaken(PlayableCharacterList::Get()[i]->characterID);
        tiles_[i]->Get<Sprite>()->color = tiles_[i]->Find("Lock")->IsActiveSelf() ? IN_THE_DARK
                                          : isTaken                               ? HUDFace::OF_WHO_IS_TAKEN
                                                                                  : Color{};
    }
}

void RosterBoard::AfterFrame() {
    ColourFaces();
    for (const auto& column : screen->charSlotArr) {
        SceneObject& cursor = *cursors[size_t(column->Seat())];
        // A negative index turns into a huge size_t, fails the test against tiles_.size() and so
        // hides the cursor.
        const size_t tile = size_t(PlayableCharacterList::GetCharacterIndex(column->SelectedCharacterID()));
        cursor.SetActive(column->AssignedInput() && !column->IsWaiting() && tile < tiles_.size());
        if (cursor.IsActiveSelf()) cursor.SetLocalPosition(tiles_[tile]->LocalPosition());
    }
}
