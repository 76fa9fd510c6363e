// Somebody has a new picture and says hello on their page; the other one, who has seen it before, looks and listens.
#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"
#include "engine/voice/VoiceRecording.h"
#include "player/others/Ai.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/settings/SystemProxy.h"
#include "social/voicecard/VoiceCard.h"
#include "social/voicecard/VoiceCardPlayer.h"
#include "tour/Two.h"

// Changes a picture and a spoken greeting in one role and checks them from the other, twice over,
// so that the second round shows whether something old is kept. Hum makes a recording of a known
// length, and that length is how the visitor recognises the new card. Each round has two meetings:
// "changed" lets the visitor in, and "seen" holds back the next change until the visitor is done.
static std::string Hum(int seconds) {
    engine::VoiceRecording recording;
    for (int frame = 0; frame < seconds * 50; ++frame) {
        engine::VoiceFrame samples(engine::VoiceCodec::Samples);
        // The angle counts on from frame to frame, 960 samples each, so the tone has no jumps. At
        // 50 frames a second, 11 seconds make 550 frames.
        for (std::size_t i = 0; i < samples.size(); ++i)
            samples[i] = 0.3f * std::sin(float(frame * 960 + int(i)) * 0.03f);
        recording.Add(samples);
    }
    return recording.Finish();
}

static Ref<VoiceCardPlayer> Voice() {
    auto node = Node::FindInWorld("Voice");
    return node ? node->Get<VoiceCardPlayer>() : nullptr;
}
static std::string Length() {
    auto voice = Voice();
    return voice ? voice->ThisNode().GetBelow<engine::Label>()->Text() : "";
}

void TourNewFace(Tour& tour) {
    Two two(tour, "playground");
    auto visit = [&] {
        FriendsHomePageController::GetInstance()->OpenPageUI(two.Other()->AiUserId, {}, false);
    };
    for (int round = 1; round <= 2; ++round) {
        std::string step = ToText(round);
        if (two.isFirst) {
            int answers = 0;
            // A failure adds 0, so only two successes bring the count to 2.
            auto count = [&](bool worked) { answers += worked; };
            // Round 1 sets heads/05.png and 11 seconds, round 2 heads/06.png and 12 seconds.
            SystemProxy::SetHead("heads/0" + ToText(4 + round) + ".png", count);
            VoiceCard::Send(Hum(10 + round), count);
            two.Expect("the server has both", [&] { return answers == 2; });
        }
        two.Meet("changed " + step);
        if (!two.isFirst) {
            visit();
            // The lengths differ by round, so the card of round 1 cannot pass in round 2.
            two.Expect("the new card is there",
                       [&] { return Length() == VoiceCard::TimeText(float(10 + round)); });
            Voice()->OnTap();
            two.Live(2.5);
            two.Expect("it plays", [] { return Voice()->IsPlaying(); });
            tour.Snap("page-" + step);
            // The page is closed so that the next round has to open it afresh.
            FriendsHomePageController::GetInstance()->ClosePageUI();
            two.Live(1);
        }
        two.Meet("seen " + step);
    }
}
