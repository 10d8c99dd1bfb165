// Scenery that never changes, baked into a few pictures when the stage is loaded. Each is drawn at once, and
// none of its parts can shift against another.
#pragma once

#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"

struct BatchedSprite {
    enum class Type { EmptyObject, Sprite, TiledSprite, SlicedSprite, ClippedSprite, TextMesh };
    Type type = Type::Sprite;
    std::string name;
    int parentId = -1;                                   // the record that it moves with
    std::string spriteId;                                // the frame
    std::shared_ptr<SpriteCollection> spriteCollection;  // none: the batcher's
    float rotation = 0;                                  // degrees
    Vector3 position;
    Vector2 localScale{1, 1};
    Vector2 baseScale{1, 1};  // of the frame alone, not of what moves with it
    Color color;
    Vector2 internalData0, internalData1;  // clipped: two corners, 0 to 1; sliced: the border's pixels, in x
    Vector2 internalData2;                 // tiled and sliced: the size in units
    bool SlicedSprite_BorderOnly = false;
    int xRefId = -1;  // of a text: how it is written
    std::string formattedText;
};
DESCRIBED_RECORD(BatchedSprite)
NAMED_VALUES(BatchedSprite::Type, EmptyObject, Sprite, TiledSprite, SlicedSprite, ClippedSprite, TextMesh)

struct TextMeshData {
    std::shared_ptr<SpriteCollection> font;
    Color color;
    TextMesh::Align align = TextMesh::Align::Left;
    float scale = 1, width = 0, lineSpacing = 1;
};
DESCRIBED_RECORD(TextMeshData)

class StaticSpriteBatcher : public Component {
public:
    // Content.
    std::vector<BatchedSprite> batchedSprites;
    std::vector<TextMeshData> allTextMeshData;
    std::shared_ptr<SpriteCollection> spriteCollection;
    std::string SortingLayer = "Default";
    int SortingOrder = 0;
    Vector2 _scale{1, 1};

    // Replaces everything below this object.
    void Build();
    void ForceBuild() { Build(); }
    bool UsesSpriteCollection(const SpriteCollection& collection) const;

    void Created() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    const SpriteCollection* CollectionOf(const BatchedSprite& sprite) const;
    void SortBatchedSprites();
    std::vector<Affine> Matrices() const;
    void Draw(const BatchedSprite& sprite, QuadList& quads) const;
    void AddPicture(const std::string& name, QuadList quads);
};

// What is baked into one.
class BatchedPicture : public Renderer {
public:
    void SetPicture(QuadList quads);

    void Draw(QuadList& quads) const override { quads.Add(quads_, Host().Place()); }
    Rect Bounds() const override;
    DESCRIBED

private:
    QuadList quads_;
    Rect area_;
};
