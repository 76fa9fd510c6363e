// LoggerWriter: writes lines into a new log file.
#pragma once

#include <fstream>

class LoggerWriter {
public:
    // Named by the second, in a folder of the data folder, or else of what the client brings along.
    static void StartLog(bool isSaveInCacheFolder = true,
                         const std::string& logFolderName = "logs");
    static bool IsOpen() { return sw.is_open(); }

    // Nothing is written while no file is open.
    static void PushLog(const std::vector<std::string>& msg);
    static void PushLogItem(const std::string& msg);
    static void Save();
    static void Clear(); // ends the file

private:
    static std::ofstream sw;
};
