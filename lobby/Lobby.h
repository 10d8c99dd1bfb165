/*
 * Declares the single call that registers the lobby's component types.
 */
#pragma once

void RegisterLobby();
