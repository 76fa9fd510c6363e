// Log: the one log of the client. Tests and the debug console listen to it through a sink.
#pragma once

#include <functional>
#include <source_location>
#include <string_view>

namespace engine {

class Log {
public:
    enum class Level { Info, Warning, Error };
    using Sink = std::function<void(Level, std::string_view)>;

    static void Info(std::string_view message) { Write(Level::Info, message); }
    static void Warning(std::string_view message) { Write(Level::Warning, message); }
    static void Error(std::string_view message) { Write(Level::Error, message); }
    static void Write(Level level, std::string_view message);

    // The launch settings turn the whole log on or off; errors are always written.
    static void SetEnabled(bool enabled);
    static bool IsEnabled();

    // Called for every line in addition to standard error. Returns a number for RemoveSink.
    static int AddSink(Sink sink);
    static void RemoveSink(int number);
    static void SetQuiet(bool quiet); // nothing on standard error; sinks still hear everything
};

} // namespace engine
