/*
 * Registers the truck, its collider, its views and FinalRoundController in a single call.
 */
#include "events/setpieces/truck/Trucks.h"

#include "events/setpieces/truck/FinalRoundController.h"
#include "events/setpieces/truck/TruckSoundFXVibration.h"

void RegisterTrucks() {
    RegisterTypes<EmitSmokeParticle, EmitSparkParticle, FinalRoundController, Truck, TruckColliderInfo,
                  TruckSoundFXVibration>();
}
