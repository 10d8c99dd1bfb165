/*
 * Declares the one call that sets up the game's network part.
 */
#pragma once

void RegisterNetwork();
