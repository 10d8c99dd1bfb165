/*
 * Builds a pack of runners from one template at start-up and sends that same pack across the
 * picture for each burst. Setup hangs the timed bursts on the waves and fills m_tigradas; whether
 * timed, asked for or told over the net, a burst ends in Rush, which walks that list. The endless
 * variant listens to no wave: its Frame counts down on the master and has the burst started on the
 * other machines too.
 */
#include "events/setpieces/tigers/TigradasBurst.h"

#include "engine/log/Log.h"
#include "engine/math/Random.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/staging/Motion.h"
#include "stage/StageController.h"

DESCRIBE(TigradasBurst, ComplexEvent,
         FIELDS(Tigrada, QntOnEvent, MaxVertical, SpawnPoint, BlinkWarning, Root, Size, sfx, Waves,
                LastWaves),
         METHODS(Interact, TriggerBurst, TriggerBurstEnd))
DESCRIBE(TigradasBurst_Trovalis, TigradasBurst,
         FIELDS(m_stageReferences, m_minTimeBetweenTigradas, m_maxTimeBetweenTigradas, m_startOnAwake),
         METHODS(RPCStartTigrada))

void RegisterTigers() {
    RegisterTypes<TigradaHitInfo, TigradaObject, TigradasBurst, TigradasBurst_Trovalis>();
}

void TigradasBurst::CheckContent(Reading& reading) const {
    if (!Tigrada || !SpawnPoint || !Root)
        reading.Mistake("a stampede needs its Tigrada, SpawnPoint and Root");
}

// ---- The pack

void TigradasBurst::Setup() {
    for (const Ref<Wave>& wave : Waves) wave->WaveStarted.Add<&TigradasBurst::WaitForBurst>(*this);
    if (LastWaves) LastWaves->WaveStarted.Add<&TigradasBurst::WaitForBurstEnd>(*this);
    GenerateTigradas(StageReferences::Main());
}

void TigradasBurst::GenerateTigradas(const StageReferences* picture) {
    if (picture) Left = picture->anchor_lowerLeft;
    // The template runs as well, alone in lane 0. With QntOnEvent 4 and MaxVertical 2 there are
    // two rows, of 2 and 4 copies, so the pack has 7 runners.
    AddRunner(*Tigrada, 0);
    const int rows = MaxVertical > 0 ? QntOnEvent / MaxVertical : 0;
    for (int row = 0; row < rows; ++row) {
        // Rows widen by two runners and start over after the third: with MaxVertical 2 they hold
        // 2, 4, 6, 2 and so on.
        const int count = MaxVertical + 2 * (row % 3);
        for (int i = 0; i < count; ++i) {
            TigradaObject& runner = *World::Copy(Tigrada->Host())->Get<TigradaObject>();
            runner.Host().SetParent(Root.Get());
            AddRunner(runner, float(i + 1) / float(count));
            // The runners of a row are staggered, not abreast: with two rows, row 0 gets the
            // columns 0 and 0.5, row 1 gets 0.5, 1, 1.5 and 2.
            runner.SetColumn(float(row + i % 6) / float(rows));
        }
    }
    Root->SetParent(nullptr);  // sign and start go with the camera, the runners don't
    if (BlinkWarning) BlinkWarning->Initialize({1, 0, 0}, std::vector{&Tigrada->Host()});
}

void TigradasBurst::AddRunner(TigradaObject& runner, float lane) {
    runner.Host().SetActive(false);
    runner.SetPosition(SpawnPoint->Position());
    runner.Left = Left;
    runner.SetSize(Size);
    runner.SetLane(lane);
    m_tigradas.push_back(&runner);
}

// ---- Bursts

static float TimeOfLateBurst(const Wave& wave) { return wave.GetCurrentWaveConfig().f_waveTime * 0.8f; }

// A wave of 60 seconds gets its bursts after 24 and 48 seconds.
void TigradasBurst::WaitForBurst(Wave& wave) {
    StartRoutine(InvokeBurstAfterSeconds(TimeOfLateBurst(wave), /*p_isEnd=*/false));
    StartRoutine(InvokeBurstAfterSeconds(TimeOfLateBurst(wave) / 2, /*p_isEnd=*/false));
}

void TigradasBurst::WaitForBurstEnd(Wave& wave) {
    Log::Info("Ending");
    StartRoutine(InvokeBurstAfterSeconds(TimeOfLateBurst(wave), /*p_isEnd=*/true));
}

Routine TigradasBurst::InvokeBurstAfterSeconds(float p_seconds, bool p_isEnd) {
    if (p_seconds > 0) co_await OverTimeInPlay(p_seconds, [](float) {});
    co_await Rush(p_isEnd);
}

// The pack starts over several frames: the first runner alone, then three in each frame. hasEnded
// is set before every start, as the same runners serve ordinary bursts and the last one.
Routine TigradasBurst::Rush(bool isEnd) {
    constexpr size_t IN_A_FRAME = 3;
    if (sfx) sfx->PlaySFX();
    for (size_t i = 0; i < m_tigradas.size(); ++i) {
        m_tigradas[i]->hasEnded = isEnd;
        m_tigradas[i]->StartRush(SpawnPoint->Position().x);
        if (i % IN_A_FRAME == 0) co_await NextFrame{};
    }
}

bool TigradasBurst::IsAnyRunning() const {
    return std::ranges::any_of(m_tigradas, [](const auto& runner) { return runner && runner->IsRunning(); });
}

Routine TigradasBurst::Run() {
    while (IsAnyRunning()) co_await NextFrame{};
}

// ---- In the endless waves

void TigradasBurst_Trovalis::Setup() {
    if (GameState::isOnline && !Get<NetView>()) Host().Add<NetView>();
    GenerateTigradas(m_stageReferences ? m_stageReferences.Get() : StageReferences::Main());
    // Without m_startOnAwake the countdown stays at 0, so after the first Interact a burst comes
    // in the next frame that counts.
    if (!m_startOnAwake) return;
    DrawInterval();
    Interact();
}

// The first call switches on; a second only asks for the end, and m_isRunning stays true until
// Frame finds no runner left. Further calls before that change nothing.
void TigradasBurst_Trovalis::Interact() {
    m_wantToEnd = m_isRunning;
    m_isRunning = true;
}

void TigradasBurst_Trovalis::Frame() {
    if (!m_isRunning || StageController::IsWorldStill()) return;
    if (m_wantToEnd) {
        m_isRunning = IsAnyRunning();
    } else if (Rooms::IsMaster()) {
        // Only the master counts down, or each machine would draw its own times. While the world
        // is still, Frame has returned before this and the countdown waits.
        m_timeBetweenTigradas -= Clock::Delta();
        if (m_timeBetweenTigradas <= 0) StartTigrada();
    }
}

void TigradasBurst_Trovalis::DrawInterval() {
    m_timeBetweenTigradas = Random::Range(m_minTimeBetweenTigradas, m_maxTimeBetweenTigradas);
}

void TigradasBurst_Trovalis::StartTigrada() {
    DrawInterval();
    // Online the burst is started by the message, through RPCStartTigrada, and not directly here.
    if (NetView* view = GameState::isOnline ? Get<NetView>() : nullptr)
        view->Send(To::AllInOrder, "RPCStartTigrada");
    else
        TriggerBurst();
}

Routine TigradasBurst_Trovalis::Run() {
    while (m_isRunning) co_await NextFrame{};
}
