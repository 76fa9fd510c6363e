// RunBallProxy: what the music runner asks the server for. `refused` hears when nothing was kept.
#pragma once

class MusicGameWinData;

class RunBallProxy {
public:
    static void GetGameDataNew(const std::string& game_id, const Callback<Json>& callback,
                               const Callback<Json>& failed);
    // The callback gets the token with which the run is to be ended.
    static void MusicGameStart(const std::string& game_id, const Callback<std::string>& callback);
    static void MusicGameEnd(const std::string& game_id, const std::string& game_token,
                             const std::string& game_result,
                             const Callback<Shared<MusicGameWinData>>& callback,
                             const Callback<>& refused);
    static void MusicGameStarFun(
        const std::string& game_id, const std::string& type,
        const Callback<>& refused); // "1": the user likes it, "2": no longer
};
