/*
 * Holds the specials that fighters share and reads their animators ahead.
 * CacheSpecialAnimatorFromID notes an id, starts LoadAnimator and can tell the other machines to
 * do the same; a latecomer asks for their lists in Started. An id is in m_loadedSpecialsIDs from
 * the request on, but in m_loadedAnimators not before its reading has ended.
 */
#include "core/attack/SpecialContent.h"

#include <algorithm>

#include "audio/MasterAudioBank.h"
#include "engine/log/Log.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/NetView.h"
#include "engine/service/Rooms.h"
#include "stage/session/GameState.h"

Ref<SpecialContent> SpecialContent::Instance;

DESCRIBE(SpecialContent, Component,
         FIELDS(list_specialLevel1, list_specialLevel2, m_animatorPath, audioBank_specials,
                PlatformsToReduceNumberOfSpecials),
         METHODS(RPCDoCacheAnimator, RPCAskedForCachedAnimators))

void SpecialContent::Created() {
    // The newest one wins. The old host is destroyed first, while Instance still points to it.
    if (Instance) World::Destroy(Instance->Host());
    Instance = this;
}

void SpecialContent::Started() {
    if (!audioBank_specials && MasterAudioBank::Instance)
        audioBank_specials = MasterAudioBank::Instance->GetAudioBank(BANK_ID::SPECIAL);
    // Who comes late asks what the others have loaded.
    NetView* view = Get<NetView>();
    if (view && GameState::isOnline) view->Send(To::Others, "RPCAskedForCachedAnimators", Rooms::Me().id);
}

void SpecialContent::RPCAskedForCachedAnimators(int player) {
    NetView* view = Get<NetView>();
    if (!view || player == Rooms::Me().id || !Rooms::FindPlayer(player))
        return Log::Warning("[RPCAskedForCachedAnimators] target player not found!");
    // Ids still being read are sent as well, since they are noted at the request.
    for (int id : m_loadedSpecialsIDs) view->SendTo(player, "RPCDoCacheAnimator", id);
}

template<class T>
static T At(const std::vector<T>& list, int id) {
    // An id out of range, -1 included, gives an empty value: a null attack or an empty path.
    return id >= 0 && size_t(id) < list.size() ? list[size_t(id)] : T{};
}

std::shared_ptr<AttackInfo> SpecialContent::GetSpecialLevel1FromID(int id) const {
    return At(list_specialLevel1, id);
}
std::shared_ptr<AttackInfo> SpecialContent::GetSpecialLevel2FromID(int id) const {
    return At(list_specialLevel2, id);
}

std::string SpecialContent::GetSpecialAnimatorFromID(int id) const {
    // Empty while the animator is still being read, even if its id is already noted.
    return std::ranges::count(m_loadedAnimators, id) > 0 ? At(m_animatorPath, id) : "";
}

void SpecialContent::CacheSpecialAnimatorFromID(int id, bool sendRPC) {
    const bool isKnown = std::ranges::count(m_loadedSpecialsIDs, id) > 0;
    if (isKnown || At(m_animatorPath, id).empty()) return;
    // Noted before the routine starts, so that a second call during the reading does nothing.
    m_loadedSpecialsIDs.push_back(id);
    StartRoutine(LoadAnimator(id));
    NetView* view = Get<NetView>();
    if (view && GameState::isOnline && sendRPC) view->Send(To::Others, "RPCDoCacheAnimator", id);
}

Routine SpecialContent::LoadAnimator(int id) {
    // The index goes unchecked because the caller has already found a path for this id.
    const std::future<void> reading = Scenes::ReadTemplateAhead(m_animatorPath[size_t(id)]);
    // Polls with a wait of zero, so that the game isn't held up by the reading.
    co_await WaitUntil{
        [&] { return reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }};
    m_loadedAnimators.push_back(id);
}

AudioBank::Clip SpecialContent::GetAudioClip(const AttackInfo* attack) const {
    if (!attack || !audioBank_specials) return nullptr;
    return audioBank_specials->GetAudioClip(attack->GetAttackConfigurations()->audioS_voice);
}
