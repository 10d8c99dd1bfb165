/*
 * Keeps one player's bars in step with his fighter. SetTarget binds the seat and its fighter and
 * shows or hides boxes for the mode; Frame then reads life, special, lives and score anew. Points
 * take another way: the fighter's POINTS event calls AddScore, which raises the seat's score, and
 * Frame picks up the new total.
 */
#include "gui/hud/PlayerHUD.h"

#include "core/Utils.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Read.h"
#include "gui/hud/HUDBar.h"
#include "stage/StageController.h"
#include "stage/session/PlayerSlot.h"

DESCRIBE(PlayerHUD, Component,
         FIELDS(characterName, playerScore, lifeCount, onlineName, hpBar, specialBar, fullMarks, minValue,
                maxValue, playerMarker, playerFace, playerMarkerSpriteID),
         METHODS())

void PlayerHUD::SetTarget(PlayerSlot& aPlayerSlot) {
    // Must come before playerController changes, or the former fighter would go on adding to this
    // seat's score, and the same one set twice would count double.
    if (playerController) playerController->POINTS.Remove<&PlayerHUD::AddScore>(*this);
    m_playerSlot = &aPlayerSlot;
    playerController = aPlayerSlot.m_playerController;
    if (playerController) playerController->POINTS.Add<&PlayerHUD::AddScore>(*this);

    if (const PlayableCharacter* character = aPlayerSlot.m_selectedCharacter.Get()) {
        characterName->text = character->characterName();
        face_.Choose(playerFace.Get(), HUDFace::SetOf(*character));
    }
    // A negative seat turns into a huge size_t and fails this test as well.
    if (size_t seat = size_t(aPlayerSlot.m_slotIdx); seat < playerMarkerSpriteID.size())
        playerMarker->SetFrame(playerMarkerSpriteID[seat]);
    FillBar(hpBar, 1);
    for (const Ref<Sprite>& stage : specialBar) FillBar(stage, 1);

    bool isVersus = GameState::currentPlayMode == Game_Mode::VERSUS;
    playerScore->Host().SetActive(!isVersus);
    lifeCount->Host().Parent()->SetActive(!isVersus);
    onlineName->Host().Parent()->SetActive(GameState::isOnline);
    if (GameState::isOnline)
        onlineName->text =
            Utils::LimitUserNameLength(aPlayerSlot.m_onlineNickName, Utils::OnlineUserNameCharLimit);
}

void PlayerHUD::AddScore(int aPoints) { m_playerSlot->IncreaseScore(aPoints); }

void PlayerHUD::OnPlayerHit(PlayerController&, PlayerController*) {
    if (!StageController::IsWorldStill() && Host().IsActive()) face_.ShowHit();
}

void PlayerHUD::Frame() {
    if (!playerController || !m_playerSlot) return;
    FillBar(hpBar, ShareOfLife(playerController->f_currentLife, playerController->f_maxLife));
    ShowSpecial(playerController->f_currentSpecial);
    if (GameState::currentPlayMode != Game_Mode::VERSUS) ShowLivesAndScore();
    face_.Follow(*playerController);
}

void PlayerHUD::ShowSpecial(float special) {
    constexpr float ALMOST = 0.1f;
    // With minValue {5, 55} and maxValue {50, 100}, a special of 0 still fills the first bar to
    // 0.1. At 30 the shares are 0.6 and 0; at 75 they are 1 and 25 / 50 = 0.5. From just above
    // 99.9 the second counts as full, so a rounding error cannot hold back its mark.
    const float shares[] = {ShareOf(std::max(special, minValue[0]), maxValue[0]),
                            special > maxValue[1] - ALMOST ? 1
                            : special <= minValue[1]
                                ? 0
                                : ShareOf(special - maxValue[0], maxValue[1] - maxValue[0])};
    for (size_t stage : {0, 1}) {
        FillBar(specialBar[stage], shares[stage]);
        if (fullMarks[stage]) fullMarks[stage]->SetActive(shares[stage] >= 1);
    }
}

void PlayerHUD::ShowLivesAndScore() {
    if (int lives = m_playerSlot->RemainingLives(); lives != m_lastLifeCount) {
        m_lastLifeCount = lives;
        lifeCount->text = std::to_string(lives);
    }
    if (int score = m_playerSlot->m_totalScore; score != m_lastPlayerScore) {
        constexpr size_t DIGITS = 9;
        m_lastPlayerScore = score;
        std::string digits = std::to_string(score);
        // 1250 becomes 000001250. The min keeps the unsigned subtraction from wrapping when a
        // score has ten digits.
        playerScore->text = std::string(DIGITS - std::min(DIGITS, digits.size()), '0') + digits;
    }
}
