// Steps that leave the scene.
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/actions/Actions.h"
#include "events/cutscene/Action.h"
#include "events/scripts/StageRouting.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/loading/TempLoadAsync.h"
#include "network/NetworkPoolBridge.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"

class LeavingAction : public CustomEvent {
    bool m_persistPlayerStatus = false;  // the next scene continues this stage

    virtual std::string ChooseLoader() = 0;  // and tell it where to go
    virtual bool KeepsPool() const { return m_persistPlayerStatus; }

    void Act() override {
        LeaveSeats();
        if (!KeepsPool() && NetworkPoolBridge::Instance) World::Destroy(NetworkPoolBridge::Instance->Host());
        const std::string loader = ChooseLoader();
        TouchJoystickInput::ShowControls(false);
        Rooms::SetPaused(true);
        Scenes::Load(loader);
    }
    void LeaveSeats() const {
        GameSession* session = GameSession::Instance.Get();
        if (!session) return;
        for (PlayerSlot* seat : SeatsInGame()) seat->RemoveListeners();
        session->PersistPlayerStatus = m_persistPlayerStatus;
        if (StageController::Instance) session->RemainingStageTime = StageController::Instance->GetTimeLeft();
    }
    DESCRIBED
};
DESCRIBE(LeavingAction, CustomEvent, FIELDS(m_persistPlayerStatus), METHODS())

class ActionLoadLevelAsync : public LeavingAction {
    std::string m_loadLevel;

    std::string ChooseLoader() override {
        TempLoadAsync::SetLevelName(NextScene());
        return SceneName::LoadingAsync;
    }
    void Check(StepCheck& check) const override {
        if (!Content::HasScene(NextScene())) check.Mistake("there is no scene \"" + NextScene() + "\"");
    }

protected:
    std::string NextScene() const { return m_loadLevel.empty() ? SceneName::Splashes : m_loadLevel; }
    DESCRIBED
};
DESCRIBE(ActionLoadLevelAsync, LeavingAction, FIELDS(m_loadLevel), METHODS())

class ActionLoadLevel : public ActionLoadLevelAsync {
    bool KeepsPool() const override { return true; }
    DESCRIBED
};
DESCRIBE(ActionLoadLevel, ActionLoadLevelAsync, FIELDS(), METHODS())

class ActionLoadLevelStaticScene : public ActionLoadLevelAsync {
    int m_waitToLoadNextLevel = 0;  // seconds

    std::string ChooseLoader() override {
        LoadingLevel::nextLevel = NextScene();
        LoadingLevel::waitToLoadNextLevel = m_waitToLoadNextLevel;
        return SceneName::Loading;
    }
    DESCRIBED
};
DESCRIBE(ActionLoadLevelStaticScene, ActionLoadLevelAsync, FIELDS(m_waitToLoadNextLevel), METHODS())

class ActionRecordClear : public CustomEvent {
    void Act() override { StageRouting::RecordClear(); }
    DESCRIBED
};
DESCRIBE(ActionRecordClear, CustomEvent, FIELDS(), METHODS())

// The stage is cleared. Online the step before it must wait for the other machine, which reads from the room
// where to go.
class ActionLoadLevelSelectionScreen : public LeavingAction {
    std::string ChooseLoader() override {
        const std::string next = StageRouting::LeadOn();
        if (next != SceneName::LoadingAsync)
            TempLoadAsync::SetLevelName(next);  // a bonus stage is named there already
        LoadingLevel::nextLevel = SceneName::LoadingAsync;
        LoadingLevel::waitToLoadNextLevel = 2;
        return SceneName::Loading;
    }
    DESCRIBED
};
DESCRIBE(ActionLoadLevelSelectionScreen, LeavingAction, FIELDS(), METHODS())

void RegisterLeavingActions() {
    RegisterActions<ActionLoadLevel, ActionLoadLevelAsync, ActionLoadLevelStaticScene, ActionRecordClear,
                    ActionLoadLevelSelectionScreen>();
}
