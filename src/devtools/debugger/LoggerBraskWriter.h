// LoggerBraskWriter: writes lines into a file of its own.
#pragma once

#include <fstream>

class LoggerBraskWriter {
public:
    // Makes missing folders. What can't be written is logged once; after that nothing is.
    explicit LoggerBraskWriter(const std::string& path, bool append = false);

    void PushLog(const Text& msg); // none is no line
    void Save() { sw.flush(); }
    void Clear() { sw.close(); }

private:
    std::ofstream sw;
};
