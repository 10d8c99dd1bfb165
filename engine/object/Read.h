// How values of each type are read from content. Other folders add their own types the same way.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/object/Describe.h"
#include "engine/object/Node.h"
#include "engine/object/Ref.h"
#include "engine/object/SceneObject.h"

// Serves the types without a specialisation of their own. An enum is matched by name against
// NamesOf(T), and anything else counts as a record whose entries go into the fields that FieldsOf
// lists. The function in question must exist for T, or the reader doesn't compile.
template<class T>
struct Reader {
    static void Read(T& value, const Node& node) {
        if constexpr (std::is_enum_v<T>) {
            std::string wanted = node.Text(), all;
            for (const NamedValue& named : NamesOf(T{})) {
                if (named.name == wanted) {
                    value = T(named.value);
                    return;
                }
                all += " " + std::string(named.name);
            }
            // Both an unknown name and empty text leave the value as it was, but only the unknown
            // name is reported here, along with all the names that would fit.
            if (!wanted.empty()) node.Mistake("\"" + wanted + "\" is none of" + all);
        } else {
            // Only the type of this null pointer matters: it picks the FieldsOf overload for T
            // without needing an object.
            node.ReadFields(&value, FieldsOf(static_cast<const T*>(nullptr)));
        }
    }
};

template<>
struct Reader<float> {
    static void Read(float& value, const Node& node) { value = node.Number(); }
};
template<>
struct Reader<int> {
    static void Read(int& value, const Node& node) { value = node.Integer(); }
};
template<>
struct Reader<bool> {
    static void Read(bool& value, const Node& node) { value = node.Flag(); }
};
template<>
struct Reader<std::string> {
    static void Read(std::string& value, const Node& node) { value = node.Text(); }
};
template<>
struct Reader<Vector2> {
    static void Read(Vector2& value, const Node& node);
};
template<>
struct Reader<Vector3> {
    static void Read(Vector3& value, const Node& node);
};
template<>
struct Reader<Rect> {
    static void Read(Rect& value, const Node& node);  // [left, bottom, right, top]
};
template<>
struct Reader<Color> {
    static void Read(Color& value, const Node& node);  // "#rrggbb" or "#rrggbbaa"
};

template<class T>
struct Reader<std::vector<T>> {
    static void Read(std::vector<T>& list, const Node& node) {
        // The list is replaced, not added to. A node that is no list counts 0 entries, so the
        // result is then empty.
        list.clear();
        for (size_t i = 0, count = node.Count(); i < count; ++i) {
            // Each entry starts from T's defaults, which remain wherever its reader writes
            // nothing, such as the z of a Vector3 given as two numbers.
            T item{};
            Reader<T>::Read(item, node[i]);
            list.push_back(std::move(item));
        }
    }
};

template<class T, size_t size>
struct Reader<std::array<T, size>> {
    static void Read(std::array<T, size>& list, const Node& node) {
        // The length must fit exactly; otherwise no element is touched and the array keeps its
        // former values.
        if (node.Count() != size) return node.Mistake("should have " + std::to_string(size) + " entries");
        for (size_t i = 0; i < size; ++i) Reader<T>::Read(list[i], node[i]);
    }
};

// A record that is shared between its users.
template<class T>
struct Reader<std::shared_ptr<T>> {
    static void Read(std::shared_ptr<T>& record, const Node& node) {
        // A null node gives an empty pointer. Anything else gets a new record, so other holders of
        // the old one don't see it change.
        record = node.IsEmpty() ? nullptr : std::make_shared<T>();
        if (record) Reader<T>::Read(*record, node);
    }
};

// An object by its path, or the component of the wanted type on it.
template<class T>
struct Reader<Ref<T>> {
    static void Read(Ref<T>& ref, const Node& node) {
        // Emptied first, so that a path that leads nowhere doesn't leave the former object in
        // place.
        ref = nullptr;
        SceneObject* object = node.FindObject();
        if (!object) return;
        if constexpr (std::is_same_v<T, SceneObject>) {
            ref = object;
        } else {
            ref = object->template Get<T>();
            // The object was found but lacks the component: the reference stays empty and the
            // mistake names both.
            if (!ref) node.Mistake("\"" + object->Name() + "\" has no " + std::string(T::Type().name));
        }
    }
};
