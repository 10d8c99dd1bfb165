// The scene "Ending": seven acts in pictures, chosen by who made it; then what they have unlocked, and on to
// the credits.
#pragma once

#include "engine/sound/SoundSource.h"
#include "engine/sprite/TextMesh.h"
#include "events/scripts/Winners.h"
#include "frontend/ending/FinalAction.h"

// Plays the ending from Started on by itself, without input. The steps below are filled in by
// content; Acts picks from them by winners_, and PlayAct shows them.
class FinalSceneController : public Component {
public:
    using Act = std::vector<FinalAction>;

    // Content.
    std::shared_ptr<SoundClip> bgm_ending;
    // Covers the screen between acts.
    Ref<Sprite> spr_fadeObj;
    Ref<TextMesh> txt_text;
    // A line of 50 letters takes 50 * 0.04 = 2 seconds to type, and f_showTime of its step comes
    // on top.
    float f_textTime = 0.04f;  // for each letter
    Ref<SceneObject> unlockPanel;
    Ref<TextMesh> unlockTxt;

    FinalAction fa_orbes, fa_orbes2;
    FinalAction fa_iniMasc, fa_iniFem, fa_iniBackers, fa_iniLorvat66;
    // Only their objects and animators are used, which Talk copies into the lines; their texts and
    // times are not.
    FinalAction fa_leftRef, fa_rightRef;  // where the speakers stand
    FinalAction fa_dialog1, fa_dialog2, fa_dialog3, fa_dialog4;
    FinalAction fa_intTalmiroTalmira, fa_intOkkoTulka, fa_intGasporGaspora, fa_intVelmoVelmi, fa_intBackers,
        fa_intLorvat66;
    // Those ending in Casal are taken when the second partner of the pair has won.
    FinalAction fa_epiTalmiro, fa_epiOkko, fa_epiVelmo, fa_epiGaspor, fa_epiTalmiroCasal, fa_epiOkkoCasal,
        fa_epiVelmoCasal, fa_epiGasporCasal, fa_epiBackers, fa_epiLorvat66;
    FinalAction fa_finalStreet, fa_finalAll;

    // Needs winners_ to be filled and not empty, as Talk shares out its lines among them.
    std::vector<Act> Acts() const;

    void Started() override;
    DESCRIBED

private:
    Act Introductions() const;
    Act Talk() const;
    std::string ClipOfSpeaker(size_t speaker) const;
    Act Reunions() const;
    Act Epilogues() const;
    Act Closing() const;
    // Gives a copy of each step whose group has a winner in it, in the order given.
    Act StepsAboutWinners(const std::vector<std::pair<Winners::Group, const FinalAction*>>& steps) const;

    Routine FinalEvent();
    // Takes the act by value, since a routine outlives the call that starts it.
    Routine PlayAct(Act act, bool isFirst, bool isLast);
    Routine FadeInAudioRoutine(float seconds);
    Routine Announce(LocalizedTextID unlock);
    void LeaveTheRoom();
    void LetTheSecondListen();
    void LeaveEnding();

    // Set once in Started; its order decides who speaks first.
    Winners winners_;
};
