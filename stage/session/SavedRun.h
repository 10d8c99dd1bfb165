#pragma once

#include "save/SaveData.h"

// Replaces the run that the owner could continue by one of whoever plays, from this stage on. A bonus stage
// is played beside it, and leaves it as it was.
void BeginSavedRun(Level stage);

SaveData::ContinueData* RunInPlay();  // null while something else is played

// Writes the save, with the fighter, lives and points of the owner's seat, also of one that has fallen. An
// online run leaves none of these.
void SaveRun();

// Writes the points alone. What a lost try has earned stays earned, but it begins again as it did. Who shops
// before a run begins leaves the saved one as it was; the lives bought belong to the one that begins, and are
// paid for then.
void SavePoints();
