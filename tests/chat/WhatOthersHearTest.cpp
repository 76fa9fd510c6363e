// What reaches others from the user's chat and microphone, and the other way round.
#include "chat/messages/JsonChatDataList.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/controls/Toggle.h"
#include "engine/voice/VoiceRelay.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "scene/LightSceneController.h"
#include "tests/chat/ChatTest.h"
#include "tests/voice/Tones.h"

namespace {

class WhatOthersHearTest : public ChatTest {
protected:
    void OpenFriends() {
        answers["circle/friendInitList"] = answers["circle/friendListNew"] =
            R"({"code": "0", "friend": {"list": []}})";
        panel->Frame()->FindDeep("btn_friend")->Get<engine::Toggle>()->SetOn(true);
        Run(0.5);
    }
    // Joins the voices of a room, where the user is already talking.
    void Talk(ChatSdkPlatForm service) {
        relay.admit = [](const std::string& ticket) {
            return engine::VoiceRelay::Guest{"7001", ticket};
        };
        engine::OnStage(engine::Stage::Input, {[this] {
                            relay.Update(std::uint32_t(std::lround(Clock::SinceStart() * 1000)));
                        }});
        tones::Microphone::Use(440);
        auto& access = *ChatVoiceSystem::access;
        access.channelName = "garden";
        access.Token = relay.Address().ToText() + "/garden";
        auto voice = PersonalChatVoice::Instance();
        voice->ActiveVoice(service, 0, true, {}, ZegoChatType::defaultAudio);
        Run(0.3);
        voice->ChangeMuteStaus(true, {});
    }
    // What others were last told of the user's microphone, and their seat at it.
    std::string LastTold() const {
        std::string told;
        for (const auto& message : server->received) {
            if (message.Opcode != int(Network::Opcode::SetUserRequest))
                continue;
            auto request = *Protos::SetUserRequest::Parse(message.Message);
            auto ext = *Protos::UserInfoExt::Parse(request.UserInfo->Ext);
            if (auto* value = ext.Values.Get("VoiceData")) {
                auto state = Protos::VoiceData::Parse(*value);
                told = !state->MicStatus ? "closed" : state->MicVolume > 0.05f ? "talks" : "open";
                if (state->MicLink)
                    told += " on a seat";
            }
        }
        return told;
    }
    engine::VoiceRelay relay{
        std::move(*engine::UdpSocket::Open(*engine::UdpAddress::Parse("127.0.0.1:0")))};
};

} // namespace

// The server keeps what was told last, and shows it to those in the next room.
TEST_F(WhatOthersHearTest, WhoLeavesARoomHasAClosedMicrophone) {
    PersonalChatVoice::Instance()->IsUpperWheat = true;
    Talk(ChatSdkPlatForm::ZEGO);
    Run(2);
    EXPECT_EQ(LastTold(), "talks on a seat");
    PersonalChatVoice::Instance()->LeaveChannel();
    Run(0.3);
    EXPECT_EQ(LastTold(), "closed");
}

// Not only those who have talked or sung there have one.
TEST_F(WhatOthersHearTest, WhereAllMayTalkEverybodyHasASeat) {
    auto room = LightSceneController::GetInstance()->roomData = Create<RoomData>();
    for (auto [type, told] :
         {std::pair(MSceneType::songKtv, "closed on a seat"), {MSceneType::NOR, "closed"}}) {
        PersonalChatVoice::Instance()->LeaveChannel();
        room->room_type = int(type);
        microphone->VoiceJionSure();
        Run(0.1);
        EXPECT_EQ(LastTold(), told) << EnumName(type);
    }
}

// Otherwise they would seem to talk until they open their mouth again.
TEST_F(WhatOthersHearTest, WhoFallsSilentNoLongerTalks) {
    for (auto service : {ChatSdkPlatForm::ZEGO, ChatSdkPlatForm::Agora}) {
        Talk(service);
        Run(8);
        EXPECT_EQ(LastTold(), "talks") << int(service);
        engine::TellPause(true); // the phone sleeps
        Run(0.1);
        EXPECT_EQ(LastTold(), "open") << int(service);
        engine::TellPause(false);
        Run(2);
        EXPECT_EQ(LastTold(), "talks") << int(service);
        tones::Microphone::isSilent = true;
        Run(4);
        EXPECT_EQ(LastTold(), "open") << int(service);
        PersonalChatVoice::Instance()->LeaveChannel();
    }
}

// The invitation comes as a private message without words.
TEST_F(WhatOthersHearTest, AnInvitationIntoARoomCanBeRead) {
    auto invitation = Create<JsonChatDataList>();
    invitation->sub_type = int(ChatType::yaoQing_Scene);
    invitation->extend = R"({"RoomId": "moon-garden", "SceneName": "Moon garden"})";
    invitation->master = Create<JsonChat_Master>();
    invitation->master->user_id = "2";
    invitation->master->nickname = "Theo";
    panel->PushFriendMsg(invitation);
    friends->OnChooseItem("2");
    OpenFriends();
    std::string shown;
    for (const auto& label : list->ThisNode().GetAllBelow<engine::Label>())
        shown += label->Text() + "|";
    EXPECT_TRUE(shown.contains("Moon garden")) << shown;
}

// Private messages go by the API and by the game server. Here only the API refuses.
TEST_F(WhatOthersHearTest, WhatArrivedIsntCalledLost) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                               "ChatController");
    answers["message/messagePrivateSend"] = R"({"code": "500"})";
    friends->OnChooseItem("2");
    OpenFriends();
    server->received.clear();
    ExpectError("code:500");
    panel->PushChatContent("Are you coming?");
    AwaitAnswers();
    bool isCalledLost = false;
    for (const auto& label : Node::FindBehaviours<engine::Label>())
        isCalledLost |= label->Text() == "Your message didn't arrive";
    EXPECT_FALSE(isCalledLost && Sent().contains("Are you coming?"));
}
