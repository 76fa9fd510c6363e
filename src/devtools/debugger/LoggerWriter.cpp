/*
 * Writes lines into one log file shared by the whole program. StartLog ends the former file and
 * opens one named by the time; PushLog and PushLogItem add lines, and Save flushes them. Without
 * an open file, lines are dropped.
 */
#include "devtools/debugger/LoggerWriter.h"

#include "config/GameDefine.h"
#include "core/util/DateTime.h"
#include "engine/files/Files.h"

using engine::Files;

std::ofstream LoggerWriter::sw;

void LoggerWriter::StartLog(bool isSaveInCacheFolder, const std::string& logFolderName) {
    Clear();
    auto folder =
        Files::Below(isSaveInCacheFolder ? GameDefine::SetDataPath() : GameDefine::AppContentPath(),
                     logFolderName);
    // A folder that Below refuses takes the same way out as one that can't be made.
    auto made = folder ? Files::MakeFolder(*folder) : engine::Failure(folder.error());
    if (!made) {
        Log::Error("[Logger]: " + made.error());
        return;
    }
    std::string path = *folder + "/log" + FormatDate(LocalNow(), "yyyyMMdd-Hmmss") + ".log";
    Log::Error("[Logger]: " + path); // so that it shows while the log is off
    // The name is exact to the second, so a second start within it goes on in the same file.
    sw.open(path, std::ios::app);
    if (!sw)
        Log::Error("[Logger]: cannot write " + path);
}

void LoggerWriter::PushLog(const std::vector<std::string>& msg) {
    for (const std::string& line : msg)
        PushLogItem(line);
}

void LoggerWriter::PushLogItem(const std::string& msg) {
    if (IsOpen())
        sw << msg << "\n";
}

void LoggerWriter::Save() { sw.flush(); }

void LoggerWriter::Clear() {
    sw.close();
    // Closing a stream that has no file sets its fail state, as before the first start; this
    // resets it.
    sw.clear();
}
