// FirstScene: the steps into the world that all ways of signing in share.
#pragma once

class FirstScene {
public:
    // Keeps what the login brought for other features. Gives the id of the user's avatar: "" for a
    // new user, who has none.
    static std::string TakeAccount();

    static void LoadGame(const Callback<>& then); // the main scene
    static void OpenRoleCreate();                 // where new users make their avatar
    static void ShowCamera();

    static std::string GuideRoom(); // where the newbie guide goes on, or ""
    static void EnterGuideRoom(const std::string& roomId, const Callback<>& entering,
                               const Callback<>& failed);
};
