/*
 * Declares the one call that registers the item types.
 */
#pragma once

void RegisterItems();
