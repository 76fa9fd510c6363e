// ChatLoudspeaker: what is said to the whole world through a loudspeaker of the bag. It stands at the top of the chat
// panel.
#pragma once

class BagList;
namespace engine {
class Label;
class Toggle;
} // namespace engine

class ChatLoudspeaker final : public Behaviour {
    DESCRIBED(ChatLoudspeaker)

    bool IsOn() const; // the next message to the world goes through it
    void TurnOn(bool on);
    // Sent once the server has taken a loudspeaker out of the bag, also if the user has left the room meanwhile.
    void Say(const std::string& text);
    Listeners<std::string> said;

    void TyphonClickEventHandle(bool isstate); // for the template
    static void SendWorldMsg(const std::string& text, int kind);

protected:
    void Created() override;

private:
    void OnVip(); // VIPs get some loudspeakers
    // `before`: how many were known of when the server was asked.
    void OnTyphonUsed(const std::string& text, int before);
    static void GetTyponFun(); // there is none left
    void ShowTyphonCount(const Shared<BagList>& loudspeakers);

    Ref<engine::Toggle> btn_Typhon;
    Ref<engine::Label> TyphonCount;
    bool isTakingTyphon_ = false;
};
