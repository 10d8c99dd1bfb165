// The root of everything that is referred to, described and sent messages by name.
#pragma once

#include "engine/object/Describe.h"
#include "engine/object/Ref.h"

class Object {
public:
    Object() : lifeline_(new Lifeline{this, 1}) {}
    virtual ~Object() {
        CutLifeline();
        if (--lifeline_->holders == 0) delete lifeline_;
    }
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    static const TypeInfo& Type();
    virtual const TypeInfo& GetType() const { return Type(); }

    Lifeline* GetLifeline() const { return lifeline_; }
    bool IsDestroyed() const { return !lifeline_->object; }

    // Calls the method of that name, also on an object that is switched off. False when there is none,
    // or the arguments don't fit it.
    bool Call(std::string_view method, const Values& arguments = {});

protected:
    void CutLifeline() { lifeline_->object = nullptr; }

private:
    Lifeline* lifeline_;
};
