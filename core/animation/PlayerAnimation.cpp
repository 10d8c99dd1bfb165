#include "core/animation/PlayerAnimation.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"
#include "stage/scenery/LayerSorting.h"

DESCRIBE(PlayerAnimation, Component,
         FIELDS(animator_sprAnimatorBase, animator_sprAnimatorFront, animator_sprAnimatorElement,
                shadow_Shadow, b_startLookingRight, f_sortingLayerStartPositionBase, f_sortingLayerSteps),
         METHODS())

using AuthorizeAnimation::AuthorizePlayAnimation;

static const std::string FIGHTERS = "Personagens", OVER_FIGHTERS = "Especiais_Players";

static void Show(SpriteAnimator& layer, const std::string& clip, int step = 0) {
    layer.Host().SetActive(true);
    layer.Play(clip, step);
}

// Stopped, so that the same clip can begin anew the next time.
static void Hide(const Ref<SpriteAnimator>& layer) {
    if (!layer) return;
    layer->Host().SetActive(false);
    layer->Stop();
    layer->ForgetCompletion();
}

void PlayerAnimation::Created() {
    auto take = [](const Ref<SpriteAnimator>& layer, Ref<Sprite>& sprite, Color& color) {
        if (layer) sprite = layer->Get<Sprite>();
        if (sprite) color = sprite->color;
    };
    take(animator_sprAnimatorBase, spr_base, color_sprBase);
    take(animator_sprAnimatorFront, spr_front, color_sprFront);
    take(animator_sprAnimatorElement, spr_element, color_sprElement);
    if (shadow_Shadow && shadow_Shadow->spr_shadow) color_shadow = shadow_Shadow->spr_shadow->color;
}

void PlayerAnimation::Enabled() {
    for (auto& layer : {animator_sprAnimatorBase, animator_sprAnimatorElement})
        if (layer) layer->FRAME_EVENT.Add<&PlayerAnimation::AnimationEventTriggered>(*this);
    Hide(animator_sprAnimatorElement);
}

void PlayerAnimation::Disabled() {
    for (auto& layer : {animator_sprAnimatorBase, animator_sprAnimatorElement})
        if (layer) layer->FRAME_EVENT.Remove<&PlayerAnimation::AnimationEventTriggered>(*this);
    Hide(animator_sprAnimatorElement);
}

void PlayerAnimation::AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) {
    ActionAnimationEventTriggered(animator, clip, step);
}

void PlayerAnimation::PlayAnimation(const std::string& animationName, bool lockedAnimation,
                                    bool removePause) {
    PlayAnimationWithExhibitionControll(animationName, lockedAnimation, removePause,
                                        /*forceNormalExhibition=*/false, /*forceElementExhibition=*/false);
    if (spr_element && animator_sprAnimatorElement->IsPlaying(animationName))
        spr_element->sortingLayer = FIGHTERS;
}

void PlayerAnimation::PlayAnimationWithExhibitionControll(const std::string& animationName,
                                                          bool lockedAnimation, bool removePause,
                                                          bool forceNormalExhibition,
                                                          bool forceElementExhibition) {
    if (animationName.empty()) return;
    if (removePause) PauseAnimation(false);
    for (SpriteAnimator* layer : {animator_sprAnimatorBase.Get(), animator_sprAnimatorFront.Get()}) {
        if (!AuthorizePlayAnimation(layer, animationName, lockedAnimation)) continue;
        if (!forceElementExhibition) Hide(animator_sprAnimatorElement);
        Show(*layer, animationName);
    }
    SpriteAnimator* element = animator_sprAnimatorElement.Get();
    if (!AuthorizePlayAnimation(element, animationName, lockedAnimation)) return;
    if (!forceNormalExhibition) {
        Hide(animator_sprAnimatorBase);
        Hide(animator_sprAnimatorFront);
    }
    Show(*element, animationName);
}

void PlayerAnimation::PlayAnimationFromFrame(const std::string& animationName, int frame, bool removePause) {
    if (animationName.empty()) return;
    if (removePause) PauseAnimation(false);
    for (SpriteAnimator* layer : {animator_sprAnimatorBase.Get(), animator_sprAnimatorFront.Get()})
        if (layer) layer->Play(animationName, frame);
}

void PlayerAnimation::PauseAnimation(bool pause) {
    b_pausedAnimation = pause;
    for (SpriteAnimator* layer :
         {animator_sprAnimatorBase.Get(), animator_sprAnimatorFront.Get(), animator_sprAnimatorElement.Get()})
        if (layer) layer->paused = pause;
}

void PlayerAnimation::UpdateAnimation() {
    if (!StageController::SpecialInAction) b_specialIgnoreForEffect = false;
    if (!animator_sprAnimatorBase) return;
    if (animator_sprAnimatorBase->HasCompleted()) AnimationCompleted();
    if (animator_sprAnimatorElement && animator_sprAnimatorElement->HasCompleted())
        ElementAnimationCompleted();
}

// An effect in place of the body stays on its last frame: without it, nothing would be seen.
void PlayerAnimation::ElementAnimationCompleted() {
    if (animator_sprAnimatorBase->Host().IsActiveSelf()) animator_sprAnimatorElement->Host().SetActive(false);
}

int PlayerAnimation::GetPlayerSortingOrder() const {
    return LayerSorting::CalculateOrderInLayer(playerController_player->v2_groundReference.y,
                                               f_sortingLayerStartPositionBase, f_sortingLayerSteps, 1, 0,
                                               /*inverseValue=*/true);
}

void PlayerAnimation::MakeLayerSorting() {
    if (!playerController_player) return;
    int order = GetPlayerSortingOrder();
    // Of two who stand equally near, the one that strikes is seen. A boss would hide the other.
    if (playerController_player->IsBoss())
        --order;
    else if (playerController_player->b_attackInAction)
        ++order;
    ForceSpriteBaseLayer(order);
    if (spr_front) spr_front->order = order + 3;
}

void PlayerAnimation::ForceSpriteBaseLayer(int layer) {
    if (spr_base) spr_base->order = layer;
    if (spr_element) spr_element->order = layer + 4;
}

void PlayerAnimation::ForceSpriteFrontLayer(int layer) {
    if (spr_front) spr_front->order = layer;
    if (spr_element) spr_element->order = layer + 1;
}

void PlayerAnimation::ChangePlayerOrientation() {
    if (!animator_sprAnimatorBase || !playerController_player) return;
    bool turned = playerController_player->b_right != b_startLookingRight;
    for (SpriteAnimator* layer : {animator_sprAnimatorBase.Get(), animator_sprAnimatorFront.Get(),
                                  animator_sprAnimatorElement.Get()}) {
        if (!layer) continue;
        SceneObject& object = layer->Host();
        Vector3 place = object.LocalPosition();
        if (object.IsTurned() != turned) object.SetTurned(turned);
        if (place.x != 0) object.SetLocalPosition({0, place.y, place.z});
    }
}

void PlayerAnimation::ForceSpriteAnimationExibition() {
    if (spr_base) spr_base->color = color_sprBase;
    if (spr_front) spr_front->color = color_sprFront;
    if (spr_element) spr_element->color = color_sprElement;
    if (shadow_Shadow && shadow_Shadow->spr_shadow) shadow_Shadow->spr_shadow->color = color_shadow;
}

void PlayerAnimation::ShowShadow(bool show) {
    if (shadow_Shadow) shadow_Shadow->Host().SetActive(show);
}

void PlayerAnimation::AkumaEffect() {
    static const std::string EFFECTS[] = {"Akuma_Effect_1", "Akuma_Effect_2", "Akuma_Effect_3"};
    if (animator_sprAnimatorElement) PlayOverTheStreet(EFFECTS[Random::Range(0, 3)]);
}

void PlayerAnimation::AkumaEye() {
    static const std::string EYE = "Akuma_Eye";
    if (!dynamic_cast<NormalPlayerController*>(playerController_player.Get())) return;
    if (AuthorizePlayAnimation(animator_sprAnimatorElement.Get(), EYE, /*lockedAnimation=*/false))
        PlayOverTheStreet(EYE);
}

void PlayerAnimation::PlayOverTheStreet(const std::string& effect) {
    PauseAnimation(false);
    Show(*animator_sprAnimatorElement, effect);
    if (spr_element) spr_element->sortingLayer = OVER_FIGHTERS;
}
