/*
 * Declares the one call that registers the prop types.
 */
#pragma once

void RegisterProps();
