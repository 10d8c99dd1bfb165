// The super specials of a stage. A special's id is its place in both lists and in the list of clips.
#pragma once

#include "audio/AudioBank.h"
#include "core/AttackInfo.h"

class SpecialContent : public Component {
public:
    static Ref<SpecialContent> Instance;  // the newest

    // Content.
    std::vector<std::shared_ptr<AttackInfo>> list_specialLevel1, list_specialLevel2;
    Ref<AudioBank> audioBank_specials;
    std::vector<std::string> m_animatorPath;    // what the whole screen shows
    int PlatformsToReduceNumberOfSpecials = 0;  // PlatformFlag: read fewer of them ahead

    std::vector<int> m_loadedSpecialsIDs;  // asked for, in this order

    std::shared_ptr<AttackInfo> GetSpecialLevel1FromID(int id) const;
    std::shared_ptr<AttackInfo> GetSpecialLevel2FromID(int id) const;
    std::string GetSpecialAnimatorFromID(int id) const;  // empty until it is loaded
    void CacheSpecialAnimatorFromID(int id, bool sendRPC);
    AudioBank::Clip GetAudioClip(const AttackInfo* attack) const;

    void RPCDoCacheAnimator(int id);
    void RPCAskedForCachedAnimators(int player);

    void Created() override;
    void Started() override;
    void Destroyed() override;
    DESCRIBED

private:
    std::vector<bool> m_loadedAnimators;
};
