/*
 * Writes the log into a new file for each player and start time, through a sink that Start adds
 * and Clear removes.
 */
#include "devtools/PureLogWriter.h"

#include "core/util/DateTime.h"
#include "engine/files/Files.h"

#include <fstream>
#include <mutex>

using engine::Files;

int PureLogWriter::sink = 0;

namespace {

struct LogFile {
    std::mutex mutex; // other threads log too
    std::ofstream file;

    void Write(Log::Level level, std::string_view line) {
        // Warnings are left out of the file.
        if (level == Log::Level::Warning)
            return;
        std::lock_guard lock(mutex);
        file << (level == Log::Level::Error ? "[Error] " : "[Log] ") << line << "\n\n"
             << std::flush;
    }
};

} // namespace

Result<void> PureLogWriter::Start(const std::string& player, const std::string& logFolderName) {
    // The former sink goes first, so there is never more than one, and none after a failed start.
    Clear();
    auto path =
        Files::Below(Files::DataFolder(), logFolderName + "/" + player + "_" +
                                              FormatDate(LocalNow(), "yyyyMMdd_Hmmss") + ".log");
    if (!path)
        return engine::Failure(path.error());
    if (auto made = Files::MakeFolder(path->substr(0, path->rfind('/'))); !made)
        return made;
    // Asked before opening, which creates the file. A second start within the same second appends
    // without another mark.
    const bool isNew = !Files::IsFile(*path);
    auto log = std::make_shared<LogFile>();
    log->file.open(*path, std::ios::app);
    if (!log->file)
        return engine::Failure("cannot write " + *path);
    if (isNew)
        log->file << "\xEF\xBB\xBF"; // some editors take it for another encoding without this mark
    // The sink shares ownership of the file, which therefore outlives this function.
    sink =
        Log::AddSink([log](Log::Level level, std::string_view line) { log->Write(level, line); });
    return {};
}

void PureLogWriter::Clear() { Log::RemoveSink(std::exchange(sink, 0)); }
