// The picture behind the words of the screens that load and save. It comes only when the wait is a longer
// one: between two dark screens it would flash. The next of these screens goes on with it.
#pragma once

#include "engine/object/Component.h"

class LoadingPicture : public Component {
public:
    float comesAfter = 0.1f;  // seconds

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    void Show();

    static inline float light_ = 0;
    static inline long lastFrame_ = 0;  // in which it was seen
};
