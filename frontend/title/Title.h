/*
 * Offers the single call that registers the title's types.
 */
#pragma once

void RegisterTitle();
