/*
 * Shared by benchmarks: enter a scene, then time its frames.
 */
#pragma once

#include <benchmark/benchmark.h>

#include <string>

void Enter(const std::string& scene);
void PassFrames(benchmark::State& state, bool draws);
