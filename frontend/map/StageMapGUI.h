// The map of Port Lumen, as both screens that show it know it: its eight stages, and which of them are open.
#pragma once

#include "core/Utils.h"
#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"

// A stage on the map.
class LevelDetail : public Component, public LevelScenes {
public:
    bool isUnlocked = false;
    int idx = 0;                            // its Level
    std::vector<Ref<Sprite>> levelSprites;  // dim while it is locked
    Ref<TextMesh> unlockTxt;                // what is missing
    // Where each direction leads.
    Ref<LevelDetail> upRedirect, downRedirect, leftRedirect, rightRedirect;

    DESCRIBED
};

class StageMapGUI : public Component {
public:
    // Content, by stage.
    std::vector<Ref<LevelDetail>> availableStageList;
    std::vector<Ref<SceneObject>> selectedStageList, stageLabelList;
    std::vector<Ref<SceneObject>> lockedStage7Icons, lockedStage8Icons;
    Ref<SceneObject> loadingPanel;

    DESCRIBED

protected:
    void ShowUnlocks(bool bonusStagesOfRoom);
    bool IsStage(int index) const { return size_t(index) < availableStageList.size(); }
    LevelDetail& Current() const { return *availableStageList[size_t(m_curSelectedIdx)]; }
    std::string SceneOfCurrent() const;  // that every machine of the game can play

    void LightSelector();
    void BlinkSelector(float time);
    virtual void RefreshHUD() = 0;

    int m_curSelectedIdx = 0;
    bool m_selectorEnabled = true;

private:
    float m_remainingBlinkTime = 0;
};
