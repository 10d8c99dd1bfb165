/*
 * Declares one free function, taking and returning nothing, for others to call.
 */
#pragma once

void RegisterStage();
