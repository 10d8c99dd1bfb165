// Behaviours of which there is one. A second one takes its whole object with it.
#pragma once

#include "engine/object/World.h"

template<class T>
class Singleton : public Component {
public:
    static T* instance() { return instance_.Get(); }
    static bool instanceExists() { return bool(instance_); }

    void Created() override {
        if (instance_ && instance_ != static_cast<T*>(this))
            World::Destroy(Host());
        else
            instance_ = static_cast<T*>(this);
    }

protected:
    static inline Ref<T> instance_;
};

// Stays when the scene changes.
template<class T>
class PersistentSingleton : public Singleton<T> {
public:
    void Created() override {
        Singleton<T>::Created();
        if (this->instance_ == static_cast<T*>(this)) World::KeepAcrossScenes(this->Host());
    }
};

// Comes into being when somebody asks for it.
template<class T>
class AutoLoadPersistentSingleton : public PersistentSingleton<T> {
public:
    static T* instance() {
        if (!Singleton<T>::instance_) Singleton<T>::instance_ = World::FindFirst<T>();
        if (!Singleton<T>::instance_) World::Create(std::string(T::Type().name)).template Add<T>();
        return Singleton<T>::instance_.Get();
    }
};
