/*
 * Declares the one call that registers the core's types and calls.
 */
#pragma once

void RegisterCore();
