// What developers change about a stage.
#pragma once

struct EnableCheats {
    static inline int IgnoreWavesWithIDLessThan = -1;  // waves up to this one are skipped
};
