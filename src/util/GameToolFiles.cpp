#include "engine/files/Files.h"
#include "util/GameTool.h"

using engine::Files;

static void LogFailure(const Result<void>& written) {
    if (!written)
        Log::Error(written.error());
}

// Editors of other systems put a byte-order mark before a text.
static Result<std::string> WithoutMark(Result<std::string> text) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (text && text->starts_with(byteOrderMark))
        text->erase(0, byteOrderMark.size());
    return text;
}

void GameTool::WriteStrASync(const std::string& writePath, const std::string& value) {
    Files::WriteLater(writePath, value + "\n", &LogFailure);
}

void GameTool::ReadStrASync(const std::string& readPath,
                            const Callback<Result<std::string>>& callback) {
    Files::ReadLater(readPath,
                     [callback](const Result<std::string>& text) { callback(WithoutMark(text)); });
}

void GameTool::WriteFileASync(const std::string& writePath, std::string data,
                              const Callback<>& action) {
    Files::WriteLater(writePath, std::move(data), [action](const Result<void>& written) {
        LogFailure(written);
        if (written)
            action();
    });
}

Result<void> GameTool::WriteFile(const std::string& path, const std::string& name,
                                 const std::string& info) {
    return Files::Write(path + "/" + name, info + "\n");
}

Result<std::string> GameTool::ReadFile(const std::string& path, const std::string& name) {
    return GetFileText(path + "/" + name);
}

Result<std::string> GameTool::GetFileText(const std::string& path) {
    return WithoutMark(Files::Read(path));
}
Result<std::string> GameTool::ReadTexture(const std::string& path) { return Files::Read(path); }

Result<void> GameTool::DebugProtoData(std::string_view buffer, int MdmNum, int CmdNum,
                                      bool isSend) {
    std::string text = "0";
    for (unsigned char byte : buffer)
        text += ToText(int(byte)) + ",";
    return WriteFile(Files::DataFolder() + (isSend ? "/Data/SendData" : "/Data/ReceiveData"),
                     Format("M{0}C{1}", MdmNum, CmdNum), text);
}
