#include "stage/scenery/SpriteAnimationClipExtensions.h"

#include <algorithm>
#include <map>

// Keeps its clips alive, so that no other can come to stand at their address.
static std::map<SpriteAnimationClipExtensions::Clip, SpriteAnimationClipExtensions::Clip> reverseTable;

SpriteAnimationClipExtensions::Clip SpriteAnimationClipExtensions::Reverse(const Clip& clip) {
    if (!clip) return nullptr;
    if (auto found = reverseTable.find(clip); found != reverseTable.end()) return found->second;
    auto reversed = std::make_shared<SheetClip>(*clip);
    std::reverse(reversed->steps.begin(), reversed->steps.end());
    reverseTable[clip] = reversed;
    reverseTable[reversed] = clip;
    return reversed;
}

void SpriteAnimationClipExtensions::Clear() { reverseTable.clear(); }
