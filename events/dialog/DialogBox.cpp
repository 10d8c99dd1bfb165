/*
 * Plays a scene's lines as typed pages that a press moves on. Talk waits until the box is free,
 * shows it and starts RunDialog, which gets its lines from ChooseLines, cuts each into pages and
 * waits on _isWorking until a page is dismissed. Write starts Reveal for a page, and DoTextAction
 * holds the next step of a press: hurry, then show all, then dismiss. OnTriggered has to collect
 * the characters before GetText, or there is nothing to say.
 */
#include "events/dialog/DialogBox.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/animation/StateAnimator.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "events/dialog/Conversation.h"
#include "events/staging/Motion.h"
#include "events/staging/Walk.h"
#include "gui/StageGUI.h"
#include "gui/hud/AchievementPopup.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/ButtonHints.h"
#include "localization/LocalizationTool.h"
#include "stage/scenery/AuthorizeAnimation.h"
#include "stage/session/GameSession.h"

DESCRIBE(DialogBox, DynamicLevelObject,
         FIELDS(DialogFile, Text, WriteSpeed, PlayerBox, EnemyBox, PlayerHeadAnimation, EnemyHeadAnimation,
                playerName, enemyName, goOnMark, letterSound, pageSound),
         METHODS(GetText, DoSpeedUpAction, FinishDialog, SetDialogFile))

// ---- Its file

const DialogData& DialogBox::Dialogs() const {
    // Read once and kept; the returned reference holds until SetDialogFile drops the data.
    if (!_dialogsInfo) _dialogsInfo = DialogData::Load(DialogFile, mistakes_);
    return *_dialogsInfo;
}

void DialogBox::SetDialogFile(const std::string& path) {
    if (path == DialogFile) return;
    DialogFile = path;
    // Both have to go before Dialogs() is asked again: old data would be kept, and Load only adds
    // to the mistakes.
    _dialogsInfo.reset();
    mistakes_.clear();
    Dialogs();
    for (const std::string& mistake : mistakes_) Log::Error(mistake);
}

void DialogBox::CheckContent(Reading& reading) const {
    Dialogs();
    for (const std::string& mistake : mistakes_) reading.Mistake(mistake);
}

// ---- A conversation

void DialogBox::Created() {
    Text->text.clear();
    ChangeVisibility(false);
}

void DialogBox::ChangeVisibility(bool isVisible) {
    if (!Host().Children().empty()) Host().Children().front()->SetActive(isVisible);
    if (auto* opening = Host().GetBelow<StateAnimator>(); opening && isVisible) opening->Play("Open");
    if (!isVisible) Lower(0);
    // Comes after Lower, which marks the top as taken on its way back to 0; a hidden box must not
    // keep it.
    AchievementPopup::IsTopTaken.Set(isVisible, *this);
    DynamicLevelObject::ChangeVisibility(isVisible);
}

// Moves by the difference, so the object's own place is kept: from 0 to 30 it goes down 30, and
// back to 0 up 30. A lowered box leaves the top free.
void DialogBox::Lower(float units) {
    if (units == lowered_) return;
    Host().SetLocalPosition(Host().LocalPosition() + Vector3{0, lowered_ - units, 0});
    lowered_ = units;
    AchievementPopup::IsTopTaken.Set(units == 0, *this);
}

static bool CanAnybodyGoOn() {
    return GameSession::Instance && GameSession::Instance->HasLocalPlayersAlive();
}

bool DialogBox::IsWanted() { return GameState::currentCutsceneDialogsEnabled && CanAnybodyGoOn(); }

Routine DialogBox::Talk(int sceneIndex, float lowered) {
    constexpr float FEET_ABOVE_BOX = 62;
    if (!GameState::currentCutsceneDialogsEnabled) co_return;
    // The box may be gone after a wait, so this reference is asked before members are used again.
    const Ref<DialogBox> box = this;
    co_await SpreadPlayers(lowered > 0 ? FEET_ABOVE_BOX : 0);  // also where only a friend elsewhere reads
    while (box && box->IsTalking()) co_await NextFrame{};
    if (!box || !CanAnybodyGoOn()) co_return;
    Interact();
    Lower(lowered);
    GetText(sceneIndex);
    co_await Routines::WaitFor(dialog_);
}

void DialogBox::OnTriggered() {
    _characterInPlayers.clear();
    for (const PlayerSlot* seat : SeatsInGame())  // between two lives a seat has no fighter
        if (seat->m_selectedCharacter) _characterInPlayers.push_back(seat->m_selectedCharacter->characterID);
    ChangeVisibility(true);
}

void DialogBox::GetText(int sceneIndex) {
    // Breaks off a conversation that still runs, so that two never type into the same text.
    StopRoutines();
    dialog_ = StartRoutine(RunDialog(sceneIndex));
}

Routine DialogBox::RunDialog(int sceneIndex) {
    // Stays empty for a missing scene or without characters; the routine still runs to its end, so
    // that OnEndText comes.
    std::vector<SpokenLine> lines;
    if (sceneIndex < 0 || sceneIndex >= int(Dialogs().Scenes.size()) || _characterInPlayers.empty())
        Log::Error("Scene " + std::to_string(sceneIndex) + " of " + DialogFile +
                   " is missing, or its players.");
    else
        lines = ChooseLines(Dialogs().Scenes[size_t(sceneIndex)], _characterInPlayers);

    for (const SpokenLine& line : lines) {
        std::string left = LocalizationTool::GetText(uint32_t(line.textID));
        // A hurried speed lasts for the remaining pages of one line; the next line is typed at the
        // normal pace again.
        _writeSpeed = WriteSpeed;
        if (!left.empty()) ShowSpeaker(line.speaker);
        while (!left.empty() && CanAnybodyGoOn()) {
            const std::string page = ClampTextByHeight(left);
            left.erase(0, page.size());
            if (pageSound) pageSound->PlaySFX();
            Write(page);
            while (_isWorking && CanAnybodyGoOn()) co_await NextFrame{};
        }
    }
    // When nobody can go on, the loops are left in mid-page, and Reveal would type on in a hidden
    // box.
    StopRoutine(reveal_);
    _isWorking = false;
    ChangeVisibility(false);
    // Keeps OnEndText out of GetText even where there are no lines.
    co_await NextFrame{};
    OnEndText();
}

// Stopping RunDialog before its last step is what keeps OnEndText from firing.
void DialogBox::FinishDialog() {
    StopRoutines();
    _isWorking = false;
    DoTextAction = nullptr;
    ChangeVisibility(false);
}

// ---- The speaker

void DialogBox::ShowSpeaker(int charId) {
    const bool isPlayer = charId < Speaker::FIRST_ENEMY;
    _lastId = charId;
    PlayerBox->SetActive(isPlayer);
    EnemyBox->SetActive(!isPlayer);
    StartTalkTryPlayAnimation(/*isTalking=*/true);

    const Speaker* speaker = Speaker::Find(charId);
    if (TextMesh* name = (isPlayer ? playerName : enemyName).Get())
        name->text = speaker ? LocalizationTool::GetName(speaker->name, speaker->namePortuguese) : "";
    if (letterSound) letterSound->sfx->pitch = speaker ? speaker->pitch : 1;
}

bool DialogBox::StartTalkTryPlayAnimation(bool isTalking) {
    SpriteAnimator* head = (_lastId < Speaker::FIRST_ENEMY ? PlayerHeadAnimation : EnemyHeadAnimation).Get();
    const std::string clip = std::to_string(_lastId) + (isTalking ? "_Talk" : "_Still");
    return AuthorizeAnimation::TryPlay(head, clip, /*lockedAnimation=*/false);
}

// ---- Pages

float DialogBox::GetHeightSize(const std::string& text) {
    // Only the text that is set can be measured, so the shown one is put back afterwards.
    const std::string shown = Text->text;
    Text->text = text;
    const float height = Text->Size().y;
    Text->text = shown;
    // Half, to match maxSize: a page may be 39 units high.
    return height / 2;
}

// After the last whole word; where there is none, after the last letter that fits.
std::string DialogBox::ClampTextByHeight(const std::string& text) {
    if (GetHeightSize(text) <= maxSize) return text;
    size_t afterLetter = 0, afterBlank = 0;
    // The first letter goes in unmeasured, so a page is never empty and RunDialog's loop gets on.
    NextLetter(text, afterLetter);
    for (size_t at = afterLetter; at < text.size();) {
        const size_t before = at;
        NextLetter(text, at);
        if (GetHeightSize(text.substr(0, at)) > maxSize) break;
        // The letter at "before" starts a word here. If the d of "ab cd" no longer fits,
        // afterBlank is 3 and the page is "ab ", which leaves "cd" for the next.
        if (text[before - 1] == ' ') afterBlank = before;
        afterLetter = at;
    }
    return text.substr(0, afterBlank > 0 ? afterBlank : afterLetter);
}

void DialogBox::Write(const std::string& page) {
    _isWorking = true;
    DoTextAction = &DialogBox::SpeedupText;
    Text->text = page;
    Text->shownLetters = 0;
    if (goOnMark) goOnMark->SetActive(false);
    reveal_ = StartRoutine(Reveal());
}

Routine DialogBox::Reveal() {
    constexpr size_t LETTERS_TO_A_SOUND = 4;
    const float interval = _writeSpeed;  // a press only hurries the next page
    const size_t letters = CountLetters(Text->text);
    size_t sounded = 0;
    // One interval more than there are letters, so that the last is reached: 10 letters at 0.02
    // seconds take about 0.22. An interval of 0 shows the page at once.
    for (float time = 0; time < interval * float(letters + 1); time += Clock::Delta()) {
        Text->shownLetters = size_t(time / interval);
        if (letterSound && Text->shownLetters >= sounded + LETTERS_TO_A_SOUND) {
            sounded = Text->shownLetters;
            letterSound->PlaySFX();
        }
        co_await NextFrameInPlay();
    }
    WriteFulltext();
}

// ---- Presses

// The key is that of the first who plays on this machine, whatever device that may take meanwhile.
static void ShowWithKey(SceneObject& mark) {
    mark.SetActive(true);
    ButtonHints* key = mark.GetBelow<ButtonHints>();
    for (const PlayerSlot* seat : SeatsInGame())
        if (key && !seat->IsRemote()) return void(key->seat = seat->m_slotIdx);
}

// Start as well, where it opens no menu: that is what one tries first on a keyboard.
static bool TurnsPage(const IPlatformInput& device) {
    const bool isStartFree = !GameState::isOnline && GUIState::IsAllInputBlocked();
    return device.GUIActionPress() || (isStartFree && device.StartPress());
}

// Needs a GameSession, which the caller tests first. A press from one seat in game is enough.
bool DialogBox::IsPressed() const {
    for (const auto& seat : GameSession::Instance->m_players)
        if (seat->IsInGame() &&
            (Input::IsTapped() || (seat->m_playerInput && TurnsPage(*seat->m_playerInput))))
            return true;
    return false;
}

void DialogBox::MovimentationProcessor() {
    // Online the world runs on under a menu, whose presses aren't meant for this.
    const bool isUnderMenu =
        StageGUI::Current && StageGUI::Current->m_curViewState > StageGUI::ViewState::Main;
    if (_isWorking && !isUnderMenu && !GUIState::IsAppConstrained() && GameSession::Instance && IsPressed())
        DoSpeedUpAction();
}

void DialogBox::DoSpeedUpAction() {
    if (DoTextAction) (this->*DoTextAction)();
}

// Reveal has already taken its own speed, so with a WriteSpeed of 0.02 the line's later pages get
// 0.001 seconds a letter.
void DialogBox::SpeedupText() {
    constexpr float HURRY = 20;
    _writeSpeed = WriteSpeed / HURRY;
    DoTextAction = &DialogBox::WriteFulltext;
}

// Reached by a press or at the end of Reveal; either way the next press dismisses the page.
void DialogBox::WriteFulltext() {
    StopRoutine(reveal_);
    Text->shownLetters = TextMesh::ALL_LETTERS;
    StartTalkTryPlayAnimation(/*isTalking=*/false);
    if (goOnMark) ShowWithKey(*goOnMark);
    DoTextAction = &DialogBox::WriteEnded;
}

// Clearing _isWorking is what lets RunDialog go on to the next page.
void DialogBox::WriteEnded() {
    _isWorking = false;
    DoTextAction = nullptr;
}
