/*
 * Declares the call that registers the boot components.
 */
#pragma once

void RegisterBoot();
