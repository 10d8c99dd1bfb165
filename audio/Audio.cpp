/*
 * Passes the component types of the game's sound to RegisterTypes in one call; the BossBank
 * template has no entry, since it only serves the concrete boss banks as their base.
 */
#include "audio/Audio.h"

#include "audio/AudioPlayer.h"
#include "audio/AudioPlayerMenus.h"
#include "audio/AudioSFX.h"
#include "audio/AudioThunderSFX.h"
#include "audio/BossAudioBanks.h"
#include "audio/ItemAudioBank.h"
#include "audio/MasterAudioBank.h"

void RegisterAudio() {
    RegisterTypes<AudioBank, AudioPlayer, AudioPlayerMenus, AudioSFX, AudioThunderSFX, MasterAudioBank,
                  PlayerAudioBank, ItemAudioBank, BigBossAudioBank, BossAudioBank, CyberVelmoAudioBank,
                  EspirroAudioBank, HardOkkoAudioBank, TatalmiroAudioBank, SrWilmaroAudioBank>();
}
