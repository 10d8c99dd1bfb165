/*
 * Copies each frame whether the world stands still to the particle systems that GetAllBelow finds
 * from the host of particles.
 */
#include "stage/scenery/PauseParticles.h"

#include "stage/StageController.h"

DESCRIBE(PauseParticles, Component, FIELDS(particles), METHODS())

void PauseParticles::Created() {
    if (!particles) particles = Get<ParticleSystem>();
}

void PauseParticles::Frame() {
    if (!particles) return;
    for (ParticleSystem* each : particles->Host().GetAllBelow<ParticleSystem>())
        each->paused = StageController::IsWorldStill();
}
