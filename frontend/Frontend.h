/*
 * Declares the one call that registers the frontend's screens.
 */
#pragma once

void RegisterFrontend();
