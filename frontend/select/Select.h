/*
 * Declares the call that registers the character select's component types.
 */
#pragma once

void RegisterSelect();
