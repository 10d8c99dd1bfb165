#include "engine/object/World.h"

#include <algorithm>

#include "engine/routine/Routines.h"

namespace {
SceneObject* root = nullptr;         // holds all; never seen from outside
std::vector<Component*> components;  // by order, then as they came
std::vector<Component*> thisPhase;
std::vector<SceneObject*> dyingObjects;
std::vector<Component*> dyingComponents;
}  // namespace

SceneObject& World::Root() {
    if (!root) {
        root = new SceneObject("");
        root->inWorld_ = root->activeInTree_ = true;
    }
    return *root;
}

// ---- making

void World::Attach(std::unique_ptr<SceneObject> object, SceneObject* parent) {
    SceneObject& attached = *object;
    SceneObject& above = parent ? *parent : Root();
    attached.parent_ = &above;
    above.children_.push_back(std::move(object));
    Register(attached);
}

SceneObject& World::Create(const std::string& name, SceneObject* parent) {
    auto object = std::make_unique<SceneObject>(name);
    SceneObject& created = *object;
    Attach(std::move(object), parent);
    created.UpdateActive();
    return created;
}

void World::Register(Component& component) {
    auto later = [](int order, const Component* other) { return order < other->GetType().order; };
    int order = component.GetType().order;
    components.insert(std::upper_bound(components.begin(), components.end(), order, later), &component);
}

void World::Register(SceneObject& tree) {
    for (auto& component : tree.components_) Register(*component);
    for (auto& child : tree.children_) Register(*child);
}

// ---- finding

const std::vector<Component*>& World::Components() { return components; }
SceneObject* World::Find(std::string_view path) { return Root().Find(path); }

std::vector<SceneObject*> World::FindAllByTag(std::string_view tag) {
    std::vector<SceneObject*> open{&Root()}, found;
    while (!open.empty()) {
        SceneObject* object = open.back();
        open.pop_back();
        if (object->Tag() == tag && object->IsActive() && object != root) found.push_back(object);
        for (size_t i = object->Children().size(); i-- > 0;) open.push_back(object->Children()[i].get());
    }
    return found;
}

// ---- destroying

void World::CutTree(SceneObject& tree) {
    tree.CutLifeline();
    for (auto& component : tree.components_) component->CutLifeline();
    for (auto& child : tree.children_) CutTree(*child);
}

void World::Destroy(SceneObject& object) {
    if (object.IsDestroyed() || &object == root) return;
    CutTree(object);
    dyingObjects.push_back(&object);
}

void World::Destroy(Component& component) {
    if (component.IsDestroyed()) return;
    component.CutLifeline();
    dyingComponents.push_back(&component);
}

void World::Forget(Component& component) {
    component.UpdateRunning();
    if (component.created_) component.Destroyed();
}

void World::Forget(SceneObject& tree) {
    for (size_t i = 0; i < tree.components_.size(); ++i) Forget(*tree.components_[i]);
    for (size_t i = 0; i < tree.children_.size(); ++i) Forget(*tree.children_[i]);
}

void World::BuryDestroyed() {
    while (!dyingObjects.empty() || !dyingComponents.empty()) {  // the dying may take others along
        std::vector<SceneObject*> objects = std::exchange(dyingObjects, {});
        std::vector<Component*> single = std::exchange(dyingComponents, {});
        for (Component* component : single) Forget(*component);
        for (SceneObject* object : objects) {
            CutTree(*object);  // it may have grown since
            Forget(*object);
        }
        std::erase_if(components, [](Component* component) { return component->IsDestroyed(); });
        for (Component* component : single)
            std::erase_if(component->host_->components_,
                          [&](auto& owned) { return owned.get() == component; });
        for (SceneObject* object : objects) object->Detach();
    }
}

void World::KeepAcrossScenes(SceneObject& object) {
    object.SetParent(nullptr);
    object.persistent_ = true;
}

static bool isEnding = false;
bool World::IsEnding() { return isEnding; }

void World::Clear(bool alsoKept) {
    isEnding = alsoKept;
    for (auto& object : Root().children_)
        if (alsoKept || !object->persistent_) Destroy(*object);
    BuryDestroyed();
    Routines::DropEnded();
    isEnding = false;
}

// ---- the frame

template<auto callback, class... Args>
void World::ForEachRunning(Args... args) {
    thisPhase = components;  // what comes during a phase joins in the next one
    for (Component* component : thisPhase) {
        if (!component->running_ || component->IsDestroyed()) continue;
        if (!component->started_) {
            component->started_ = true;
            component->Started();
        }
        if constexpr (callback != nullptr)
            if (component->running_ && !component->IsDestroyed()) (component->*callback)(args...);
    }
}

void World::PhysicsStep() { ForEachRunning<&Component::PhysicsStep>(); }
void World::Frame() {
    ForEachRunning<nullptr>();  // all have started before one acts, also in a frame without a physics step
    ForEachRunning<&Component::Frame>();
}
void World::AfterFrame() { ForEachRunning<&Component::AfterFrame>(); }
void World::AppPaused(bool paused) { ForEachRunning<&Component::AppPaused>(paused); }
void World::AppQuits() { ForEachRunning<&Component::AppQuits>(); }
