// Makes hostile messages of real ones. Most still read as values, so that they get beyond the first check.
#pragma once

#include <cstdio>
#include <random>

#include "engine/service/Wire.h"

class Mutator {
public:
    explicit Mutator(uint64_t seed) : luck_(seed) {}

    void Learn(const Bytes& message);
    void LearnText(const std::string& text) { texts_.push_back(text); }  // may take the place of any other
    Bytes Next();

private:
    void Change(Values& values);
    void Change(Value& value);
    void Damage(Bytes& bytes);
    template<class List>
    auto& AnyOf(List& list) {
        return list[Below(std::size(list))];
    }
    size_t Below(size_t count) { return luck_() % count; }

    std::mt19937_64 luck_;
    // By their kind, so that the rare ones have the same chance as the frequent.
    std::vector<std::pair<std::string, std::vector<Bytes>>> messages_;
    std::vector<std::string> texts_{"", "%s%n\n", "\xff\xc0\xf0", std::string(300, 'A')};
    std::vector<int> numbers_{0, 1, 2, 3, -1, -2, 255, 65536, 1 << 30, INT32_MAX, INT32_MIN};
};

// While it lives, the log's warnings aren't printed. A sanitizer's report still is.
class QuietErrors {
public:
    QuietErrors() { stderr = std::fopen("/dev/null", "w"); }
    ~QuietErrors() {
        std::fclose(stderr);
        stderr = before_;
    }

private:
    std::FILE* const before_ = stderr;
};
