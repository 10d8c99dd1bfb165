// A stage with a camera and two fighters that go where a test sends them.
#pragma once

#include <gtest/gtest.h>

#include "core/fighter/NormalPlayerController.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "stage/Stage.h"
#include "stage/StageController.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"

// PlaceCamera must come before Walk if a fighter is seated, because Move reads the edges of the
// picture from references. Fighters are found through the seats of the session.
class StreetWithWalkers : public testing::Test {
protected:
    static constexpr float VIEW = 1280 / 3.f, FRAME = 1 / 60.f;

    StreetWithWalkers() {
        RegisterTypes<Camera>();
        RegisterStage();
        Content::Open("content");
        GameSession::Create(GameSession::FreeSeats());
    }
    ~StreetWithWalkers() override {
        // Both flags are static, so a test that stops the world would stop it for the next test
        // too.
        StageController::IsGamePaused = StageController::SpecialInAction = false;
        World::Clear(true);
    }

    // The target is spawned before the camera. Without it, target stays null.
    void PlaceCamera(bool withTarget) {
        if (withTarget)
            target = World::Spawn("Stage/CameraTarget", {VIEW / 2, 120}).Get<CameraTargetController>();
        camera = World::Spawn("Stage/Camera").Get<CameraController>();
        references = camera->Get<StageReferences>();
    }

    NormalPlayerController& AddFighter(int seat, float x) {
        SceneObject& object = World::Create("fighter");
        // Switched off before the fighter is added, and never switched on here: the fighter serves
        // as a place and a speed for the camera, and Move does its walking.
        object.SetActive(false);
        auto& fighter = object.Add<NormalPlayerController>();
        fighter.b_stopUpdateProcessor = true;
        // The anchors are children 12 units to either side, the same reach that Move keeps from
        // the edges of the picture.
        for (auto [anchor, reach] : {std::pair{&fighter.info_anchors.go_lowerLeftAnchor, -12.f},
                                     {&fighter.info_anchors.go_upperRightAnchor, 12.f}}) {
            SceneObject& end = World::Create("reach", &object);
            end.SetLocalPosition({reach, 0});
            *anchor = &end;
        }
        // Both places are the same, so the fighter doesn't seem to have moved before its first
        // step.
        fighter.v2_groundReference = fighter.v2_groundPositionInLastFrame = {x, 40};
        object.SetPosition({x, 40});
        PlayerSlot& slot = *GameSession::Instance->GetPlayer(seat);
        slot.m_playerController = &fighter;
        slot.SetSlotState(PlayerSlot::PlayableState::InGame);
        return fighter;
    }

    // Each fighter walks at its speed, and stops at the edges of the picture as fighters do.
    void Walk(float seconds, float speed1, float speed2 = 0) {
        // Rounds to the nearest frame, so a quotient just under 60 still gives 60 frames for one
        // second.
        for (int i = 0; i < int(std::lround(seconds / FRAME)); ++i) {
            float speeds[] = {speed1, speed2};
            for (int seat = 0; seat < 2; ++seat)
                if (auto* fighter = GameSession::Instance->GetPlayer(seat)->m_playerController.Get())
                    Move(*fighter, speeds[seat]);
            // The fighters move first, so the camera sees their new places in the same frame.
            // PassFrame then lets a derived fixture look at the result.
            Loop::Frame(FRAME);
            PassFrame();
        }
    }
    virtual void PassFrame() {}

    void Move(NormalPlayerController& fighter, float speed) {
        float left = references->anchor_lowerLeft->Position().x + 12,
              right = references->anchor_upperRight->Position().x - 12;
        // At speed 60 a fighter goes one unit a frame. std::clamp needs left <= right, so the
        // picture must be at least 24 units wide.
        float x = std::clamp(fighter.v2_groundReference.x + speed * FRAME, left, right);
        fighter.v2_currentSpeed = {speed, 0};
        fighter.v2_groundPositionInLastFrame = fighter.v2_groundReference;
        fighter.v2_groundReference.x = x;
        // clamp returns the edge itself when it stops the fighter, so these comparisons hold
        // exactly. The speed stays as asked, even at the edge.
        fighter.movement.b_lockedLeft = x <= left;
        fighter.movement.b_lockedRight = x >= right;
        fighter.SetPosition({x, 40});
    }

    CameraController* camera = nullptr;
    CameraTargetController* target = nullptr;
    StageReferences* references = nullptr;
};
