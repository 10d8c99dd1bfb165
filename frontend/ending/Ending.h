/*
 * Offers the single call that registers the components of the ending.
 */
#pragma once

void RegisterEnding();
