/*
 * Collects log lines from all threads and shows them in a list that can be filtered. The sink set
 * by Init builds a message on the thread that logs, then has Add put it into the list on the main
 * thread, so the list needs no lock. Changes only raise isChanged_; DrawWindow rebuilds shown_
 * from the filters and refills the rows. Selecting a row sets chosen_, which the detail view and
 * Copy use.
 */
#include "devtools/debugger/LoggerWindow.h"

#include "devtools/debugger/LoggerWriter.h"
#include "devtools/debugger/ezDebugger.h"
#include "engine/base/MainThread.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

#include <thread>

namespace brask {

DESCRIBE(LoggerWindow, BaseDebugWindow,
         FIELDS(mIsFilterLog, mIsFilterError, mIsFilterFatal, mIsFilterWarnning, mIsLockScroll,
                mList, mDetail, mMessage, mStack),
         METHODS(Save, Clear, Copy, Refresh))

using engine::Label;
using engine::ListRow;
using engine::ListView;
using engine::Toggle;

static constexpr std::string_view LogTimeFormat = "[HH:mm:ss.fff dd,MM]";

// Has to run on the thread that logs, during the call: the current exception belongs to that
// thread, and the time would be late after a post.
static std::shared_ptr<LogMessageModel> MakeMessage(Log::Level level, std::string_view line) {
    auto message = std::make_shared<LogMessageModel>();
    message->mTime = LocalNow();
    message->mContentMessage = line;
    if (level != Log::Level::Error)
        return message;
    message->mLogType = LogType::Error;
    if (auto thrown = std::current_exception()) { // an error that was just caught is being logged
        message->mLogType = LogType::Exception;
        try {
            // Throwing it again is the way to learn its type; both handlers end here, so nothing
            // escapes into the code that logs.
            std::rethrow_exception(thrown);
        } catch (const Error& error) {
            message->mStackMessage = error.Place();
        } catch (...) { // the others don't know their place
        }
    }
    return message;
}

LoggerWindow::~LoggerWindow() { Log::RemoveSink(sink_); }

void LoggerWindow::Init() {
    // A second Init replaces the sink; otherwise each line would be listed twice.
    Log::RemoveSink(sink_);
    // The thread that calls Init counts as the main one. The window is held as a Ref and checked
    // before use, since a posted message may arrive when it is gone.
    sink_ = Log::AddSink([window = Ref<LoggerWindow>(this), main = std::this_thread::get_id()](
                             Log::Level level, std::string_view line) {
        // Warnings never enter the list.
        if (level == Log::Level::Warning)
            return;
        auto add = [window, message = MakeMessage(level, line)] {
            if (window)
                window->Add(message);
        };
        if (std::this_thread::get_id() == main)
            add();
        else
            engine::MainThread::Post(add);
    });
}

void LoggerWindow::Exit() {
    // Setting sink_ to 0 keeps the destructor from removing the same sink again.
    Log::RemoveSink(std::exchange(sink_, 0));
    Clear();
}

void LoggerWindow::Add(const Message& message) {
    mListLogMessageCnt.push_back(message);
    // Drops the oldest lines above the limit. Messages are shared, so a dropped one stays valid
    // while it is chosen or still in shown_.
    while (int(mListLogMessageCnt.size()) > ezDebugger::Max_LOGLINES)
        mListLogMessageCnt.pop_front();
    Refresh();
}

void LoggerWindow::Clear() {
    mListLogMessageCnt.clear();
    // Also lets go of the chosen line, which would otherwise stay in the detail view, and asks for
    // a redraw.
    Select({});
}

void LoggerWindow::SaveLog() {
    Save();
    // The list is emptied only if the file could be opened, so a failed save loses no lines.
    if (LoggerWriter::IsOpen())
        Clear();
}

void LoggerWindow::Save() {
    // Starts a file in the data folder. If that fails, the lines pushed below are dropped.
    LoggerWriter::StartLog(true, "logs");
    std::vector<std::string> lines;
    for (const Message& message : mListLogMessageCnt)
        lines.push_back(message->ToString());
    LoggerWriter::PushLog(lines);
    LoggerWriter::Save();
}

void LoggerWindow::Copy() {
    if (chosen_)
        engine::Device::SetClipboard(chosen_->mContentMessage + "\n" + chosen_->mStackMessage);
}

// -- What shows --------------------------------------------------------------------------------------

bool LoggerWindow::IsFiltered(LogType kind) const {
    switch (kind) {
    case LogType::Error: return mIsFilterError->IsOn();
    case LogType::Warning: return mIsFilterWarnning->IsOn();
    case LogType::Exception: return mIsFilterFatal->IsOn();
    default: return mIsFilterLog->IsOn();
    }
}

void LoggerWindow::DrawWindow() {
    // Many lines in one frame cost one rebuild. While the tab is closed the flag stays up, so the
    // first frame after opening catches up.
    if (!std::exchange(isChanged_, false))
        return;
    shown_.clear();
    for (const Message& message : mListLogMessageCnt)
        if (!IsFiltered(message->mLogType))
            shown_.push_back(message);
    // Started empty; the real count follows for the first time and later ones alike.
    if (!mList->IsStarted())
        mList->Start(0, this, &LoggerWindow::OnGetItemByIndex);
    mList->SetCount(int(shown_.size()));
    mList->Refresh();
    if (mIsLockScroll->IsOn() && !shown_.empty())
        mList->MoveTo(int(shown_.size()) - 1);

    mDetail->SetActive(bool(chosen_));
    if (chosen_) {
        mMessage->SetText(chosen_->mContentMessage);
        mStack->SetText(chosen_->mStackMessage);
    }
}

void LoggerWindow::Select(const Message& message) {
    chosen_ = message;
    Refresh();
}

Ref<ListRow> LoggerWindow::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    if (index < 0 || index >= int(shown_.size()))
        return {};
    auto row = list->NewRow("item");
    auto toggle = row->Get<Toggle>();
    // Rows are used again for other lines, so the handler is added once only. It asks the row for
    // its index when pressed, because the index given here may no longer be the row's by then.
    if (!std::exchange(row->isInitialised, true))
        toggle->changed.Add({this, [this, row](bool on) {
                                 // Switching the row off chooses nothing and so closes the detail
                                 // view.
                                 Select(on ? shown_[std::size_t(row->Index())] : Message());
                             }});
    const Message& message = shown_[std::size_t(index)];
    // Compares pointers, so of two lines with equal text only the chosen one is on. It is set
    // silently, as filling a row must not count as a press.
    toggle->SetOnSilently(message == chosen_);
    bool isPlain = message->mLogType == LogType::Log;
    row->ThisNode().Find("Kind")->Get<engine::Picture>()->SetFill(isPlain ? "rest" : "danger");
    row->ThisNode().Find("Text")->Get<Label>()->SetText(FormatDate(message->mTime, LogTimeFormat) +
                                                        ":" + message->mContentMessage);
    return row;
}

} // namespace brask
