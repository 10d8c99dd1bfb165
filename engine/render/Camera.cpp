#include "engine/render/Camera.h"

#include <algorithm>

#include "engine/object/Read.h"
#include "engine/render/Painter.h"
#include "engine/render/Renderer.h"

DESCRIBE(Camera, Component, FIELDS(zoom, depth, layers, clears, background, colorfulness, grading), METHODS())

static std::vector<Camera*> cameras;

void Camera::Enabled() {
    track_.Begin();
    auto below = [](const Camera* a, const Camera* b) { return a->depth < b->depth; };
    cameras.insert(std::upper_bound(cameras.begin(), cameras.end(), this, below), this);
}
void Camera::Disabled() { std::erase(cameras, this); }

Camera* Camera::Main() {
    for (Camera* camera : cameras)
        if (!camera->target && camera->layers.front() == "Default") return camera;
    return nullptr;
}

Camera* Camera::For(const SceneObject& object) {
    for (Camera* camera : cameras)
        if (camera->Sees(object)) return camera;
    return nullptr;
}

bool Camera::Sees(const SceneObject& object) const {
    return std::find(layers.begin(), layers.end(), object.Layer()) != layers.end();
}

Rect Camera::ScreenRect() const { return RectAround(Position(), zoom, PIXELS_PER_UNIT); }

Rect Camera::RectAround(Vector2 centre, float zoom, float pixelsPerUnit) {
    Vector2 half = Vector2{SCREEN_WIDTH, SCREEN_HEIGHT} / (2 * PIXELS_PER_UNIT * zoom);
    if (zoom == 1) {  // on whole pixels nothing shimmers
        centre = {ToWholePixel(centre.x, pixelsPerUnit), ToWholePixel(centre.y, pixelsPerUnit)};
    }
    return {centre.x - half.x, centre.y - half.y, centre.x + half.x, centre.y + half.y};
}

Vector2 Camera::ToWorld(Vector2 pixels) const {
    Rect view = ScreenRect();
    return {view.left + pixels.x * view.Width() / SCREEN_WIDTH,
            view.top - pixels.y * view.Height() / SCREEN_HEIGHT};
}

Vector2 Camera::ToScreen(Vector2 world) const {
    Rect view = ScreenRect();
    return {(world.x - view.left) * SCREEN_WIDTH / view.Width(),
            (view.top - world.y) * SCREEN_HEIGHT / view.Height()};
}

// Nothing is as large as it was drawn: unfiltered, some pixels would show twice.
static void FilterAll(QuadList& list) {
    for (Quad& quad : list.quads) {
        if (!quad.surface.texture) continue;
        quad.surface.smooth = true;
        if (quad.surface.blend == Blend::Opaque) quad.surface.blend = Blend::Normal;
    }
}

void Camera::Draw(bool paints, float share) {
    struct Seen {
        long key;
        float depth;
        Renderer* renderer;
    };
    static std::vector<Seen> seen;
    static QuadList quads;
    seen.clear();
    quads.quads.clear();
    if (track_.Leaps()) share = 1;  // for all, or what follows it at its own pace would fall behind
    const Affine between = track_.Between(share);
    const Vector2 centre = between * Vector2(Position());
    const Rect view = RectAround(centre, zoom / between.alongX.x, Painter::PixelsPerUnit());
    for (Renderer* renderer : Renderer::All())
        if (renderer->visible && Sees(renderer->Host()) &&
            renderer->track_.Between(share).BoundsOf(renderer->Bounds()).Overlaps(view)) {
            seen.push_back({renderer->SortingKey(), renderer->Position().z, renderer});
            renderer->seenNow_ = true;
        }
    std::sort(seen.begin(), seen.end(), [](const Seen& a, const Seen& b) {
        if (a.key != b.key) return a.key < b.key;
        if (a.depth != b.depth) return a.depth > b.depth;
        return a.renderer->age_ < b.renderer->age_;
    });
    const float shift = view.Centre().x - centre.x;
    for (const Seen& entry : seen) {
        quads.shift = entry.renderer->track_.HasMovedAlong() ? shift : 0;
        quads.between = entry.renderer->track_.Between(share);
        quads.ClipTo(entry.renderer->cut_ ? &*entry.renderer->cut_ : nullptr);
        const size_t before = quads.quads.size();
        entry.renderer->Draw(quads);
        if (quads.quads.size() == before) entry.renderer->track_.DrawsNothing();
    }
    quads.ClipTo(nullptr);
    quads.between = {};
    if (zoom != 1) FilterAll(quads);
    if (!paints || !Painter::IsOpen()) return;
    if (target)
        target->Bind();
    else
        RenderTarget::BindScreen();
    if (clears) Painter::Clear(background);
    Painter::Paint(quads, view, colorfulness);
    if (grading == Color{}) return;
    quads.quads.clear();
    quads.AddPlain({}, view, grading, Blend::Multiply);
    Painter::Paint(quads, view);
}

void Camera::DrawEach(bool paints, float share) {
    for (Camera* camera : cameras)
        if (camera->target) camera->Draw(paints, share);
    for (Camera* camera : cameras)
        if (!camera->target) camera->Draw(paints, share);
}

void Camera::DrawAll(bool paints) {
    if (Painter::IsOpen()) Texture::ReleaseIdle();
    for (Camera* camera : cameras)
        camera->track_.FrameEnds({{1 / camera->zoom, 0}, {0, 1 / camera->zoom}, camera->Position()});
    for (Renderer* renderer : Renderer::All()) {
        renderer->track_.FrameEnds(renderer->Host().Place());
        renderer->cut_ = std::exchange(renderer->nextCut_, {});
        renderer->seenNow_ = false;
    }
    DrawEach(paints, /*share=*/1);
    for (size_t i = 0; i < Renderer::All().size(); ++i) {
        Renderer& renderer = *Renderer::All()[i];
        if (renderer.seen_ != renderer.seenNow_) {
            renderer.seen_ = renderer.seenNow_;
            for (const auto& component : renderer.Host().Components())
                if (renderer.seen_)
                    component->BecameSeen();
                else
                    component->BecameUnseen();
        }
    }
}

void Camera::DrawBetween(float share) { DrawEach(/*paints=*/true, share); }
