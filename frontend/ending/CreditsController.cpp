#include "frontend/ending/CreditsController.h"

#include "engine/object/Read.h"
#include "engine/object/World.h"

DESCRIBE(CreditsController, Component,
         FIELDS(BackersNames, m_linePrefab, m_leftRoot, m_rightRoot, m_lines, m_offset, m_minimumY,
                m_maximumY),
         METHODS())

static constexpr size_t CHAR_LIMIT_FOR_TWO_COLUMNS = 34;
static constexpr float DISTANCE_BETWEEN_LINES = 10;

std::vector<CreditsController::LineNames> CreditsController::PairNames(
    const std::vector<std::string>& names) {
    const auto fitsColumn = [&](size_t i) {
        return i < names.size() && CountLetters(names[i]) <= CHAR_LIMIT_FOR_TWO_COLUMNS;
    };
    std::vector<LineNames> lines;
    for (size_t i = 0; i < names.size();) {
        const bool areTwo = fitsColumn(i) && fitsColumn(i + 1);
        lines.push_back({names[i], areTwo ? names[i + 1] : ""});
        i += areTwo ? 2 : 1;
    }
    return lines;
}

void CreditsController::Created() {
    m_lineNames = PairNames(BackersNames);
    for (size_t i = 0; i < std::min(size_t(m_lines), m_lineNames.size()); ++i) {
        TextMesh& left = MakeText(*m_leftRoot, TextMesh::Align::Left, i);
        TextMesh& right = MakeText(*m_rightRoot, TextMesh::Align::Right, i);
        lines_.push_back(Showing({&left, &right, i}, i));
    }
}

TextMesh& CreditsController::MakeText(SceneObject& column, TextMesh::Align align, size_t number) const {
    SceneObject& object = World::Spawn(m_linePrefab, {}, &column);
    object.SetName("Line " + std::to_string(number));
    object.SetLayer(column.Layer());
    object.Get<TextMesh>()->align = align;
    return *object.Get<TextMesh>();
}

float CreditsController::HeightOf(size_t number) const {
    return m_offset - float(number) * DISTANCE_BETWEEN_LINES;
}

float CreditsController::LowestHeight() const {
    return m_leftRoot->Position().y + (m_lineNames.empty() ? 0 : HeightOf(m_lineNames.size() - 1));
}

CreditsController::Line CreditsController::Showing(Line line, size_t number) const {
    line.number = number;
    line.left->text = m_lineNames[number].LeftName;
    line.right->text = m_lineNames[number].RightName;
    for (TextMesh* text : {line.left, line.right}) text->Host().SetLocalPosition({0, HeightOf(number), 0});
    return line;
}

void CreditsController::AfterFrame() {
    if (lines_.empty()) return;
    while (MovingUp && lines_.back().number + 1 < m_lineNames.size() &&
           lines_.front().left->Position().y > m_maximumY) {
        lines_.push_back(Showing(lines_.front(), lines_.back().number + 1));
        lines_.pop_front();
    }
    while (!MovingUp && lines_.front().number > 0 && lines_.back().left->Position().y < m_minimumY) {
        lines_.push_front(Showing(lines_.back(), lines_.front().number - 1));
        lines_.pop_back();
    }
}
