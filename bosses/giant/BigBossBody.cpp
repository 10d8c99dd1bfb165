// Puts the giant's parts and their boxes where the frames on show have them, and does what those command.
//
// A part's picture turns, and stands below an object that only moves; its boxes are beside it.
#include "bosses/giant/BigBossController.h"
#include "bosses/giant/CraneArm.h"
#include "core/animation/FrameCommands.h"
#include "core/walk/Wall.h"

// Gives null both for no frame and for a name the frame lacks, so it can be asked straight about
// CurrentFrame(). Of several boxes with one name, the first counts.
static const SheetBox* FindBox(const SheetFrame* frame, std::string_view name) {
    if (!frame) return nullptr;
    const auto found = std::ranges::find(frame->boxes, name, &SheetBox::name);
    return found == frame->boxes.end() ? nullptr : &*found;
}

// The order matters: the boxes, walls and points are placed from where the hands and head stand,
// so the parts move first. The arms reach only when the hands have arrived.
void BigBossController::AnimationProcessor() {
    StageBoss::AnimationProcessor();
    // Standing still doesn't spare him the first placement: placedFor_ is null until AdjustParts
    // has found a frame with pivots.
    if (StandsStill() && placedFor_) return;
    AdjustParts();
    AdjustCollidersAndPivos();
    Looks().MakeLayerSorting();
    for (const Ref<CraneArm>& arm : arms) arm->Reach();

    if (const PlayerController* held = controller_playerCapturedByMe.Get();
        held && held->animation_playerAnimation) {
        // Whoever he holds is sorted just under the left hand. With the hand at 20, the player's
        // base goes to 16 and his front to 17. It is read after MakeLayerSorting, so that it is
        // the hand's order of this frame.
        held->animation_playerAnimation->ForceSpriteBaseLayer(Looks().spr_leftHand->order - 4);
        held->animation_playerAnimation->ForceSpriteFrontLayer(Looks().spr_leftHand->order - 3);
    }
}

// Goes by the last word of HitLeftArm. Whatever was not marked as the left arm counts as the right
// hand.
Sprite* BigBossController::GetStrikingSprite() const {
    return (b_hitInLeftArm ? Looks().spr_leftHand : Looks().spr_rightHand).Get();
}

void BigBossController::ShowCharge(bool show) {
    SceneObject& charge = Looks().animator_charge->Host();
    // Processors asks for this on every frame outside SPECIAL, so the object is only switched when
    // something changes.
    if (charge.IsActiveSelf() != show) charge.SetActive(show);
}

// ---- The parts

Vector3 BigBossController::Glide::Follow(Vector3 wanted, bool breaksIn) {
    constexpr float RATE = 14;  // a second; a tenth of the way is left after a sixth of one
    constexpr float UNSEEN_TURN = 0.05f;
    // The distance from the new place back to the one last shown, so the picture doesn't jump.
    // Shown at x 3 and now wanted at 5, behind is -2; a sixtieth of a second later it is about
    // -1.58, and the part shows at 3.42. A break during a glide starts from the place in between,
    // as shown holds the rest of the old way.
    if (breaksIn) behind = shown - wanted;
    // Shrinking by the exponential of the time passed makes the glide equally fast at any frame
    // rate: two steps of a sixtieth equal one of a thirtieth.
    behind = behind * std::exp(-RATE * Clock::Delta());
    // Quite upright, a picture is crisp, and far cheaper to draw.
    if (std::abs(behind.z) < UNSEEN_TURN) behind.z = 0;
    shown = wanted + behind;
    return shown;
}

// A frame serves only if it has all three pivots; AdjustParts relies on that and uses them
// untested. The chest's own frame goes first, then the spare one for his state. Null leaves the
// parts where they are.
const SheetFrame* BigBossController::FrameWithPivots() const {
    auto hasAll = [](const SheetFrame* frame) {
        return FindBox(frame, "P_LEFT_ARM") && FindBox(frame, "P_RIGHT_ARM") && FindBox(frame, "P_HEAD");
    };
    const Sprite& chest = *Looks().spr_base;
    if (hasAll(chest.CurrentFrame())) return chest.CurrentFrame();
    // Every state other than dying and HIDE falls back on the intro's frame, not just INTRO.
    const SheetFrame* spare = chest.collection->FindFrame(IsDying()    ? str_deadSpritePivoBase
                                                          : IsIn(HIDE) ? str_hideSpritePivoBase
                                                                       : str_introSpritePivoBase);
    return hasAll(spare) ? spare : nullptr;
}

void BigBossController::AdjustParts() {
    const SheetFrame* frame = FrameWithPivots();
    // placedFor_ stays as it was, so a clip that began without pivots still counts as breaking in
    // at its first frame that can be placed.
    if (!frame) return;
    const SheetClip* clip = Looks().animator_sprAnimatorBase->CurrentClip();
    // The very first placement is no break, otherwise the parts would glide in from zero.
    const bool breaksIn = placedFor_ && clip != placedFor_;
    placedFor_ = clip;

    const SheetBox* chest = FindBox(frame, "P_CHEST");
    // The chest's lift is added to both hands and the head, so that they rise with it: with the
    // chest at 0.5, a head pivot at 2 stands at 2.5. A frame without P_CHEST lifts nothing.
    const float rise = chest ? chest->y : 0;
    Looks().spr_base->Host().SetLocalPosition({0, chest_.Follow({0, rise}, breaksIn).y});

    auto place = [&](Sprite& part, Glide& glide, const char* name, float shift, const SceneObject* lowest) {
        const SheetBox& pivot = *FindBox(frame, name);
        Vector3 at = glide.Follow({pivot.x + shift, pivot.y + rise, pivot.angle}, breaksIn);
        // The limit is a place in the world, the hand's is relative to him. With the limit at 1
        // and him at 3, the hand stays at -2 or above. Clamping comes after the glide, so that
        // gliding can't take the hand below it either.
        if (lowest) at.y = std::max(at.y, lowest->Position().y - Position().y);
        part.Host().Parent()->SetLocalPosition({at.x, at.y});
        part.Host().SetRotation(at.z);
    };
    place(*Looks().spr_leftHand, leftHand_, "P_LEFT_ARM", 0, go_minHandLimit.Get());
    place(*Looks().spr_rightHand, rightHand_, "P_RIGHT_ARM", 0, go_minHandLimit.Get());
    place(*Looks().spr_head, head_, "P_HEAD", f_headDisplacement, nullptr);
}

// ---- Their boxes

void BigBossController::AdjustCollidersAndPivos() {
    // Each part brings its own memory of the last step, which AdjustBoxes writes through a
    // reference. The head has no walls, ground or smoke, hence the nulls, which the code behind
    // has to bear.
    const BigBossAnimation& looks = Looks();
    AdjustBoxes({*looks.animator_sprAnimatorLeftHand, list_leftHandColliders, list_leftHandWalls,
                 go_leftHandGroundRef.Get(), looks.animator_leftSmokeFront.Get(),
                 looks.animator_leftSmokeBack.Get(), sprAnimFrame_lastFrameLeft});
    AdjustBoxes({*looks.animator_sprAnimatorRightHand, list_rightHandColliders, list_rightHandWalls,
                 go_rightHandGroundRef.Get(), looks.animator_rightSmokeFront.Get(),
                 looks.animator_rightSmokeBack.Get(), sprAnimFrame_lastFrameRight});
    AdjustBoxes({*looks.animator_sprAnimatorHead,
                 list_colliders,
                 {},
                 nullptr,
                 nullptr,
                 nullptr,
                 sprAnimFrame_lastFrameHead});
    // Set on every call, outside the test for a new step in AdjustBoxes. PlacePoint moves the gem
    // but never shows it.
    looks.spr_gem->visible = FindBox(looks.spr_head->CurrentFrame(), "P_SPECIAL_GEM");
}

void BigBossController::AdjustBoxes(const Part& part) {
    const SheetClip* clip = part.animator.CurrentClip();
    const SheetFrame* frame = part.animator.GetSprite()->CurrentFrame();
    if (!clip || !frame) return;
    // Steps are told apart by their address in the clip, not by their picture. Two steps showing
    // the same frame each renew the boxes and the smoke, while one that lasts many frames does so
    // once.
    const void* step = &clip->steps[size_t(part.animator.CurrentStep())];
    if (step == part.lastFrame) return;
    part.lastFrame = step;

    // Switched off for a moment, a box touches anew whom it still touches.
    const bool hitsAnew =
        b_attackInAction && attackInfo_currentAttack->GetAttackConfigurations()->b_blinkDamage;
    // All boxes are released before any is given out, since the search below passes over those in
    // use. The grabbing hand is always switched off for a moment, a striking box only for attacks
    // with b_blinkDamage.
    for (const auto& box : part.boxes) {
        box->DisableCollider();
        if (box->enum_colliderType == COLLIDER_TYPE::GRAB_HAND ||
            (hitsAnew && box->enum_colliderType == COLLIDER_TYPE::HIT))
            box->Host().SetActive(false);
    }

    size_t walls = 0;
    for (const SheetBox& definition : frame->boxes) {
        // The first free box that takes the name gets the definition, so a frame with two boxes of
        // a kind needs two such boxes here. What finds no box is tried as a wall, then as a point.
        const auto free = std::ranges::find_if(part.boxes, [&](const auto& box) {
            return !box->b_colliderInUse && box->Takes(definition.name);
        });
        if (free != part.boxes.end()) {
            (*free)->ConfigureCollider(definition, Looks().v3_scaleFactorFromPlayer, /*orientation=*/true,
                                       /*firstOrientationIsRight=*/true);
        } else if (definition.name == "EX_WALL" && walls < part.walls.size()) {
            // Walls are handed out in the frame's order, and the count then decides which stay on:
            // with two walls and one EX_WALL, the second is switched off below.
            Wall& wall = *part.walls[walls++];
            wall.Get<TriggerBox>()->size = {definition.width, definition.height};
            wall.SetPosition(part.animator.Position() + Vector3{definition.x, definition.y});
        } else {
            PlacePoint(part, definition);
        }
    }

    // Only now, with everything configured, are the boxes switched on again; those the frame
    // didn't ask for go off.
    for (const auto& box : part.boxes) box->Host().SetActive(box->b_colliderInUse);
    for (size_t i = 0; i < part.walls.size(); ++i) part.walls[i]->Host().SetActive(i < walls);
    if (part.ground) part.ground->SetActive(FindBox(frame, "EX_GROUND_REF"));
}

// Called once a step for each definition that became neither box nor wall, so a puff starts once
// and is not restarted on every frame. Names it doesn't know are passed over.
void BigBossController::PlacePoint(const Part& part, const SheetBox& point) {
    const Vector3 place = part.animator.Position() + Vector3{point.x, point.y};
    auto puff = [&](SpriteAnimator* smoke, const std::string& clip) {
        if (!smoke) return;
        smoke->SetPosition(place);
        smoke->Play(clip);
    };
    if (point.name == "EX_GROUND_REF" && part.ground) part.ground->SetPosition(place);
    if (point.name == "P_SMOKE_FRONT") puff(part.smokeFront, Looks().str_smokeFront);
    if (point.name == "P_SMOKE_BACK") puff(part.smokeBack, Looks().str_smokeBack);
    if (point.name == "P_GRAB" && go_grabPivo) go_grabPivo->SetPosition(place);
    // Unlike the other points, these are set relative to their parent, without the part's position
    // added.
    if (point.name == "P_SPECIAL_GEM")
        for (Sprite* onHat : {Looks().spr_gem.Get(), Looks().spr_charge.Get()})
            onHat->Host().SetLocalPosition({point.x, point.y});
}

// ---- What frames command

void BigBossController::AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) {
    if (!HasSetup()) return;
    const SheetClip::Step& now = clip.steps[size_t(step)];
    ForEachCommand(now.event, [&](std::string_view name) {
        // Handled here because it needs the animator whose frame holds the points. Each P_BULLET
        // asks for one hand; a frame without any asks for none.
        if (name != "CreateEnergyBall") return RunCommand(name, now);
        for (const SheetBox& point : animator.GetSprite()->CurrentFrame()->boxes)
            if (point.name == "P_BULLET") SummonHand(animator.Position() + Vector3{point.x, point.y});
    });
}

void BigBossController::RunCommand(std::string_view name, const SheetClip::Step&) {
    // Any other command leaves the flag alone, so it holds from StepOn until StepOff, or until
    // Processors sees him neither idle nor walking.
    if (name == "StepOn" || name == "StepOff") b_stepOn = name == "StepOn";
    if (name == "ShakeIntro") SHAKE_CAM();
    if (name == "ShakeSimplePunch" && groundDamage_simplePunch)
        groundDamage_simplePunch->Shake(Tuning().f_timeToStopSimpleShake);
    if (name == "ShakeDoublePunch" && groundDamage_doublePunch)
        groundDamage_doublePunch->Shake(Tuning().f_timeToStopDoubleShake);
    RunLayerCommand(name);
    RunSoundCommand(name);
}

// The command is the part's name followed by the layer's: "LeftHandPlayer" leaves "Player" after
// its eight letters and puts the left hand on the player's layer. It stays there until something
// sets it anew.
void BigBossController::RunLayerCommand(std::string_view name) {
    const std::pair<std::string_view, Sprite*> parts[] = {{"LeftHand", Looks().spr_leftHand.Get()},
                                                          {"RightHand", Looks().spr_rightHand.Get()},
                                                          {"Head", Looks().spr_head.Get()}};
    for (const auto& [part, sprite] : parts) {
        if (!name.starts_with(part)) continue;
        if (name.substr(part.size()) == "Player") sprite->sortingLayer = str_playerLayer;
        if (name.substr(part.size()) == "Background") sprite->sortingLayer = str_backgroundLayer;
    }
}

void BigBossController::RunSoundCommand(std::string_view name) {
    static constexpr struct {
        std::string_view command;
        BOSS_SFX sound;
        int channel;
    } SOUNDS[] = {{"ClipGrab", BOSS_SFX::GRAB, VOICE},
                  {"ClipWarCry", BOSS_SFX::WAR_CRY, VOICE},
                  {"ClipFalling", BOSS_SFX::FALLING, EFFECTS},
                  {"ClipCreateHand", BOSS_SFX::CREATE_HAND, EFFECTS},
                  {"ClipJokenpo", BOSS_SFX::JOKENPO, EFFECTS},
                  {"ClipDeath", BOSS_SFX::DEATH, VOICE},
                  {"ClipPunch", BOSS_SFX::PUNCH, VOICE},
                  {"ClipNuclear", BOSS_SFX::NUCLEAR, VOICE},
                  {"ClipCharge", BOSS_SFX::CHARGE, CHARGE_CHANNEL},
                  {"PlayReceiveHit", BOSS_SFX::RECEIVE_DAMAGE_HARD, EFFECTS}};
    // Only the charge loops, so it has to be stopped: Processors does that as soon as he is no
    // longer in SPECIAL_LOOP.
    for (const auto& [command, sound, channel] : SOUNDS)
        if (command == name) PlayAudio(sound, channel, /*loop=*/channel == CHARGE_CHANNEL);
}
