/*
 * Opens a file for lines, making its folder first; if either step fails, the reason is logged.
 */
#include "devtools/debugger/LoggerBraskWriter.h"

#include "engine/files/Files.h"

#include <cstring>

LoggerBraskWriter::LoggerBraskWriter(const std::string& path, bool append) {
    // With one kind of slash, rfind finds the folder in either spelling. A bare file name gets the
    // current folder, ".".
    std::string file = engine::Replace(path, "\\", "/");
    auto end = file.rfind('/');
    if (auto made = engine::Files::MakeFolder(end == std::string::npos ? "." : file.substr(0, end));
        !made) {
        Log::Error("ERROR:" + made.error());
        // The stream stays closed, so PushLog drops its lines.
        return;
    }
    sw.open(file, append ? std::ios::app : std::ios::trunc);
    if (!sw)
        Log::Error("ERROR:" + file + ": " + std::strerror(errno));
}

void LoggerBraskWriter::PushLog(const Text& msg) {
    if (sw.is_open() && msg.IsSet())
        sw << msg << "\n";
}
