// A playground with things on its floor: boxes of ten by ten. On the floor they can be touched, in flight
// they strike.
#pragma once

#include "items/Item.h"
#include "tests/support/Playground.h"

class StreetWithItems : public Playground {
public:
    StreetWithItems() { AddTemplates(); }

    // Of the templates "Test/Food", "Test/Ticket", "Test/Knife", "Test/Bottle", "Test/Crate"; things lie in
    // the scene unless they are added hidden.
    template<class T>
    T& Add(const std::string& name, Vector2 place) {
        return *Lay(name, place).Get<T>();
    }
    template<class T>
    T& AddHidden(const std::string& name, Vector2 place) {
        return *Lay(name + "Hidden", place).Get<T>();
    }

    // For things that come by themselves.
    static void AddTemplates();
    static void Dress(SceneObject& thing);

private:
    SceneObject& Lay(const std::string& name, Vector2 place);
};
