/*
 * Declares the one call that registers the GUI's types and listeners.
 */
#pragma once

void RegisterGui();
