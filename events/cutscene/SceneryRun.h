// Scenery or obstacles that run past for a while. A cutscene can wait for their end.
#pragma once

class SceneryRun {
public:
    virtual ~SceneryRun() = default;
    bool Ended() const { return m_ended; }

protected:
    bool m_ended = false;
};
