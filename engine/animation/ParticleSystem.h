// Dust, sparks, rain, leaves: many small sprites that live for a moment.
#pragma once

#include "engine/sprite/Sprite.h"

class ParticleSystem : public Renderer {
public:
    // Pairs are ranges: each particle draws its own value.
    std::shared_ptr<SpriteCollection> collection;
    std::vector<std::string> frames;  // one is drawn by chance
    int most = 100;                   // at a time
    float rate = 10;                  // born each second
    int burst = 0;                    // born at once at each start
    float duration = 0;               // seconds until it stops giving birth; 0: never
    Vector2 area;                     // born within this size around the object
    Vector2 life{1, 1};
    Vector2 speed{10, 20};
    Vector2 direction{0, 360};  // degrees, counter-clockwise from ahead
    Vector2 spin;               // degrees each second
    Vector2 size{1, 1};
    Vector2 gravity;
    float sizeAtEnd = 1;  // as a share of the first size
    Color color, colorAtEnd{1, 1, 1, 0};
    Blend blend = Blend::Normal;
    bool movesWithObject = false;
    bool playsFromStart = true;
    bool paused = false;

    void Play();
    void Stop() { giving_ = false; }  // those that live go on
    void Clear() { particles_.clear(); }
    bool IsAlive() const { return giving_ || !particles_.empty(); }

    void Created() override;
    void Frame() override;
    void Draw(QuadList& quads) const override;
    Rect Bounds() const override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    struct Particle {
        Vector2 place, speed;
        float angle, spin, size, age, life;
        const SheetFrame* frame;
    };
    void Emit();

    std::vector<Particle> particles_;
    std::vector<const SheetFrame*> frames_;
    float owed_ = 0, time_ = 0;
    bool giving_ = false;
};
