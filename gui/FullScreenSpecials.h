// What fills the screen while the street stands still: a fighter's super, or the flash of a stage event. Also
// the blows that strike everybody at once.
//
// It stands beside the screen of the stage. A super's clip says how long it runs and what it does to the
// street; its pictures are a template of their own, whose animator knows "Level" and "Start".
#pragma once

#include "core/attack/AttackInfo.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/sprite/SpriteAnimator.h"

class NormalPlayerController;
class PlayerController;
class StageGUI;

class FullScreenSpecials : public Component {
public:
    using Attack = std::shared_ptr<AttackInfo>;

    Ref<SpriteAnimator> fullScreenSpecialsAnimator;  // content; hidden while nothing runs

    void RegisterSpecial(PlayerController* fighter);
    void MakeFlash(bool full);

    // On the screen of a phone.
    void OnSpecialSuperBtn(int seat);
    void OnSpecialSuperBtnRelease(int seat);
    void OnP1SpecialSuperBtn() { OnSpecialSuperBtn(0); }
    void OnP2SpecialSuperBtn() { OnSpecialSuperBtn(1); }
    void OnP3SpecialSuperBtn() { OnSpecialSuperBtn(2); }
    void OnP4SpecialSuperBtn() { OnSpecialSuperBtn(3); }
    void OnP1SpecialSuperBtnRelease() { OnSpecialSuperBtnRelease(0); }
    void OnP2SpecialSuperBtnRelease() { OnSpecialSuperBtnRelease(1); }
    void OnP3SpecialSuperBtnRelease() { OnSpecialSuperBtnRelease(2); }
    void OnP4SpecialSuperBtnRelease() { OnSpecialSuperBtnRelease(3); }

    void Created() override;
    void Started() override;
    void Frame() override;
    void Destroyed() override;
    DESCRIBED

private:
    // A super.
    void OnPlayerFullScreenSpecialStart(PlayerController& fighter, const std::string& clip,
                                        const Attack& attack);
    void OnPlayerFullScreenSpecialEnd(PlayerController& fighter);
    void EndSpecial();
    Routine RunSpecial();
    void ShowPictures();
    void OnFullScreenSpriteAnimationTriggered(SpriteAnimator& animator, const SheetClip& clip, int step);
    void OnFullScreenSpriteAnimationCompleted();
    void PlayOnEnemies(const std::string& effect);
    void PlayBlowsOutOfTheDark();
    void CreateEnergyBalls();

    void OnFlashFinish();
    void FreezeEverybody(bool freeze);

    // What both do to the stage.
    bool Play(const std::string& clip);
    void HoldStage(bool hold);
    void ReleaseStage();
    void ShowHandheldScreen(bool show);
    void ShowForeground(bool show);

    // Blows.
    void WelcomeFighter(PlayerController& fighter);
    void HitAllEnemies(PlayerController& attacker, const Attack& attack, bool special);
    void HitAllPlayers(PlayerController& attacker, const Attack& attack, bool special);
    void HitAllBosses(PlayerController& attacker, const Attack& attack, bool special);

    Ref<StageGUI> gui;
    Ref<SceneObject> pictures_;
    bool b_flash = false;
    bool isPlayingFullScreenSpecialAnimation = false;
    bool isSpecialStarted = false;  // until its end has released the stage
    Attack m_currentSpecial;        // a copy, kept after the super
    Ref<PlayerController> controllerMakeSpecial;
};
