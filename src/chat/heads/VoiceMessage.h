// VoiceMessage: one thing that somebody in a room has just said, over their head. It goes by itself.
#pragma once

namespace engine {
class CanvasGroup;
class Label;
class Picture;
} // namespace engine

class VoiceMessage final : public Behaviour {
    DESCRIBED(VoiceMessage)

    // Nothing over a head is wider than what is said, whatever people call themselves.
    static void SetText(const Ref<engine::Label>& label, const std::string& text);

    // A new bubble below those that are still there, of which the oldest go.
    static Ref<VoiceMessage> Add(const Ref<Node>& bubble, const Ref<Node>& list);

    // The newest one points at the head, and from far aside at nobody.
    static void SetAside(const Ref<Node>& list, float aside);

    // `name` is the label on their plate; the bubble is in `colour`, which others have chosen.
    void ShowMessage(const Ref<engine::Label>& name, const std::string& message, bool talks,
                     Colour colour);
    void ShowMessage_N(const std::string& message); // without one
    void ShowTexture(const std::string& address);   // once it is there
    void UpFun();                                   // a newer one takes its place
    void Dis();                                     // fades away

private:
    Ref<Node> Tail, Talks, Name;
    void Appear(float seconds);
    void SetFill(Colour colour);

    Ref<engine::Label> Text, Says;
    Ref<engine::Picture> Photo;
};
