// GameTool: small helpers for nodes, stored preferences and time.
#pragma once

class GameTool {
public:
    static std::string GetString(const std::string& keyName); // "" when it was never stored
    static void SetString(const std::string& keyName, const std::string& valueString);
    static void DeleteAllKey();
};
