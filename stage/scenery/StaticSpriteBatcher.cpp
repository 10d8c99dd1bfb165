#include "stage/scenery/StaticSpriteBatcher.h"

#include <numeric>

#include "engine/object/World.h"
#include "engine/render/Painter.h"

DESCRIBE_RECORD(BatchedSprite, type, name, parentId, spriteId, spriteCollection, rotation, position,
                localScale, baseScale, color, internalData0, internalData1, internalData2, anchor, flags,
                xRefId, formattedText, renderLayer, colliderData)
DESCRIBE_RECORD(TextMeshData, font, color, color2, useGradient, align, scale, width, lineSpacing)
DESCRIBE(StaticSpriteBatcher, Component,
         FIELDS(version, flags, batchedSprites, allTextMeshData, spriteCollection, SortingLayer, SortingOrder,
                _scale),
         METHODS(ForceBuild))
DESCRIBE(BatchedPicture, Renderer, FIELDS(), METHODS())

using Type = BatchedSprite::Type;

static constexpr size_t MOST_CORNERS = 63999;  // and those of the last sprite

void StaticSpriteBatcher::Created() {
    SpriteCollection::CHANGED.Add(*this, [this](const SpriteCollection& changed) {
        if (UsesSpriteCollection(changed)) ForceBuild();
    });
    Build();
}

void StaticSpriteBatcher::CheckContent(Reading& reading) const {
    for (const BatchedSprite& sprite : batchedSprites) {
        const SpriteCollection* collection = CollectionOf(sprite);
        if (sprite.type == Type::TextMesh) {
            if (sprite.xRefId < 0 || size_t(sprite.xRefId) >= allTextMeshData.size())
                reading.Mistake("there is no allTextMeshData " + std::to_string(sprite.xRefId));
        } else if (sprite.type != Type::EmptyObject &&
                   (!collection || !collection->FindFrame(sprite.spriteId))) {
            reading.Mistake("there is no frame \"" + sprite.spriteId + "\"");
        }
        int above = sprite.parentId;
        for (size_t i = 0; i <= batchedSprites.size() && above >= 0 && size_t(above) < batchedSprites.size();
             ++i)
            above = batchedSprites[size_t(above)].parentId;
        if (above != -1) reading.Mistake("\"" + sprite.name + "\" hangs on nothing");
    }
}

const SpriteCollection* StaticSpriteBatcher::CollectionOf(const BatchedSprite& sprite) const {
    return (sprite.spriteCollection ? sprite.spriteCollection : spriteCollection).get();
}

bool StaticSpriteBatcher::UsesSpriteCollection(const SpriteCollection& collection) const {
    return std::any_of(batchedSprites.begin(), batchedSprites.end(),
                       [&](const BatchedSprite& sprite) { return CollectionOf(sprite) == &collection; });
}

void StaticSpriteBatcher::SetFlag(int mask, bool value) {
    if (CheckFlag(mask) == value) return;
    flags = value ? flags | mask : flags & ~mask;
    Build();
}

// ---- Older data

bool StaticSpriteBatcher::UpgradeData() {
    if (version == CURRENT_VERSION) return false;
    const int before = std::exchange(version, CURRENT_VERSION);
    if (_scale.Length() < 1e-5f) _scale = {1, 1};
    if (before > CURRENT_VERSION) return true;
    for (BatchedSprite& sprite : batchedSprites) {
        if (before < 2) sprite.parentId = -1;
        if (sprite.spriteId.empty()) sprite.type = Type::EmptyObject;
        if (sprite.type == Type::Sprite && !sprite.spriteCollection)
            sprite.spriteCollection = spriteCollection;
    }
    spriteCollection = nullptr;
    return true;
}

// ---- Baking

void StaticSpriteBatcher::Build() {
    UpgradeData();
    if (batchedSprites.empty()) return;
    for (const auto& child : Host().Children()) World::Destroy(*child);
    SortBatchedSprites();
    std::vector<Affine> places = Matrices();
    std::vector<BatchedPicture::Part> gathered;
    size_t corners = 0;
    int count = 0;
    for (size_t i = 0; i < batchedSprites.size() && batchedSprites[i].type != Type::EmptyObject; ++i) {
        BatchedPicture::Part& part = gathered.emplace_back(BatchedPicture::Part{{}, places[i]});
        Draw(batchedSprites[i], part.quads);
        corners += part.quads.quads.size() * 4;
        if (corners <= MOST_CORNERS) continue;
        AddPicture("Batched_" + std::to_string(count++), std::exchange(gathered, {}));
        corners = 0;
    }
    if (corners) AddPicture("Batched_" + std::to_string(count), std::move(gathered));
}

void StaticSpriteBatcher::AddPicture(const std::string& name, std::vector<BatchedPicture::Part> parts) {
    SceneObject& object = World::Create(name, &Host());
    object.SetLayer(Host().Layer());
    object.SetTag(Host().Tag());
    BatchedPicture& picture = object.Add<BatchedPicture>();
    picture.sortingLayer = SortingLayer;
    picture.order = SortingOrder;
    picture.SetParts(std::move(parts));
}

const Material* StaticSpriteBatcher::MaterialOf(const BatchedSprite& sprite) const {
    if (sprite.type == Type::TextMesh) {
        const bool isWritten = sprite.xRefId >= 0 && size_t(sprite.xRefId) < allTextMeshData.size();
        const SpriteCollection* font =
            isWritten ? allTextMeshData[size_t(sprite.xRefId)].font.get() : nullptr;
        return font && !font->Frames().empty() ? &font->MaterialOf(font->Frames()[0]) : nullptr;
    }
    const SpriteCollection* collection = CollectionOf(sprite);
    const SheetFrame* frame = collection ? collection->FindFrame(sprite.spriteId) : nullptr;
    return frame ? &collection->MaterialOf(*frame) : nullptr;
}

// The ground first, then what stands on it; at the end what only carries others.
void StaticSpriteBatcher::SortBatchedSprites() {
    auto rank = [this](const BatchedSprite& sprite) {
        if (sprite.type == Type::EmptyObject) return 2;
        const Material* material = MaterialOf(sprite);
        return material && material->renderQueue != Material::GROUND ? 1 : 0;
    };
    std::vector<int> order(batchedSprites.size()), placeOf(order.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](int a, int b) {
        return rank(batchedSprites[size_t(a)]) < rank(batchedSprites[size_t(b)]);
    });
    std::vector<BatchedSprite> sorted;
    for (int old : order) {
        placeOf[size_t(old)] = int(sorted.size());
        sorted.push_back(std::move(batchedSprites[size_t(old)]));
    }
    for (BatchedSprite& sprite : sorted)
        if (sprite.parentId >= 0 && size_t(sprite.parentId) < placeOf.size())
            sprite.parentId = placeOf[size_t(sprite.parentId)];
    batchedSprites = std::move(sorted);
}

std::vector<Affine> StaticSpriteBatcher::Matrices() const {
    std::vector<Affine> own, places;
    for (const BatchedSprite& sprite : batchedSprites) {
        SceneObject object("");
        object.SetLocalPosition(sprite.position);
        object.SetRotation(sprite.rotation);
        object.SetLocalScale(sprite.localScale);
        own.push_back(object.Place());
    }
    for (size_t i = 0; i < own.size(); ++i) {
        Affine place = own[i];
        int above = batchedSprites[i].parentId;
        for (size_t steps = 0; above >= 0 && size_t(above) < own.size() && steps < own.size(); ++steps) {
            place = own[size_t(above)] * place;
            above = batchedSprites[size_t(above)].parentId;
        }
        places.push_back(Affine{{_scale.x, 0}, {0, _scale.y}, {}} * place);
    }
    return places;
}

void StaticSpriteBatcher::DrawText(const BatchedSprite& record, QuadList& quads) const {
    if (record.xRefId < 0 || size_t(record.xRefId) >= allTextMeshData.size()) return;
    const TextMeshData& data = allTextMeshData[size_t(record.xRefId)];
    SceneObject object("");
    object.SetLocalScale(record.baseScale);
    TextMesh& text = object.Add<TextMesh>();
    text.font = data.font;
    text.color = data.color;
    text.color2 = data.color2;
    text.useGradient = data.useGradient;
    text.align = data.align;
    text.scale = data.scale;
    text.width = data.width;
    text.lineSpacing = data.lineSpacing;
    text.text = record.formattedText;
    text.Draw(quads);
}

static Vector2 ShareBefore(BatchedSprite::Anchor anchor) {
    const int place = int(anchor) - int(BatchedSprite::Anchor::LowerLeft);
    return {float(place % 3) / 2, float(place / 3) / 2};
}

void StaticSpriteBatcher::Draw(BatchedSprite& record, QuadList& quads) const {
    if (record.type == Type::TextMesh) return DrawText(record, quads);
    SceneObject object("");
    Sprite& sprite = object.Add<Sprite>();
    sprite.collection = record.spriteCollection ? record.spriteCollection : spriteCollection;
    sprite.color = record.color;
    sprite.scale = record.baseScale;
    if (!sprite.SetFrame(record.spriteId)) return;
    if (record.type == Type::ClippedSprite)
        sprite.clip = {record.internalData0.x, record.internalData0.y, record.internalData1.x,
                       record.internalData1.y};
    if (record.type == Type::TiledSprite) sprite.fill = Sprite::Fill::Tiled;
    if (record.type == Type::SlicedSprite) sprite.fill = Sprite::Fill::Sliced;
    sprite.size = record.internalData2;
    sprite.border = Border(
        Rect{record.internalData0.x, record.internalData0.y, record.internalData1.x, record.internalData1.y});
    if (sprite.fill != Sprite::Fill::Plain && record.anchor != BatchedSprite::Anchor::OfFrame) {
        const Rect area = sprite.Bounds();
        const Vector2 share = ShareBefore(record.anchor);
        object.SetLocalPosition(
            {-area.left - share.x * area.Width(), -area.bottom - share.y * area.Height()});
    }
    if (record.type != Type::Sprite) {
        const Rect area = sprite.Bounds();
        record.cachedBoundsCenter = area.Centre();
        record.cachedBoundsExtents = {area.Width() / 2, area.Height() / 2};
    }
    sprite.Draw(quads);
    constexpr size_t PARTS = 9;
    if (record.type == Type::SlicedSprite && record.flags & BatchedSprite::SlicedSprite_BorderOnly &&
        quads.quads.size() == PARTS)
        quads.quads.erase(quads.quads.begin() + PARTS / 2);
}

// ---- What has been baked

void BatchedPicture::SetParts(std::vector<Part> parts) {
    parts_ = std::move(parts);
    PutTogether();
    if (quads_.quads.empty()) return;
    Vector2 first = quads_.quads[0].corners[0].place;
    area_ = {first.x, first.y, first.x, first.y};
    for (const Quad& quad : quads_.quads)
        for (const Corner& corner : quad.corners) area_.Include(corner.place);
}

void BatchedPicture::PutTogether() const {
    pixelsPerUnit_ = Painter::PixelsPerUnit();
    quads_.quads.clear();
    for (const Part& part : parts_) quads_.Add(part.quads, part.place);
}

void BatchedPicture::Draw(QuadList& quads) const {
    if (pixelsPerUnit_ != Painter::PixelsPerUnit()) PutTogether();
    quads.Add(quads_, Host().Place());
}

Rect BatchedPicture::Bounds() const { return Host().Place().BoundsOf(area_); }
