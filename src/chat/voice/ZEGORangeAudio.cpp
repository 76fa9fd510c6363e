/*
 * Keeps the user's place and the places of the others known to the voice engine, so that it can
 * reckon who is near. Update looks once a second, and after a move the place goes to the engine
 * and, as text "x,y,z", to the others. Their texts come back in through said. A newcomer clears
 * told_, so the next look sends the place again even without a move.
 */
#include "chat/voice/ZEGORangeAudio.h"

#include "engine/voice/VoiceEngine.h"
#include "player/PlayerController.h"

DESCRIBE(ZEGORangeAudio, Object)

ZEGORangeAudio::ZEGORangeAudio(const Ref<engine::VoiceEngine>& voices, float range)
    : voices_(voices) {
    voices_->SetRange(range);
    voices_->said.Add({this, &ZEGORangeAudio::OnIMRecvBroadcastMessage});
    voices_->present.Add({this, [this](const std::string&, bool isAdded) {
                              if (isAdded)
                                  told_ = {};
                          }});
}
void ZEGORangeAudio::Ending() {
    if (voices_)
        voices_->SetRange({});
}

void ZEGORangeAudio::Update() {
    constexpr double interval = 1; // seconds
    if (Clock::SinceStart() < lookedAt_ + interval)
        return;
    lookedAt_ = Clock::SinceStart();
    UpdateSelfPosition();
}

void ZEGORangeAudio::UpdateSelfPosition() {
    constexpr float step = 0.5f;
    auto player = OwnPlayer();
    if (!player)
        return;
    const Vector3 place = player->ThisNode().Position(); // also moved by a boat or a friend
    // Measured from the place last told, not last seen, so slow steps add up: twice 0.4 makes 0.8
    // and is sent.
    if (told_ && (place - *told_).Length() <= step)
        return;
    voices_->SetPlace(place);
    if (voices_->Say(Format("{0},{1},{2}", place.x, place.y, place.z)))
        told_ = place; // without a way to the others it is told later
}

void ZEGORangeAudio::OnIMRecvBroadcastMessage(const std::string& user, const std::string& text) {
    auto parts = engine::Split(text, ",");
    Vector3 place;
    float* const into[] = {&place.x, &place.y, &place.z};
    // Further parts are ignored. The place is set only after all three numbers were read, so
    // "1,2,x" changes nothing.
    if (parts.size() < std::size(into))
        return;
    for (std::size_t i = 0; i < std::size(into); ++i) {
        auto number = engine::ParseNumber(parts[i]);
        if (!number || !std::isfinite(float(*number)))
            return;
        *into[i] = float(*number);
    }
    voices_->SetPlace(user, place);
}
