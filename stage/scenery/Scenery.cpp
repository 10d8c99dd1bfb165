/*
 * Builds a place from layers of pieces. Created makes an object with a ParallaxLayer for each
 * layer, gathers still pieces in batchers and gives clips and drifting pieces objects of their
 * own. Started then shifts the layers to suit the camera, and AfterFrame moves the drifters and
 * shows or hides the renderers. layers and objects_ are matched by index, so layers must keep its
 * size and order after Created.
 */
#include "stage/scenery/Scenery.h"

#include <cmath>

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/SpriteAnimator.h"
#include "stage/scenery/ParallaxLayer.h"
#include "stage/scenery/StaticSpriteBatcher.h"

DESCRIBE(Scenery, Component, FIELDS(collection, layers, left, right), METHODS())
DESCRIBE_RECORD(SceneryLayer, sortingLayer, order, parallax, pieces)
DESCRIBE_RECORD(SceneryPiece, turned, scale, color, count, every, drift)

// Units to the left of the screen and in all that a drifting piece passes through.
static const float DRIFT_START = -150, DRIFT_WAY = 720;

void Reader<SceneryPiece>::Read(SceneryPiece& piece, const Node& node) {
    const size_t count = node.Count();
    if (count != 3 && count != 4) return node.Mistake("should be like [\"hydrant\", 104, 93]");
    piece.name = node[0].Text();
    piece.place = {node[1].Number(), node[2].Number()};
    if (count == 4) node[3].ReadFields(&piece, FieldsOf(&piece));
}

// One, or the tiles of a wide picture.
std::vector<std::string> Scenery::FramesOf(const SceneryPiece& piece) const {
    if (collection->FindFrame(piece.name)) return {piece.name};
    std::vector<std::string> tiles;
    // The number of tiles found so far is the next tile's number: "sky/0", "sky/1" and so on, up
    // to the first gap. If there is no tile either, the list is empty, which CheckContent reports
    // unless a clip has that name.
    auto next = [&] { return piece.name + "/" + std::to_string(tiles.size()); };
    while (collection->FindFrame(next())) tiles.push_back(next());
    return tiles;
}

void Scenery::CheckContent(Reading& reading) const {
    if (!collection) return reading.Mistake("the scenery has no collection");
    for (const SceneryLayer& layer : layers)
        for (const SceneryPiece& piece : layer.pieces)
            if (!collection->FindClip(piece.name) && FramesOf(piece).empty())
                reading.Mistake("the sheet has no clip or picture \"" + piece.name + "\"");
}

void Scenery::Created() {
    for (const SceneryLayer& layer : layers) Build(layer);
    // Only now does each batcher have its full list of sprites.
    for (StaticSpriteBatcher* batcher : Host().GetAllBelow<StaticSpriteBatcher>()) batcher->Build();
}

void Scenery::Build(const SceneryLayer& layer) {
    SceneObject& object = *objects_.emplace_back(&World::Create(layer.sortingLayer, &Host()));
    ParallaxLayer& pace = object.Add<ParallaxLayer>();
    // Content measures against the street and ParallaxLayer against the camera, so the value is
    // turned round: a parallax of 0.25 becomes a speed of 0.75.
    pace.speedX = 1 - layer.parallax;
    pace.AlwaysActive = true;

    StaticSpriteBatcher* still = nullptr;  // neighbours that don't move are drawn at once
    int order = layer.order;
    for (const SceneryPiece& piece : layer.pieces)
        for (int i = 0; i < piece.count; ++i) {
            const Vector2 place = piece.place + Vector2{piece.every * float(i), 0};
            if (collection->FindClip(piece.name) || piece.drift != 0) {
                AddMoving(piece, place, object, layer, order++);
                // Ends the batch, so that a still piece after this one gets a new batcher with a
                // higher order. From order 5, two still pieces, a clip and another still piece
                // take 5, 6 and 7; in a single batch the last would be drawn behind the clip.
                still = nullptr;
                continue;
            }
            if (!still) {
                still = &World::Create("still", &object).Add<StaticSpriteBatcher>();
                still->spriteCollection = collection;
                still->SortingLayer = layer.sortingLayer;
                still->SortingOrder = order++;
            }
            for (const std::string& frame : FramesOf(piece)) {
                BatchedSprite& sprite = still->batchedSprites.emplace_back();
                sprite.spriteId = frame;
                sprite.position = place;
                sprite.baseScale = {piece.turned ? -piece.scale : piece.scale, piece.scale};
                sprite.color = piece.color;
            }
        }
}

void Scenery::AddMoving(const SceneryPiece& piece, Vector2 place, SceneObject& parent,
                        const SceneryLayer& layer, int order) {
    SceneObject& object = World::Create(piece.name, &parent);
    object.SetLocalPosition(place);
    object.SetLocalScale({piece.scale, piece.scale});
    object.SetTurned(piece.turned);
    Sprite& sprite = object.Add<Sprite>();
    sprite.collection = collection;
    sprite.sortingLayer = layer.sortingLayer;
    sprite.order = order;
    sprite.color = piece.color;
    sprite.SetFrame(piece.name);
    if (const SheetClip* clip = collection->FindClip(piece.name)) {
        // At x = 104 a clip of 6 steps starts at 104 % 6 = 2, the same each time. The absolute
        // value is needed because a negative float can't be converted to size_t.
        const int start =
            int(size_t(std::abs(place.x)) % clip->steps.size());  // so that two don't move in step
        object.Add<SpriteAnimator>().Play(piece.name, start);
    }
    if (piece.drift != 0) drifters_.push_back({&object, place.x, piece.drift});
}

void Scenery::Started() {
    const Camera* camera = Camera::Main();
    // ParallaxLayer adds only what the camera moves later, so the way up to now is made up for
    // here. With the left edge 200 units past the scenery, a parallax of 0.25 shifts its layer by
    // 150, and one of 1 not at all.
    const float way = camera ? camera->ScreenRect().left - Position().x : 0;
    for (size_t i = 0; i < layers.size(); ++i)
        objects_[i]->SetLocalPosition({way * (1 - layers[i].parallax), 0});
}

void Scenery::AfterFrame() {
    for (Drifter& cloud : drifters_) {
        // Worked out from the scene time instead of added up, so no error gathers. A start of 500
        // at speed 10 gives 500 + 150 + 100 = 750 after 10 seconds; less one round of 720 that is
        // 30, so x is -120. Rounding down keeps a negative way, from a drift to the left, in the
        // same range.
        const float way = cloud.start - DRIFT_START + cloud.speed * Clock::SceneTime();
        cloud.object->SetLocalPosition(
            {DRIFT_START + way - DRIFT_WAY * std::floor(way / DRIFT_WAY), cloud.object->LocalPosition().y});
    }
    if (const Camera* camera = Camera::Main())
        Show(camera->ScreenRect().right > left && camera->ScreenRect().left < right);
}

// Its layers stay switched on, to keep their pace.
void Scenery::Show(bool shown) {
    // Renderers are touched only on a change, not in each frame.
    if (shown == isShown_) return;
    isShown_ = shown;
    for (Renderer* part : Host().GetAllBelow<Renderer>()) part->visible = shown;
}
