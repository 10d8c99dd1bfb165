/*
 * Offers the one call that registers the widget component types.
 */
#pragma once

void RegisterWidgets();
