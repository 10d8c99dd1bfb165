// All calls that one machine can make on the things of the other: each on up to three of those that know it,
// in any order, with values that may be true.
#pragma once

class Side;

void MakeEveryCall(Side& side);
