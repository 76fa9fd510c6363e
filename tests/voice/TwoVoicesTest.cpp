// Two real clients in one room, each with a tone at its microphone, which the other must hear.
#include "chat/voice/PersonalChatVoice.h"
#include "engine/device/Device.h"
#include "engine/sound/SoundWorld.h"
#include "tests/net/BadNetwork.h"
#include "tests/net/TwoClients.h"
#include "tests/voice/Tones.h"

namespace {

class TwoVoicesTest : public TwoClients {
protected:
    TwoVoicesTest() {
        engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"] = true;
        engine::SoundWorld::Get().heard.Add({[this](const engine::SoundPiece& piece) {
            for (std::size_t i = 0; i < piece.samples.size(); i += 2)
                heard.push_back(piece.samples[i]);
        }});
    }
    static bool IsJoined() {
        auto service = PersonalChatVoice::Instance()->zeGoSDKConfig;
        return service && service->IsJoinVoice();
    }

    // Joins the voices of a room, over a line that loses every twentieth datagram.
    void Join(const std::string& server, const std::string& name, double ownTone) {
        own = ownTone;
        tones::Microphone::Use(own);
        EnterRoom(server, name, "cloudtop-cafe");
        Await(&IsJoined);
        std::string& token = ChatVoiceSystem::access->Token;
        auto slash = token.find('/');
        line = std::make_unique<BadNetwork>(*engine::UdpAddress::Parse(token.substr(0, slash)),
                                            Faults{.loss = 0.05});
        engine::OnStage(engine::Stage::Input,
                        {[this] { line->Update(std::uint32_t(Clock::SinceStart() * 1000)); }});
        token.replace(0, slash, line->Address().ToText());
        voice->ActiveVoice(ChatSdkPlatForm::ZEGO, 0, true, {}, ZegoChatType::defaultAudio);
        Await(&IsJoined);
        Await([] { return !IsAlone(); }); // the other process may take longer
    }
    static bool IsAlone() { return RoomSync::GetInstance()->ListRoomUserInfo.empty(); }

    void Talk() {
        bool isOpen = false;
        voice->ChangeMuteStaus(true, Callback<bool>([&](bool opened) { isOpen = opened; }));
        EXPECT_TRUE(isOpen);
    }
    // A whole second of the other's tone, without an echo of the own one.
    void Hear(double tone) {
        constexpr std::size_t enough = 48000, more = 9600;
        heard.clear();
        Await([&, next = enough] mutable {
            if (heard.size() < next)
                return false;
            next = heard.size() + more; // looking takes time, too
            std::vector<float> latest(heard.end() - long(enough), heard.end());
            return tones::Share(latest, tone) > 0.85 && tones::Strength(latest, own) < 0.01;
        });
    }

    Ref<PersonalChatVoice> voice = PersonalChatVoice::Instance();
    double own = 0;
    std::unique_ptr<BadNetwork> line;
    std::vector<float> heard;
};

} // namespace

TEST_F(TwoVoicesTest, EachHearsTheOtherOverALineThatLoses) {
    LocalServer server;
    std::FILE* second = StartSecond(server, "TwoVoicesTest.DISABLED_TheSecond");
    Join(server.Web(), "first", 440);
    Hear(1000);
    Talk(); // not before, so that the other goes on until it was heard
    Await(&IsAlone);
    Await([&] { return voice->GetMixingVolume() > 0.5; }); // less after a pause of the machine
    EXPECT_EQ(::pclose(second), 0) << "it heard nothing";
}

// Runs inside the other client.
TEST_F(TwoVoicesTest, DISABLED_TheSecond) {
    const char* server = std::getenv("SECOND_CLIENT_SERVER");
    ASSERT_TRUE(server);
    Join(server, "second", 1000);
    Talk();
    Await(
        [&] { return tones::Strength(std::exchange(heard, {}), 440) > 0.01; }); // it listens first
    Hear(440);
    RoomSync::GetInstance()->RoomLevel();
    Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
}
