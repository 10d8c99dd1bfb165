#include "debug/InGameDebugConsole.h"

#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/ColorBox.h"

DESCRIBE(InGameDebugConsole, Component,
         FIELDS(_openOnStart, _dontDestroyOnLoad, _log, _warning, _error, _exception, _assert,
                _autoScrollToBottom, _onlyLastLog, _restrictLogCount, _maxLogCount, _collapseLogOnStart,
                _logFontSize, _startCorner, _screenWidthPercent, _screenHeightPercent, font),
         METHODS(ToggleConsole, Show, Hide, ChangeFontSize, IncreaseFontSize, DecreaseFontSize,
                 ScrollToBottom))

static const char* const LAYER = "Console";  // seen by the window's own camera only

void InGameDebugConsole::Created() {
    if (_dontDestroyOnLoad) World::KeepAcrossScenes(Host());
}

void InGameDebugConsole::Enabled() {
    listener_ = Log::AddListener([queue = _queuedLogs](Log::Type type, const std::string& text) {
        queue->Enqueue({1, text, type == Log::Type::Exception ? Log::StackTrace() : "", type});
    });
}
void InGameDebugConsole::Disabled() { Log::RemoveListener(listener_); }

void InGameDebugConsole::Started() {
    _isVisible = _isVisible || _openOnStart;
    _isCollapsed = _collapseLogOnStart;
}

void InGameDebugConsole::Add(LogEntry entry) {
    if (!_logs.empty() && entry.Repeats(_logs.back())) {
        ++_logs.back().Count;
        return;
    }
    _logs.push_back(std::move(entry));
    size_t most = size_t(std::max(_maxLogCount, 0));
    if (_restrictLogCount && _logs.size() > most) _logs.erase(_logs.begin(), _logs.end() - long(most));
}

void InGameDebugConsole::Frame() {
    constexpr int MOST_IN_A_FRAME = 1000;  // a thread that never stops logging must not stop the game
    for (int i = 0; i < MOST_IN_A_FRAME; ++i) {
        auto entry = _queuedLogs->TryDequeue();
        if (!entry) break;
        Add(std::move(*entry));
    }
    if (!window_ && _isVisible) MakeWindow();
    if (window_) window_->SetActive(_isVisible);
    if (_isVisible) ShowRows();
}

// ---- what is listed

bool InGameDebugConsole::IsShown(Log::Type type) const {
    switch (type) {
        case Log::Type::Error:
            return _error;
        case Log::Type::Assert:
            return _assert;
        case Log::Type::Warning:
            return _warning;
        case Log::Type::Log:
            return _log;
        case Log::Type::Exception:
            return _exception;
    }
    return false;
}

static Color ColorOf(Log::Type type) {
    if (type == Log::Type::Error || type == Log::Type::Exception) return {1, 0, 0, 1};
    if (type == Log::Type::Warning) return {1, 0.92156863f, 0.015686275f, 1};
    return {};
}

static std::string Cut(const std::string& text) {
    size_t units = 0, end = 0;  // of 16 bits, as the length is counted in; rare letters take two
    for (size_t at = 0; at < text.size(); end = at) {
        units += NextLetter(text, at).size() == 4 ? 2 : 1;
        if (units > InGameDebugConsole::maxMessageLength) break;
    }
    return text.substr(0, end);
}

std::vector<InGameDebugConsole::Row> InGameDebugConsole::Rows() const {
    std::vector<Row> rows;
    for (size_t i = _logs.size(); i-- > 0;) {  // from the newest
        const LogEntry& entry = _logs[i];
        if (!IsShown(entry.Type)) continue;
        int copies = _isCollapsed ? 1 : entry.Count;
        rows.insert(rows.end(), size_t(copies),
                    {Cut(entry.Message), ColorOf(entry.Type), _isCollapsed ? entry.Count : 0});
        if (_onlyLastLog) break;
    }
    std::reverse(rows.begin(), rows.end());
    return rows;
}

// ---- the window

Rect InGameDebugConsole::WindowArea() const {
    float width = _screenWidthPercent * SCREEN_WIDTH, height = _screenHeightPercent * SCREEN_HEIGHT;
    int column = int(_startCorner) % 3, row = int(_startCorner) / 3;
    float left = (SCREEN_WIDTH - width) * float(column) / 2, top = (SCREEN_HEIGHT - height) * float(row) / 2;
    return {left, top + height, left + width, top};
}

void InGameDebugConsole::MakeWindow() {
    window_ = &World::Create("Console", &Host());
    Camera& camera = window_->Add<Camera>();
    camera.layers = {LAYER};
    window_->SetLayer(LAYER);
    SceneObject& panel = World::Create("Panel", window_.Get());
    panel.SetLayer(LAYER);
    panel.Add<ColorBox>().color = {0, 0, 0, 0.7f};
}

void InGameDebugConsole::Scroll(size_t lastFirstRow) {
    const Rect area = WindowArea();
    const Vector2 pointer = Input::Pointer();
    const bool isPointedAt = area.left <= pointer.x && pointer.x <= area.right && area.top <= pointer.y &&
                             pointer.y <= area.bottom;
    const float wanted = float(isAtEnd_ ? lastFirstRow : firstRow_) - (isPointedAt ? Input::Wheel() : 0);
    firstRow_ = _autoScrollToBottom ? lastFirstRow : size_t(std::clamp(wanted, 0.f, float(lastFirstRow)));
    isAtEnd_ = firstRow_ == lastFirstRow;
}

void InGameDebugConsole::ShowRows() {
    constexpr float MARGIN = 2;
    auto toWindow = [](float x, float y) {  // from screen pixels to units around the camera
        return Vector2{(x - SCREEN_WIDTH / 2) / PIXELS_PER_UNIT, (SCREEN_HEIGHT / 2 - y) / PIXELS_PER_UNIT};
    };
    Rect area = WindowArea();
    Vector2 low = toWindow(area.left, area.bottom), high = toWindow(area.right, area.top);
    SceneObject& panel = *window_->Find("Panel");
    panel.SetLocalPosition((low + high) / 2);
    panel.Get<ColorBox>()->size = high - low;

    float lineHeight = float(_logFontSize) * 1.2f / PIXELS_PER_UNIT;
    size_t fitting =
        size_t(std::max(1.f, (high.y - low.y - 2 * MARGIN) / lineHeight - 1));  // below the title
    std::vector<Row> rows = Rows();
    Scroll(rows.size() > fitting ? rows.size() - fitting : 0);
    while (lines_.size() < fitting + 1) {
        SceneObject& line = World::Create("Line", window_.Get());
        line.SetLayer(LAYER);
        lines_.push_back(&line.Add<TextMesh>());
        lines_.back()->font = font;
        lines_.back()->order = 1;
    }
    for (size_t i = 0; i < lines_.size(); ++i) {
        TextMesh& line = *lines_[i];
        size_t row = firstRow_ + i - 1;
        bool isTitle = i == 0, isRow = !isTitle && i <= fitting && row < rows.size();
        line.text = isTitle ? "Console" : isRow ? rows[row].text.substr(0, rows[row].text.find('\n')) : "";
        if (isRow && rows[row].count > 0) line.text += "  [" + std::to_string(rows[row].count) + "]";
        line.color = isRow ? rows[row].color : Color{};
        line.scale = lineHeight / font->LineHeight();
        line.Host().SetLocalPosition({low.x + MARGIN, high.y - MARGIN - lineHeight * float(i + 1)});
        line.CutTo({low.x, low.y, high.x, high.y});
    }
}
