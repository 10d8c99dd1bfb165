// The screen of a campaign's stage. A second player may drop in; who has no life left sees the countdown;
// when nobody plays any more, the game is over.
#pragma once

#include "gui/StageGUI.h"
#include "gui/hud/EnemyHUD.h"
#include "gui/hud/InGameCharSelectSlot.h"

enum class GameAchievement;

class GameOverScreen;

class InGameGUI : public StageGUI {
public:
    static Ref<InGameGUI> Instance;  // none in versus

    // Content. The lists have an entry for each seat.
    std::string enemyHUDTemplate;
    std::vector<Ref<SceneObject>> playerEnemyHUDReferencePointArr;
    std::vector<Ref<TextMesh>> playerHUDStateTxtArr;  // in place of the bars: "game over" and so on
    std::vector<Ref<InGameCharSelectSlot>> playerSelectArr;
    Ref<SceneObject> goSign_br, goSign_en, goSignLeft_br, goSignLeft_en;
    Ref<SceneObject> timeUpSign;  // where a clock runs
    Ref<SceneObject> bossHUDReference;
    Ref<SoundSource> joinSfx, backSfx;

    std::vector<Ref<EnemyHUD>> m_enemyHUDArr;

    void AddNewPlayerInGame(int slotIdx);  // as whom the seat has chosen
    void Remove(PlayerSlot& seat) override;
    void PrepareToLeave() override;
    void Leave() override;
    bool IsFoughtOut() const override;
    bool IsCalm() const override { return StageGUI::IsCalm() && !IsBossShown(); }
    bool IsBossShown() const { return bossHUDReference && bossHUDReference->IsActiveSelf(); }
    bool HasBossFallen() const;  // he whose bar is shown
    void OnBossHUDEnable();
    void OnBossHUDDisable();
    // A device whose start lets somebody join at this seat now; null for none.
    PlatformInput WhoCanJoin(const PlayerSlot& seat) const;
    bool IsBlinkOn() const { return blinkVisible; }

    void Created() override;
    void Frame() override;
    DESCRIBED

protected:
    void Init() override;
    void ShowSeatInGame(PlayerSlot& seat) override;
    void ShowSeatOutOfGame(PlayerSlot& seat) override;
    void StartGame() override;
    void WelcomeFighter(PlayerSlot& seat, NormalPlayerController& fighter) override;
    void PlayFrame() override;
    void OverFrame() override;
    void OnTimeOver() override;
    void OnSeatLeft(int seat) override;

    virtual void ReadStart();
    bool IsAnybodyChoosingHere() const;
    void BlinkSeatTexts();
    void ChooseFighters();
    virtual void EndGame();
    virtual std::string WhereItEnded() const;  // for the statistics

private:
    bool CanJoin(const PlayerSlot& seat, const IPlatformInput& device) const;
    void LetJoin(PlayerSlot& seat, const PlatformInput& device);
    void LeaveSeatOpen(PlayerSlot& seat);
    Routine DropIn(PlayerSlot& seat);
    Routine ShowTimeUp();
    void ShowSeatText(size_t seat);
    Routine RewardBonusStage(GameAchievement achievement);
    void ChooseGoSigns();
    void OnBoraEnable(bool useLeftBora);
    void OnBoraDisable();
    void ShowBoss(bool on);
    void GetItem(NormalPlayerController& fighter, ITEM_TYPE itemType);

    Ref<GameOverScreen> gameOver_;
    Ref<SceneObject> boraSign, boraSignLeft;
    float m_playerStateTxtBlinkTime = 0;
    bool blinkVisible = true;
};
