#pragma once
#include <string>

#include "engine/log/Log.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

/// Shows the latest lines of the log, which are kept from the moment the first scene has opened. Closing it, by
/// deactivating it, ends it: each viewer begins afresh.
class LogWriter : public Engine::Component {
public:
    static constexpr int MaxLogEntries = 200;

    /// Begins to keep the log's lines.
    static void OnBoot();
    static void WriteLog(const Engine::Log::Entry& entry);
    /// How many of all lines until now told of errors.
    static int ErrorsSoFar();

    /// Puts what is shown on the clipboard.
    void Copy();

    void OnCreated() override;
    void OnEnabled() override { _hasScrolledToBottom = false; }
    void OnDisabled() override;
    void OnFrame() override;

private:
    void BuildDisplays();
    const std::string& Display() const;

    Engine::Ref<Engine::Text> _logText;
    /// Whether stack traces are shown.
    Engine::Ref<Engine::Toggle> _trace;
    Engine::Ref<Engine::ScrollBar> _scrollbar;
    std::string _cachedDisplayWithTrace, _cachedDisplayWithoutTrace;
    /// How many lines there were when the displays were built and last shown.
    int _built = -1, _shown = -1;
    bool _hasScrolledToBottom = false;
    DESCRIBE(LogWriter, (Engine::Component), _logText, _trace, _scrollbar, Copy)
};

/// Opens a viewer whenever the button beside it is pressed.
class LogWriterButton : public Engine::Component {
public:
    void OnStarted() override;

private:
    void Open();
    Engine::Ref<LogWriter> _logWriter;
    DESCRIBE(LogWriterButton, (Engine::Component), _logWriter)
};
