// A banner that slides in with the icon of each new achievement and what it was given for, one after the
// other. It goes along from scene to scene, and waits for one that has room.
#pragma once

#include <deque>

#include "engine/object/Holds.h"
#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "engine/widget/CameraAnchor.h"
#include "platform/GameAchievement.h"

class AchievementPopup : public Component {
public:
    static constexpr int ORDER = CameraAnchor::ORDER + 1;
    static constexpr float TIME_TO_READ = 3, ENOUGH = 2;  // seconds

    static AchievementPopup& Instance();                     // made at its first use
    static int IconOf(GameAchievement achievement);          // its frame in the sheet of icons
    static std::string DeedOf(GameAchievement achievement);  // in the language of the moment
    static void ShowUntold();                                // those from before the game was closed

    // Content.
    float onScreenPosY = 0, offScreenPosY = 0;
    float onScreenPosYBelow = 0, offScreenPosYBelow = 0;
    float onHeadingPosY = 0;
    Ref<SceneObject> popupObj;  // what moves
    Ref<TextMesh> title, deed;
    Ref<Sprite> icon;
    Ref<CameraAnchor> anchor;  // tells the camera

    void ShowUnlockAchievement(GameAchievement aAchievement);
    static inline Holds HasRoom;      // on this screen; a stage has it while it is calm
    static inline Holds IsTopTaken;   // by a talk or a large sign: they come from below
    static inline Holds IsOnHeading;  // below that one chooses something
    static inline Holds IsOut;        // so that GO! waits

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    Routine ShowAll();
    Routine ShowUntilRead();
    void Sort();
    Routine Slide(float target);

    static Ref<AchievementPopup> s_instance;
    std::deque<GameAchievement> m_listToShow;  // the first one is on show
    bool m_isProcessing = false;
    float m_curYPos = 0;
};

// On what lies where the banner would: a sign, a title.
class TakesTop : public Component {
public:
    void Enabled() override { AchievementPopup::IsTopTaken.Set(true, *this); }
    void Disabled() override { AchievementPopup::IsTopTaken.Set(false, *this); }
    DESCRIBED
};
