// TxtWriteAndRead: writes and reads text files at the press of a button, to see what a phone allows.
#pragma once

class TxtWriteAndRead final : public Behaviour {
    DESCRIBED(TxtWriteAndRead)

    // One file is written as a whole, the other line by line.
    static std::string StreamFile();
    static std::string InfoFile();

    void AddTxtTextByFileStream(const std::string& txtText);
    void ReWriteMyTxtByFileStreamTxt();
    void AddTxtTextByFileInfo(const std::string& path, const std::string& txtText);
    void ClearText(const std::string& path);
    void ReadTxtFirst();  // what the client brings along, to the log
    void ReadTxtSecond(); // each line to the log
    void ReadTxtThird();  // all at once
    void ReadTxtForth();  // from the client's own files
    Result<std::string> ReadTxtFifth(const std::string& readpath);
    std::string CheckReadTxtFifth(const std::string& readpath); // "" when there is no such file
};

// Writes the names of the files in a folder of the data folder to the log.
class ReadPathAllFile final : public Behaviour {
    DESCRIBED(ReadPathAllFile)
    Text path;

    void FirstRun() override;
};
