// The part of MainAccountData that belongs to the installation, whoever signs in.
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "engine/files/Files.h"
#include "util/GameTool.h"

// Made once and then kept under the key, so later calls return the stored text unchanged. An empty
// stored text counts as none.
std::string MainAccountData::LocalCode() {
    constexpr const char* key = "localcode";
    std::string known = GameTool::GetString(key);
    if (!known.empty()) {
        Log::Info("老用户");
        return known;
    }
    Log::Info("新用户");
    // A stamp of 1700000000123 and a draw of 54321 give "kv_170000000054321".
    std::string made = Format("kv_{0}{1}", GameTool::GetTimeStamp() / 1000,
                              GameTool::GetRandomInt(10'000, 99'998));
    GameTool::SetString(key, made);
    return made;
}

// A text that can't be parsed, or is no object, is logged and leaves all of GameDefine as it was.
static void ReadStartFile(const std::string& text) {
    auto file = Json::Parse(text);
    if (!file || !file->IsObject()) {
        Log::Error("LoadFromGoogleSubpackage.json: " + (file ? "no object" : file.error()));
        return;
    }
    const Json& values = *file;
    // A missing name keeps the present value. One that is there is on only as "1", so the text
    // "true" switches it off.
    auto isOn = [&](const char* name, bool now) {
        return values.Has(name) ? values[name].AsText() == "1" : now;
    };
    GameDefine::LoadFromGoogleSubpackage =
        isOn("LoadFromGoogleSubpackage", GameDefine::LoadFromGoogleSubpackage);
    GameDefine::closeStartDialog = isOn("closeStartDialog", GameDefine::closeStartDialog);
    GameDefine::version = values["version"].AsText(GameDefine::version);
    GameDefine::iosver = values["iosver"].AsInt(GameDefine::iosver);
    GameDefine::andver = values["andver"].AsInt(GameDefine::andver);
}

void MainAccountData::SetGoogle(const Callback<>& cb) {
    using engine::Files;
    Files::ReadLater(GameDefine::AppContentPath() + "LoadFromGoogleSubpackage.json",
                     [cb](const Result<std::string>& text) {
                         if (text)
                             ReadStartFile(*text);
                         else
                             Log::Info(text.error());
                         // Runs after a failed read too, so the start goes on with the values that
                         // GameDefine already has.
                         cb();
                     });
}
