#include "platform/DevEditorPlatform.h"

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/service/GameServices.h"
#include "engine/service/Machine.h"
#include "engine/service/Rooms.h"
#include "platform/Installation.h"
#include "platform/devices/GenericJoystickInput.h"
#include "platform/devices/KeyboardInput.h"

const TypeInfo& DevEditorPlatform::Type() {
    static const TypeInfo type{"DevEditorPlatform", &Component::Type(), {}, {}, nullptr, ORDER};
    return type;
}

// Where nothing can be written, the first is read all the same, and the player hears of it when saving fails.
static std::string FirstWritable(const std::string& folder, const std::string& otherFolder) {
    auto isWritable = [](const std::string& each) { return access(each.c_str(), W_OK) == 0; };
    return !isWritable(folder) && isWritable(otherFolder) ? otherFolder : folder;
}

// Root plays for the owner: whoever once started the game with sudo goes on without.
static bool IsOwners(const std::string& folder) {
    struct stat about;
    return geteuid() == 0 || (stat(folder.c_str(), &about) == 0 && about.st_uid == geteuid());
}

// Beside the game lies the save of the folder's owner. Whoever else plays there has one at home.
static std::string SaveFolder(const std::string& gameFolder, const std::string& userFolder) {
    return IsOwners(gameFolder) ? FirstWritable(gameFolder, userFolder)
                                : FirstWritable(userFolder, gameFolder);
}

DevEditorPlatform& DevEditorPlatform::Create(const std::string& userFolder, const std::string& saveFile) {
    // An installed game keeps nothing among its own files.
    const std::string gameFolder = Installation::folder.empty() ? "./" : userFolder;
    std::string records, save = saveFile;
    if (!userFolder.empty()) {
        records = FirstWritable(userFolder, gameFolder) + "GameServices.json";
        if (save.empty()) save = SaveFolder(gameFolder, userFolder) + "SaveGame.dat";
    }
    GameServices::Use({.file = records, .userName = Machine::Name()});
    auto& made = CreateAs<DevEditorPlatform>("PlatformEnvironment_DevEditor", save);
    made.supportsTouchGUI = false;
    made.supportsExitFromMenu = true;
    return made;
}

void DevEditorPlatform::Created() {
    onlineService = OnlineService::SteamPlay;
    GameServices::SignIn(*this, nullptr);
    for (int half : {0, 1}) m_controllerList.push_back(std::make_shared<KeyboardInput>(half));
    GenericJoystickInput::s_joystickNames = &Input::JoystickNames();
    GenericJoystickInput::OnControllerEvent.Add<&DevEditorPlatform::OnPadPlugged>(*this);
    Rooms::JOINED.Add<&DevEditorPlatform::OnJoinedRoom>(*this);
}

void DevEditorPlatform::Started() {
    StopRumble();
    LoadSaveData(m_masterInput);
}

void DevEditorPlatform::Frame() {
    FindNewPads();
    for (const Pad& pad : pads_)
        if (pad) pad->UpdateKeyStates();
}

// Another window has the focus now, or this one has it back. An online game goes on meanwhile.
void DevEditorPlatform::AppPaused(bool paused) {
    IPlatform::AppPaused(paused);
    const bool isInOnlineRoom = Rooms::InRoom() && !Rooms::IsOffline();
    PlatformEnvironment::APP_CONSTRAINED(paused && !isInOnlineRoom);
}

// The focus may have gone just before.
void DevEditorPlatform::OnJoinedRoom() {
    if (!Rooms::IsOffline()) PlatformEnvironment::APP_CONSTRAINED(false);
}

void DevEditorPlatform::StopRumble() {
    for (const PlatformInput& device : m_controllerList) device->SetRumble(0, 0);
}

// ---- Devices

void DevEditorPlatform::FindNewPads() {
    const auto& names = Input::JoystickNames();
    for (size_t i = 0; i < names.size(); ++i) {
        if (pads_[i] || names[i].empty()) continue;
        pads_[i] = std::make_shared<GenericJoystickInput>(int(i));
        OnPadPlugged(*pads_[i], /*connected=*/true);
    }
}

void DevEditorPlatform::OnPadPlugged(GenericJoystickInput& pad, bool connected) {
    PlatformInput device = pads_[size_t(pad.ControllerID() - 1)];
    if (connected) {
        pad.AssociateWithPlayer(-1);  // whoever had it may have gone on without
        pad.BindStandardLayout();
        m_saveData.GetFromJoystickProfile(pad);
        m_controllerList.push_back(device);
        PlatformEnvironment::CONTROLLER_CONNECTED(device);
    } else {
        std::erase(m_controllerList, device);
        PlatformEnvironment::CONTROLLER_DISCONNECTED(device);
    }
}

PlatformInput DevEditorPlatform::GetPlayerInput(int aPlayerID) {
    auto found = std::find_if(m_controllerList.begin(), m_controllerList.end(),
                              [&](const PlatformInput& device) { return device->PlayerID() == aPlayerID; });
    return found == m_controllerList.end() ? nullptr : *found;
}

PlatformInput DevEditorPlatform::GetAppOwnerInput() {
    PlatformInput first = GetPlayerInput(0);
    return first ? first : m_masterInput;
}

// ---- Users

// Strangers see it in the lobby: it tells nothing of the machine or its user.
std::string DevEditorPlatform::GetOnlineNicknameForPlayerInput(const IPlatformInput& aPlayer) {
    return "Player " + std::to_string(std::max(aPlayer.PlayerID(), 0) + 1);
}

void DevEditorPlatform::CheckOnlineAuthorization(const std::vector<PlatformInput>& aPlayers,
                                                 OnOnlineAuthorization aCallback) {
    aCallback(aPlayers, std::vector(aPlayers.size(), OnlineMultiplayerResult::Authorized));
}

void DevEditorPlatform::CreateMultiplayerOnlineSession(const std::vector<PlatformInput>&) {
    Log::Info("Started Online Multiplayer Session");
}
void DevEditorPlatform::JoinMultiplayerOnlineSession(const PlatformInput&) {
    Log::Info("Joining Online Multiplayer Session");
}
void DevEditorPlatform::LeaveMultiplayerOnlineSession(const PlatformInput&) {
    Log::Info("Leaving Online Multiplayer Session");
}

// ---- Fame

void DevEditorPlatform::UnlockAchievement(GameAchievement aAchievement) {
    Log::Info("Unlocked Achievement: " + NameOf(aAchievement));
}
