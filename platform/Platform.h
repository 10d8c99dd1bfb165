/*
 * Declares the single call that registers the platform layer's types.
 */
#pragma once

void RegisterPlatform();
