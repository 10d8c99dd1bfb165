/*
 * Puts together one line of text about the running scene: its name, the current wave if the stage
 * has one, then whoever is active among players, enemies and bosses, with place, state and life.
 */
#include "tests/support/Whereabouts.h"

#include <sstream>

#include "bosses/framework/StageBoss.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Scenes.h"
#include "stage/StageController.h"
#include "stage/waves/Wave.h"

// Bosses name their own state; a fighter that is neither kind gives an empty text.
static std::string StateOf(const PlayerController& fighter) {
    if (const auto* boss = dynamic_cast<const StageBoss*>(&fighter)) return boss->StateName();
    const auto* other = dynamic_cast<const NormalPlayerController*>(&fighter);
    return other ? NameOf(other->GetPlayerState()) : "";
}

std::string Whereabouts() {
    std::ostringstream text;
    text << (Scenes::Current().empty() ? "a test's street" : Scenes::Current());
    const StageController* stage = StageController::Instance.Get();
    // Without a stage there is nobody to list, so the scene alone is the answer.
    if (!stage) return text.str();
    if (stage->wave_currentWave) text << ", in the wave " << stage->wave_currentWave->Host().Name();
    // Place and life lose their fractions: a life of 0.6 reads as 0.
    for (const auto* fighters : {&stage->players, &stage->enemies, &stage->bosses})
        for (const Ref<PlayerController>& each : *fighters)
            if (each && each->Host().IsActive())
                text << "; " << each->Host().Name() << " at " << int(each->v2_groundReference.x) << ", "
                     << int(each->v2_groundReference.y) << ", " << StateOf(*each) << ", with life "
                     << int(each->f_currentLife);
    return text.str();
}
