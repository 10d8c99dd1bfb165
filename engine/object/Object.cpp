/*
 * Finds methods, fields and types by name at run time. A call asks the object's actual type for
 * the method, and both lookups in TypeInfo walk from a type up through its bases. The types
 * themselves stand in one list of pointers, filled by registration and searched by name.
 */
#include "engine/object/Object.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/object/Component.h"

const TypeInfo& Object::Type() {
    static const TypeInfo type{"Object", nullptr, {}, {}};
    return type;
}

bool Object::Call(std::string_view name, const Values& arguments) {
    const Method* method = GetType().FindMethod(name);
    if (!method) return false;
    if (method->call(*this, arguments)) return true;
    Log::Error(std::string(GetType().name) + "::" + std::string(name) +
               " was called with arguments that don't fit");
    return false;
}

const Field* TypeInfo::FindField(std::string_view wanted) const {
    // The type's own fields come before those of its bases, so a derived field hides an inherited
    // one of the same name.
    for (const TypeInfo* type = this; type; type = type->base)
        for (const Field& field : type->fields)
            if (field.name == wanted) return &field;
    return nullptr;
}

const Method* TypeInfo::FindMethod(std::string_view wanted) const {
    for (const TypeInfo* type = this; type; type = type->base)
        for (const Method& method : type->methods)
            if (method.name == wanted) return &method;
    return nullptr;
}

// Made on first use, so the list is ready even for a type registered during static initialisation.
static std::vector<const TypeInfo*>& Types() {
    static std::vector<const TypeInfo*> types;
    return types;
}

void RegisterType(const TypeInfo& type) {
    // The first type of a name stays and a later one is dropped. Only the address is kept, so the
    // TypeInfo must outlive the list.
    if (!FindType(type.name)) Types().push_back(&type);
}

const TypeInfo* FindType(std::string_view name) {
    auto found = std::find_if(Types().begin(), Types().end(), [&](auto* type) { return type->name == name; });
    return found == Types().end() ? nullptr : *found;
}

const std::vector<const TypeInfo*>& AllTypes() { return Types(); }

void StartRoutineOf(Object& object, Routine routine) {
    // An object that is no Component drops the routine silently.
    if (auto* component = dynamic_cast<Component*>(&object)) component->StartRoutine(std::move(routine));
}
