/*
 * Simulates and draws many short-lived sprites. Created looks up the frames by name, and Play
 * starts a run by setting a debt of births. While the system is giving, Frame adds to that debt,
 * pays it through Emit, and then moves, ages and removes particles. Draw and Bounds only read the
 * particles left by the last Frame.
 */
#include "engine/animation/ParticleSystem.h"

#include <numbers>

#include "engine/loop/Clock.h"
#include "engine/math/Random.h"

DESCRIBE(ParticleSystem, Renderer,
         FIELDS(collection, frames, most, rate, burst, duration, area, life, speed, direction, spin, size,
                gravity, sizeAtEnd, color, colorAtEnd, blend, movesWithObject, playsFromStart),
         METHODS(Play, Stop))

static constexpr float RADIANS = std::numbers::pi_v<float> / 180;

void ParticleSystem::Created() {
    for (const std::string& name : frames) frames_.push_back(collection->FindFrame(name));
    particles_.reserve(size_t(most));
    if (playsFromStart) Play();
}

void ParticleSystem::CheckContent(Reading& reading) const {
    Renderer::CheckContent(reading);

    // Returning here matters, because the loop below looks through the collection.
    if (!collection || frames.empty())
        return reading.Mistake("ParticleSystem: needs a collection and frames");
    for (const std::string& name : frames)
        if (!collection->FindFrame(name))
            reading.Mistake("ParticleSystem: there is no frame \"" + name + "\"");
}

void ParticleSystem::Play() {
    giving_ = true;
    time_ = 0;
    // The burst is only owed here, and the next Frame gives birth to it. Setting instead of adding
    // drops any fraction left from an earlier run.
    owed_ = float(burst);
}

static float Draw(Vector2 range) { return Random::Range(range.x, range.y); }

void ParticleSystem::Emit() {
    // The leading colons choose the free function that draws from a range over the member Draw.
    float angle = ::Draw(direction) * RADIANS, pace = ::Draw(speed);
    Vector2 place{Random::Range(-0.5f, 0.5f) * area.x, Random::Range(-0.5f, 0.5f) * area.y};
    Vector2 motion{std::cos(angle) * pace, std::sin(angle) * pace};
    if (!movesWithObject) {
        const Affine& here = Host().Place();
        place = here * place;
        // Taking the origin off again leaves the object's turn and scale in the motion but not its
        // place.
        motion = here * motion - here.origin;
    }
    // The least life of 0.01 keeps Draw from dividing by zero.
    particles_.push_back({place, motion, 0, ::Draw(spin), ::Draw(size), 0, std::max(0.01f, ::Draw(life)),
                          Random::OneOf(frames_)});
}

void ParticleSystem::Frame() {
    if (paused) return;
    float delta = Clock::Delta();
    time_ += delta;
    if (giving_) owed_ += rate * delta;
    // Fractions carry over: at rate 10 and a delta of 0.016 each frame adds 0.16, so the seventh
    // reaches 1.12, gives one birth and keeps 0.12. Births beyond the limit are paid off too, so
    // they are lost and not made up for later.
    for (; owed_ >= 1; owed_ -= 1)
        if (particles_.size() < size_t(most)) Emit();
    // Tested after the births, so even a duration shorter than one frame lets the burst out.
    if (duration > 0 && time_ >= duration) giving_ = false;
    for (Particle& particle : particles_) {
        particle.age += delta;
        particle.speed += gravity * delta;
        particle.place += particle.speed * delta;
        particle.angle += particle.spin * delta;
    }
    // Removing the expired ones here keeps the share of life in Draw below 1.
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
}

void ParticleSystem::Draw(QuadList& quads) const {
    const Texture* palette = particles_.empty() ? nullptr : collection->FindPalette("default");
    if (!movesWithObject) quads.between = {};
    for (const Particle& particle : particles_) {
        // A size of 2 with sizeAtEnd 0.5 is 2 * 0.75 = 1.5 at half of its life.
        float share = particle.age / particle.life, k = particle.size * Lerp(1, sizeAtEnd, share);
        float c = std::cos(particle.angle * RADIANS) * k, s = std::sin(particle.angle * RADIANS) * k;
        Affine place{{c, s}, {-s, c}, particle.place};
        const SheetFrame& frame = *particle.frame;
        float x = float(frame.x), y = float(frame.y);
        quads.Add({&collection->Page(frame), palette, blend},
                  movesWithObject ? Host().Place() * place : place, collection->Area(frame),
                  {x, y + float(frame.height), x + float(frame.width), y}, Lerp(color, colorAtEnd, share));
    }
}

Rect ParticleSystem::Bounds() const {
    constexpr float BIGGEST = 30;  // a particle, and how far the object itself may reach
    Vector3 here = Position();
    Rect bounds{here.x - BIGGEST, here.y - BIGGEST, here.x + BIGGEST, here.y + BIGGEST};
    for (const Particle& particle : particles_) {
        Vector2 place = movesWithObject ? Host().Place() * particle.place : particle.place;
        bounds.Include(place - Vector2{BIGGEST, BIGGEST});
        bounds.Include(place + Vector2{BIGGEST, BIGGEST});
    }
    return bounds;
}
