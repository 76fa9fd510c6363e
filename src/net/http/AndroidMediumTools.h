// AndroidMediumTools: how loud the phone plays music. AndroidEngineInterface: what the phone's own
// code calls while the client is in the background.
#pragma once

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
