/*
 * Offers the call that registers cutscene types before scenes are read.
 */
#pragma once

void RegisterCutscenes();
