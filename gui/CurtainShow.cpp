/*
 * Plays the show as one routine: Play puts everything in its starting state with Prepare, then
 * awaits each step in turn, so none begins before the last has ended. The struct holds only
 * references, and both it and what they name must outlive the routine.
 */
#include "gui/CurtainShow.h"

#include "engine/loop/Clock.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"

static void Illuminate(bool lit, SpriteAnimator& light, TextMesh& word) {
    light.Host().SetActive(lit);
    word.Host().SetActive(lit);
}

static Routine FlickerOn(SpriteAnimator& light, TextMesh& word) {
    for (bool lit : {true, false}) {
        Illuminate(lit, light, word);
        co_await WaitSeconds{0.1f};
    }
    Illuminate(true, light, word);
}

Routine CurtainShow::Play() const {
    Prepare();
    co_await Fall();
    co_await WaitSeconds{0.2f};
    co_await FlickerOn(leftLight, firstWord);
    co_await WaitSeconds{0.2f};
    co_await FlickerOn(rightLight, lastWord);
    leftLight.Play("spotlight");
    rightLight.Play("spotlight");
    co_await FadeWords();
    gloves.Host().SetActive(true);
    co_await WaitSeconds{0.1f};
    gloves.Play("AnimTxt");
    co_await WaitUntil{[this] { return !gloves.IsPlaying("AnimTxt"); }};
}

void CurtainShow::Prepare() const {
    // "GAME" and "OVER", "FIM" and "DE JOGO".
    const std::string text = LocalizationTool::GetText(IDS_HUD_GAME_OVER);
    // "FIM DE JOGO" has its gap at 3 and gives "FIM" and "DE JOGO". Without a space the gap is the
    // length of the text, so the first word gets everything and the last stays empty.
    const size_t gap = std::min(text.find(' '), text.size());
    firstWord.text = text.substr(0, gap);
    lastWord.text = text.substr(std::min(gap + 1, text.size()));
    Illuminate(false, leftLight, firstWord);
    Illuminate(false, rightLight, lastWord);
    gloves.Host().SetActive(false);
}

Routine CurtainShow::Fall() const {
    // From a height of 0 the fall takes 550 / 800, about 0.7 seconds, whatever the frame rate.
    constexpr float LOWERED = -550, SPEED = 800;
    while (curtain.LocalPosition().y > LOWERED) {
        Vector3 place = curtain.LocalPosition();
        place.y = MoveTowards(place.y, LOWERED, SPEED * Clock::Delta());
        curtain.SetLocalPosition(place);
        co_await NextFrame{};
    }
}

Routine CurtainShow::FadeWords() const {
    constexpr float SECONDS = 0.5f;
    for (float share = 0; share < 1;) {
        co_await NextFrame{};
        share = MoveTowards(share, 1, Clock::Delta() / SECONDS);
        firstWord.color.a = lastWord.color.a = 1 - share;
        dark.color.a = share;
    }
}
