/*
 * Declares the one call that makes the giant boss known.
 */
#pragma once

void RegisterBigBoss();
