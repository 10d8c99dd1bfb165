// A component that can be seen. Drawn by sorting layer, then order, then depth, then age.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/render/QuadList.h"
#include "engine/render/Track.h"

// Has a colour that a StateAnimator can change.
class Tinted {
public:
    virtual ~Tinted() = default;
    virtual Color& Tint() = 0;
};

class Renderer : public Component {
public:
    std::string sortingLayer = "Default";
    int order = 0;  // within the layer; a higher one is nearer
    bool visible = true;

    // The names of the sorting layers, from the farthest to the nearest.
    static void SetSortingLayers(std::vector<std::string> names);
    static const std::vector<Renderer*>& All();

    virtual void Draw(QuadList& quads) const = 0;
    virtual Rect Bounds() const = 0;  // in the world

    void CutTo(const Rect& area) { nextCut_ = area; }  // in this frame, what stands outside isn't drawn
    long SortingKey() const;                           // of layer and order; a higher one is nearer

    // True while any camera sees it, as of the last frame drawn.
    bool IsSeen() const { return seen_; }

    void Enabled() override;
    void Disabled() override;
    void CheckContent(Reading& reading) const override;

    DESCRIBED

private:
    friend class Camera;

    std::optional<Rect> cut_, nextCut_;
    bool seen_ = false, seenNow_ = false;
    long age_ = 0;
    Track track_;
};
