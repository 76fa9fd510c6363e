// Two people at a relay, with a network between them that can be bad.
#include "engine/voice/VoiceEngine.h"

#include "engine/sound/SoundWorld.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/VoiceRelay.h"
#include "tests/World.h"
#include "tests/net/BadNetwork.h"
#include "tests/voice/Tones.h"

using engine::UdpAddress;
using engine::UdpSocket;
using engine::VoiceEngine;
using engine::VoiceRelay;

namespace {

// Tickets are "USER CHANNEL".
class VoiceEngineTest : public World {
protected:
    // Wires the relay, the network and the ears together. Neither the relay nor the network moves
    // by itself: the step added to the Input stage updates them, so a test has to call Run before
    // anything can travel, be refused or be heard.
    explicit VoiceEngineTest() {
        // The part before the first blank is the user, the rest the channel: "Mia garden" becomes
        // user Mia in channel garden. A ticket without a blank, such as "nonsense", gives no
        // guest, and its join ends with "out, ".
        relay.admit = [](const std::string& ticket) {
            auto blank = ticket.find(' ');
            return blank == ticket.npos ? std::nullopt
                                        : std::optional(VoiceRelay::Guest{
                                              ticket.substr(0, blank), ticket.substr(blank + 1)});
        };
        // Both rules read the fixture's fields when the relay asks, so a test silences or removes
        // somebody in the middle of a conversation by assigning a name.
        relay.mayTalk = [this](const auto& guest) { return guest.user != silenced; };
        relay.mayStay = [this](const auto& guest) { return guest.user != unwanted; };
        engine::OnStage(engine::Stage::Input, {[this] {
                            auto now = std::uint32_t(std::lround(Clock::SinceStart() * 1000));
                            // While isOff is set the relay stands still, but the network goes on
                            // carrying datagrams, so to the clients it looks as if nobody answers.
                            if (!isOff)
                                relay.Update(now);
                            network->Update(now);
                        }});
        engine::SoundWorld::Get().heard.Add({[this](const engine::SoundPiece& piece) {
            // A step of 2 keeps the first sample of every pair, so one second at 48000 pairs adds
            // 48000 values.
            for (std::size_t i = 0; i < piece.samples.size(); i += 2)
                heard.push_back(piece.samples[i]);
        }});
        tones::Microphone::Use(440);
    }
    // Names the network's address, not the relay's, so that the traffic of an engine passes
    // through the faults. The address is read at this moment: a test that replaces the network
    // must do so before it joins.
    std::string Ticket(const std::string& who) const {
        return network->Address().ToText() + "/" + who;
    }
    // Returns before the relay has answered; the outcome arrives later in `news`. The listeners
    // are added before the call to Join, so that they miss nothing.
    Ref<VoiceEngine> Join(const std::string& who) {
        auto one = Create<VoiceEngine>();
        // Plays a user as soon as they publish and stops when they cease, so tests need not call
        // Play themselves.
        one->publishes.Add({one, [one = one.Get()](const std::string& user, bool does) {
                                does ? one->Play(user, 1) : one->Stop(user);
                            }});
        one->present.Add({[this, who](const std::string& user, bool isHere) {
            news += who.substr(0, who.find(' ')) + (isHere ? " meets " : " loses ") + user + ", ";
        }});
        // The listener isn't named here, so a text that reaches two engines appears twice in the
        // news. One entry means that one engine got it.
        one->said.Add({[this](const std::string& user, const std::string& text) {
            news += user + " says " + text + ", ";
        }});
        one->Join(Ticket(who),
                  Callback<bool>([this](bool isIn) { news += isIn ? "in, " : "out, "; }));
        return one;
    }
    // Hands out the news and empties them, so each comparison covers what happened since the last
    // call.
    std::string News() { return std::exchange(news, {}); }
    std::vector<float> Hear(double seconds) {
        heard.clear();
        Run(seconds);
        return heard;
    }

    // Port 0 lets the system choose a free one. The relay must be declared before the network,
    // whose initializer asks for the relay's address.
    VoiceRelay relay{std::move(*UdpSocket::Open(*UdpAddress::Parse("127.0.0.1:0")))};
    std::unique_ptr<BadNetwork> network = std::make_unique<BadNetwork>(relay.Address(), Faults());
    std::string silenced, unwanted, news;
    bool isOff = false;
    std::vector<float> heard;
};

} // namespace

TEST_F(VoiceEngineTest, AToneArrivesOverAnyNetwork) {
    struct {
        Faults faults;
        // For how much of the time the tone must be there; it can get lost on both ways.
        double least;
    } networks[] = {{{}, 1},
                    {{.loss = 0.05}, 0.95},
                    {{.twice = 0.1, .delay = 80, .disorder = 60}, 0.99},
                    {{.loss = 0.05, .delay = 40, .disorder = 40}, 0.95}};
    for (const auto& [faults, least] : networks) {
        // Has to come before the joins, because Ticket reads the address of the network that is
        // there now.
        network = std::make_unique<BadNetwork>(relay.Address(), faults);
        auto mia = Join("Mia garden"), theo = Join("Theo garden"), far = Join("Zola attic");
        Run(1);
        mia->Publish(true);
        ASSERT_TRUE(mia->Voice()->Open());
        Run(2); // the buffer learns how long to wait
        // Over ten seconds a share of 0.95 leaves room for half a second without the tone, and
        // 0.99 for a tenth.
        EXPECT_GE(tones::Share(Hear(10), 440), least) << faults.loss << " " << faults.disorder;
        mia->Voice()->Close();
        // Gives what is still under way or buffered time to play out, before silence is demanded.
        Run(1);
        EXPECT_EQ(tones::Share(Hear(0.5), 440, 0.001), 0);
        // The engines of this round must go before the next one, which joins under the same names
        // through another network.
        for (auto one : {mia, theo, far})
            Destroy(one);
        Run(0.1);
    }
}

TEST_F(VoiceEngineTest, ItIsHeardSoonAndAfterPauses) {
    auto mia = Join("Mia garden");
    Join("Theo garden");
    mia->Publish(true);
    Run(1);
    for (int i = 0; i < 3; ++i) {
        ASSERT_TRUE(mia->Voice()->Open());
        // Listening starts right after the microphone opens, so the delay counts: 0.88 of one
        // second allows about 0.12 seconds of silence at the start. The rounds after the
        // ten-second pause must meet the same limit.
        EXPECT_GE(tones::Share(Hear(1), 440), 0.88) << "it comes late";
        mia->Voice()->Close();
        Run(10);
    }
}

TEST_F(VoiceEngineTest, WhoComesGoesAndWrites) {
    auto mia = Join("Mia garden");
    Run(0.3);
    auto theo = Join("Theo garden");
    Run(0.3);
    // The comparison is exact and so fixes the order too: Theo learns who is there before his own
    // join reports success.
    EXPECT_EQ(News(), "in, Mia meets Theo, Theo meets Mia, in, ");
    EXPECT_TRUE(theo->Say("1.5,0,-2"));
    Run(0.3);
    EXPECT_EQ(News(), "Theo says 1.5,0,-2, ");

    isOff = true; // the network goes and comes back: they find each other again
    Run(5);
    isOff = false;
    Run(8);
    EXPECT_TRUE(mia->IsIn() && theo->IsIn());
    // Throws away what was reported during the outage; what counts is that both are in and a text
    // arrives again.
    News();
    EXPECT_TRUE(mia->Say("still here"));
    Run(0.5);
    EXPECT_EQ(News(), "Mia says still here, ");

    // Theo was admitted long ago, so this shows that the relay asks mayStay again during a
    // conversation. Both sides are told of the loss, and Say then returns false.
    unwanted = "Theo";
    Run(1.2);
    EXPECT_EQ(News(), "Mia loses Theo, Theo loses Mia, ");
    EXPECT_FALSE(theo->Say("hey"));
    // Two different refusals: admit finds no blank in the first ticket, while the second is well
    // formed but mayStay turns its user away.
    Join("nonsense");
    Join("Theo garden");
    Run(0.3);
    EXPECT_EQ(News(), "out, out, ");
    isOff = true;
    Join("Ravi garden");
    // An unanswered join must report its failure within this time instead of waiting forever.
    Run(20.5);
    EXPECT_EQ(News(), "out, ") << "nobody answers";
}

// The phone is put away in the moment in which its user enters a room.
TEST_F(VoiceEngineTest, WhoSleepsOnTheWayInStillGetsThere) {
    auto mia = Join("Mia garden");
    Run(30, 30);
    // The 30 seconds before are longer than the 20.5 in which an unanswered join fails elsewhere
    // in these tests. Still, there must be one "in, " and no "out, ".
    Run(5);
    EXPECT_EQ(News(), "in, ");
    EXPECT_TRUE(mia->IsIn());
}

TEST_F(VoiceEngineTest, TheRelayKnowsWhoMayTalkAndWhoTalks) {
    auto mia = Join("Mia garden");
    Join("Theo garden");
    mia->Publish(true);
    ASSERT_TRUE(mia->Voice()->Open());
    Run(1);
    EXPECT_GT(tones::Share(Hear(0.4), 440), 0.9);
    // Mia goes on publishing with an open microphone; the relay alone makes her silent, and lets
    // her be heard again without a new join.
    silenced = "Mia";
    Run(0.4);
    EXPECT_EQ(tones::Share(Hear(0.4), 440, 0.01), 0);
    silenced = "";
    Run(0.4);
    EXPECT_GT(tones::Share(Hear(0.4), 440), 0.9);

    // Who knows the address but not the conversation can't speak for anybody.
    auto stranger = UdpSocket::OpenFor(relay.Address());
    // Sends wrapped texts of 0 to 199 bytes and, after each, its first 0 to 5 bytes: for 8 that is
    // a cut of 2 bytes. They go straight to the relay, past the network, and Mia's tone must come
    // through as before.
    for (int i = 0; i < 200; ++i) {
        std::string datagram =
            engine::Kcp::Wrap({std::uint32_t(i), std::string(std::size_t(i), 'x')});
        ASSERT_TRUE(stranger->Send(relay.Address(), datagram));
        ASSERT_TRUE(stranger->Send(relay.Address(), datagram.substr(0, std::size_t(i) % 6)));
    }
    EXPECT_GT(tones::Share(Hear(0.4), 440), 0.9);
}

TEST_F(VoiceEngineTest, MutedAndFarOnesAreNotHeard) {
    auto mia = Join("Mia garden"), theo = Join("Theo garden");
    mia->Publish(true);
    ASSERT_TRUE(mia->Voice()->Open());
    Run(1);
    // The first tenth of a second lets sound from before the change run out, so that it isn't
    // counted.
    auto isHeard = [&] {
        Run(0.1);
        return tones::Share(Hear(0.2), 440, 0.01) > 0.5;
    };
    EXPECT_TRUE(isHeard());
    theo->MuteAll(true);
    EXPECT_FALSE(isHeard());
    theo->MuteAll(false);
    theo->Mute("Mia", true);
    EXPECT_FALSE(isHeard());
    mia->Publish(false); // she comes back, and is still muted
    Run(0.2);
    // Publishing again makes the listener from Join call Play once more, and the mute by name has
    // to outlast that.
    mia->Publish(true);
    Run(0.5);
    EXPECT_FALSE(isHeard());
    theo->Mute("Mia", false);
    EXPECT_TRUE(isHeard());
    theo->SetRange(10);
    // Mia is at 11 and the range is 10, so she is too far away. When Theo moves to 2, the distance
    // is 11 - 2 = 9 and she is heard again.
    theo->SetPlace("Mia", {11, 0, 0});
    EXPECT_FALSE(isHeard());
    theo->SetPlace({2, 0, 0});
    EXPECT_TRUE(isHeard());
}

// Who hears their own voice in headphones would lose it, if that were taken for an echo.
TEST_F(VoiceEngineTest, WhoHearsThemselvesSoundsAsBefore) {
    auto mia = Join("Mia garden");
    std::vector<float> captured;
    mia->Voice()->captured.Add({[&](const engine::VoiceFrame& frame) {
        captured.insert(captured.end(), frame.begin(), frame.end());
    }});
    mia->Voice()->CancelEcho(true);
    mia->Voice()->Monitor();
    ASSERT_TRUE(mia->Voice()->Open());
    EXPECT_GT(tones::Share(Hear(3), 440), 0.9);
    // Drops the first three seconds, so that the strength is measured after echo cancelling has
    // run for a while.
    captured.clear();
    Run(1);
    EXPECT_GT(tones::Strength(captured, 440), 0.25);
}

TEST_F(VoiceEngineTest, MusicGoesWithTheVoiceAndWithoutIt) {
    auto mia = Join("Mia garden");
    Join("Theo garden");
    mia->Publish(true);
    std::vector<float> samples;
    // Ten seconds of tone, while the test needs 5.5 after Play. The silence at the end therefore
    // comes from Unmix and not from the end of the clip.
    for (int i = 0; i < 10 * 48000; ++i)
        samples.push_back(tones::Wave(i / 48000.0, 1000));
    auto source = Create<Node>("music")->Add<engine::SoundSource>();
    source->SetClip(Create<engine::SoundClip>("tone", samples, 1, 48000));
    source->isMuted = true; // muted here, so that only what travelled is heard
    mia->Voice()->Mix(source);
    Run(0.5);
    source->Play();
    Run(1);
    // The microphone is still closed here: mixed music must travel without the voice, and no 440
    // may be in it.
    auto alone = Hear(1);
    EXPECT_GT(tones::Share(alone, 1000), 0.95);
    EXPECT_LT(tones::Strength(alone, 440), 0.02);
    ASSERT_TRUE(mia->Voice()->Open());
    Run(1);
    auto both = Hear(1);
    EXPECT_GT(tones::Share(both, 1000), 0.95);
    EXPECT_GT(tones::Share(both, 440), 0.95);
    mia->Voice()->Unmix(source);
    Run(1);
    EXPECT_LT(tones::Strength(Hear(0.5), 1000), 0.02);
}
