// Makes scene objects from their descriptions: first all objects and components, then their fields, so that
// each can refer to any other.
#include <nlohmann/json.hpp>

#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"

using Json = nlohmann::json;

namespace {
struct Fresh {
    SceneObject* object;
    const Json* description;
    SceneObject* root;   // of its file
    std::string called;  // in a mistake
    std::vector<std::pair<Component*, const Json*>> components;
};
}  // namespace

static std::unique_ptr<SceneObject> MakeTree(
    const Json& description, SceneObject* root, std::string from, Reading& reading, std::vector<Fresh>& fresh,
    const std::function<void(SceneObject&, std::unique_ptr<SceneObject>)>& adopt) {
    auto object =
        std::make_unique<SceneObject>(description.value("name", description.value("template", "object")));
    if (!root) root = object.get();
    if (description.contains("template"))
        from = " of templates/" + std::string(description["template"]) + ".json";
    reading.object = object->Name() + from;
    Fresh entry{object.get(), &description, root, reading.object, {}};
    if (description.contains("components")) {
        for (auto& [label, fields] : description["components"].items()) {
            std::string typeName =
                label.substr(0, label.find('#'));  // "ComboList#kicks" tells two of a type apart
            const TypeInfo* type = FindType(typeName);
            if (!type || !type->create)
                Node(fields, reading).Mistake("there is no component type \"" + typeName + "\"");
            else if (!fields.is_null())  // null takes away what the template has
                entry.components.push_back(
                    {&object->Add(std::unique_ptr<Component>(type->create())), &fields});
        }
    }
    fresh.push_back(std::move(entry));
    if (description.contains("children"))
        for (const Json& child : description["children"])
            adopt(*object, MakeTree(child, root, from, reading, fresh, adopt));
    return object;
}

template<class T>
static T ReadAs(const Node& node) {
    T value;
    Reader<T>::Read(value, node);
    return value;
}

static void ReadObject(SceneObject& object, const Node& node, bool& active) {
    node.EachEntry([&](const std::string& name, const Node& value) {
        if (name == "tag")
            object.SetTag(value.Text());
        else if (name == "layer")
            object.SetLayer(value.Text());
        else if (name == "active")
            active = value.Flag();
        else if (name == "turned")
            object.SetTurned(value.Flag());
        else if (name == "rotation")
            object.SetRotation(value.Number());
        else if (name == "position")
            object.SetLocalPosition(ReadAs<Vector3>(value));
        else if (name == "scale")
            object.SetLocalScale(ReadAs<Vector2>(value));
        else if (name != "name" && name != "template" && name != "components" && name != "children")
            value.Mistake("is nothing that an object has");
    });
}

static void ReadComponent(Component& component, const Node& node) {
    node.EachEntry([&](const std::string& name, const Node& value) {
        if (name == "enabled")
            component.SetEnabled(value.Flag());
        else if (const Field* field = component.GetType().FindField(name))
            field->read(static_cast<Object*>(&component), value);
        else
            value.Mistake(std::string(component.GetType().name) + " has no such field");
    });
}

void World::Build(const std::string& file, const std::vector<const Json*>& descriptions, SceneObject* parent,
                  const Vector3* position) {
    Reading reading{file, "", nullptr, nullptr, {}};
    std::vector<Fresh> fresh;
    std::vector<SceneObject*> roots;
    auto adopt = [](SceneObject& above, std::unique_ptr<SceneObject> child) {
        child->parent_ = &above;
        above.children_.push_back(std::move(child));
    };
    for (const Json* description : descriptions) {
        auto tree = MakeTree(*description, nullptr, "", reading, fresh, adopt);
        tree->templateName_ = description->value("template", "");
        roots.push_back(tree.get());
        Attach(std::move(tree), parent);
    }
    for (Fresh& entry : fresh) {
        reading.object = entry.called;
        entry.object->description_ = entry.description;
        reading.self = entry.object;
        reading.root = entry.root;
        ReadObject(*entry.object, Node(*entry.description, reading), entry.object->active_);
        for (auto& [component, fields] : entry.components) ReadComponent(*component, Node(*fields, reading));
    }
    for (Fresh& entry : fresh) {
        reading.object = entry.called;
        for (auto& [component, fields] : entry.components) component->CheckContent(reading);
    }
    if (!reading.mistakes.empty()) {
        for (SceneObject* root : roots) Destroy(*root);
        reading.ThrowMistakes();
    }
    if (position) roots.front()->SetPosition(*position);
    SceneObject::UpdateActive(roots);
}

SceneObject& World::Spawn(const std::string& templateName, Vector3 position, SceneObject* parent) {
    const Json& description = Content::TemplateData(templateName);
    const auto& siblings = (parent ? *parent : Root()).children_;
    const size_t place = siblings.size();  // not the last one afterwards: it may bring others along
    Build("templates/" + templateName + ".json", {&description}, parent, &position);
    SceneObject& spawned = *siblings[place];
    spawned.templateName_ = templateName;
    if (!description.contains("name")) spawned.SetName(templateName.substr(templateName.rfind('/') + 1));
    return spawned;
}

SceneObject* World::Copy(const SceneObject& original) {
    if (!original.description_) return nullptr;
    const auto& siblings = original.parent_->children_;
    const size_t place = siblings.size();
    const Vector3 position = original.Position();
    Build("a copy", {original.description_}, original.Parent(), &position);
    return siblings[place].get();
}

void World::AddScene(const std::string& name) {
    std::vector<const Json*> descriptions;
    for (const Json& object : Content::SceneData(name).at("objects")) descriptions.push_back(&object);
    Build("scenes/" + name + ".json", descriptions, nullptr, nullptr);
}
