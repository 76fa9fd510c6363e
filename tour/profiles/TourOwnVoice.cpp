// The tour through one's own voice card: too short at first, then said and heard, and there again in the next sheet.
#include "engine/sound/Microphone.h"
#include "social/voicecard/VoiceCard.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

namespace {

// Somebody says a word, and one more, a little higher.
class Speaker : public engine::MicrophoneDevice {
public:
    // Adds the samples that time has made due since the last call, so the sound goes on without
    // gaps however often it is read. After 0.02 seconds that is 960 samples.
    void Read(std::vector<float>& samples) override {
        constexpr float rate = 48000;
        auto due = long((Clock::SinceStart() - start_) * rate);
        for (; count_ < due; ++count_) {
            // A word lasts half a second and swells and fades once. Five pitches take turns: at
            // 1.2 seconds the word is 2 and the sine runs at 900 + 260 = 1160 radians a second,
            // about 185 Hz.
            float time = float(count_) / rate, word = std::floor(time * 2);
            samples.push_back(std::sin(time * (900 + 130 * std::fmod(word, 5.f))) * 0.5f *
                              std::abs(std::sin(time * 6.28f)));
        }
    }

private:
    double start_ = Clock::SinceStart();
    long count_ = 0;
};

} // namespace

void TourOwnVoice(Tour& tour) {
    SignInAsJuno(tour);
    // The microphone is replaced before the sheet opens, so no real one is needed.
    engine::Microphone::Use([](int) { return std::make_unique<Speaker>(); });
    SendMessage(GameCustomEvent::OPEN_UIOPTION_User_VIEW, Any());
    tour.Arrive("OptionUserView");
    tour.Picture("about-you");
    tour.Tap("Voice");
    tour.Arrive("VoiceCardSheet");
    tour.Picture("sheet");
    const std::string round = "UGUI/UILayerPop/VoiceCardSheet/Box/Content/Record/Button";
    tour.Tap(round);
    tour.Wait(4);
    // The same button starts and stops. Four seconds are too few, and the next tap begins anew.
    tour.Tap(round);
    tour.Picture("too-short");
    tour.Tap(round);
    tour.Wait(14.2);
    tour.Picture("says");
    // Taken while the recording still runs, so that a change afterwards means the new card has
    // been kept.
    std::string voice = VoiceCard::Own();
    tour.Tap(round);
    tour.Tap("Listen");
    tour.Until([&] { return VoiceCard::Own() != voice; }, "the card isn't kept");
    tour.Wait(2);
    tour.Picture("listens");
    // Closes the sheet and opens it again, so what is heard next comes from the kept card and not
    // from the sheet that recorded it.
    tour.Tap("UGUI/UILayerPop/VoiceCardSheet/Behind");
    tour.Tap("Voice");
    tour.Arrive("VoiceCardSheet");
    tour.Tap("Listen");
    tour.Picture("heard-again");
    tour.Tap("UGUI/UILayerPop/VoiceCardSheet/Behind");
    tour.Wait(0.5);
    tour.Expect(!Node::FindInWorld("VoiceCardSheet"), "the sheet stays");
}
