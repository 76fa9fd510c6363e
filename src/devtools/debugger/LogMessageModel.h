// LogMessageModel: a line of the log as the debugger keeps it.
#pragma once

#include "core/util/DateTime.h"

namespace brask {

enum class LogType { Error, Warning, Log, Exception };

struct LogMessageModel {
    DateTime mTime;
    std::string mContentMessage;
    LogType mLogType = LogType::Log;
    std::string mStackMessage; // the place that threw, of an exception

    std::string ToString() const {
        return mContentMessage + "\r\n" + engine::Replace(mStackMessage, "\n", "\r\n");
    }
};

} // namespace brask
