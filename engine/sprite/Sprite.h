// Shows one frame of a sprite collection.
#pragma once

#include "engine/render/Renderer.h"
#include "engine/sprite/SpriteCollection.h"

// How much of a sliced frame's sides keeps its size, in pixels of the game. Content gives one number for all,
// or [left, bottom, right, top].
struct Border : Rect {
    Border(float all = 0) : Rect{all, all, all, all} {}
    explicit Border(const Rect& sides) : Rect(sides) {}
};

template<>
struct Reader<Border> {
    static void Read(Border& border, const Node& node);
};

class Sprite : public Renderer, public Tinted {
public:
    enum class Fill {
        Plain,   // the frame as it is
        Tiled,   // repeated over `size`
        Sliced,  // stretched over `size`, all but its `border`
    };

    std::shared_ptr<SpriteCollection> collection;
    std::string palette = "default";
    Color color;
    Color flash{1, 1, 1, 0};  // painted over it as far as its alpha says
    Blend blend = Blend::Normal;
    Vector2 scale{1, 1};    // its own, besides the object's
    Rect clip{0, 0, 1, 1};  // the part that shows: a bar fills by its right edge
    Fill fill = Fill::Plain;
    Vector2 size;  // units
    Border border;

    void SetFrame(int index) { frame_ = index; }
    bool SetFrame(std::string_view name);  // false, and unchanged, when there is none
    int FrameIndex() const { return frame_; }
    const SheetFrame* CurrentFrame() const;  // null without a collection or frame

    Color& Tint() override { return color; }
    void Draw(QuadList& quads) const override;
    Rect Bounds() const override;
    void CheckContent(Reading& reading) const override;
    void Created() override;
    DESCRIBED

private:
    Affine FramePlace() const;
    Rect Area(const SheetFrame& frame) const;
    void AddPart(QuadList& quads, const SheetFrame& frame, const Rect& area, const Rect& pixels) const;

    std::string frame;  // as content names it
    int frame_ = -1;
};
NAMED_VALUES(Sprite::Fill, Plain, Tiled, Sliced)
