/*
 * Shows the enemy of the latest blow on a plate with name, face and stacked life bars. Both hit
 * handlers lead to Meet, which drops null and characters below FIRST_ENEMY and either shows the
 * enemy at once or parks him in next_. Frame counts down the blow and the display time, brings in
 * the parked one and switches the plate off. Show switches it on, so the active state tells
 * whether somebody is on display.
 */
#include "gui/hud/EnemyHUD.h"

#include "core/animation/PlayerAnimation.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/InGameGUI.h"
#include "gui/hud/HUDBar.h"

DESCRIBE(EnemyHUD, Component,
         FIELDS(characterName, faceSprite, hpBar, hpBarBelow, baseHPBarFullValue, hpBarColors), METHODS())

void EnemyHUD::CheckContent(Reading& reading) const {
    if (hpBarColors.size() < 2) reading.Mistake("hpBarColors needs two colours");
}

void EnemyHUD::OnEnemyHit(PlayerController&, PlayerController* aEnemyController) {
    Meet(aEnemyController, /*isHurt=*/true);
}
void EnemyHUD::OnPlayerHit(PlayerController&, PlayerController* aEnemyController) {
    Meet(aEnemyController, /*isHurt=*/false);
}

// One blow may strike several enemies, a few frames apart. If the one on the plate is among them, he stays;
// otherwise the first of them follows once the blow is over. Whoever it beats comes before both.
void EnemyHUD::Meet(PlayerController* enemy, bool isHurt) {
    constexpr float ONE_BLOW = 0.2f;
    const auto isBeaten = [](const NormalPlayerController& each) { return each.f_currentLife <= 0; };
    auto* fighter = dynamic_cast<NormalPlayerController*>(enemy);
    if (!fighter || fighter->i_characterID < PlayableCharacter::FIRST_ENEMY) return;
    if (InGameGUI::Instance && InGameGUI::Instance->IsBossShown()) return;
    const bool isAnother = Host().IsActiveSelf() && playerController != fighter;
    // With A on the plate, a blow on B parks B. A living C within the next 0.2 seconds is dropped,
    // but a beaten C takes B's place.
    if (isAnother && blowLasts_ > 0 && !isBeaten(*fighter)) return;
    blowLasts_ = ONE_BLOW;
    if (isAnother) {
        next_ = fighter;
        isNextHurt_ = isHurt;
    } else {
        // A living one who waits is dropped, for the plate's own enemy was struck too; a beaten
        // one still follows.
        if (next_ && !isBeaten(*next_)) next_ = nullptr;
        Show(*fighter, isHurt);
    }
}

void EnemyHUD::Show(NormalPlayerController& enemy, bool isHurt) {
    constexpr float kTimeVisible = 3;
    // A further hit on the same enemy only renews the time. DisplayWith would set his face back to
    // healthy and cut a hit look short.
    if (playerController != &enemy && !DisplayWith(enemy)) return;
    Host().SetActive(true);
    m_remainingDisplayTime = kTimeVisible;
    if (isHurt) face_.ShowHit();
}

// In the colours that it wears.
static std::string FaceSetOf(const PlayerController& enemy, const PlayableCharacter& character,
                             const Sprite& face) {
    const std::string plain = HUDFace::SetOf(character);
    const Sprite* body =
        enemy.animation_playerAnimation ? enemy.animation_playerAnimation->spr_base.Get() : nullptr;
    const SheetFrame* shown = body ? body->CurrentFrame() : nullptr;
    if (!shown || !face.collection) return plain;
    if (!body->collection->MaterialOf(*shown).palette.empty()) return plain;  // all wear the stage's colours
    const std::string recolored = plain + "_" + body->palette;
    return face.collection->FrameIndex(recolored + "/0") >= 0 ? recolored : plain;
}

bool EnemyHUD::DisplayWith(NormalPlayerController& aEnemyController) {
    const PlayableCharacter* character = PlayableCharacterList::GetCharacter(aEnemyController.i_characterID);
    if (!character) return false;
    playerController = &aEnemyController;
    characterName->text = character->characterName();
    // Taken before the first swap below: later this may be one enemy's own sheet, without a face
    // for the next.
    if (!commonFaces_) commonFaces_ = faceSprite->collection;
    const auto own = aEnemyController.collectionData_playerSprites;
    faceSprite->collection = own && own->FindFrame(HUDFace::SetOf(*character)) ? own : commonFaces_;
    // FaceSetOf searches the sheet that was just set, so the collection must come first.
    face_.Choose(faceSprite.Get(), FaceSetOf(aEnemyController, *character, *faceSprite));
    numOfBars = int(std::ceil(aEnemyController.f_maxLife / baseHPBarFullValue));
    return true;
}

void EnemyHUD::Frame() {
    const auto isGone = [this] { return !playerController || !playerController->Host().IsActive(); };
    blowLasts_ -= Clock::Delta();
    if (next_ && (blowLasts_ <= 0 || isGone())) Show(*std::exchange(next_, nullptr), isNextHurt_);
    if (isGone()) return Host().SetActive(false);
    if (!ShowLife() || !face_.Follow(*playerController)) return;
    m_remainingDisplayTime -= Clock::Delta();
    if (m_remainingDisplayTime < 0 && !next_) Host().SetActive(false);
}

// False while it has more bars than there are colours: nothing else goes on until then.
bool EnemyHUD::ShowLife() {
    const int colors = int(hpBarColors.size());
    const float bars = std::max(playerController->f_currentLife, 0.f) / baseHPBarFullValue;
    int bar = int(bars);
    float share = bars - float(bar);
    // At 200 of 200 life and 100 a bar, bars is 2.0; without this step a third, empty bar would
    // show.
    if (bar > 0 && bar == numOfBars) {  // unhurt, and just so many bars
        --bar;
        share = 1;
    }
    const bool isBeyond = bar >= colors;
    // With 4 colours and 100 a bar, 650 life shows the fourth colour full until less than 400 is
    // left.
    if (isBeyond) {
        bar = colors - 1;
        share = 1;
    }
    hpBar->color = hpBarColors[size_t(bar)];
    // Only the last bar keeps a sliver for the living. An upper one may run empty, as a full one
    // lies behind it.
    FillBar(hpBar, bar > 0 ? share : ShareOfLife(playerController->f_currentLife, baseHPBarFullValue));
    hpBarBelow->visible = bar > 0;
    if (bar > 0) hpBarBelow->color = hpBarColors[size_t(bar - 1)];
    return !isBeyond;
}
