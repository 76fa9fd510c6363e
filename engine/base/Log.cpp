/*
 * Writes messages to standard error and then to the registered sinks, in the order they were
 * added. One mutex guards the switches and the sink table. Sinks run after it is released, so that
 * one may log without a deadlock.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <map>
#include <mutex>
#include <string>

namespace engine {

namespace {

std::mutex mutex;
bool enabled = true;
bool quiet = false;
int lastSink = 0;

std::map<int, Log::Sink>& Sinks() {
    static std::map<int, Log::Sink> sinks;
    return sinks;
}

const char* LevelName(Log::Level level) {
    switch (level) {
    case Log::Level::Warning: return "warning: ";
    case Log::Level::Error: return "error: ";
    default: return "";
    }
}

} // namespace

void Log::Write(Level level, std::string_view message) {
    std::map<int, Sink> sinks; // a copy: a sink may log, or remove itself
    {
        std::lock_guard lock(mutex);
        if (!enabled && level != Level::Error)
            return;
        // A view need not end in a zero, so its length is passed along.
        if (!quiet)
            std::fprintf(stderr, "%s%.*s\n", LevelName(level), int(message.size()), message.data());
        sinks = Sinks();
    }
    // A sink that another thread removes meanwhile can still get this message.
    for (const auto& [number, sink] : sinks)
        sink(level, message);
}

void Log::SetEnabled(bool on) {
    std::lock_guard lock(mutex);
    enabled = on;
}

bool Log::IsEnabled() {
    std::lock_guard lock(mutex);
    return enabled;
}

int Log::AddSink(Sink sink) {
    std::lock_guard lock(mutex);
    // Numbers start at 1 and are not handed out again, so an old one cannot remove a newer sink.
    Sinks()[++lastSink] = std::move(sink);
    return lastSink;
}

void Log::RemoveSink(int number) {
    std::lock_guard lock(mutex);
    Sinks().erase(number);
}

void Log::SetQuiet(bool on) {
    std::lock_guard lock(mutex);
    quiet = on;
}

} // namespace engine
