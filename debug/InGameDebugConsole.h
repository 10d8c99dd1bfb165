// A window over the game with the lines of its log. Entries that repeat the last one are counted, not listed.
// Its first line has what a key or a click does; while it is closed, only the way to open it is left of that.
#pragma once

#include "debug/ConcurrentQueue.h"
#include "engine/log/Log.h"
#include "engine/sprite/TextMesh.h"

class ColorBox;

struct LogEntry {
    int Count = 1;
    std::string Message, StackTrace;
    Log::Type Type = Log::Type::Log;

    bool Repeats(const LogEntry& other) const {
        return Message == other.Message && StackTrace == other.StackTrace && Type == other.Type;
    }
};

class InGameDebugConsole : public Component {
public:
    enum class Corner {
        UpperLeft,
        UpperMiddle,
        UpperRight,
        CenterLeft,
        CenterMiddle,
        CenterRight,
        LowerLeft,
        LowerMiddle,
        LowerRight
    };
    static constexpr size_t maxMessageLength = 16382;

    bool _openOnStart = false, _dontDestroyOnLoad = true;
    bool _log = true, _warning = true, _error = true, _exception = true, _assert = true;  // which are shown
    bool _autoScrollToBottom = true, _onlyLastLog = false;
    bool _restrictLogCount = false;
    int _maxLogCount = 50;
    bool _collapseLogOnStart = false;
    int _logFontSize = 12;
    Corner _startCorner = Corner::LowerLeft;
    float _screenWidthPercent = 0.5f, _screenHeightPercent = 0.25f;
    std::shared_ptr<SpriteCollection> font;

    void ToggleConsole() { _isVisible = !_isVisible; }
    void ToggleLogs() { _log = !_log; }
    void ToggleWarnings() { _warning = !_warning; }
    void ToggleErrors() { _error = _exception = _assert = !_error; }
    void Show() { _isVisible = true; }
    void Hide() { _isVisible = false; }
    void ChangeFontSize(int newFontSize) { _logFontSize = newFontSize; }
    void IncreaseFontSize() { ++_logFontSize; }
    void DecreaseFontSize() { _logFontSize = std::max(1, _logFontSize - 1); }
    void ScrollToBottom() { isAtEnd_ = true; }

    const std::vector<LogEntry>& Entries() const { return _logs; }
    Rect WindowArea() const;  // in screen pixels from the upper left: bottom is the larger one

    struct Row {
        std::string text;
        Color color;
        int count;  // shown behind it; 0 for none
    };
    std::vector<Row> Rows() const;  // as the window lists them

    void Created() override;
    void Enabled() override;
    void Started() override;
    void Frame() override;
    void Disabled() override;
    DESCRIBED

private:
    void Add(LogEntry entry);
    bool IsShown(Log::Type type) const;
    void MakeWindow();
    void ShowControls();
    std::vector<Row> Lines(float width) const;  // the rows, broken to this width
    void Scroll(size_t fitting, size_t lastFirstLine);
    void ShowLines();

    bool _isVisible = false, _isCollapsed = false;
    std::vector<LogEntry> _logs;
    // Shared with the log's callback, which may still run on another thread when the console has gone.
    std::shared_ptr<ConcurrentQueue<LogEntry>> _queuedLogs = std::make_shared<ConcurrentQueue<LogEntry>>();
    int listener_ = 0;
    size_t firstLine_ = 0;  // that the window shows
    bool isAtEnd_ = true;   // then it follows new ones

    Ref<SceneObject> window_, panel_;
    std::vector<Ref<TextMesh>> controls_, lines_;
};
NAMED_VALUES(InGameDebugConsole::Corner, UpperLeft, UpperMiddle, UpperRight, CenterLeft, CenterMiddle,
             CenterRight, LowerLeft, LowerMiddle, LowerRight)
