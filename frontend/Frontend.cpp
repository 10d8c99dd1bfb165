#include "frontend/Frontend.h"

#include "frontend/LeaderboardController.h"
#include "frontend/LoadingLevel.h"
#include "frontend/ModeEntrance.h"
#include "frontend/TempLoadAsync.h"

void RegisterFrontend() {
    RegisterTypes<LeaderboardController, LeaderboardSlot, LoadingLevel, ModeEntrance, TempLoadAsync>();
}
