/*
 * Declares the one call that registers the debug tools' component types.
 */
#pragma once

void RegisterDebug();
