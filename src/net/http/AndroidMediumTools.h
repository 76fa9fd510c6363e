// AndroidTools: the names by which the phone's own code knows the client's page and the client itself.
// AndroidMediumTools: how loud the phone plays music. AndroidEngineInterface: what the phone's own
// code calls while the client is in the background.
#pragma once

class AndroidTools {
public:
    static const std::string& EngineActivity();
    static const std::string& EngineAppContext();
};

class AndroidMediumTools {
public:
    static int GetMaxVolume();
    static int GetCurrentVolume();
    static void SetVolume(int value); // the phone lets it be heard
};

class AndroidEngineInterface final : public Object {
    DESCRIBED(AndroidEngineInterface)

    void AndroidToEngine_SendHeart();
};
