#include "frontend/Frontend.h"

#include "frontend/ModeEntrance.h"
#include "frontend/boot/Boot.h"
#include "frontend/controls/Controls.h"
#include "frontend/leaderboard/Leaderboard.h"
#include "frontend/loading/Loading.h"
#include "frontend/title/Title.h"

void RegisterFrontend() {
    RegisterTypes<ModeEntrance>();
    RegisterBoot();
    RegisterControls();
    RegisterLeaderboard();
    RegisterLoading();
    RegisterTitle();
}
