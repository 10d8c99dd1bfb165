/*
 * Offers one call that registers the bosses and their shared types.
 */
#pragma once

void RegisterBosses();
