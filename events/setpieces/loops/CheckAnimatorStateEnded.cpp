/*
 * Polls an animator and finishes when m_state has completed, or at once without an animator.
 */
#include "events/setpieces/loops/CheckAnimatorStateEnded.h"

DESCRIBE(CheckAnimatorStateEnded, ComplexEvent, FIELDS(m_animator, m_state), METHODS())

Routine CheckAnimatorStateEnded::Run() {
    co_await WaitUntil{[this] {
        return !m_animator || (m_animator->CurrentState() == m_state && m_animator->HasCompleted());
    }};
}
