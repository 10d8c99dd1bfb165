// Shows a conversation line by line: the speaker's head talks while the text is typed, and a player's press
// goes on. Its first child is all that is seen; its own object stays on.
#pragma once

#include "audio/AudioSFX.h"
#include "core/object/DynamicLevelObject.h"
#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"
#include "events/dialog/DialogData.h"

class DialogBox : public DynamicLevelObject {
public:
    static constexpr float maxSize = 19.5f;  // half the height of a page, in the text's own units

    SimpleEvent OnEndText;  // never within GetText

    // Content.
    std::string DialogFile = "Dialogs/DialogsLevel01";
    Ref<TextMesh> Text;
    float WriteSpeed = 0.02f;  // seconds for a letter
    Ref<SceneObject> PlayerBox, EnemyBox;
    Ref<SpriteAnimator> PlayerHeadAnimation, EnemyHeadAnimation;
    Ref<TextMesh> playerName, enemyName;
    Ref<SceneObject> goOnMark;  // shows when a page is complete
    Ref<AudioSFX> letterSound, pageSound;

    // The whole conversation, to its end; nothing where dialogs are off or nobody here could go on with it.
    Routine Talk(int sceneIndex, float lowered = 0);
    static bool IsWanted();

    void GetText(int sceneIndex);  // after "Interact"
    void DoSpeedUpAction();        // as a press
    void FinishDialog();           // breaks it off, without OnEndText
    bool IsTalking() const { return Routines::IsRunning(dialog_); }

    void SetDialogFile(const std::string& path);
    const DialogData& Dialogs() const;

    std::string ClampTextByHeight(const std::string& text);  // as much as fits a page
    float GetHeightSize(const std::string& text);

    void OnTriggered() override;
    void MovimentationProcessor() override;
    void ChangeVisibility(bool isVisible) override;
    void Created() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    Routine RunDialog(int sceneIndex);
    void Lower(float units);
    void ShowSpeaker(int charId);
    bool StartTalkTryPlayAnimation(bool isTalking);
    bool IsPressed() const;

    void Write(const std::string& page);
    Routine Reveal();
    void SpeedupText();
    void WriteFulltext();
    void WriteEnded();

    mutable std::optional<DialogData> _dialogsInfo;  // read when first asked for
    mutable std::vector<std::string> mistakes_;
    std::vector<int> _characterInPlayers;
    int _lastId = 0;  // who speaks
    float _writeSpeed = 0;
    bool _isWorking = false;                      // a page waits to be dismissed
    void (DialogBox::*DoTextAction)() = nullptr;  // what the next press does
    float lowered_ = 0;
    long dialog_ = 0, reveal_ = 0;
};
