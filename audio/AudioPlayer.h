// The music of a stage. Scripts say what plays; dialogs and supers only hold it down for a while, and when
// they let go it is as the scripts have left it.
#pragma once

#include "audio/FadingSound.h"
#include "engine/object/Holds.h"

class AudioPlayer : public FadingSound {
public:
    Ref<SoundSource> bgm;
    float maxVolume = 1;  // the player's own setting
    bool isSFX = false;   // as loud as effects, not as music

    void PlayBGM(std::shared_ptr<SoundClip> aClip) { Play(std::move(aClip)); }  // at the present volume
    void ChangeBGM(std::shared_ptr<SoundClip> aClip, float aFadeTime) { Change(std::move(aClip), aFadeTime); }
    void PauseBGM(bool aPause, float aFadeTime) { Pause(aPause, aFadeTime); }
    void StopBGM(float aFadeTime) { Stop(aFadeTime); }
    void ChangeVolumeBGM(float aVolume) { SetLevel(aVolume); }  // a share of maxVolume
    bool IsPlayingBGM() const { return IsUnderWay(); }          // a holder's pause doesn't count
    bool& Loop() { return bgm->loop; }

    void PauseBGM(bool aPause, float aFadeTime, const Object& holder);
    void CutToBGM(std::shared_ptr<SoundClip> clip, bool loops);  // at once, and at full volume
    void QuietenBGM(bool quiet, const Object& holder);           // under a dialog

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    float FullVolume() const override;

    Holds isPaused_, isQuiet_;
    float pauseLevel_ = 1;  // what the holders' pause leaves of the volume
    float pauseFadeTime_ = 0;
};
