// LoggerWindow: lists the last lines of the log, shows one in full and saves them all.
#pragma once

#include "devtools/debugger/IDebugWindow.h"
#include "devtools/debugger/LogMessageModel.h"

#include <deque>
#include <memory>

namespace engine {
class Label;
class ListRow;
class ListView;
class Toggle;
} // namespace engine

namespace brask {

class LoggerWindow final : public BaseDebugWindow {
    DESCRIBED(LoggerWindow)
    ~LoggerWindow() override;

    void Init() override; // hears the log from now on
    void Exit() override;
    void DrawWindow() override;
    void SaveLog(); // into a file; the list is empty then

    void Save(); // the same, but the list stays
    void Clear();
    void Copy(); // the chosen line to the clipboard
    void Refresh() { isChanged_ = true; }

private:
    using Message = std::shared_ptr<const LogMessageModel>;
    void Add(const Message& message);
    bool IsFiltered(LogType kind) const;
    void Select(const Message& message);
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    // What they are on for is left out.
    Ref<engine::Toggle> mIsFilterLog, mIsFilterError, mIsFilterFatal, mIsFilterWarnning;
    Ref<engine::Toggle> mIsLockScroll; // stays at the end of the list
    Ref<engine::ListView> mList;
    Ref<Node> mDetail;
    Ref<engine::Label> mMessage, mStack;

    std::deque<Message> mListLogMessageCnt; // the oldest first
    std::vector<Message> shown_;            // those that aren't filtered
    Message chosen_;
    bool isChanged_ = true;
    int sink_ = 0;
};

} // namespace brask
