// Something that others can listen to. A listener goes with its owner; listeners may come and go while the
// event is raised, also all at once.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Object.h"

template<class... Args>
class Event {
public:
    void Add(const Object& owner, std::function<void(Args...)> listener) {
        Add(owner, nullptr, std::move(listener));
    }
    // Takes away all listeners of this owner, those added by method as well.
    void Remove(const Object& owner) {
        RemoveIf([&](const Entry& entry) { return entry.owner.Line() == owner.GetLifeline(); });
    }

    // event.Add<&Hud::OnDeath>(*this), which Remove<&Hud::OnDeath>(*this) takes back. Adding twice adds once.
    template<auto method, class T>
    void Add(T& owner) {
        Remove<method>(owner);
        Add(owner, &key<method>, [&owner](Args... args) { (owner.*method)(args...); });
    }
    template<auto method, class T>
    void Remove(T& owner) {
        RemoveIf([&](const Entry& entry) {
            return entry.key == &key<method> && entry.owner.Line() == owner.GetLifeline();
        });
    }

    void Clear() {
        RemoveIf([](const Entry&) { return true; });
    }
    // During a raise, removed listeners are only marked and still count here.
    bool IsEmpty() const { return listeners_.empty(); }

    void operator()(Args... args) {
        ++raising_;
        // The count is taken beforehand, so a listener added during the raise is first called by
        // the next one.
        for (size_t i = 0, count = listeners_.size(); i < count; ++i) {
            // Entries are held by pointer, so this reference stays good when a listener adds
            // others and the vector grows.
            Entry& entry = *listeners_[i];
            if (!entry.removed && entry.owner.Get()) entry.listener(args...);
        }
        --raising_;
        // After a nested raise raising_ is still 1 or more and this only marks; the outermost one
        // brings it to 0 and erases.
        RemoveIf([](const Entry& entry) { return entry.removed || !entry.owner.Get(); });
    }

private:
    struct Entry {
        LifelineHold owner;
        const void* key;
        std::function<void(Args...)> listener;
        bool removed = false;
    };
    // Only its address is used: each method gets a variable of its own, which tells its listeners
    // apart.
    template<auto method>
    static constexpr char key = 0;

    void Add(const Object& owner, const void* key, std::function<void(Args...)> listener) {
        listeners_.push_back(
            std::make_unique<Entry>(Entry{LifelineHold(owner.GetLifeline()), key, std::move(listener)}));
    }
    // Erasing during a raise would destroy a function that may be running and shift the positions
    // the loop goes by.
    template<class Test>
    void RemoveIf(Test test) {
        if (raising_ == 0)
            std::erase_if(listeners_, [&](const std::unique_ptr<Entry>& entry) { return test(*entry); });
        else
            for (auto& entry : listeners_) entry->removed = entry->removed || test(*entry);
    }

    std::vector<std::unique_ptr<Entry>> listeners_;
    int raising_ = 0;
};
