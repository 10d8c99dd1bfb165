/*
 * Lets a caller register the truck's types without including their headers.
 */
#pragma once

void RegisterTrucks();
