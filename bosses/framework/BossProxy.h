// Carries a boss's record from his owner to his copies. It stands on the boss's object.
#pragma once

#include "engine/service/NetView.h"
#include "engine/service/Rooms.h"

template<class Boss, auto getRecord, auto fillFromRecord>
class BossProxy : public Component, public SharedState {
public:
    void Created() override {
        if (!boss_) boss_ = Get<Boss>();
    }
    void Started() override { SetEnabled(Rooms::InRoom()); }

    // Between two fights he still has the life that the first one left him.
    void WriteState(ValueStream& out) override {
        if (boss_ && boss_->IsFighting()) out.Write((*boss_.*getRecord)());
    }
    // A record without life is of a boss who hasn't begun yet; his death comes by a call.
    void ReadState(ValueStream& in) override {
        std::invoke_result_t<decltype(getRecord), Boss&> record;
        if (in.Read(record) && boss_ && boss_->IsFighting() && record.f_currentLife > 0)
            (*boss_.*fillFromRecord)(record);
    }

protected:
    explicit BossProxy(Ref<Boss>& field) : boss_(field) {}

private:
    Ref<Boss>& boss_;
};
