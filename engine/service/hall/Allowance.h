// Something that may be used at a steady pace, and of which a certain amount can be saved up.
#pragma once

#include <algorithm>

class Allowance {
public:
    Allowance(double aSecond, double most) : aSecond_(aSecond), most_(most), left_(most) {}

    void Use(double amount, double now) {
        left_ = std::max(LeftAt(now) - amount, -std::max(most_, aSecond_));
        usedAt_ = now;
    }
    bool Take(double amount, double now) {  // false, and nothing is used, when it is exceeded
        if (IsExceeded(now)) return false;
        Use(amount, now);
        return true;
    }
    bool IsExceeded(double now) const { return LeftAt(now) < 0; }
    bool IsFull(double now) const { return LeftAt(now) >= most_; }

private:
    double LeftAt(double now) const {
        return std::min(left_ + std::max(now - usedAt_, 0.0) * aSecond_, most_);
    }

    double aSecond_, most_, left_, usedAt_ = 0;
};
