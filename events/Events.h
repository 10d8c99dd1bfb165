/*
 * Offers the one call that registers the event code.
 */
#pragma once

void RegisterEvents();
