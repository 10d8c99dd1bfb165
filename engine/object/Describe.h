// One table per class: the fields that content sets and the methods called by name. The scene loader,
// messages, remote procedures and the console all read the same table.
//
//   header:  class Vent : public Component { ... DESCRIBED };
//   source:  DESCRIBE(Vent, Component, FIELDS(f_warningTime, i_damage), METHODS(Run, Interact))
//
// A plain record that content fills:  DESCRIBED_RECORD(AttackInfo), DESCRIBE_RECORD(AttackInfo, i_level, ...)
// An enumeration:                     NAMED_VALUES(Element, None, Water, ...)
#pragma once

#include <ostream>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/object/ForEach.h"
#include "engine/object/Value.h"

class Component;
class Node;
class Object;
class Routine;

struct Field {
    std::string_view name;
    void (*read)(void* owner, const Node& node);
};

// call returns false, without calling the method, when the arguments are too few or one can't be
// converted.
struct Method {
    std::string_view name;
    bool (*call)(Object& object, const Values& arguments);
    Values (*example)();  // arguments that it takes
};

// DESCRIBE and Component::Type fill this by position, so the order of the members matters. The
// last two may be left out; a type without create can't be made by way of its table.
struct TypeInfo {
    std::string_view name;
    const TypeInfo* base;
    std::vector<Field> fields;
    std::vector<Method> methods;
    Component* (*create)() = nullptr;  // none for abstract types
    int order = 0;                     // components of a lower order run first

    const Field* FindField(std::string_view wanted) const;
    const Method* FindMethod(std::string_view wanted) const;
};

// Makes a component known to content. Each folder of the game lists its own in one function.
void RegisterType(const TypeInfo& type);
const TypeInfo* FindType(std::string_view name);
const std::vector<const TypeInfo*>& AllTypes();
template<class... T>
void RegisterTypes() {
    (RegisterType(T::Type()), ...);
}

struct NamedValue {
    std::string_view name;
    int value;
};

// Only declared here. The field macros call Reader<type of the field>::Read, so a definition for
// that type has to be visible where DESCRIBE stands.
template<class T>
struct Reader;

void StartRoutineOf(Object& object, Routine routine);

template<class T>
struct MethodOf;
// Takes the type of a method pointer apart into class, result and parameters, so that a list of
// Values can be turned into a typed call. For an inherited method T is the base class that
// declares it.
template<class T, class R, class... A>
struct MethodOf<R (T::*)(A...)> {
    using Class = T;

    template<auto method>
    static bool Call(Object& object, const Values& values) {
        // Spare values are ignored: a method with two parameters that gets three values uses the
        // first two.
        return values.size() >= sizeof...(A) && Call<method>(object, values, std::index_sequence_for<A...>{});
    }
    // One default value for each parameter, without const or reference: (int, const std::string&)
    // gives a 0 and an empty text.
    static Values Example() { return {Value(std::decay_t<A>{})...}; }

private:
    template<auto method, size_t... i>
    static bool Call(Object& object, [[maybe_unused]] const Values& values, std::index_sequence<i...>) {
        // All arguments are converted before the method is called, so a second one that doesn't
        // fit leaves the object untouched. With no parameters the check below is true and the call
        // goes ahead.
        std::tuple<std::optional<std::decay_t<A>>...> arguments{values[i].template As<std::decay_t<A>>()...};
        if (!(std::get<i>(arguments).has_value() && ...)) return false;
        // Not checked at run time: the caller must pass an object of the type whose table the
        // method was found in, or of one derived from it.
        T& self = static_cast<T&>(object);
        // Calling such a method only gives a Routine, which has to be started on the object to
        // run. Results of other types are dropped.
        if constexpr (std::is_same_v<R, Routine>)
            StartRoutineOf(object, (self.*method)(*std::get<i>(arguments)...));
        else
            (self.*method)(*std::get<i>(arguments)...);
        return true;
    }
};
template<class T, class R, class... A>
struct MethodOf<R (T::*)(A...) const> : MethodOf<R (T::*)(A...)> {};

// The lookup finds an inherited ORDER too, so a derived component runs in its base's order unless
// it declares its own.
template<class T>
constexpr int OrderOf() {
    if constexpr (requires { T::ORDER; })
        return T::ORDER;
    else
        return 0;
}

// An abstract class isn't default constructible and so gets nullptr, as does a type that is no
// component. The object comes from new, and the caller takes it over.
template<class T>
constexpr auto CreatorOf() -> Component* (*)() {
    if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
        return []() -> Component* { return new T; };
    else
        return nullptr;
}

// Leaves the class in its public section, so members written after it are public.
#define DESCRIBED                  \
public:                            \
    static const TypeInfo& Type(); \
    const TypeInfo& GetType() const override { return Type(); }

// The owner has to be passed as an Object*. The cast goes back through Object because a T* may
// have another address when T has several bases. Each entry ends in a comma, as FOR_EACH puts none
// between them.
#define DESCRIBE_FIELD(T, field)                                              \
    Field{#field, [](void* owner, const Node& node) {                         \
              Reader<std::remove_reference_t<decltype(T::field)>>::Read(      \
                  static_cast<T*>(static_cast<Object*>(owner))->field, node); \
          }},
// Taking the method's address needs a single meaning, so an overloaded method can't be listed.
#define DESCRIBE_METHOD(T, method)                                              \
    Method{#method, &MethodOf<decltype(&T::method)>::template Call<&T::method>, \
           &MethodOf<decltype(&T::method)>::Example},
#define FIELDS(...) __VA_ARGS__
#define METHODS(...) __VA_ARGS__
// The table is built at the first call of Type(), which calls the base's Type() in turn, so it
// doesn't depend on the order in which source files are initialised.
#define DESCRIBE(T, Base, fields, methods)                                  \
    const TypeInfo& T::Type() {                                             \
        static const TypeInfo type{#T,                                      \
                                   &Base::Type(),                           \
                                   {FOR_EACH(DESCRIBE_FIELD, T, fields)},   \
                                   {FOR_EACH(DESCRIBE_METHOD, T, methods)}, \
                                   CreatorOf<T>(),                          \
                                   OrderOf<T>()};                           \
        return type;                                                        \
    }

// The pointer only picks the overload for T; its value isn't used.
#define DESCRIBED_RECORD(T) const std::vector<Field>& FieldsOf(const T*);
// Unlike DESCRIBE_FIELD this takes the owner as a T* directly, since a record need not be an
// Object.
#define DESCRIBE_RECORD_FIELD(T, field)                                              \
    Field{#field, [](void* owner, const Node& node) {                                \
              Reader<decltype(T::field)>::Read(static_cast<T*>(owner)->field, node); \
          }},
#define DESCRIBE_RECORD(T, ...)                                                                  \
    const std::vector<Field>& FieldsOf(const T*) {                                               \
        static const std::vector<Field> fields{FOR_EACH(DESCRIBE_RECORD_FIELD, T, __VA_ARGS__)}; \
        return fields;                                                                           \
    }

#define NAMED_VALUE(T, value) NamedValue{#value, int(T::value)},
// A red test names what it has found, too.
#define NAMED_VALUES(T, ...)                                                               \
    inline const std::vector<NamedValue>& NamesOf(T) {                                     \
        static const std::vector<NamedValue> names{FOR_EACH(NAMED_VALUE, T, __VA_ARGS__)}; \
        return names;                                                                      \
    }                                                                                      \
    inline std::ostream& operator<<(std::ostream& out, T value) { return out << NameOf(value); }

// A value without a name is given as its number, 7 as "7". If two names share a value, the one
// listed first wins.
template<class T>
std::string NameOf(T value) {
    for (const NamedValue& named : NamesOf(value))
        if (named.value == int(value)) return std::string(named.name);
    return std::to_string(int(value));
}
