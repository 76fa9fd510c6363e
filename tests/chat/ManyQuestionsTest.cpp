// What one stranger can ask a person, who then has to answer all of it.
#include "proto/clients.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/chat/ChatTest.h"
#include "ui/dialogs/HintBillboard.h"

// The id in the message is whatever its sender writes there.
TEST_F(ChatTest, ThirtyRequestsOfOnePersonAreOneQuestion) {
    Protos::UserDataBase own;
    own.Userid = "7001";
    people->AddUserChat(own);
    Protos::UserDataBase other;
    other.Userid = "1002";
    people->AddUserChat(other);
    own.UserRoomType = CommonChatPushList::Manager;
    Protos::UserInfoExt ext;
    ext.Values["UserInfoUpdata"] = own.Serialize();
    Protos::UserInfo helper;
    helper.UserId = "7001";
    helper.Ext = ext.Serialize();
    SharedKeys::Tell("manager", helper.Serialize(), {});
    ASSERT_TRUE(people->Rules()) << "or nobody would ask";
    for (int i = 0; i < 30; ++i) {
        Protos::VoiceUpOrDown ask;
        ask.UserId = ask.UserName = ToText(5000 + i);
        ask.OtheruserId = "7001";
        ask.UpOrDown = true;
        ask.VoiceCommand = 2;
        SharedKeys::Tell("VoiceUporDown", ask.Serialize(), {"1002", false});
    }
    Run(0.5);
    EXPECT_EQ(Node::FindBehaviours<HintBillboard>().size(), 1u);
}
