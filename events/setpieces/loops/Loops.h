/*
 * Declares the one call that registers the scenery loop types.
 */
#pragma once

void RegisterLoops();
