/*
 * Declares the one call that registers the set pieces' types.
 */
#pragma once

void RegisterSetPieces();
