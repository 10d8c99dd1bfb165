/*
 * Tells the ending as a row of acts put together from who has won, then announces what was
 * unlocked and goes on to the credits by way of the save screen. Started finds the winners and
 * leaves the network room before the story begins. FinalEvent then builds all acts beforehand and
 * plays them one at a time, waiting for each. The acts hold copies of the steps set in content, so
 * they can be changed without touching the originals.
 */
#include "frontend/ending/FinalSceneController.h"

#include <limits>

#include "audio/AudioPlayerMenus.h"
#include "audio/Volumes.h"
#include "engine/loop/Loop.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/loading/SaveScreen.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/TypeOut.h"
#include "localization/LocalizationTool.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"

DESCRIBE(FinalSceneController, Component,
         FIELDS(bgm_ending, spr_fadeObj, txt_text, f_textTime, unlockPanel, unlockTxt, fa_orbes, fa_orbes2,
                fa_iniMasc, fa_iniFem, fa_iniBackers, fa_iniLorvat66, fa_leftRef, fa_rightRef, fa_dialog1,
                fa_dialog2, fa_dialog3, fa_dialog4, fa_intTalmiroTalmira, fa_intOkkoTulka,
                fa_intGasporGaspora, fa_intVelmoVelmi, fa_intBackers, fa_intLorvat66, fa_epiTalmiro,
                fa_epiOkko, fa_epiVelmo, fa_epiGaspor, fa_epiTalmiroCasal, fa_epiOkkoCasal, fa_epiVelmoCasal,
                fa_epiGasporCasal, fa_epiBackers, fa_epiLorvat66, fa_finalStreet, fa_finalAll),
         METHODS())

void FinalSceneController::Started() {
    Loop::StaysAwake.Set(true, *this);
    txt_text->text.clear();
    // Must come before everything below that asks who has won, down to the acts themselves.
    winners_ = Winners(GameSession::Instance.Get());
    RewardWinners();
    // ClipOfSpeaker(1) reads the second winner, so it may only be asked for when there are two.
    if (winners_.All().size() > 1) LetTheSecondListen();
    LeaveTheRoom();
    StartRoutine(FinalEvent());
}

// As silent as after a line, until it is that one's turn.
void FinalSceneController::LetTheSecondListen() {
    if (!fa_rightRef.sprAnim_anim) return;
    fa_rightRef.Show(true);  // asleep it can't play
    fa_rightRef.sprAnim_anim->Play(ClipOfSpeaker(1), std::numeric_limits<int>::max());
    fa_rightRef.Show(false);
}

// Each machine watches by itself. The coordinator goes first: it would take this for a lost line.
void FinalSceneController::LeaveTheRoom() {
    if (NetworkEventManager::instance) World::Destroy(NetworkEventManager::instance->Host());
    // Added before Disconnect, so that it is in place when the connection goes.
    NetworkSessionManager::OnDisconnect.Add(*this, [] { Rooms::SetPaused(true); });
    Rooms::Disconnect();
}

Routine FinalSceneController::FinalEvent() {
    // Without winners there is nothing to tell, and Talk would divide by a speaker count of zero.
    // The scene then goes straight on.
    if (!winners_.All().empty()) {
        const std::vector<Act> acts = Acts();
        // The first and last acts are known by their address in the list, which stays in place
        // while the routine waits.
        for (const Act& act : acts) co_await PlayAct(act, &act == &acts.front(), &act == &acts.back());
        for (LocalizedTextID unlock : *GameSession::Instance->unlocked) co_await Announce(unlock);
    }
    LeaveEnding();
}

void FinalSceneController::LeaveEnding() {
    AudioPlayerMenus::FadeAway(1);
    // Set before the save scene is loaded, as it names the scene that follows that one.
    SaveScreenController::NextLevel = SceneName::Credits;
    Rooms::SetPaused(true);
    Scenes::Load(SceneName::SaveGameScene);
}

// ---- What is told

std::vector<FinalSceneController::Act> FinalSceneController::Acts() const {
    // The order of the list is the order of telling. An act in the middle may come out empty and
    // is then passed over, but the first and the last have exactly one step, so the opening music
    // and the long fades don't depend on who won.
    return {{fa_orbes}, Introductions(), Talk(), Reunions(), {fa_orbes2}, Epilogues(), Closing()};
}

FinalSceneController::Act FinalSceneController::StepsAboutWinners(
    const std::vector<std::pair<Winners::Group, const FinalAction*>>& steps) const {
    Act act;
    // Steps keep the order of the table, and each group adds its step at most once, however many
    // of its members have won.
    for (const auto& [group, step] : steps)
        if (winners_.HasOneOf(group)) act.push_back(*step);
    return act;
}

FinalSceneController::Act FinalSceneController::Introductions() const {
    return StepsAboutWinners({{Winners::FIRST_CREW, &fa_iniMasc},
                              {Winners::SECOND_CREW, &fa_iniFem},
                              {Winners::VISITORS, &fa_iniBackers},
                              {{Winners::Lorvat66}, &fa_iniLorvat66}});
}

// The speaker is an index into the winners and must be below their number.
std::string FinalSceneController::ClipOfSpeaker(size_t speaker) const {
    return "02_" + NameOf(winners_.All()[speaker].character);
}

// One talks alone, two talk in turn, and who listens stays.
FinalSceneController::Act FinalSceneController::Talk() const {
    Act lines{fa_dialog1, fa_dialog2, fa_dialog3, fa_dialog4};
    const size_t speakers = winners_.All().size();
    for (size_t i = 0; i < lines.size(); ++i) {
        const bool isLeft = i % speakers == 0;
        const FinalAction &place = isLeft ? fa_leftRef : fa_rightRef,
                          &other = isLeft ? fa_rightRef : fa_leftRef;
        lines[i].list_objects = place.list_objects;
        lines[i].sprAnim_anim = place.sprAnim_anim;
        lines[i].str_anim = ClipOfSpeaker(i % speakers);
        // The listener is added to the objects of the line, because PlayAct hides everything of a
        // step when it ends and shows only what the next one lists.
        if (speakers > 1 && other.sprAnim_anim) lines[i].list_objects.push_back(&other.sprAnim_anim->Host());
    }
    return lines;
}

FinalSceneController::Act FinalSceneController::Reunions() const {
    using enum Winners::PLAYERS;
    return StepsAboutWinners({{{Talmiro, Talmira}, &fa_intTalmiroTalmira},
                              {{Okko, Tulka}, &fa_intOkkoTulka},
                              {{Gaspor, Gaspora}, &fa_intGasporGaspora},
                              {{Velmo, Velmi}, &fa_intVelmoVelmi},
                              {Winners::VISITORS, &fa_intBackers},
                              {{Lorvat66}, &fa_intLorvat66}});
}

// Those of the second crew have none of their own: they share their partner's.
FinalSceneController::Act FinalSceneController::Epilogues() const {
    using enum Winners::PLAYERS;
    // The second name of a pair decides. Okko alone gets fa_epiOkko; if Tulka has won, with or
    // without him, it is fa_epiOkkoCasal. As a pair is one row, two partners still see a single
    // epilogue.
    const auto has = [this](Winners::PLAYERS partner) { return winners_.CheckPlayer(partner); };
    return StepsAboutWinners({{{Talmiro, Talmira}, has(Talmira) ? &fa_epiTalmiroCasal : &fa_epiTalmiro},
                              {{Okko, Tulka}, has(Tulka) ? &fa_epiOkkoCasal : &fa_epiOkko},
                              {{Gaspor, Gaspora}, has(Gaspora) ? &fa_epiGasporCasal : &fa_epiGaspor},
                              {{Velmo, Velmi}, has(Velmi) ? &fa_epiVelmoCasal : &fa_epiVelmo},
                              {Winners::VISITORS, &fa_epiBackers},
                              {{Lorvat66}, &fa_epiLorvat66}});
}

FinalSceneController::Act FinalSceneController::Closing() const {
    // One winner from outside the first crew is enough for fa_finalAll; the first crew by itself
    // gets fa_finalStreet.
    const bool othersCame = winners_.HasOneOf(Winners::SECOND_CREW) || winners_.HasOneOf(Winners::VISITORS) ||
                            winners_.CheckPlayer(Winners::Lorvat66);
    return {othersCame ? fa_finalAll : fa_finalStreet};
}

// ---- How it is told

Routine FinalSceneController::PlayAct(Act act, bool isFirst, bool isLast) {
    // The act is the routine's own copy, so the steps stay valid through all the waits. In an act
    // of one step, that step is both front and back: it fades in and out again.
    for (const FinalAction& step : act) {
        step.Show(true);
        if (step.b_dialog) step.PlayAnimation();
        if (&step == &act.front()) {
            // Started without waiting for it, so the music swells while the picture fades in.
            if (isFirst) StartRoutine(FadeInAudioRoutine(2.8f));
            co_await GUIState::QuickFadeInScreen(*spr_fadeObj, isFirst ? 3 : 1);
        }
        co_await TypeOut(*txt_text, LocalizationTool::GetText(step.GetStringID()), f_textTime);
        co_await WaitSeconds{step.f_showTime};
        if (&step == &act.back()) {
            // The screen is covered before the step is hidden, so the last picture isn't seen to
            // vanish. Between earlier steps there is no wait from hiding one to showing the next,
            // so what both of them show stays in view.
            co_await GUIState::QuickFadeOutScreen(*spr_fadeObj, isLast ? 2 : 1);
        }
        step.Show(false);
    }
    // Only now, behind the covered screen: the last line stays readable until the fade is over.
    txt_text->text.clear();
}

Routine FinalSceneController::FadeInAudioRoutine(float seconds) {
    AudioPlayerMenus::Instance->PlayBGM(bgm_ending, /*aLoop=*/true);
    // Silenced before the first wait, so the tune rises from nothing to the volume that the player
    // has set.
    AudioPlayerMenus::Instance->SetBGMVolume(0);
    co_await AudioPlayerMenus::Instance->FadeBGM(VolumeBGM(), seconds);
}

// Takes 3 + 1.2 = 4.2 seconds for each unlock. The pause at the end sets two announcements apart
// even when they use the same panel.
Routine FinalSceneController::Announce(LocalizedTextID unlock) {
    unlockTxt->text = LocalizationTool::GetText(unlock);
    unlockPanel->SetActive(true);
    MenuSound::Select();
    co_await WaitSeconds{3};
    unlockPanel->SetActive(false);
    co_await WaitSeconds{1.2f};
}
