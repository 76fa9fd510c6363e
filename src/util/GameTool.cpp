#include "util/GameTool.h"

#include "engine/files/Preferences.h"

using engine::Preferences;

std::string GameTool::GetString(const std::string& keyName) {
    return Preferences::Default().GetText(keyName);
}
void GameTool::SetString(const std::string& keyName, const std::string& valueString) {
    Preferences::Default().SetText(keyName, valueString);
}
void GameTool::DeleteAllKey() { Preferences::Default().DeleteAll(); }
