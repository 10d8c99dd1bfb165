// A reference that reads as empty from the moment its object is destroyed.
#pragma once

#include <cassert>
#include <concepts>
#include <utility>

class Object;

// Every object owns one; references share it and see at once when the object is gone.
struct Lifeline {
    // Becomes null when the object cuts its lifeline, which may be well before its memory is
    // freed.
    Object* object;
    // The object itself counts as one, so an object with two references has 3. Whoever lets go
    // last deletes the Lifeline. The count is a plain int, so holders of one line belong on one
    // thread.
    int holders;
};

class LifelineHold {
public:
    LifelineHold() = default;
    explicit LifelineHold(Lifeline* line) : line_(line) {
        if (line_) ++line_->holders;
    }
    LifelineHold(const LifelineHold& other) : LifelineHold(other.line_) {}
    LifelineHold(LifelineHold&& other) noexcept : line_(std::exchange(other.line_, nullptr)) {}
    // The parameter is already a copy or a moved value. After the swap it carries the old line and
    // releases it on return, which also makes self-assignment work.
    LifelineHold& operator=(LifelineHold other) noexcept {
        std::swap(line_, other.line_);
        return *this;
    }
    ~LifelineHold() {
        if (line_ && --line_->holders == 0) delete line_;
    }
    Object* Get() const { return line_ ? line_->object : nullptr; }
    Lifeline* Line() const { return line_; }

private:
    Lifeline* line_ = nullptr;
};

template<class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    // An object that is destroyed but not yet freed gives a reference that reads as empty at once.
    Ref(T* object) : hold_(object ? object->GetLifeline() : nullptr) {}
    template<std::derived_from<T> D>
    Ref(const Ref<D>& other) : Ref(other.Get()) {}

    // The cast down from Object holds because every constructor takes a T or something derived
    // from it.
    T* Get() const { return static_cast<T*>(hold_.Get()); }
    T* operator->() const {
        assert(Get() && "used an empty reference");
        return Get();
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return Get() != nullptr; }
    // Two empty references are equal, even if they once led to different objects.
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* object) const { return Get() == object; }

private:
    LifelineHold hold_;
};
