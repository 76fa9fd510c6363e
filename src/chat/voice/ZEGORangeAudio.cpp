#include "chat/voice/ZEGORangeAudio.h"

#include "chat/voice/ChatVoiceSystem.h"
#include "engine/voice/VoiceEngine.h"
#include "player/PlayerController.h"

DESCRIBE(ZEGORangeAudio, ZeGoSDKConfig)

void ZEGORangeAudio::CreatZeGo(bool PushPersonState, const Callback<bool>& callback, bool hasSongs,
                               bool hasPlayer) {
    ZeGoSDKConfig::CreatZeGo(PushPersonState, callback, hasSongs, hasPlayer);
    if (HasEngine()) // rooms differ in how far one hears
        Engine().SetRange(ChatVoiceSystem::access->room_Zego3d_range);
    isUpdateSelfPosition = true;
}

void ZEGORangeAudio::Init() {
    ZeGoSDKConfig::Init();
    Engine().said.Add({this, &ZEGORangeAudio::OnIMRecvBroadcastMessage});
}

// Newcomers don't know yet where the others are, so all tell it again.
void ZEGORangeAudio::OnRoomUserUpdate(const std::string& user, bool isAdded) {
    ZeGoSDKConfig::OnRoomUserUpdate(user, isAdded);
    isUpdateSelfPosition |= isAdded;
}

void ZEGORangeAudio::Update() {
    ZeGoSDKConfig::Update();
    timeInterval -= Clock::FrameTime();
    if (timeInterval > 0)
        return;
    timeInterval = 1;
    UpdateSelfPosition();
}

void ZEGORangeAudio::UpdateSelfPosition() {
    constexpr float step = 0.5f;
    auto player = OwnPlayer();
    if (!HasEngine() || !player)
        return;
    Vector3 place = player->ThisNode().Position(); // also moved by a boat or a friend
    isUpdateSelfPosition |= (place - told_).Length() > step;
    if (!isUpdateSelfPosition)
        return;
    told_ = place;
    Engine().SetPlace(place);
    // Without a way to the others it is told later.
    isUpdateSelfPosition = !Engine().Say(Format("{0},{1},{2}", place.x, place.y, place.z));
}

void ZEGORangeAudio::OnIMRecvBroadcastMessage(const std::string& user, const std::string& text) {
    auto parts = engine::Split(text, ",");
    Vector3 place;
    float* const into[] = {&place.x, &place.y, &place.z};
    if (parts.size() < std::size(into))
        return;
    for (std::size_t i = 0; i < std::size(into); ++i) {
        auto number = engine::ParseNumber(parts[i]);
        if (!number || !std::isfinite(float(*number)))
            return;
        *into[i] = float(*number);
    }
    Engine().SetPlace(user, place);
}
