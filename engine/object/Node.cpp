/*
 * Reads typed values out of JSON and notes what is wrong with them, together with the place where
 * it stands. A value of the wrong kind adds a mistake to the shared Reading and gives 0, false or
 * an empty text, so that reading goes on and one pass can find several mistakes. ReadFields
 * matches the entries of an object with a table of fields and lets each field read its own node.
 * ThrowMistakes has to be called at the end, or the mistakes go unreported.
 */
#include "engine/object/Node.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/object/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/object/World.h"

void Reading::Mistake(const std::string& what) { mistakes.push_back(file + ": " + object + ": " + what); }

void Reading::ThrowMistakes() const {
    if (mistakes.empty()) return;
    std::string all;
    for (const std::string& mistake : mistakes) all += (all.empty() ? "" : "\n") + mistake;
    throw ContentError(all);
}

// Builds the path from the outermost node inwards: the entry "damage" in item 2 of "moves" is
// "moves[2].damage". An item number of -1 marks a node that goes by its name.
std::string Node::Place() const {
    std::string before = parent_ ? parent_->Place() : "";
    if (item_ >= 0) return before + "[" + std::to_string(item_) + "]";
    return before.empty() || name_.empty() ? before + std::string(name_) : before + "." + std::string(name_);
}

void Node::Mistake(const std::string& what) const {
    std::string place = Place();
    reading_.Mistake(place.empty() ? what : place + ": " + what);
}

float Node::Number() const {
    if (json_.is_number()) return json_.get<float>();
    Mistake("should be a number");
    return 0;
}

int Node::Integer() const {
    // A number written as 2.0 is no integer to the JSON library and is noted as a mistake; Number
    // takes both 2 and 2.0.
    if (json_.is_number_integer()) return json_.get<int>();
    Mistake("should be a whole number");
    return 0;
}

bool Node::Flag() const {
    if (json_.is_boolean()) return json_.get<bool>();
    Mistake("should be true or false");
    return false;
}

std::string Node::Text() const {
    if (json_.is_string()) return json_.get<std::string>();
    Mistake("should be a text");
    return "";
}

bool Node::IsList() const { return json_.is_array(); }
bool Node::IsText() const { return json_.is_string(); }
bool Node::IsEmpty() const { return json_.is_null(); }

size_t Node::Count() const {
    if (json_.is_array()) return json_.size();
    Mistake("should be a list");
    return 0;
}

// An item past the end makes at() throw instead of noting a mistake, so stay below Count().
Node Node::operator[](size_t item) const { return {json_.at(item), *this, "", long(item)}; }

void Node::EachEntry(const std::function<void(const std::string&, const Node&)>& visit) const {
    if (!json_.is_object()) return Mistake("should be an object with named entries");
    for (auto& [name, value] : json_.items()) visit(name, Node(value, *this, name, -1));
}

void Node::ReadFields(void* owner, const std::function<const Field*(std::string_view)>& find) const {
    EachEntry([&](const std::string& name, const Node& value) {
        if (const Field* field = find(name))
            field->read(owner, value);
        else
            value.Mistake("is no field that exists");
    });
}

void Node::ReadFields(void* owner, const std::vector<Field>& fields) const {
    ReadFields(owner, [&](std::string_view name) -> const Field* {
        auto found =
            std::find_if(fields.begin(), fields.end(), [&](const Field& f) { return f.name == name; });
        return found == fields.end() ? nullptr : &*found;
    });
}

static SceneObject* FindFrom(SceneObject* object, std::string_view path) {
    while (object && path.starts_with("..")) {
        object = object->Parent();
        // Takes off "../", or just ".." at the end of the path. From an object a/b/c, "../../d"
        // climbs to a and then looks for "d" from there.
        path.remove_prefix(std::min(path.size(), size_t(3)));
        if (!object && !path.empty()) return World::Find(path);  // beside one of the scene's own
    }
    return object && !path.empty() ? object->Find(path) : object;
}

SceneObject* Node::FindObject() const {
    // A null is a valid way to name no object, so it isn't noted as a mistake.
    if (IsEmpty()) return nullptr;
    std::string path = Text();
    // "/" starts from the world, "." and "./" from the object being read, and ".." climbs from it;
    // a plain path starts from the root of what is being read. The "./" and ".." tests don't
    // overlap, as they differ in the second character.
    SceneObject* found = path.starts_with("/")    ? World::Find(path.substr(1))
                         : path == "."            ? reading_.self
                         : path.starts_with("./") ? reading_.self->Find(path.substr(2))
                         : path.starts_with("..") ? FindFrom(reading_.self, path)
                                                  : reading_.root->Find(path);
    // A template that stands below another object names its parts as it does by itself.
    for (SceneObject* above = reading_.self; !found && above && above != reading_.root;
         above = above->Parent())
        if (!path.starts_with(".") && !path.starts_with("/")) found = above->Find(path);
    if (!found) Mistake("there is no object \"" + path + "\"");
    return found;
}
