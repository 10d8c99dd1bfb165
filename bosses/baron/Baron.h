/*
 * Offers the call that registers Baron Gantry's types and record.
 */
#pragma once

void RegisterBaron();
