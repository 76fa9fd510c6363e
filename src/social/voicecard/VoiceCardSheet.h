// VoiceCardSheet: where users hear their own voice card, and say a new one of ten to thirty seconds. It is theirs as soon
// as they have said it.
//
//   VoiceCardSheet::Open(voice, &ThisNode()); // over this page, as long as that is open; "" when there is none yet
#pragma once

namespace engine {
class Button;
class Label;
class MusicPlayer;
class TimeRing;
class VoiceRecording;
} // namespace engine

class VoiceCardSheet final : public Behaviour {
    DESCRIBED(VoiceCardSheet)
    VoiceCardSheet();
    ~VoiceCardSheet() override;

    static void Open(const std::string& voice, const Ref<Node>& page);
    void OnRecord(); // begins, or ends
    void OnListen(); // plays it, or stops
    void OnAgain();
    void Send(); // what was said, also once more
    void Close();

protected:
    void Created() override;
    void FirstRun() override;
    void PerFrame() override;
    void Destroyed() override;
    void AppPaused(bool isPaused) override;

private:
    // Kept: the server has it. Said: it was recorded just now.
    enum class State { Empty, Recording, Said, Kept };
    void Go(State state);
    void ShowKept();
    void TakeNewPlayer();
    // Of the card that the server has. ToPlay: it is heard as soon as it is there.
    enum class Loading { No, Quietly, ToPlay };
    void Load(Loading how);
    void OnChanged(const std::string& voice);
    void Begin(const bool& mayRecord);
    void End();
    void OnMicrophone(const std::vector<float>& samples);
    float Seconds() const; // recorded
    void ShowWave();
    void ShowTime(float seconds);

    Ref<Node> Wave, Bar, Record, Done;
    Ref<engine::Label> Time, Say;
    Ref<engine::TimeRing> Ring;
    Ref<Node> Microphone, Square; // in the round button: to begin, and to end
    Ref<engine::Button> Resend;
    Ref<engine::Label> Listen;

    Ref<Node> page_;
    std::string voice_;
    State state_ = State::Empty;
    std::vector<float> samples_;
    std::unique_ptr<engine::VoiceRecording> recording_;
    std::string file_;
    Ref<engine::MusicPlayer> player_;
    Loading loading_ = Loading::No;
};
