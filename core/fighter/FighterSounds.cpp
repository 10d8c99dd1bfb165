#include "core/fighter/FighterSounds.h"

#include "audio/MasterAudioBank.h"
#include "audio/Variation.h"
#include "audio/Volumes.h"
#include "core/fighter/PlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/object/Read.h"
#include "platform/devices/IPlatformInput.h"
#include "stage/StageController.h"

DESCRIBE_RECORD(FighterSounds, enum_bankId, list_sources)

static constexpr int EFFECTS = 0, VOICE = 1;

// The stage's; the shop has no stage.
MasterAudioBank* FighterSounds::Banks() const {
    const StageController* stage = fighter.GetStageController();
    return stage && stage->masterAudioBank_audiBank ? stage->masterAudioBank_audiBank.Get()
                                                    : MasterAudioBank::Instance.Get();
}

void FighterSounds::LoadBankOf(int characterID) {
    if (MasterAudioBank* banks = Banks()) banks->LoadBankOf(characterID);
}

AudioBank* FighterSounds::GetAudioBank() {
    if (!audioBank_myBank) audioBank_myBank = fighter.Get<AudioBank>();  // a boss brings his own
    if (audioBank_myBank || enum_bankId == BANK_ID::NONE) return audioBank_myBank.Get();
    if (const MasterAudioBank* banks = Banks()) audioBank_myBank = banks->GetAudioBank(enum_bankId);
    return audioBank_myBank.Get();
}

std::shared_ptr<SoundClip> FighterSounds::GetAudioClip(PLAYERS_SFX sfx) {
    auto* bank = dynamic_cast<PlayerAudioBank*>(GetAudioBank());
    return bank ? bank->GetAudioClip(sfx) : nullptr;
}

void FighterSounds::PlayAudio(PLAYERS_SFX sfx, int channel, bool playOnSpeaker) {
    const bool isTune = IsOneOf(sfx, PLAYERS_SFX::GET_POINTS, PLAYERS_SFX::GET_FOOD);
    Play(GetAudioClip(sfx), channel, playOnSpeaker, isTune ? 1 : Variation::Pitch());
}

void FighterSounds::PlayAudio(const AttackAudioSetup& setup, int channel, bool playOnSpeaker) {
    if (AudioBank* bank = GetAudioBank()) PlayAudio(bank->GetAudioClip(setup), channel, playOnSpeaker);
}

void FighterSounds::PlayAudio(const std::shared_ptr<SoundClip>& clip, int channel, bool playOnSpeaker) {
    Play(clip, channel, playOnSpeaker, Variation::Pitch());
}

void FighterSounds::Play(const std::shared_ptr<SoundClip>& clip, int channel, bool playOnSpeaker, float pitch,
                         float scale) {
    SoundSource* source = Source(channel);
    if (!clip || !source) return;
    Apply(channel);
    source->PlayOnce(clip, scale, pitch);
    if (!playOnSpeaker) return;
    auto* input = fighter.Get<PlayerInput>();
    if (IPlatformInput* device = input ? input->Device() : nullptr) device->PlayAudio(clip);
}

void FighterSounds::PlaySuperBlow() {
    const MasterAudioBank* banks = Banks();
    const AudioBank* supers = banks ? banks->GetAudioBank(BANK_ID::SPECIAL) : nullptr;
    if (supers) PlayAudio(supers->GetAudioClip({ATTACK_SFX::SPECIAL_HIT}), EFFECTS);
}

// A little behind the blow.
void FighterSounds::PlayPain() {
    constexpr float SCALE = 0.8f;
    Play(GetAudioClip(PLAYERS_SFX::RECEIVE_DAMAGE), VOICE, /*playOnSpeaker=*/false, Variation::Pitch(),
         SCALE);
}

void FighterSounds::PlayDeathCry() {
    if (SoundSource* source = Source(EFFECTS)) source->StartRoutine(CryInAMoment());
}

// The blow is heard first.
Routine FighterSounds::CryInAMoment() {
    co_await StageController::WaitInPlay(0.15f);
    PlayAudio(PLAYERS_SFX::DEATH, EFFECTS, /*playOnSpeaker=*/true);
}

void FighterSounds::PlayLoop(const std::shared_ptr<SoundClip>& clip, int channel) {
    SoundSource* source = Source(channel);
    if (!clip || !source) return;
    Apply(channel);
    source->clip = clip;
    source->loop = true;
    source->Play();
}

void FighterSounds::StopAudio(int channel) {
    if (SoundSource* source = Source(channel)) source->StopClip();
}

void FighterSounds::ClearAllSFX() {
    for (const Ref<SoundSource>& source : list_sources) {
        if (!source) continue;
        source->Stop();
        source->clip = nullptr;
    }
}

void FighterSounds::EnableAllSFX(bool enable) {
    for (size_t i = 0; i < list_sources.size(); ++i) ChangeAudioVolume(int(i), enable ? 1 : 0, 0, 0);
}

void FighterSounds::HeedOptions() {
    for (int channel = 0; channel < int(list_sources.size()); ++channel)
        if (Source(channel)) Apply(channel);
}

void FighterSounds::ChangeAudioVolume(int channel, float volume, float fadeTime, float startFadeDelay) {
    SoundSource* source = Source(channel);
    if (!source) return;
    Volume& state = list_sources_volumes[size_t(channel)];
    Routines::Stop(state.fade);
    volume = std::clamp(volume, 0.f, 1.f);
    // Hosted by the source: what stops the fighter's own routines, such as a blow, doesn't stop a fade.
    if (fadeTime > 0) {
        state.fade = source->StartRoutine(Fade(channel, volume, fadeTime, startFadeDelay));
    } else {
        state.now = volume;
        Apply(channel);
    }
}

Routine FighterSounds::Fade(int channel, float target, float fadeTime, float startFadeDelay) {
    float step = std::abs(target - list_sources_volumes[size_t(channel)].now) / fadeTime;
    if (startFadeDelay > 0) co_await WaitSeconds{startFadeDelay};
    for (;;) {
        float& now = list_sources_volumes[size_t(channel)].now;
        now = MoveTowards(now, target, step * fighter.GetFrameTime());
        Apply(channel);
        if (now == target) co_return;
        co_await NextFrame{};
    }
}

SoundSource* FighterSounds::Source(int channel) {
    list_sources_volumes.resize(list_sources.size());
    return size_t(channel) < list_sources.size() ? list_sources[size_t(channel)].Get() : nullptr;
}

void FighterSounds::Apply(int channel) {
    list_sources[size_t(channel)]->volume = list_sources_volumes[size_t(channel)].now * VolumeSFX();
}
