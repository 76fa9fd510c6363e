/*
 * Joins time, title and text without separators, which is why the default title brings its own
 * spaces.
 */
#include "devtools/debugger/LogStep.h"

#include "core/util/DateTime.h"

namespace brask {

static std::string Now() { return FormatDate(LocalNow(), "yyMMdd-HHmmss"); }

void LogStep::Debug(const std::string& content, const std::string& title) {
    Log::Info(Now() + title + content);
}

void LogStep::Error(const std::string& content, const std::string& title) {
    Log::Error(Now() + title + content);
}

} // namespace brask
