// The scene "Tutorial", which is only watched: a trainer explains each move, and a fighter shows it on a
// partner. Start, Escape or a tap leaves it.
#pragma once

#include "audio/AudioPlayer.h"
#include "events/tutorial/TutorialActions.h"
#include "stage/session/SceneNames.h"

class TutorialController : public Component {
public:
    using Lesson = std::vector<Ref<TutorialAction>>;

    static inline std::string NextScene = SceneName::TitleScreen;  // where it leads when it ends

    // Content.
    float f_timeToStart = 0;
    Ref<AudioPlayer> source_bgm;
    Ref<SoundSource> source_sfx;
    std::shared_ptr<SoundClip> bgm_tutorial;
    Ref<Sprite> spr_fadeObj;
    Ref<NormalPlayerController> controller_player, controller_enemy;
    Ref<SpriteAnimator> sprAnim_char;
    Ref<TextMesh> txt_text;
    float f_textTime = 0;  // for each letter

    Ref<SpriteAnimator> sprAnim_special;  // its clip says how long a super lasts
    std::string anim_specialAnimator;     // the template of its pictures
    std::shared_ptr<AttackInfo> attack_special1, attack_special2;
    std::string str_special1, str_special2;
    std::shared_ptr<SoundClip> sfx_special1, sfx_special2;

    bool b_showNormals = true, b_showCombos = true, b_showRun = true, b_showBlitz = true, b_showJump = true,
         b_showGrab = true, b_showSpecials = true;
    Lesson list_normals, list_combos, list_run, list_blitz, list_jump, list_grab, list_specials;

    void FinishTutorial();

    void Created() override;
    void Started() override;
    void Frame() override;
    void Destroyed() override;
    DESCRIBED

private:
    Routine Teach();
    Routine TutorialSubSteps(const Lesson& steps);
    Routine Leave();

    void MakeSpecial(NormalPlayerController& player, int level);
    Routine ShowSpecial(int level);
    void SpecialFinish();

    int i_specialLevel = 0;  // 0: none is on the screen
    Ref<SceneObject> pictures_;
    bool b_finish = false;
};

void RegisterTutorial();
