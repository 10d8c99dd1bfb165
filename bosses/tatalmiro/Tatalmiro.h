/*
 * Declares the one call that registers this boss's types and record.
 */
#pragma once

void RegisterTatalmiro();
