#include "frontend/map/LevelTransitionGUI.h"

#include "audio/AudioPlayerMenus.h"
#include "audio/Volumes.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Clock.h"
#include "engine/service/Rooms.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/MenuScreen.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "platform/AnalyticsEventHelper.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(LevelTransitionController, Component, FIELDS(), METHODS())
DESCRIBE(LevelTransitionGUI, StageMapGUI,
         FIELDS(controller, playerPosList, playersSprite, animatedMinis, sndMove, sndSelect), METHODS())

constexpr float FADE_IN = 0.4f, BEFORE_THE_WALK = 2, AFTER_THE_WALK = 3;  // seconds
constexpr float WALKING_SPEED = 70;

void LevelTransitionController::LoadStage(Level stage, const std::string& scene) {
    AnalyticsEventHelper::LogEvent("NextLevel", NameOf(stage), 0);
    TempLoadAsync::Load(scene);
}

static int NextStage() {
    if (GameState::isOnline)
        return Rooms::RoomProperties().Get<int>(NetworkSessionManager::KEY_NEXT_LEVEL).value_or(0);
    const SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    return save ? int(save->GetContinueData()->InStage()) : 0;
}

void LevelTransitionGUI::Started() {
    ShowUnlocks(/*bonusStagesOfRoom=*/false);
    if (NetworkEventManager* network = NetworkEventManager::IfOnline()) {
        Log::Info("Preparing to Sync LevelTransition...");
        network->CurrentOnlineGameState = NetworkEventManager::OnlineGameState::LevelTransition;
    }
    m_curSelectedIdx = IsStage(NextStage()) ? NextStage() : 0;
    for (size_t stage = 0; stage < availableStageList.size(); ++stage) {
        selectedStageList[stage]->SetActive(int(stage) <= m_curSelectedIdx);
        stageLabelList[stage]->SetActive(int(stage) <= m_curSelectedIdx);
    }
    LightSelector();
    ShowPlayers();
    StartRoutine(GUIState::QuickFadeInScreen(*MenuScreen::Instance->screenFade, FADE_IN));
    StartRoutine(AnimateLevelTransition());
}

void LevelTransitionGUI::Frame() { BlinkSelector(Clock::RealDelta()); }

void LevelTransitionGUI::RefreshHUD() {
    selectedStageList[size_t(m_curSelectedIdx)]->SetActive(m_selectorEnabled);
}

void LevelTransitionGUI::ShowPlayers() {
    const bool goesLeft =
        Level(m_curSelectedIdx) == Level::Level4 || Level(m_curSelectedIdx) == Level::Level5;
    playersSprite->SetLocalScale({goesLeft ? -1.f : 1.f, 1});
    if (m_curSelectedIdx > 0)
        playersSprite->SetPosition(playerPosList[size_t(m_curSelectedIdx - 1)]->Position());
    const std::vector<PlayerSlot*> players = SeatsInGame();  // whoever is alone stands in the middle
    for (size_t i = 0; i < animatedMinis.size(); ++i) {
        animatedMinis[i]->Host().SetActive(i < players.size());
        if (i < players.size())
            animatedMinis[i]->Play(std::to_string(players[i]->m_selectedCharacter->characterID));
    }
    LetWalk(false);
}

void LevelTransitionGUI::LetWalk(bool walks) {
    for (const Ref<SpriteAnimator>& figure : animatedMinis) figure->paused = !walks;
}

static void Play(SoundSource& sound) {
    sound.volume = VolumeSFX();
    sound.Play();
}

Routine LevelTransitionGUI::AnimateLevelTransition() {
    co_await WaitRealSeconds{BEFORE_THE_WALK};
    Play(*sndMove);
    LetWalk(true);
    const Vector2 goal = playerPosList[size_t(m_curSelectedIdx)]->Position();
    for (Vector2 way; (way = goal - Vector2(playersSprite->Position())).Length() > 1;) {
        const float share = std::min(WALKING_SPEED * Clock::RealDelta() / way.Length(), 1.f);
        playersSprite->SetPosition(Vector2(playersSprite->Position()) + way * share);
        co_await NextFrame{};
    }
    playersSprite->SetPosition(goal);
    Play(*sndSelect);
    LetWalk(false);
    co_await WaitRealSeconds{AFTER_THE_WALK};
    co_await FadeOutScreen();
}

Routine LevelTransitionGUI::FadeOutScreen() {
    loadingPanel->SetActive(true);
    co_await MenuScreen::Instance->FadeOut(/*endsTune=*/true);
    if (const Ref<NetworkEventManager> network = NetworkEventManager::IfOnline()) {
        co_await network->Sync(/*hasOwnSign=*/true);
        if (!network || !Rooms::InRoom()) co_return;  // whoever lost the room is on the way to the title
        network->SetCurrentLevel(Level(m_curSelectedIdx));
    }
    controller->LoadStage(Level(m_curSelectedIdx), SceneOfCurrent());
}
