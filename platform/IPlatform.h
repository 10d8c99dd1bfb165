// What each platform answers in its own way, and what all have in common: the devices, the menus' input, the
// save of the one user.
#pragma once

#include "engine/object/World.h"
#include "platform/PlatformEnvironment.h"
#include "save/SaveDataTask.h"
#include "save/SavePlace.h"

class IPlatform : public Component {
public:
    static constexpr int ORDER = -1000;  // devices are read before anybody asks them

    static IPlatform* Running() { return current_; }
    ~IPlatform() override { current_ = nullptr; }

    bool supportsTouchGUI = true;
    bool shouldUseVirtualKeyboard = false;
    bool supportsExitFromMenu = false;
    uint32_t maxLocalPlayers = 2;
    bool requiresSignedIn = false;
    bool isOnlineAgeRestricted = false;
    bool supportsResolutionChange = false;
    bool supportsWindowedMode = false;
    OnlineService onlineService = OnlineService::None;

    std::vector<PlatformInput> m_controllerList;
    std::shared_ptr<MasterInput> m_masterInput = std::make_shared<PCMasterInput>();
    SaveData m_saveData{"0"};
    SavePlace m_savePlace;
    SaveDataTask m_saveDataTask;

    Language BestLocalizationLanguage() const;
    virtual PlatformInput GetPlayerInput(int aPlayerID) = 0;
    virtual PlatformInput GetAppOwnerInput() = 0;
    virtual IPlatformVirtualKeyboard* LaunchVirtualKeyboard(const std::string&, int /*aMaxLen*/) {
        return nullptr;
    }

    void CommitSaveData(const PlatformInput& aPlayer);
    void QuickSave(const PlatformInput& aPlayer);
    void LoadSaveData(const PlatformInput& aPlayer);

    virtual std::string GetOnlineNicknameForPlayerInput(const IPlatformInput& aPlayer) = 0;
    virtual std::string GetOnlineUIDForPlayerInput(const IPlatformInput& aPlayer) = 0;
    virtual void RequestUserSigninForInput(const PlatformInput&, OnSigninAnswer) {}
    virtual void CheckOnlineAuthorization(const std::vector<PlatformInput>& aPlayers,
                                          OnOnlineAuthorization aCallback) = 0;
    virtual void CreateMultiplayerOnlineSession(const std::vector<PlatformInput>&) {}
    virtual void JoinMultiplayerOnlineSession(const PlatformInput&) {}
    virtual void LeaveMultiplayerOnlineSession(const PlatformInput&) {}

    virtual void UnlockAchievement(GameAchievement aAchievement) = 0;
    void SendLeaderboardScoreInt(GameLeaderboard aLeaderboard, int aScore, const std::string& aPlayedWith);
    void DownloadLeaderboardEntries(GameLeaderboard aLeaderboard, int aStartRow, int aEndRow,
                                    const OnDownloadedLeaderboardEntries& aCallback);
    virtual bool LaunchLeaderboardUI(GameLeaderboard) { return false; }

    void AppPaused(bool paused) override;
    void AppQuits() override { m_saveDataTask.FinishSaving(); }

protected:
    explicit IPlatform(const std::string& savePath)
        : m_savePlace(savePath), m_saveDataTask(m_saveData, m_savePlace.Path()) {
        current_ = this;
    }
    template<class T>
    static T& CreateAs(const std::string& name, const std::string& savePath) {
        SceneObject& object = World::Create(name);
        World::KeepAcrossScenes(object);
        return static_cast<T&>(object.Add(std::make_unique<T>(savePath)));
    }

private:
    static inline IPlatform* current_ = nullptr;  // also asked by what dies with it

    Routine SaveQuickly(PlatformInput aPlayer);
    void LogQuickSave(const PlatformInput& aPlayer, SaveData::Result aResult);
};
