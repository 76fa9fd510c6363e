// LogStep: lines of the log that begin with the time and a title.
#pragma once

namespace brask {

class LogStep {
public:
    static constexpr const char* DEFAULT_TITLE = "KOVEL";
    static constexpr const char* DEFAULT_TITLE_COMBINE = " [KOVEL] ";

    static void Debug(const std::string& content, const std::string& title = DEFAULT_TITLE_COMBINE);
    static void Error(const std::string& content, const std::string& title = DEFAULT_TITLE_COMBINE);
};

} // namespace brask
