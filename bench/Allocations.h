// How often memory has been asked for since the start.
#pragma once

long CountAllocations();
