// A value in a content file, which knows where it stands, so that every mistake can be named.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct Field;
class Component;
class SceneObject;

// Mistakes of a run are gathered and shown together.
class ContentError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct Reading {
    std::string file;
    std::string object;           // the scene object being read, and its template
    SceneObject* self = nullptr;  // paths start here ...
    SceneObject* root = nullptr;  // ... or at the object that the file describes
    std::vector<std::string> mistakes;

    void Mistake(const std::string& what);  // of the object that is being read
    void ThrowMistakes() const;
};

class Node {
public:
    Node(const nlohmann::json& json, Reading& reading) : json_(json), reading_(reading) {}

    float Number() const;
    int Integer() const;
    bool Flag() const;
    std::string Text() const;
    bool IsText() const;
    bool IsList() const;
    bool IsEmpty() const;  // null: nothing is referred to
    size_t Count() const;  // of a list; 0 and a mistake when it is none
    Node operator[](size_t item) const;
    void EachEntry(const std::function<void(const std::string& name, const Node& value)>& visit) const;

    // Reads an object's entries into the fields of the same names.
    void ReadFields(void* owner, const std::function<const Field*(std::string_view)>& find) const;
    void ReadFields(void* owner, const std::vector<Field>& fields) const;

    // "Body/Hand" below the object that the file describes, "./Hand" below this one, "../Head" beside it,
    // "/Camera" in the scene.
    SceneObject* FindObject() const;

    void Mistake(const std::string& what) const;

private:
    Node(const nlohmann::json& json, const Node& parent, std::string_view name, long item)
        : json_(json), reading_(parent.reading_), parent_(&parent), name_(name), item_(item) {}
    std::string Place() const;

    const nlohmann::json& json_;
    Reading& reading_;
    const Node* parent_ = nullptr;
    std::string_view name_;
    long item_ = -1;
};
