/*
 * Declares the one call that registers this boss's types.
 */
#pragma once

void RegisterHardOkko();
