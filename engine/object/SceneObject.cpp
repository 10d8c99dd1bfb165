/*
 * Keeps the tree of scene objects, switches their components on and off, passes messages to them
 * and works out where each object stands. A change of parent or of the active flag runs down the
 * tree, gathers the components concerned, creates those that are due and then updates whether they
 * run. Places are computed on demand from the parent's and cached; setters only drop the cache of
 * the object and of what hangs below it.
 */
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <numbers>

#include "engine/object/World.h"

SceneObject::~SceneObject() = default;

void SceneObject::SetLayer(const std::string& layer, bool alsoBelow) {
    layer_ = layer;
    if (alsoBelow)
        for (auto& child : children_) child->SetLayer(layer, /*alsoBelow=*/true);
}

// ---- the tree

std::unique_ptr<SceneObject> SceneObject::Detach() {
    // Needs a parent, since the object is owned by that parent's list of children.
    std::vector<std::unique_ptr<SceneObject>>& siblings = parent_->children_;
    auto self =
        std::find_if(siblings.begin(), siblings.end(), [&](auto& child) { return child.get() == this; });
    // Ownership is taken out before the slot is erased; erasing first would delete this object.
    std::unique_ptr<SceneObject> detached = std::move(*self);
    siblings.erase(self);
    parent_ = nullptr;
    return detached;
}

void SceneObject::SetParent(SceneObject* parent, bool keepPosition) {
    SceneObject& above = parent ? *parent : World::Root();
    if (parent_ == &above) return;
    // Taken while the old parent still counts. Only the position can be kept this way: rotation
    // and scale stay relative and so follow the new parent.
    Vector3 position = Position();
    above.children_.push_back(Detach());
    parent_ = &above;
    // PlaceChanged stops at an object whose flag is off, so the flag is set to make it run through
    // the tree below.
    placeKnown_ = true;
    PlaceChanged();
    if (keepPosition) SetPosition(position);
    UpdateActive();
}

SceneObject* SceneObject::Find(std::string_view path) {
    size_t slash = path.find('/');
    // "Body/Hand" looks for "Body" here and for "Hand" below it. The first child of that name that
    // isn't destroyed decides: if the rest is missing there, a namesake beside it isn't tried.
    for (auto& child : children_)
        if (child->name_ == path.substr(0, slash) && !child->IsDestroyed())
            return slash == path.npos ? child.get() : child->Find(path.substr(slash + 1));
    return nullptr;
}

void SceneObject::SetActive(bool active) {
    if (active == active_) return;
    active_ = active;
    UpdateActive();
}

void SceneObject::MarkActive(std::vector<Component*>& changed) {
    // An object without a parent depends on inWorld_ instead, so a tree under construction stays
    // inactive whatever its flags say.
    bool active = active_ && (parent_ ? parent_->activeInTree_ : inWorld_) && !IsDestroyed();
    // What hangs below takes its state from here, so an unchanged object ends the walk.
    if (active == activeInTree_) return;
    activeInTree_ = active;
    for (auto& component : components_) changed.push_back(component.get());
    for (auto& child : children_) child->MarkActive(changed);
}

// All are created before the first is enabled, so that each finds the others ready.
void SceneObject::UpdateActive(std::span<SceneObject* const> objects) {
    // What these components switch on and off in turn stands behind them in the list while it is dealt with.
    static std::vector<Component*> changed;
    // Indices are used because a nested call may grow the list and move it in memory. If this call
    // holds entries 0 to 2, a nested one works from 3 on and cuts the list back to 3 when done.
    const size_t from = changed.size();
    for (SceneObject* object : objects) object->MarkActive(changed);
    const size_t end = changed.size();
    auto at = [](size_t i) { return changed.begin() + long(i); };
    // An insertion sort by the type's order. upper_bound puts an entry behind its equals, so
    // orders 5, 0, 5 become 0, 5, 5 with both fives still in tree order.
    for (size_t i = from; i < end; ++i)
        std::rotate(std::upper_bound(
                        at(from), at(i), changed[i],
                        [](Component* a, Component* b) { return a->GetType().order < b->GetType().order; }),
                    at(i), at(i + 1));
    for (size_t i = from; i < end; ++i) {
        Component* component = changed[i];
        // The list also holds components just switched off, and an earlier Created may have
        // switched off a host again. Those are created when their host next becomes active.
        if (component->created_ || !component->Host().IsActive()) continue;
        // Set before the call, so that a nested update started by Created doesn't create it twice.
        component->created_ = true;
        component->Created();
    }
    for (size_t i = from; i < end; ++i) changed[i]->UpdateRunning();
    changed.resize(from);
}

// ---- components and messages

Component& SceneObject::Add(std::unique_ptr<Component> component) {
    Component& added = *component;
    added.host_ = this;
    components_.push_back(std::move(component));
    // Only the root knows whether the tree is in the world.
    const SceneObject* root = this;
    while (root->parent_) root = root->parent_;
    if (root->inWorld_) World::Register(added);
    // On an inactive object, creation waits until UpdateActive reaches the component.
    if (activeInTree_) {
        added.created_ = true;
        added.Created();
        added.UpdateRunning();
    }
    return added;
}

bool SceneObject::Send(std::string_view method, const Values& arguments) {
    bool received = false;
    // Counting by index allows a called method to add components; these get the message too. The
    // |= keeps calling after the first success.
    for (size_t i = 0; i < components_.size(); ++i)
        if (!components_[i]->IsDestroyed()) received |= components_[i]->Call(method, arguments);
    return received;
}

void SceneObject::Broadcast(std::string_view method, const Values& arguments) {
    Send(method, arguments);
    for (size_t i = 0; i < children_.size(); ++i) children_[i]->Broadcast(method, arguments);
}

// ---- place

const Affine& SceneObject::Place() const {
    if (placeKnown_) return place_;
    float angle = rotation_ * std::numbers::pi_v<float> / 180, c = std::cos(angle), s = std::sin(angle);
    // Flips the horizontal part of both axes, thus after the rotation: at 0 degrees and scale 1
    // the x axis becomes (-1, 0) and the y axis stays (0, 1).
    float mirror = turned_ ? -1.f : 1.f;
    place_ = {Vector2{c * mirror, s} * scale_.x, Vector2{-s * mirror, c} * scale_.y, position_};
    depth_ = position_.z;
    if (parent_) {
        // Must come before the depth is added, since this call also refreshes the parent's depth_.
        place_ = parent_->Place() * place_;
        depth_ += parent_->depth_;
    }
    placeKnown_ = true;
    return place_;
}

void SceneObject::PlaceChanged() {
    if (!placeKnown_) return;  // then nothing below is known either
    placeKnown_ = false;
    for (auto& child : children_) child->PlaceChanged();
}

// Braces evaluate from left to right, so Place() has renewed depth_ before it is read.
Vector3 SceneObject::Position() const { return {Place().origin, depth_}; }

void SceneObject::SetPosition(Vector3 position) {
    // Depth isn't rotated or scaled, only added up: for z 5 under a parent at 2, the local z is 3.
    if (parent_) position = {parent_->Place().Undo(position), position.z - parent_->Position().z};
    SetLocalPosition(position);
}

void SceneObject::SetLocalPosition(Vector3 position) {
    if (position == position_) return;
    position_ = position;
    PlaceChanged();
}

void SceneObject::SetLocalScale(Vector2 scale) {
    if (scale == scale_) return;
    scale_ = scale;
    PlaceChanged();
}

// Lengths carry no sign, so a turned object doesn't show a negative scale here.
Vector2 SceneObject::Scale() const { return {Place().alongX.Length(), Place().alongY.Length()}; }

void SceneObject::SetRotation(float degrees) {
    if (degrees == rotation_) return;
    rotation_ = degrees;
    PlaceChanged();
}

void SceneObject::SetTurned(bool turned) {
    if (turned == turned_) return;
    turned_ = turned;
    PlaceChanged();
}
