/*
 * Shows the game's log in a window of its own, drawn by its own camera. A listener puts each line
 * into a queue, and Frame moves them from there into _logs, merging repeats. Frame then makes the
 * window if there is none, handles the keys and lays out the controls. While the window is open it
 * goes on to filter the entries into rows, break the rows into lines and fill a pool of text
 * objects with those in view. Only the listener works outside Frame, so the queue is the one thing
 * shared with threads that log.
 */
#include "debug/InGameDebugConsole.h"

#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/ColorBox.h"
#include "engine/widget/Button.h"

DESCRIBE(InGameDebugConsole, Component,
         FIELDS(_openOnStart, _dontDestroyOnLoad, _log, _warning, _error, _exception, _assert,
                _autoScrollToBottom, _onlyLastLog, _restrictLogCount, _maxLogCount, _collapseLogOnStart,
                _logFontSize, _startCorner, _screenWidthPercent, _screenHeightPercent, font),
         METHODS(ToggleConsole, ToggleLogs, ToggleWarnings, ToggleErrors, Show, Hide, ChangeFontSize,
                 IncreaseFontSize, DecreaseFontSize, ScrollToBottom))

static const char* const LAYER = "Console";  // seen by the window's own camera only

namespace {
// One entry serves both a key and a clickable label. While isOn gives false the label is drawn
// faint.
struct Control {
    const char* label;
    int key;
    void (InGameDebugConsole::*use)();
    bool (*isOn)(const InGameDebugConsole& console);
};
bool Always(const InGameDebugConsole&) { return true; }
}  // namespace

// The first one is there also while the window is closed.
static const Control CONTROLS[] = {
    {"F12 Console", Keys::F1 + 11, &InGameDebugConsole::ToggleConsole, Always},
    {"F5 Log", Keys::F1 + 4, &InGameDebugConsole::ToggleLogs, [](auto& console) { return console._log; }},
    {"F6 Warnings", Keys::F1 + 5, &InGameDebugConsole::ToggleWarnings,
     [](auto& console) { return console._warning; }},
    {"F7 Errors", Keys::F1 + 6, &InGameDebugConsole::ToggleErrors,
     [](auto& console) { return console._error; }},
    {"F8 Smaller", Keys::F1 + 7, &InGameDebugConsole::DecreaseFontSize, Always},
    {"F9 Larger", Keys::F1 + 8, &InGameDebugConsole::IncreaseFontSize, Always},
};

void InGameDebugConsole::Created() {
    if (_dontDestroyOnLoad) World::KeepAcrossScenes(Host());
}

void InGameDebugConsole::Enabled() {
    // Captures the queue and not the console, so a line arriving from another thread touches
    // nothing but the queue. A stack trace is taken here, where the exception is being logged; by
    // the time Frame runs it would be a different one.
    listener_ = Log::AddListener([queue = _queuedLogs](Log::Type type, const std::string& text) {
        queue->Enqueue({1, text, type == Log::Type::Exception ? Log::StackTrace() : "", type});
    });
}
void InGameDebugConsole::Disabled() { Log::RemoveListener(listener_); }

void InGameDebugConsole::Started() {
    _isVisible = _isVisible || _openOnStart;
    _isCollapsed = _collapseLogOnStart;
}

// Merges only with the newest entry: A, A, B, A gives three entries with counts 2, 1 and 1. The
// limit is applied after a new entry is added, from the oldest end: with a limit of 100, the 101st
// pushes out the first. A negative limit counts as 0 and leaves the list empty, which is why
// back() is guarded.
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
    // What is left over stays in the queue for the next frame.
    for (int i = 0; i < MOST_IN_A_FRAME; ++i) {
        auto entry = _queuedLogs->TryDequeue();
        if (!entry) break;
        Add(std::move(*entry));
    }
    if (!window_) MakeWindow();
    // A closed window reacts to the first control's key only. Visibility is read anew for each
    // control, so keys pressed together with F12 already follow the new state.
    for (const Control& control : CONTROLS)
        if (Input::WentDown(control.key) && (_isVisible || control.key == CONTROLS[0].key))
            (this->*control.use)();
    panel_->SetActive(_isVisible);
    ShowControls();
    if (_isVisible) ShowLines();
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

// Cuts between letters, never inside one: end moves on only after a letter has fitted. If the
// limit were 4, three plain letters followed by a four-byte one would make 5 units, so the three
// would be kept.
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
    // Going backwards lets _onlyLastLog stop at the newest entry that passes the filter; the order
    // is turned round at the end. An entry with count 3 gives one row marked 3 when collapsed,
    // otherwise three unmarked rows, even with _onlyLastLog.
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
    // The sizes are fractions of the screen, with 1 for all of it. The corner is a cell of a three
    // by three grid, counted row by row: 5 gives column 2 and row 1, so the window touches the
    // right edge at middle height. In the result y grows downwards, so bottom is the larger
    // number.
    float width = _screenWidthPercent * SCREEN_WIDTH, height = _screenHeightPercent * SCREEN_HEIGHT;
    int column = int(_startCorner) % 3, row = int(_startCorner) / 3;
    float left = (SCREEN_WIDTH - width) * float(column) / 2, top = (SCREEN_HEIGHT - height) * float(row) / 2;
    return {left, top + height, left + width, top};
}

static TextMesh& AddText(SceneObject& parent, const std::shared_ptr<SpriteCollection>& font) {
    SceneObject& object = World::Create("Text", &parent);
    // Set on each object made here, as the window's camera draws this layer alone.
    object.SetLayer(LAYER);
    TextMesh& text = object.Add<TextMesh>();
    text.font = font;
    text.order = 1;
    return text;
}

void InGameDebugConsole::MakeWindow() {
    constexpr int OVER_ALL = 1000;
    window_ = &World::Create("Console", &Host());
    window_->SetLayer(LAYER);
    Camera& camera = window_->Add<Camera>();
    camera.layers = {LAYER};
    camera.depth = OVER_ALL;
    panel_ = &World::Create("Panel", window_.Get());
    panel_->SetLayer(LAYER);
    panel_->Add<ColorBox>().color = {0, 0, 0, 0.7f};
    panel_->Add<Button>();  // or a click would go through to the game
    for (const Control& control : CONTROLS) {
        // A child of the window and not of the panel, or the first label would vanish with the
        // panel when the console is closed.
        TextMesh& label = AddText(*window_, font);
        label.text = control.label;
        // Keeping a reference to control is sound because CONTROLS is static. The labels are
        // stored in the same order, and ShowControls pairs them by index.
        label.Host().Add<Button>().CLICK.Add(*this, [this, &control](Button&) { (this->*control.use)(); });
        controls_.push_back(&label);
    }
}

// From screen pixels to units around the window's camera.
static Vector2 ToWindow(float x, float y) {
    // Moves the origin to the middle of the screen and turns y upwards: the middle becomes (0, 0),
    // and the top left corner has a negative x and a positive y.
    return {(x - SCREEN_WIDTH / 2) / PIXELS_PER_UNIT, (SCREEN_HEIGHT / 2 - y) / PIXELS_PER_UNIT};
}

static constexpr float MARGIN = 2;

static float LineHeight(int fontSize) { return float(fontSize) * 1.2f / PIXELS_PER_UNIT; }
static constexpr int CONTROL_SIZE = 12;  // so that none leaves the window when the log's letters grow

void InGameDebugConsole::ShowControls() {
    constexpr float GAP = 6;
    const Rect area = WindowArea();
    Vector2 place = ToWindow(area.left, area.top) + Vector2{MARGIN, -MARGIN - LineHeight(CONTROL_SIZE)};
    for (size_t i = 0; i < controls_.size(); ++i) {
        TextMesh& label = *controls_[i];
        label.Host().SetActive(_isVisible || i == 0);
        // The scale is set before Size() is read below, since the next label starts where this one
        // ends.
        label.scale = LineHeight(CONTROL_SIZE) / font->LineHeight();
        label.color = {1, 1, 1, CONTROLS[i].isOn(*this) ? 1 : 0.4f};
        label.Host().SetLocalPosition(place);
        place.x += label.Size().x + GAP;
    }
}

// Keeps firstLine_ within 0 and lastFirstLine. With 50 lines and 20 fitting, the last first line
// is 30; page up from the end goes to 10. The view then stays at 10 while new lines come, whereas
// a view at the end moves along with them. The sum is done in float because it may fall below 0,
// which size_t cannot hold. _autoScrollToBottom overrules keys and wheel.
void InGameDebugConsole::Scroll(size_t fitting, size_t lastFirstLine) {
    constexpr float LINES_A_NOTCH = 3;
    const Rect area = WindowArea();
    const Vector2 pointer = Input::Pointer();
    const bool isPointedAt = area.left <= pointer.x && pointer.x <= area.right && area.top <= pointer.y &&
                             pointer.y <= area.bottom;
    const int pages = Input::WentDown(Keys::PageDown) - Input::WentDown(Keys::PageUp);
    const float wanted = float(isAtEnd_ ? lastFirstLine : firstLine_) + float(pages) * float(fitting) -
                         (isPointedAt ? Input::Wheel() * LINES_A_NOTCH : 0);
    firstLine_ = _autoScrollToBottom ? lastFirstLine : size_t(std::clamp(wanted, 0.f, float(lastFirstLine)));
    isAtEnd_ = firstLine_ == lastFirstLine;
}

std::vector<InGameDebugConsole::Row> InGameDebugConsole::Lines(float width) const {
    std::vector<Row> lines;
    for (const Row& row : Rows()) {
        // The count is joined to the text before breaking, so it wraps along with it; the finished
        // lines therefore carry 0.
        const std::string count = row.count > 0 ? "  [" + std::to_string(row.count) + "]" : "";
        const std::string text = row.text + count;
        for (const TextMesh::Line& line : TextMesh::Broken(text, *font, width))
            lines.push_back({text.substr(line.from, line.to - line.from), row.color, 0});
    }
    return lines;
}

// The order matters: the number of fitting lines and the broken lines are needed by Scroll, which
// sets the firstLine_ that the loop below reads.
void InGameDebugConsole::ShowLines() {
    const Rect area = WindowArea();
    const Vector2 low = ToWindow(area.left, area.bottom), high = ToWindow(area.right, area.top);
    panel_->SetLocalPosition((low + high) / 2);
    panel_->Get<ColorBox>()->size = high - low;

    const float top = high.y - MARGIN - LineHeight(CONTROL_SIZE), height = LineHeight(_logFontSize),
                scale = height / font->LineHeight();
    // At least one line, even if the letters are taller than the window, so that paging still
    // moves.
    const size_t fitting = size_t(std::max(1.f, (top - MARGIN - low.y) / height));
    // Lines are broken in the font's own size, so the width is divided by the scale: at scale 0.5
    // twice as much text fits.
    const std::vector<Row> lines = Lines((high.x - low.x - 2 * MARGIN) / scale);
    Scroll(fitting, lines.size() > fitting ? lines.size() - fitting : 0);
    while (lines_.size() < fitting) lines_.push_back(&AddText(*panel_, font));
    // The pool only grows. With larger letters fewer lines fit, and the spare ones are blanked
    // here.
    for (size_t i = 0; i < lines_.size(); ++i) {
        TextMesh& text = *lines_[i];
        const bool isLine = i < fitting && firstLine_ + i < lines.size();
        text.text = isLine ? lines[firstLine_ + i].text : "";
        if (isLine) text.color = lines[firstLine_ + i].color;
        text.scale = scale;
        // Text objects are children of the panel, which sits at the window's middle, so that
        // middle is subtracted.
        text.Host().SetLocalPosition(Vector2{low.x + MARGIN, top - height * float(i + 1)} - (low + high) / 2);
    }
}
