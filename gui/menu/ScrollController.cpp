/*
 * Stacks lines under the scroll area's content at a fixed distance and keeps the content length in
 * step as they are added. Clear builds on the virtual DetachAllItems, so a derived list also puts
 * its own state in order.
 */
#include "gui/menu/ScrollController.h"

#include "engine/object/Read.h"
#include "engine/object/World.h"

DESCRIBE(ScrollController, GUIMenuItem, FIELDS(m_contextBonus, m_lineDistance), METHODS())

void ScrollController::CheckContent(Reading& reading) const {
    GUIMenuItem::CheckContent(reading);
    if (!Get<ScrollArea>() || m_lineDistance == 0)
        reading.Mistake("a list needs a ScrollArea beside it and an m_lineDistance");
}

void ScrollController::AddItem(SceneObject& item) {
    item.SetParent(Area().content.Get());
    // The count is taken before the line joins: at a distance of -30, the third one stands 60
    // below m_contextBonus.
    item.SetLocalPosition(m_contextBonus + Vector3{0, m_lineDistance * float(LineCount())});
    m_itemList.push_back(&item);
    RefreshSize();
}

void ScrollController::RefreshSize() { Area().contentLength = std::abs(m_lineDistance * float(LineCount())); }

ScrollController::Lines ScrollController::DetachAllItems() {
    Lines lines = std::exchange(m_itemList, {});
    // Lines destroyed elsewhere are dropped, so callers may dereference all that they get.
    std::erase_if(lines, [](const Ref<SceneObject>& line) { return !line; });
    for (const Ref<SceneObject>& line : lines) line->SetParent(nullptr);
    return lines;
}

void ScrollController::Clear() {
    for (const Ref<SceneObject>& line : DetachAllItems()) World::Destroy(*line);
}
