/*
 * Declares the one call that registers the boss's types, so callers need none of his class
 * headers.
 */
#pragma once

void RegisterSrWilmaro();
