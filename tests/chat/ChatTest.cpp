// The chat panel of a room, at a game server that passes on what the test wants.
#include "chat/Classes.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/TextChatItem.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "proto/msg.pb.h"
#include "proto/sync.pb.h"
#include "room/RoomData.h"
#include "room/SharedKeys.h"
#include "scene/CustomSceneInfo.h"
#include "tests/net/NetworkTest.h"
#include "ui/mvc/EnumgGameProxy.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using Chat = CommonChatSystemController;

namespace {

class ChatTest : public NetworkTest {
protected:
    ChatTest() {
        RegisterChatClasses();
        MainAccountData::Instance()->userBase->avatar = ""; // nobody has the picture
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::CommonChatSystemController,
                                                     "CommonChatSystemController");
        Connect();
        auto room = Create<RoomData>();
        room->room_id = "garden";
        info->master_uid = "2";
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CommonChatSystemView,
                                            std::vector<Any>{Any(), info, room});
        panel = Chat::GetInstance()->commonChatSystemView;
        panel->Open(true);
        Run(0.5);
        list = panel->Frame()->GetBelow<TextChatScrollList>()->Get<engine::ListView>();
    }

    static void Say(const std::string& text, const std::string& userId = "2",
                    bool wasSaidBefore = false) {
        Protos::UserChat message;
        message.Userid = message.Usermouldid = userId;
        message.UserName = "Theo";
        message.Content = text;
        SharedKeys::Tell("ChatContent", message.Serialize(), {"", wasSaidBefore});
    }
    std::string InSight() const {
        std::string all;
        for (const auto& row : list->Rows())
            if (list->IsInSight(row->Index()))
                all += row->ThisNode().Find("Says")->Get<engine::Label>()->Text() + ",";
        return all;
    }
    std::string Sent() {
        std::string sent;
        for (const auto& message : std::exchange(server->received, {}))
            if (message.Opcode == int(Network::Opcode::SyncRequest)) {
                auto request = Protos::SyncRequest::Parse(message.Message);
                if (auto* chat = request->UserState->Values.Get("ChatContent"))
                    sent += "room: " + std::string(Protos::UserChat::Parse(*chat)->Content) + " ";
            } else if (message.Opcode == int(Network::Opcode::ChatRequest)) {
                sent += "world: " + std::string(Protos::Msg::Parse(message.Message)->Content) + " ";
            }
        return sent;
    }

    Shared<CustomSceneInfo> info = Create<CustomSceneInfo>();
    Ref<CommonChatSystemView> panel;
    Ref<engine::ListView> list;
};

} // namespace

TEST_F(ChatTest, PeopleTalk) {
    Say("over and done", "2", true); // before the user came
    panel->PushChatContent("Hello");
    Say("Hello", "7001"); // it comes back
    Say("<b>Hi</b>");
    Run(0.5);
    EXPECT_EQ(Sent(), "room: Hello ");
    EXPECT_EQ(InSight(), "Hello,<noparse><</noparse>b>Hi<noparse><</noparse>/b>,");

    panel->PushChatContent(""); // nothing
    Protos::ToUserStopMic mute;
    mute.Userid = "7001";
    mute.Status = true;
    SharedKeys::Tell("ToUserStopMic", mute.Serialize(), {});
    panel->PushChatContent("Hey!");
    Run(0.5);
    EXPECT_EQ(Sent(), "");
    mute.Status = false;
    SharedKeys::Tell("ToUserStopMic", mute.Serialize(), {});
    panel->PushChatContent("Again");
    Run(0.5);
    EXPECT_EQ(Sent(), "room: Again ");
}

TEST_F(ChatTest, NothingMovesWhileOneReads) {
    for (int i = 1; i <= 300; ++i)
        Say(ToText(i));
    Run(1);
    EXPECT_TRUE(InSight().ends_with("299,300,")) << InSight();

    list->MoveTo(100);
    Run(0.2);
    std::string read = InSight();
    EXPECT_TRUE(read.starts_with("101,")) << read;
    for (int i = 301; i <= 900; ++i)
        Say(ToText(i));
    Run(1);
    EXPECT_EQ(InSight(), read);
    panel->Open(false);
    Run(0.5);
    Say("last");
    panel->Open(true);
    Run(0.5);
    EXPECT_TRUE(InSight().ends_with("900,last,")) << InSight();
}

TEST_F(ChatTest, WhoRulesTheRoomComesFirst) {
    for (const char* id : {"7", "3", "2"}) {
        Protos::UserDataBase profile;
        profile.Userid = id;
        profile.UserRoomType = CommonChatPushList::Guest; // as everybody says of themselves
        if (std::string(id) == "3")
            info->manager.push_back("3");
        panel->AddUserChat(profile);
    }
    EXPECT_EQ(panel->Find("2")->sortLeave, CommonChatPushList::Owner);
    EXPECT_EQ(panel->Find("3")->sortLeave, CommonChatPushList::Manager);
    EXPECT_EQ(panel->Find("7")->sortLeave, CommonChatPushList::Guest);
    panel->LeaveUser("3");
    EXPECT_FALSE(panel->Find("3"));
}
