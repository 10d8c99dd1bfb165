// Scenery that never changes, baked into a few pictures when the stage is loaded. Each is drawn at once, and
// none of its parts can shift against another.
#pragma once

#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"

struct BatchedSprite {
    enum class Type { EmptyObject, Sprite, TiledSprite, SlicedSprite, ClippedSprite, TextMesh };
    enum Flags { Sprite_CreateBoxCollider = 1, SlicedSprite_BorderOnly = 2 };
    // The point of a tiled or sliced picture that stands at its place.
    enum class Anchor {
        OfFrame,
        LowerLeft,
        LowerCenter,
        LowerRight,
        MiddleLeft,
        MiddleCenter,
        MiddleRight,
        UpperLeft,
        UpperCenter,
        UpperRight
    };
    Type type = Type::Sprite;
    std::string name;
    int parentId = -1;                                   // the record that it moves with
    std::string spriteId;                                // the frame
    std::shared_ptr<SpriteCollection> spriteCollection;  // none: the batcher's
    float rotation = 0;                                  // degrees
    Vector3 position;
    Vector2 localScale{1, 1};
    Vector2 baseScale{1, 1};  // of the picture alone, not of what moves with it
    Color color;
    // Clipped: two corners, 0 to 1. Sliced: the border's pixels at the lower left and at the upper right.
    Vector2 internalData0, internalData1;
    Vector2 internalData2;  // tiled and sliced: the size in units
    Anchor anchor = Anchor::OfFrame;
    int flags = 0;
    int xRefId = -1;  // of a text: how it is written
    std::string formattedText;
    // For tools.
    int renderLayer = 0;
    Vector2 colliderData;
    Vector2 cachedBoundsCenter, cachedBoundsExtents;  // of a tiled, sliced or clipped one, once it is baked
};
DESCRIBED_RECORD(BatchedSprite)
NAMED_VALUES(BatchedSprite::Anchor, OfFrame, LowerLeft, LowerCenter, LowerRight, MiddleLeft, MiddleCenter,
             MiddleRight, UpperLeft, UpperCenter, UpperRight)
NAMED_VALUES(BatchedSprite::Type, EmptyObject, Sprite, TiledSprite, SlicedSprite, ClippedSprite, TextMesh)

struct TextMeshData {
    std::shared_ptr<SpriteCollection> font;
    Color color, color2;
    bool useGradient = false;
    TextMesh::Align align = TextMesh::Align::Left;
    float scale = 1, width = 0, lineSpacing = 1;
};
DESCRIBED_RECORD(TextMeshData)

// What is baked into one. Its parts lie on the frame's pixels, and are laid anew for a finer frame.
class BatchedPicture : public Renderer {
public:
    struct Part {
        QuadList quads;
        Affine place;
    };
    void SetParts(std::vector<Part> parts);

    void Draw(QuadList& quads) const override;
    Rect Bounds() const override;
    DESCRIBED

private:
    void PutTogether() const;

    std::vector<Part> parts_;
    mutable QuadList quads_;
    mutable float pixelsPerUnit_ = 0;
    Rect area_;
};

class StaticSpriteBatcher : public Component {
public:
    enum Flags { GenerateCollider = 1, FlattenDepth = 2, SortToCamera = 4 };
    static constexpr int CURRENT_VERSION = 3;

    // Content.
    int version = CURRENT_VERSION;
    int flags = GenerateCollider;
    std::vector<BatchedSprite> batchedSprites;
    std::vector<TextMeshData> allTextMeshData;
    std::shared_ptr<SpriteCollection> spriteCollection;
    std::string SortingLayer = "Default";
    int SortingOrder = 0;
    Vector2 _scale{1, 1};

    bool CheckFlag(int mask) const { return flags & mask; }
    void SetFlag(int mask, bool value);

    // Replaces everything below this object.
    void Build();
    void ForceBuild() { Build(); }
    bool UsesSpriteCollection(const SpriteCollection& collection) const;

    void Created() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    bool UpgradeData();  // what an older version has written; true when something changed
    const SpriteCollection* CollectionOf(const BatchedSprite& sprite) const;
    const Material* MaterialOf(const BatchedSprite& sprite) const;  // null for none
    void SortBatchedSprites();
    std::vector<Affine> Matrices() const;
    void Draw(BatchedSprite& record, QuadList& quads) const;
    void DrawText(const BatchedSprite& record, QuadList& quads) const;
    void AddPicture(const std::string& name, std::vector<BatchedPicture::Part> parts);
};
