// VoiceMessage: one thing that somebody in a room has just said, over their head. It goes by itself.
#pragma once

namespace engine {
class CanvasGroup;
class Label;
} // namespace engine

class VoiceMessage final : public Behaviour {
    DESCRIBED(VoiceMessage)

    // `name` has its tags already.
    void ShowMessage(const std::string& name, const std::string& message, bool talks);
    void UpFun(); // a newer one takes its place
    void Dis();   // fades away

private:
    Ref<Node> Tail, Talks, Name;
    Ref<engine::Label> Text, Says;
    bool isup = false, isGoing_ = false;
};
