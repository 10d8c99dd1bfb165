// The super specials of a stage. A special's id is its place in both lists and in the list of pictures.
#pragma once

#include "audio/AudioBank.h"
#include "core/attack/AttackInfo.h"

class SpecialContent : public Component {
public:
    static Ref<SpecialContent> Instance;  // the newest

    // Content.
    std::vector<std::shared_ptr<AttackInfo>> list_specialLevel1, list_specialLevel2;
    std::vector<std::string> m_animatorPath;    // templates of what fills the screen; empty for none
    Ref<AudioBank> audioBank_specials;          // of their voices; the stage's if none is given
    int PlatformsToReduceNumberOfSpecials = 0;  // PlatformFlags: there fighters read few of them ahead

    std::vector<int> m_loadedSpecialsIDs;  // asked for, in this order

    std::shared_ptr<AttackInfo> GetSpecialLevel1FromID(int id) const;
    std::shared_ptr<AttackInfo> GetSpecialLevel2FromID(int id) const;
    std::string GetSpecialAnimatorFromID(int id) const;  // its template; empty until it is read
    void CacheSpecialAnimatorFromID(int id, bool sendRPC);
    AudioBank::Clip GetAudioClip(const AttackInfo* attack) const;

    void RPCDoCacheAnimator(int id) { CacheSpecialAnimatorFromID(id, /*sendRPC=*/false); }
    void RPCAskedForCachedAnimators(int player);

    void Created() override;
    void Started() override;
    DESCRIBED

private:
    Routine LoadAnimator(int id);

    std::vector<int> m_loadedAnimators;
};
