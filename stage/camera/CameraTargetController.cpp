/*
 * Moves a point along the street for the camera to follow. Each frame it takes the middle between
 * the outermost fighters, decides which way they are going and sets the target there or a little
 * ahead, within the limits. Initialize has to come first; until then Frame does nothing.
 * Directions change only after enough steps back or close to an edge, so that small steps don't
 * swing the picture. The speed is kept apart: ramps run as routines and change only the value that
 * MovementSpeed() hands out.
 */
#include "stage/camera/CameraTargetController.h"

#include <limits>

#include "core/fighter/NormalPlayerController.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"

DESCRIBE_RECORD(CameraTargetConfiguration, LookAheadValue, WiggleRoom, MovementSpeed,
                ChangeDirectionSmoothSpeed)
DESCRIBE(CameraTargetController, Component,
         FIELDS(m_onePlayerConfiguration, m_twoPlayerConfiguration, m_threePlayerConfiguration,
                m_fourPlayerConfiguration, m_floorToIntPosition, m_lockMovementToLeft, m_lockMovementToRight,
                m_limitLeft, m_limitRight),
         METHODS())

using enum MovementDirection;

static constexpr float CLOSE = 10;  // to an edge or a limit

void CameraTargetController::Initialize(float p_cameraSize, StageReferences* p_stageReferences,
                                        Vector3 p_cameraPosition) {
    m_stageReferences = p_stageReferences;
    m_cameraPosition = p_cameraPosition;
    m_halfCameraSize = p_cameraSize / 2;
    m_halfCamSizeVector = {m_halfCameraSize, 0};
    m_targetX = Position().x;
    m_currentSpeed = m_currentConfiguration->MovementSpeed;
}

Vector3 CameraTargetController::GetCameraPosition() const {
    // A target at 500 with a half width of 200 puts the picture's left edge at 300.
    return {Position().x - m_halfCameraSize, m_cameraPosition.y, m_cameraPosition.z};
}

void CameraTargetController::Frame() {
    if (!GameSession::Instance || !m_stageReferences) return;
    if (IgnoreProcessing) return FollowOwnPlace();

    int playersBefore = m_activePlayers;
    float median = GetPlayersMedianAndCheckLockers();
    if (m_activePlayers != playersBefore) ChooseConfiguration();
    // With nobody in the game the median comes out as 0, which would pull the target there.
    if (m_activePlayers > 0) {
        ChooseDirection(median);
        // Only now, since ChooseDirection needs the median of the last frame.
        m_playersMedian = median;
        // Going right, a median that drops from 100 to 95 makes the delta 5 and holds the target;
        // back at 100 the delta is 0 and the target moves on.
        if (!IsMovementLocked() && m_playersMedianDelta <= 0.01f) MoveTo(m_playersMedian + LookAhead());
    }
    // Where the limits are closer together than the picture is wide, the left one wins, being
    // applied last.
    m_targetX =
        std::max(std::min(m_targetX, m_limitRight - m_halfCameraSize), m_limitLeft + m_halfCameraSize);
    if (m_floorToIntPosition) m_targetX = std::floor(m_targetX);
    SetPosition({m_targetX, Position().y, Position().z});
}

// It also falls back when there is no more looking ahead, which a locked one must not do.
void CameraTargetController::MoveTo(float x) {
    if (!m_inWave && m_lockMovementToLeft) x = std::max(x, m_targetX);
    if (!m_inWave && m_lockMovementToRight) x = std::min(x, m_targetX);
    m_targetX = x;
}

void CameraTargetController::FollowOwnPlace() {
    m_moveDirection = NONE;
    m_playersMedianDelta = 0;
    // Taking over the place each frame keeps the target from jumping when the script ends.
    // ResetPlayers does the same for the fighters, whose walks during the script then don't count
    // as steps.
    m_targetX = m_playersMedian = Position().x;
    ResetPlayers();
    m_wasLocked = true;
}

// ---- The fighters

void CameraTargetController::ResetPlayers() {
    m_activePlayers = 0;
    m_playerLockingMoveToLeft = m_playerLockingMoveToRight = false;
    for (size_t i = 0; i < walkers_.size(); ++i) {
        const auto& seat = GameSession::Instance->m_players[i];
        if (!seat || !seat->m_playerController) continue;
        ++m_activePlayers;
        walkers_[i] = {seat->m_playerController->v2_groundReference.x};
    }
}

// Whoever goes on in its direction makes up for its steps back.
static void Turn(MovementDirection& direction, float& steppedBack, MovementDirection moved, bool mayTurn) {
    // Steps onward would otherwise pile up: after a walk of 300 to the right the sum would be
    // -300, far beyond a wiggle room of 20, and the first step back would turn it.
    if (direction != moved) {
        if (mayTurn) direction = moved;
    } else if (moved == RIGHT ? steppedBack < 0 : steppedBack > 0) {
        steppedBack = 0;
    }
}

float CameraTargetController::GetPlayersMedianAndCheckLockers() {
    m_activePlayers = 0;
    m_playerLockingMoveToLeft = m_playerLockingMoveToRight = false;
    m_minPlayerX = std::numeric_limits<float>::max();
    m_maxPlayerX = -m_minPlayerX;
    MovementDirection last = NONE;
    const auto& seats = GameSession::Instance->m_players;
    for (size_t i = 0; i < seats.size(); ++i) {
        if (!seats[i] || !seats[i]->IsInGame() || !seats[i]->m_playerController) continue;
        ++m_activePlayers;
        Watch(*seats[i]->m_playerController, walkers_[i]);
        last = walkers_[i].direction;
    }
    m_playersMovingInDifferentDirections = false;
    for (size_t i = 0; i < seats.size(); ++i)
        if (seats[i] && seats[i]->m_playerController && walkers_[i].direction != last)
            m_playersMovingInDifferentDirections = true;
    // Those in between don't count: 100, 120 and 300 give 200.
    return (m_minPlayerX + m_maxPlayerX) / 2;
}

void CameraTargetController::Watch(const NormalPlayerController& fighter, Walker& walker) {
    float x = fighter.v2_groundReference.x, lastX = std::exchange(walker.x, x);
    m_minPlayerX = std::min(m_minPlayerX, x);
    m_maxPlayerX = std::max(m_maxPlayerX, x);
    walker.steppedBack += lastX - x;
    // A captured or stunned fighter still counts for the median, but it neither turns nor holds
    // the camera at an edge.
    if (fighter.IsIn(PLAYER_STATE::CAPTURED, PLAYER_STATE::STUN)) return;

    float wiggle = m_currentConfiguration->WiggleRoom;
    // Near a limit there may be no room for so many steps, so the first one turns: with a wiggle
    // room of 20 and a right limit of 2000, from 1980 on. Standing still counts as going right.
    bool far = std::abs(walker.steppedBack) >= wiggle;
    if (x >= lastX)
        Turn(walker.direction, walker.steppedBack, RIGHT, far || m_limitRight - x <= wiggle);
    else
        Turn(walker.direction, walker.steppedBack, LEFT, far || x - m_limitLeft <= wiggle);

    auto touches = [](const Ref<SceneObject>& reach, float edge) {
        return reach && std::abs(edge - reach->Position().x) < CLOSE;
    };
    if (touches(fighter.info_anchors.go_upperRightAnchor, m_stageReferences->maximumPosition.x))
        m_playerLockingMoveToLeft = true;
    else if (touches(fighter.info_anchors.go_lowerLeftAnchor, m_stageReferences->minimumPosition.x))
        m_playerLockingMoveToRight = true;
}

// ---- Where it goes

void CameraTargetController::ChooseConfiguration() {
    m_currentConfiguration = m_activePlayers == 1   ? &m_onePlayerConfiguration
                             : m_activePlayers == 2 ? &m_twoPlayerConfiguration
                             : m_activePlayers == 3 ? &m_threePlayerConfiguration
                                                    : &m_fourPlayerConfiguration;
    m_currentSpeed = m_currentConfiguration->MovementSpeed;
}

void CameraTargetController::ChooseDirection(float median) {
    m_playersMedianDelta += m_playersMedian - median;
    float lastMedian = m_playersMedian, wiggle = m_currentConfiguration->WiggleRoom;
    if (m_wasLocked) {
        m_wasLocked = false;
        // The reverse of where they are: the target holds the place where the script has left it.
        m_moveDirection = m_playersMedianDelta < 0 ? LEFT : RIGHT;
        // The way from the script's place to the fighters is no step of theirs; with equal medians
        // Turn isn't called for it.
        lastMedian = median;
    }
    bool mayTurn = std::abs(m_playersMedianDelta) >= wiggle ||
                   m_stageReferences->maximumPosition.x - median <= wiggle ||
                   median - m_stageReferences->minimumPosition.x <= wiggle;
    MovementDirection before = m_moveDirection;
    // Whom the picture's edge stops can't take the step that turns the target, so the edge counts as that
    // step.
    const MovementDirection side = median > m_targetX ? RIGHT : LEFT;
    if (side == RIGHT ? m_playerLockingMoveToLeft : m_playerLockingMoveToRight) {
        m_moveDirection = side;
        // A rest of steps back above 0.01 would keep Frame from moving the target.
        m_playersMedianDelta = 0;
    } else if (median != lastMedian) {
        Turn(m_moveDirection, m_playersMedianDelta, median > lastMedian ? RIGHT : LEFT, mayTurn);
    }
    if (m_moveDirection != before) StartSpeedRamp(IncreaseSpeed());
}

float CameraTargetController::LookAhead() const {
    float ahead = m_currentConfiguration->LookAheadValue;
    // With a look-ahead of 10, fighters 20 or more apart get none. Nor do they while the last one
    // is within 20 of the edge behind, which scrolling on would bring closer.
    if (m_playersMovingInDifferentDirections || m_maxPlayerX - m_minPlayerX >= 2 * ahead) return 0;
    if (m_moveDirection == RIGHT && m_minPlayerX > m_stageReferences->minimumPosition.x + 2 * ahead)
        return ahead;
    if (m_moveDirection == LEFT && m_maxPlayerX < m_stageReferences->maximumPosition.x - 2 * ahead)
        return -ahead;
    return 0;
}

bool CameraTargetController::IsMovementLocked() const {
    float ahead = m_currentConfiguration->LookAheadValue;
    // Holds a target that is farther on than the fighters: with the left locked and a look-ahead
    // of 10, one at 500 waits until the median is back at 490.
    if (!m_inWave && ((m_lockMovementToLeft && m_targetX > m_playersMedian + ahead) ||
                      (m_lockMovementToRight && m_targetX < m_playersMedian - ahead)))
        return true;
    if (m_moveDirection == RIGHT) return m_playerLockingMoveToRight || (m_lockMovementToRight && !m_inWave);
    if (m_moveDirection == LEFT) return m_playerLockingMoveToLeft || (m_lockMovementToLeft && !m_inWave);
    return false;
}

void CameraTargetController::SetLimits(float p_limitLeft, float p_limitRight, bool p_inWave,
                                       bool p_forceSmooth) {
    if (p_limitRight < p_limitLeft) {
        Log::Warning("[CameraTargetController] Tried to set a lower Right limit (" +
                     Log::Number(p_limitRight) + ") than the Left limit (" + Log::Number(p_limitLeft) +
                     ")! Using the left limit as both (camera locked).");
        p_limitRight = p_limitLeft;
    }
    bool wasInWave = std::exchange(m_inWave, p_inWave);
    // A target at 500, a half width of 200 and a left limit of 292 leave a room of 8; at 0 or less
    // the picture reaches the limit or passes it.
    float x = Position().x, roomLeft = x - p_limitLeft - m_halfCameraSize,
          roomRight = p_limitRight - x - m_halfCameraSize;
    StopSpeedRamp();
    // Out of a wave, or from one to the next, the camera sets out from 0. Where a wave begins with
    // the picture already at a limit, it slows down first and then speeds up.
    if (p_forceSmooth || wasInWave)
        StartSpeedRamp(IncreaseSpeed());
    else if (m_inWave && (roomLeft <= 0 || (m_lockMovementToLeft && roomRight <= 0) ||
                          (m_lockMovementToLeft && m_moveDirection == RIGHT && roomRight < CLOSE) ||
                          (m_lockMovementToRight && m_moveDirection == LEFT && roomLeft < CLOSE)))
        StartSpeedRamp(DecreaseSpeed());

    if (m_halfCameraSize > p_limitRight - p_limitLeft)
        m_targetX = m_lockMovementToLeft ? p_limitLeft + m_halfCameraSize : p_limitRight - m_halfCameraSize;
    m_limitLeft = p_limitLeft;
    m_limitRight = p_limitRight;
}

// ---- How fast the camera follows

void CameraTargetController::StopSpeedRamp() {
    // A ramp cut short would leave the camera at a part of its speed. With none running, a speed
    // set from outside stays.
    if (Routines::IsRunning(m_speedRoutine)) m_currentSpeed = m_currentConfiguration->MovementSpeed;
    StopRoutine(m_speedRoutine);
}

void CameraTargetController::StartSpeedRamp(Routine ramp) {
    StopSpeedRamp();
    m_speedRoutine = StartRoutine(std::move(ramp));
}

float CameraTargetController::RampStep() const {
    float rate = m_currentConfiguration->ChangeDirectionSmoothSpeed;
    // With a rate of 0 the loops would not end; a step of 1 ends them after one round. A rate of
    // 0.5 adds 0.01 in a frame of 0.02 seconds, so a ramp takes 2 seconds.
    return rate > 0 ? rate * Clock::RealDelta() : 1;
}

Routine CameraTargetController::IncreaseSpeed() {
    for (float share = 0; share < 1; share += RampStep()) {
        SetMovementSpeed(m_currentConfiguration->MovementSpeed * share);
        co_await NextFrame{};
    }
    // The loop ends before it has written the full share, so the last bit is set here.
    SetMovementSpeed(m_currentConfiguration->MovementSpeed);
}

Routine CameraTargetController::DecreaseSpeed() {
    for (float share = 0; share < 1; share += RampStep()) {
        SetMovementSpeed(m_currentConfiguration->MovementSpeed * (1 - share));
        co_await NextFrame{};
    }
    // Fall and rise take 1 / rate each: 2 seconds together for a rate of 1.
    co_await IncreaseSpeed();
}
