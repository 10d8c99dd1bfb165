// The long list of the credits, in two columns. A few lines of text show it all: each that leaves the screen
// comes back at the other end with the next names.
#pragma once

#include <deque>

#include "engine/sprite/TextMesh.h"

class CreditsController : public Component {
public:
    static inline bool TriggeredFromMenu = false;
    static inline bool GoTo3DScene = false;  // the credits ran to their end

    struct LineNames {
        std::string LeftName, RightName;
        bool operator==(const LineNames&) const = default;
    };
    static std::vector<LineNames> PairNames(const std::vector<std::string>& names);

    // Content.
    std::vector<std::string> BackersNames;
    std::string m_linePrefab;
    Ref<SceneObject> m_leftRoot, m_rightRoot;
    int m_lines = 25;
    float m_offset = -1400;                  // of the first line
    float m_minimumY = 0, m_maximumY = 250;  // in the world: where a line leaves

    bool MovingUp = true;

    float LowestHeight() const;  // of the last name, in the world

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    struct Line {
        TextMesh *left, *right;
        size_t number;  // in the whole list
    };
    TextMesh& MakeText(SceneObject& column, TextMesh::Align align, size_t number) const;
    Line Showing(Line line, size_t number) const;
    float HeightOf(size_t number) const;

    std::vector<LineNames> m_lineNames;
    std::deque<Line> lines_;  // from the top
};
