// Private messages in a room, and who they are from.
#include "chat/messages/JsonChatDataList.h"
#include "chat/messages/MsgPushCommad.h"
#include "commerce/vip/VipFuntion.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/Picture.h"
#include "proto/user.pb.h"
#include "social/friends/MakingFriendProxy.h"
#include "tasks/Deeds.h"
#include "tests/chat/ChatTest.h"

namespace {

// Adds private messages to the room of ChatTest, with no friends at first and the panel closed.
// Write and Push send them through the game server as it would deliver them, with the author named
// in the content kept apart from the sender, so that the two can be made to differ. The tests then
// look at the line of the closed panel, the mark for unread messages and the rows of a
// conversation. Lists of friends and refusals come from the answers of the API, which are set
// before the step that asks for them.
class FriendsTest : public ChatTest {
protected:
    FriendsTest() {
        answers["circle/friendListNew"] = R"({"code": "0", "friend": {"list": []}})";
        panel->Open(false);
        Run(0.5);
    }
    // As the game server brings a message; `sender` is who has really written it.
    void Write(const std::string& author, const std::string& text, const std::string& sender,
               ChatType type = ChatType::normal) {
        // The author stands inside the content, where whoever writes could put anything. The
        // extend field is JSON inside a string, not an object.
        Json data = Json::Object(
            {{"sub_type", int(type)},
             {"content", text},
             {"extend", R"({"count": 1000000})"}, // money, if this type of message has any
             {"master", Json::Object({{"user_id", author}, {"nickname", "Friend " + author}})}});
        Push(Json::Object({{"event_type", 1}, {"data", data}}).Write(), sender);
    }
    void Push(const std::string& content, const std::string& sender) {
        // The values follow from the order, so Personal goes out as 2.
        enum Channel { World, Team, Personal };
        Protos::MsgPush push;
        push.Msg.Make().MType = Personal;
        push.Msg->Content = content;
        push.Msg->Sender.Make().UserId = sender;
        server->SendAll({Network::Opcode::MsgPush, push});
        // Gives the message time to arrive, so that callers can check at once.
        Run(0.2);
    }
    std::string Line() const { // of the closed panel
        return panel->Frame()->FindDeep("proText")->Get<engine::Label>()->Text();
    }
    bool IsMarked() const {
        return panel->Frame()->FindDeep("btn_showkuang")->Find("New")->IsSwitchedOn();
    }
};

} // namespace

TEST_F(FriendsTest, WhoWritesIsNoticedAndATapAnswersThem) {
    Write("2", "Are you there?", "2");
    EXPECT_EQ(Line(), "<b>Friend 2</b> Are you there?");
    Write("3", "Psst", "3");
    EXPECT_EQ(Line(), "<b>Friend 3</b> Psst");
    // The line showed "3" last, so the tap opens the conversation with them, and "2" stays unread
    // until chosen.
    Tap("btn_showkuang");
    Run(0.5);
    EXPECT_EQ(InSight(), "Psst,");
    EXPECT_TRUE(IsMarked()) << "the first one wasn't read";
    friends->OnChooseItem("2");
    EXPECT_FALSE(IsMarked());
    // Leaves the friends' tab before closing, so the later messages don't arrive in an open
    // conversation.
    panel->Frame()->FindDeep("btn_room")->Get<engine::Toggle>()->SetOn(true);
    panel->Open(false);
    Run(0.5);
    EXPECT_EQ(Line(), "Say something") << "what was read is no news";

    // The private message comes first and the room speaks after it. The tap therefore leads to the
    // room, and the mark for "3" has to survive it.
    Write("3", "Still there?", "3");
    Say("Hello everybody");
    EXPECT_EQ(Line(), "<b>Theo</b> Hello everybody");
    Tap("btn_showkuang");
    Run(0.5);
    EXPECT_EQ(InSight(), "Hello everybody,") << "where the tapped line was said";
    EXPECT_TRUE(IsMarked());
}

TEST_F(FriendsTest, PhotosHaveNoWordsButAreNamed) {
    // The content is empty, so the word in the line has to come from the type of the message.
    Push(R"({"event_type": 1, "data": {"sub_type": 98, "content": "",
             "master": {"user_id": "2", "nickname": "Friend 2"}}})",
         "2");
    EXPECT_EQ(Line(), "<b>Friend 2</b> Photo");
}

TEST_F(FriendsTest, WhatIsBegunForSomebodyWaitsForThem) {
    auto input = panel->Frame()->FindDeep("SendInformation")->Get<engine::InputField>();
    auto open = [&](const char* tab) {
        panel->Frame()->FindDeep(tab)->Get<engine::Toggle>()->SetOn(true);
    };
    open("btn_friend"); // nobody is there to write to yet
    input->SetText("For you alone");
    open("btn_room");
    // The room has a text of its own and doesn't show what was begun among the friends.
    EXPECT_EQ(input->Text(), "");
    // Their messages make both of them people one can choose.
    for (const char* id : {"2", "3"})
        Write(id, "Hello", id);
    open("btn_friend");
    friends->OnChooseItem("2");
    // Passing through the empty conversation with "3" and through the room must not wipe out or
    // move what waits for "2".
    friends->OnChooseItem("3");
    EXPECT_EQ(input->Text(), "");
    open("btn_room");
    EXPECT_EQ(input->Text(), "");
    open("btn_friend");
    friends->OnChooseItem("2");
    EXPECT_EQ(input->Text(), "For you alone");
}

TEST_F(FriendsTest, WhoWritesHearsThatItWasRefused) {
    Write("2", "Are you there?", "2");
    Tap("btn_showkuang");
    Run(0.5);
    // The API refuses the message, and the error this logs is announced so that it doesn't fail
    // the test.
    answers["message/messagePrivateSend"] = R"({"code": "403"})";
    ExpectError("code:403");
    std::string deeds;
    // Notes the kind of every deed reported, each with a comma, so a deed too many would show as
    // well.
    Watcher::On(Deeds::Done,
                [&](const std::string& kind, const std::string&) { deeds += kind + ","; });
    panel->PushChatContent("Here I am");
    AwaitAnswers();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Your message didn't arrive");
    EXPECT_EQ(deeds, "");
    // Looks at whatever row is last at the time: first the refused message, later the one that
    // arrived.
    auto isMarked = [&] { return list->Rows().back()->ThisNode().Find("Why")->IsActive(); };
    EXPECT_EQ(InSight(), "Are you there?,Here I am,");
    EXPECT_TRUE(isMarked());
    // A message that was refused doesn't become the news of the closed panel.
    EXPECT_TRUE(Line().ends_with("Are you there?"));
    answers["message/messagePrivateSend"] = R"({"code": "0"})";
    panel->PushChatContent("Am I here?");
    AwaitAnswers();
    EXPECT_FALSE(isMarked());
    // One deed for two attempts: the refused one doesn't count.
    EXPECT_EQ(deeds, "23,") << "tasks count letters";
}

TEST_F(FriendsTest, FriendsWhoDidntComeAreAskedForAgain) {
    answers["circle/friendListNew"] = R"({"code": "7"})";
    ExpectError("code:7");
    panel->Frame()->FindDeep("btn_friend")->Get<engine::Toggle>()->SetOn(true);
    AwaitAnswers();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Your friends didn't load");
    // The next question for the list will succeed; nothing has asked again yet.
    answers["circle/friendListNew"] = R"({"code": "0", "friend": {"list": [{"user_id": "2"}]}})";
    panel->PushChatContent("Hello?");
    AwaitAnswers();
    // Writing asked for the friends once more, and the one who came was chosen to write to.
    EXPECT_EQ(CommonChatSystemController::GetInstance()->mMessUseId, "2");
}

TEST_F(FriendsTest, WhoIsThereHasAGreenDot) {
    panel->Frame()->FindDeep("btn_friend")->Get<engine::Toggle>()->SetOn(true);
    // Takes 1 or 0 for whether "2" and "3" are online, and returns whether each has a dot.
    auto list = [&](int mia, int theo) {
        Json people = Json::Array();
        people.Append(Json::Object({{"user_id", "2"}, {"online", mia}}));
        people.Append(Json::Object({{"user_id", "3"}, {"online", theo}}));
        answers["circle/friendListNew"] =
            Json::Object({{"code", "0"}, {"friend", Json::Object({{"list", people}})}}).Write();
        // Closing and opening makes the panel ask for the list again, now with the new answer.
        panel->Open(false);
        panel->Open(true);
        AwaitAnswers();
        auto hasDot = [&](const char* id) {
            return friends->ThisNode().FindDeep(id)->Find("Online")->IsSwitchedOn();
        };
        return std::pair(hasDot("2"), hasDot("3"));
    };
    EXPECT_EQ(list(1, 0), std::pair(true, false));
    // Both change at once, so a dot has to go out as well as come on.
    EXPECT_EQ(list(0, 1), std::pair(false, true));
}

TEST_F(FriendsTest, WhoBecomesAFriendIsThereAtOnce) {
    answers["circle/friendFollow"] = R"({"code": "0", "follow": 3})";
    answers["circle/friendListNew"] = R"({"code": "0", "friend": {"list": [{"user_id": "2"}]}})";
    MakingFriendProxy::ConcernFriend("2", MakingFriendProxy::Room);
    // No panel is opened here: following somebody is enough for the list to be fetched.
    Await([&] { return bool(friends->ThisNode().FindDeep("2")); });

    // Changed before the push, because the push is what makes the list load again.
    answers["circle/friendListNew"] = R"({"code": "0", "friend": {"list": [{"user_id": "3"}]}})";
    Push(R"({"event_type": 10, "data": {"sub_type": 2, "master": {"user_id": "3"}}})",
         ""); // somebody follows the user
    Await([&] { return bool(friends->ThisNode().FindDeep("3")); });
}

TEST_F(FriendsTest, NobodyWritesOrTalksAsSomebodyElse) {
    // The content says "2", but the sender is "666", so nothing is marked as new.
    Write("2", "Send me your coins", "666");
    EXPECT_FALSE(IsMarked());

    Protos::UserDataBase profile;
    profile.Userid = profile.UserName = "2";
    // The same for profiles: it claims to be "2" but is filed under its sender, "666".
    SharedKeys::Tell("UserInfoUpdata", profile.Serialize(), {"666", false});
    // Without a sender there is nobody to file it under, and the claim alone must not create "2".
    SharedKeys::Tell("UserInfoUpdata", profile.Serialize(), {}); // by way of another message
    EXPECT_FALSE(people->Find("2"));
    EXPECT_TRUE(people->Find("666"));
}

TEST_F(FriendsTest, OnlyTheServerBringsMoney) {
    Write("2", "For you", "2", ChatType::zengSong_jb);
    EXPECT_FALSE(IsMarked());
    // The same gift with an empty sender, which is how the server's own messages come.
    Write("2", "For you", "", ChatType::zengSong_jb);
    EXPECT_TRUE(IsMarked());
}

TEST_F(FriendsTest, NamesShowTheLevelForAsLongAsItLasts) {
    auto row = Create<CFG_vantor_VIPLevel>();
    row->vip_color = "#0000FF";
    // Levels 0 and -3 get no row, which sets them apart from the three that have one.
    for (const char* level : {"3", "4", "11"})
        CfgManager::Instance().dic_CFG_vantor_VIPLevel[level] = row;
    int now = int(MainAccountData::Instance()->ServerTime());
    // ChangeName knows only the level, so level 4 keeps its plate after it ran out, while the
    // letters stop moving. Level 11 has moving letters but leaves the plate as it was.
    struct {
        int level, ends;
        const char* plate;
        bool glows;
    } cases[] = {{3, -1, "mood_mint", true},
                 {4, now + 100, "mood_mint", true},
                 {4, now - 100, "mood_mint", false},
                 {0, -1, "hud", false},
                 {-3, -1, "hud", false},
                 {11, -1, "hud", true}};
    for (const auto& one : cases) {
        auto plate = Create<Node>("plate", At("UGUI/UGUIRoot"));
        auto picture = plate->Add<engine::Picture>();
        auto name = Create<Node>("name", plate)->Add<engine::Label>();
        // The fill to start from, so "hud" in a case means that the plate wasn't changed.
        picture->SetFill("hud");
        VipFuntion::ChangeName(one.level, name, picture);
        EXPECT_EQ(picture->Fill(), engine::Fill::Named(one.plate)) << one.level;
        VipFuntion::ChangeNewName(name, "<b>Mia", one.level, one.ends);
        EXPECT_EQ(engine::MovingLetters::Moves(*name), one.glows) << one.level << " " << one.ends;
        // A name is escaped like the words of a message, so its "<b>" has no effect.
        EXPECT_EQ(name->Text(), "<noparse><</noparse>b>Mia");
        // The same label is used again with level 0, and the movement from before has to stop.
        VipFuntion::ChangeNewName(name, "<b>Mia", 0, 0);
        EXPECT_FALSE(engine::MovingLetters::Moves(*name)) << "the row is somebody else's now";
        DestroyNow(plate);
    }
}
