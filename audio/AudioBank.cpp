/*
 * Turns a kind of sound into one clip of a bank. An attack's setup picks its list through a table
 * and a player's event through a switch; both then draw with GetRandomClip, unless the setup names
 * a fixed index. Null is an ordinary answer and means that there is nothing to play. The draw
 * rests on heardIn, the frame kept in each clip, which is read here but not written.
 */
#include "audio/AudioBank.h"

#include <algorithm>

#include "audio/Variation.h"
#include "engine/loop/Clock.h"
#include "engine/sound/SoundClip.h"

DESCRIBE_RECORD(AttackAudioSetup, enum_type, i_sfxIndex)
DESCRIBE(AudioBank, Component,
         FIELDS(enum_bankId, list_genericHits, list_specialHits, list_genericMiss, list_specialMiss,
                list_genericVoices, list_specialVoices, list_finishHits, list_hardHits, list_kickHits,
                list_hardKickHits, list_finishKickHits),
         METHODS())
DESCRIBE(PlayerAudioBank, AudioBank,
         FIELDS(list_jumps, list_lands, list_receiveDamage, list_death, list_points, list_food,
                clip_enemyDown, clip_taunt, clip_win),
         METHODS())

// One of the half that wasn't heard for longest, and of several in one frame only the first.
AudioBank::Clip AudioBank::GetRandomClip(const Clips& clips) {
    const long now = Clock::FrameCount();
    if (clips.empty() || std::ranges::any_of(clips, [=](auto& clip) { return clip && clip->heardIn == now; }))
        return nullptr;
    const auto countHeardBefore = [&clips](long frame) {
        return std::ranges::count_if(clips, [=](auto& clip) { return clip && clip->heardIn < frame; });
    };
    // With four clips heard in frames 10, 20, 30 and 40 the limit is (4 - 1) / 2 = 1, so only
    // those of 10 and 20 may follow. Clips of the same frame rank alike.
    const auto mayFollow = [&, sounds = countHeardBefore(now)](const Clip& clip) {
        return clip && countHeardBefore(clip->heardIn) <= (sounds - 1) / 2;
    };
    const Clip* drawn = &clips[Variation::OneOf(clips.size())];
    // A null entry drawn first is returned as silence, while the redraws pass over nulls. The loop
    // can end because the clip heard longest ago has none before it and passes even a limit of 0.
    if (*drawn)
        while (!mayFollow(*drawn)) drawn = &clips[Variation::OneOf(clips.size())];
    return *drawn;
}

AudioBank::Clip AudioBank::GetAudioClip(const AttackAudioSetup& setup) const {
    // Indexed by ATTACK_SFX, so the order must follow the enumerators; the null in front stands
    // for NONE.
    const Clips* lists[] = {nullptr,           &list_genericHits, &list_genericMiss,   &list_genericVoices,
                            &list_specialHits, &list_specialMiss, &list_specialVoices, &list_finishHits,
                            &list_hardHits,    &list_kickHits,    &list_hardKickHits,  &list_finishKickHits};
    const Clips* clips = lists[size_t(setup.enum_type)];
    if (!clips) return nullptr;
    if (setup.i_sfxIndex < 0) return GetRandomClip(*clips);
    // A fixed index skips the test for clips heard in this frame. Index 3 in a list of three gives
    // null.
    return size_t(setup.i_sfxIndex) < clips->size() ? (*clips)[size_t(setup.i_sfxIndex)] : nullptr;
}

AudioBank::Clip PlayerAudioBank::GetAudioClip(PLAYERS_SFX type) const {
    switch (type) {
        case PLAYERS_SFX::JUMP:
            return GetRandomClip(list_jumps);
        case PLAYERS_SFX::LAND:
            return GetRandomClip(list_lands);
        case PLAYERS_SFX::RECEIVE_DAMAGE:
            return GetRandomClip(list_receiveDamage);
        case PLAYERS_SFX::DEATH:
            return GetRandomClip(list_death);
        case PLAYERS_SFX::GET_POINTS:
            return GetRandomClip(list_points);
        case PLAYERS_SFX::GET_FOOD:
            return GetRandomClip(list_food);
        default:
            return nullptr;
    }
}
