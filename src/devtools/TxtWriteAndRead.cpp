/*
 * Tries out ways of writing and reading text files and reports to the log. Writing goes through
 * the local Write, which logs a failure instead of returning it. Most reads go through
 * CheckReadTxtFifth, which turns a failed read into empty text, so the callers need no check of
 * their own.
 */
#include "devtools/TxtWriteAndRead.h"

#include "config/GameDefine.h"
#include "devtools/GameAssetPath.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"

DESCRIBE(TxtWriteAndRead, Behaviour,
         METHODS(AddTxtTextByFileStream, ReWriteMyTxtByFileStreamTxt, ClearText, ReadTxtFirst,
                 ReadTxtSecond, ReadTxtThird, ReadTxtForth))
DESCRIBE(ReadPathAllFile, Behaviour, FIELDS(path))

using engine::Files;

static void Write(const std::string& path, const std::string& text) {
    if (auto written = Files::Write(path, text); !written)
        Log::Error(written.error());
}

std::string TxtWriteAndRead::StreamFile() {
    return Files::DataFolder() + "/Json/MyTxtByFileStream.json";
}
std::string TxtWriteAndRead::InfoFile() {
    return Files::DataFolder() + "/Json/MyTxtByFileInfo.json";
}

// Replaces the whole file; nothing of the former text is kept.
void TxtWriteAndRead::AddTxtTextByFileStream(const std::string& txtText) {
    Write(StreamFile(), txtText);
}
void TxtWriteAndRead::ReWriteMyTxtByFileStreamTxt() { Write(StreamFile(), "123\n321\n234\n"); }

void TxtWriteAndRead::AddTxtTextByFileInfo(const std::string& path, const std::string& txtText) {
    // Appends by reading the old text and writing everything back: "a\n" and "b" become "a\nb\n".
    // A file that can't be read counts as empty, so the first call creates it.
    Write(path, Files::Read(path).value_or("") + txtText + "\n");
}

void TxtWriteAndRead::ClearText(const std::string& path) {
    // A file that isn't there is already cleared, and so no error.
    if (!Files::IsFile(path))
        return;
    if (auto removed = Files::RemoveFile(path); !removed)
        Log::Error(removed.error());
}

void TxtWriteAndRead::ReadTxtSecond() {
    for (const std::string& line : engine::Split(CheckReadTxtFifth(InfoFile()), "\n"))
        Log::Info(line);
}

void TxtWriteAndRead::ReadTxtThird() { Log::Info(CheckReadTxtFifth(InfoFile())); }

// Logs a failed read and still hands the failure on, so a caller can tell it from an empty file.
Result<std::string> TxtWriteAndRead::ReadTxtFifth(const std::string& readpath) {
    auto text = Files::Read(readpath);
    if (!text)
        Log::Info("File does not exist: " + readpath);
    return text;
}
std::string TxtWriteAndRead::CheckReadTxtFifth(const std::string& readpath) {
    return ReadTxtFifth(readpath).value_or("");
}

const std::string& GameAssetPath::Root() { return Files::DataFolder(); }

void TxtWriteAndRead::ReadTxtFirst() {
    auto text = engine::Content::Read("readTxt.txt");
    Log::Info(text ? *text : text.error());
}

void TxtWriteAndRead::ReadTxtForth() {
    // The same file as InfoFile(), since Root() is the data folder.
    Log::Info(CheckReadTxtFifth(GameAssetPath::Root() + "/Json/MyTxtByFileInfo.json"));
}

void ReadPathAllFile::FirstRun() {
    std::string names;
    for (const std::string& name : Files::List(GameDefine::SetDataPath() + path))
        if (!name.ends_with('/'))
            names += "\"" + name + "\",";
    Log::Info(names);
}
