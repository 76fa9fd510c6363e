// PureLogWriter: copies the log into a file, for those who look for a fault on somebody's phone.
#pragma once

class PureLogWriter {
public:
    // Into "<player>_<time>.log" in a folder of the data folder. Ends the file before it, if any.
    static Result<void> Start(const std::string& player, const std::string& logFolderName);
    static void Clear();

private:
    static int sink;
};
