/*
 * Describes the specials of a stage and defines their lookups and loading steps. The lookups
 * return empty values and the loading steps have empty bodies.
 */
#include "core/SpecialContent.h"

#include "engine/object/Read.h"

// Storage for the static member; one reference is shared by the whole program.
Ref<SpecialContent> SpecialContent::Instance;

DESCRIBE(SpecialContent, Component,
         FIELDS(list_specialLevel1, list_specialLevel2, audioBank_specials, m_animatorPath,
                PlatformsToReduceNumberOfSpecials),
         METHODS(RPCDoCacheAnimator, RPCAskedForCachedAnimators))

std::shared_ptr<AttackInfo> SpecialContent::GetSpecialLevel1FromID(int) const { return {}; }
std::shared_ptr<AttackInfo> SpecialContent::GetSpecialLevel2FromID(int) const { return {}; }
// Empty, which callers read as not loaded yet.
std::string SpecialContent::GetSpecialAnimatorFromID(int) const { return {}; }
void SpecialContent::CacheSpecialAnimatorFromID(int, bool) {}
AudioBank::Clip SpecialContent::GetAudioClip(const AttackInfo*) const { return {}; }
void SpecialContent::RPCDoCacheAnimator(int) {}
void SpecialContent::RPCAskedForCachedAnimators(int) {}
void SpecialContent::Created() {}
void SpecialContent::Started() {}
void SpecialContent::Destroyed() {}
