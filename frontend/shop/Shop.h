/*
 * Declares the call that registers the shop's component types.
 */
#pragma once

void RegisterShop();
