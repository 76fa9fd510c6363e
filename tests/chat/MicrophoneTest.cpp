// Who may open the microphone: the room may ask for a VIP level, and the phone's owner has a say.
#include "chat/voice/PersonalChatVoice.h"
#include "tests/chat/ChatTest.h"
#include "tests/voice/Tones.h"
#include "ui/dialogs/HintBillboard.h"

// Opens the microphone under different rights and compares what the caller is told with what is
// really open. The first test goes through VIP level, VIP end time and the phone's permission, and
// looks for the offer of a higher level. The second lets a message from the room arrive between
// the request to open and the owner's late yes, where the message has to win.
TEST_F(ChatTest, TheMicrophoneStaysClosedWithoutARight) {
    struct {
        int level, ends; // when the VIP time ends, from now; -1: never
        bool isAllowed;
        const char* heard;
        bool isOffered; // whether a higher level is offered
    } cases[] = {
        {3, -1, true, "open", false},    {3, 100, true, "open", false},
        {2, -1, true, "closed", true},   {3, -100, true, "closed", true},
        {3, -1, false, "closed", false},
    };
    tones::Microphone::Use(440);
    auto voice = PersonalChatVoice::Instance();
    ChatVoiceSystem::access->Token = "ticket";
    // The 3 is the level that the room asks for: a user of level 2 is turned away below, and the
    // other test passes 0.
    voice->ActiveVoice(ChatSdkPlatForm::Agora, 3, true, {}, ZegoChatType::defaultAudio);
    for (const auto& one : cases) {
        auto& user = *MainAccountData::Instance()->userBase;
        user.vip_level = one.level;
        // A time of -1 goes in as it is, since it means no end. Otherwise 100 lies ahead of the
        // server's clock and -100 has already passed.
        user.vip_etime = one.ends == -1 ? -1 : MainAccountData::Instance()->ServerTime() + one.ends;
        engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"] = one.isAllowed;
        std::string heard;
        // Closes what the case before may have left open, so that the next call really has to ask.
        voice->ChangeMuteStaus(false, {});
        voice->ChangeMuteStaus(
            true, Callback<bool>([&](bool isOpen) { heard += isOpen ? "open" : "closed"; }));
        Run(0.3);
        EXPECT_EQ(heard, one.heard) << one.level << " " << one.ends;
        auto offer = Node::FindBehaviour<HintBillboard>();
        EXPECT_EQ(bool(offer), one.isOffered) << one.level << " " << one.ends;
        // An offer left standing would be found again in the next case.
        if (offer)
            DestroyNow(&offer->ThisNode());
    }
}

// Somebody may be muted, or taken off their seat, while the phone still asks its owner.
TEST_F(ChatTest, TheMicrophoneOfTheSilencedStaysClosed) {
    tones::Microphone::Use(440);
    bool& isAllowed = engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"];
    ChatVoiceSystem::access->Token = "ticket";
    PersonalChatVoice::Instance()->ActiveVoice(ChatSdkPlatForm::Agora, 0, true, {},
                                               ZegoChatType::defaultAudio);
    Protos::VoiceUpOrDown seat;
    seat.OtheruserId = "7001";
    Protos::ToUserStopMic mute;
    mute.Userid = "7001";
    mute.Status = true;
    struct {
        const char* happens;
        std::string message;
        bool isOpen;
    } cases[] = {{"", "", true},
                 {"VoiceUporDown", seat.Serialize(), false},
                 {"ToUserStopMic", mute.Serialize(), false}};
    for (const auto& one : cases) {
        // The permission is missing when OpenVoice2 asks and there before the next frame, so the
        // message below arrives while the request is still open.
        isAllowed = false;
        microphone->OpenVoice2();
        isAllowed = true; // the owner's late answer
        if (!one.message.empty())
            SharedKeys::Tell(one.happens, one.message, {});
        Run(0.3);
        EXPECT_EQ(microphone->HasVoice(), one.isOpen) << one.happens;
        EXPECT_EQ(PersonalChatVoice::Instance()->GetVoiceState(), one.isOpen) << one.happens;
        microphone->CloseVoice2();
        Run(0.3);
    }
}
