// What starts a cutscene when the players or the picture have come far enough.
#pragma once

void RegisterTriggers();
