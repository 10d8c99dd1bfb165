/*
 * Finds which boxes overlap and tells the components on both sides when a contact begins, lasts or
 * ends. Boxes enter a shared list when enabled and leave it when disabled. FindContacts places
 * them all in the world, sweeps them from left to right for pairs and compares the sorted result
 * with that of the pass before. The difference decides which callback Tell delivers.
 */
#include "engine/contact/TriggerBox.h"

#include <numbers>

#include "engine/object/Read.h"

DESCRIBE(TriggerBox, Component, FIELDS(centre, size, angle), METHODS())

namespace {
struct Placed {
    TriggerBox* box;
    long number;
    TriggerBox::Corners corners;
};
// Compared by numbers alone, so a contact can still be looked up after one of its boxes is gone
// and its Ref is empty.
struct Contact {
    long first, second;  // by the numbers of their boxes
    Ref<TriggerBox> a, b;
    bool operator<(const Contact& o) const { return first != o.first ? first < o.first : second < o.second; }
    bool operator==(const Contact& o) const { return first == o.first && second == o.second; }
};
std::vector<TriggerBox*> boxes;
std::vector<Contact> contacts;
long lastNumber = 0;
}  // namespace

void TriggerBox::Enabled() {
    // A fresh number makes a box that was off and on again a different one to the contact lists.
    switchedOn_ = ++lastNumber;
    boxes.push_back(this);
}
void TriggerBox::Disabled() { std::erase(boxes, this); }

TriggerBox::Corners TriggerBox::InWorld() const {
    const Affine& place = Host().Place();
    float turn = angle * std::numbers::pi_v<float> / 180, c = std::cos(turn), s = std::sin(turn);
    // Half sides, turned by the box's own angle before the object's place is applied. Size 4 by 2
    // at angle 0 gives corners at (-2, -1), (2, -1), (2, 1) and (-2, 1) from the centre.
    // NoSideParts relies on this order around the box.
    Vector2 along = Vector2{c, s} * (size.x / 2), up = Vector2{-s, c} * (size.y / 2);
    Corners corners{{place * (centre - along - up), place * (centre + along - up),
                     place * (centre + along + up), place * (centre - along + up)},
                    {}};
    // Starts from the first corner, as an empty Rect would draw the world's origin into the
    // bounds.
    corners.bounds = {corners.at[0].x, corners.at[0].y, corners.at[0].x, corners.at[0].y};
    for (Vector2 corner : corners.at) corners.bounds.Include(corner);
    return corners;
}

// No side of the first box has the whole second one beyond it.
static bool NoSideParts(const TriggerBox::Corners& first, const TriggerBox::Corners& second) {
    // Two neighbouring sides are enough, because the opposite ones run parallel to them.
    for (int side = 0; side < 2; ++side) {
        Vector2 axis = first.at[side + 1] - first.at[side];
        auto along = [&](Vector2 p) { return p.x * axis.x + p.y * axis.y; };
        // The axis keeps its length, which stretches both boxes alike. A side from x -2 to 2 has
        // axis (4, 0) and spans -8 to 8; a box that starts at x 2 has least 8 and is parted, so
        // merely sharing an edge is no contact.
        float from = along(first.at[side]), to = along(first.at[side + 1]), least = 1e30f, most = -1e30f;
        for (Vector2 corner : second.at) {
            least = std::min(least, along(corner));
            most = std::max(most, along(corner));
        }
        if (most <= from || least >= to) return false;
    }
    return true;
}

static bool Overlap(const TriggerBox::Corners& a, const TriggerBox::Corners& b) {
    // The cheap test of the bounds comes first. The sides of both boxes must be tried, since the
    // gap may show along only one of them.
    return a.bounds.Overlaps(b.bounds) && NoSideParts(a, b) && NoSideParts(b, a);
}

bool TriggerBox::Touches(const TriggerBox& other) const { return Overlap(InWorld(), other.InWorld()); }

template<auto callback>
static void Tell(const Contact& contact) {
    for (bool swapped : {false, true}) {
        const Ref<TriggerBox>&mine = swapped ? contact.b : contact.a,
              &other = swapped ? contact.a : contact.b;
        // Looked at again for the second side, because a callback on the first may have destroyed
        // either box.
        if (!mine || !other) return;
        const auto& components = mine->Host().Components();
        for (size_t i = 0; i < components.size() && mine && other; ++i)
            if (components[i]->IsRunning() && !components[i]->IsDestroyed())
                (components[i].get()->*callback)(*mine, *other);
    }
}

// Callbacks may switch off boxes and destroy fighters, so all pairs are found before the first is told.
void TriggerBox::FindContacts(bool stays) {
    static std::vector<Placed> placed;
    static std::vector<Contact> now, before;
    placed.clear();
    now.clear();
    for (TriggerBox* box : boxes)
        if (box->size.x > 0 && box->size.y > 0) placed.push_back({box, box->switchedOn_, box->InWorld()});
    // Sorted by left edge, so the inner loop below can stop at the first box that starts at or
    // beyond the right edge of the current one. With spans 0 to 10, 4 to 8 and 12 to 20, the first
    // is compared with the second only.
    std::sort(placed.begin(), placed.end(), [](const Placed& a, const Placed& b) {
        float x = a.corners.bounds.left, y = b.corners.bounds.left;
        return x != y ? x < y : a.number < b.number;
    });
    for (size_t i = 0; i < placed.size(); ++i)
        for (size_t j = i + 1;
             j < placed.size() && placed[j].corners.bounds.left < placed[i].corners.bounds.right; ++j) {
            // The lower number goes first whichever box is further left. Otherwise two boxes
            // passing each other would turn into a new contact.
            const Placed &a = placed[i].number < placed[j].number ? placed[i] : placed[j],
                         &b = &a == &placed[i] ? placed[j] : placed[i];
            if (&a.box->Host() != &b.box->Host() && a.box->Host().Layer() == b.box->Host().Layer() &&
                Overlap(a.corners, b.corners))
                now.push_back({a.number, b.number, a.box, b.box});
        }
    std::sort(now.begin(), now.end());
    // `before` now holds the last pass, still sorted as the binary searches need. The new list is
    // stored before any callback runs.
    std::swap(before, contacts);
    contacts = now;
    for (const Contact& contact : before)
        if (!std::binary_search(now.begin(), now.end(), contact)) Tell<&Component::ContactEnded>(contact);
    for (const Contact& contact : now) {
        bool isNew = !std::binary_search(before.begin(), before.end(), contact);
        auto stillOn = [](const Ref<TriggerBox>& box, long number) {
            // An earlier callback in this pass may have switched a box off, or off and on, and its
            // number then no longer matches.
            return box && box->IsRunning() && box->switchedOn_ == number;
        };
        if (!stillOn(contact.a, contact.first) || !stillOn(contact.b, contact.second)) continue;
        if (isNew)
            Tell<&Component::ContactBegan>(contact);
        else if (stays)
            Tell<&Component::ContactStays>(contact);
    }
}
