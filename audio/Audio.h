/*
 * Declares the one call that registers the audio component types.
 */
#pragma once

void RegisterAudio();
