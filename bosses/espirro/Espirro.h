/*
 * Declares the one call that registers this boss and his helpers.
 */
#pragma once

void RegisterEspirro();
