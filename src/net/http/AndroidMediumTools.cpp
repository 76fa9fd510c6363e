/*
 * Passes calls between the client and the phone's own code. Those to the phone go through
 * Device::Call; a failure is logged, and the caller gets what an empty Json converts to. The one
 * from the phone is a heartbeat, handed on to the Networker.
 */
#include "net/http/AndroidMediumTools.h"

#include "engine/device/Device.h"
#include "net/socket/Networker.h"

DESCRIBE(AndroidEngineInterface, Object, METHODS(AndroidToEngine_SendHeart))

using engine::Device;

// Asked once.
static const std::string& Handle(std::string& known, const char* method) {
    // An empty text counts as not known yet, so a call that failed is made again the next time; a
    // name once received is kept.
    if (known.empty()) {
        auto answer = Device::Call(method);
        if (!answer)
            Log::Warning(answer.error());
        known = answer.value_or(Json()).AsText();
    }
    return known;
}

const std::string& AndroidTools::EngineActivity() {
    static PerWorld<std::string> activity;
    return Handle(*activity, "currentActivity");
}
const std::string& AndroidTools::EngineAppContext() {
    static PerWorld<std::string> context;
    return Handle(*context, "getApplicationContext");
}

// Of the phone's audio service.
constexpr int musicStream = 3;
constexpr int playSound = 4;

static int Answer(const Result<Json>& answer) {
    if (!answer)
        Log::Warning(answer.error());
    return answer.value_or(Json()).AsInt();
}

int AndroidMediumTools::GetMaxVolume() {
    return Answer(Device::Call("getStreamMaxVolume", musicStream));
}
int AndroidMediumTools::GetCurrentVolume() {
    return Answer(Device::Call("getStreamVolume", musicStream));
}
void AndroidMediumTools::SetVolume(int value) {
    Answer(Device::Call("setStreamVolume", musicStream, value, playSound));
}

void AndroidEngineInterface::AndroidToEngine_SendHeart() {
    Log::Info("AndroidToEngine_SendHeart");
    // Without a Networker the heartbeat is only logged.
    if (auto networker = Networker::GetInstance())
        networker->AndroidToEngine_SendHeart();
}
