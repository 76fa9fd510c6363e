// What people hear of each other from the local server, and what its own people do.
#include "tests/localserver/ServerTest.h"

namespace {

class ServerNoticesTest : public ServerTest {
protected:
    // What the server told, by its kinds and formats: "4:0 10:2{0} follows you now".
    static std::string Heard(const Ref<Guest>& guest) {
        // The log is cut at the words before each notice, and each piece after its last brace,
        // which drops what follows the JSON. In a piece without a brace npos + 1 wraps to 0, which
        // leaves an empty text that is passed over. Emptying the log means that a notice is told
        // once.
        std::string told;
        for (const std::string& part : engine::Split(std::exchange(guest->heard, ""), "a notice "))
            if (auto push = Json::Parse(part.substr(0, part.rfind('}') + 1));
                push && push->IsObject())
                told += Format("{0}:{1}{2} ", (*push)["event_type"].AsInt(),
                               (*push)["data"]["sub_type"].AsInt(),
                               (*push)["data"]["content_format"].AsText());
        return told;
    }
};

// These tests count on residents such as Mia, Theo and Zola, whom this option brings in.
class NeighboursTest : public ServerTest {
    std::vector<std::string> Options() const override { return {"--residents", "yes"}; }
};

} // namespace

TEST_F(ServerNoticesTest, WhoeverIsConcernedHearsAtOnceAndFindsItLater) {
    auto ann = Come("Ann"), ben = Come("Ben");
    // What Ann heard while she came in would otherwise stand before the notices that are compared.
    ann->heard = "";
    ben->Ask("circle/friendFollow", {{"user_id_f", ann->id}});
    // The notice reaches Ann apart from Ben's response, so it has to be waited for.
    Await([&] { return ann->heard.contains("{0} follows you now"); });
    EXPECT_EQ(Heard(ann), "4:0 10:2{0} follows you now ");
    for (int i = 0; i < 3; ++i) // three looks, but one visit
        ben->Ask("user/userGoods", {{"uid", ann->id}});
    ben->Ask("user/userInfo", {{"uid", ann->id}}); // anybody's name on a message asks for this
    EXPECT_EQ(Inbox(ann, "2"), "Visitors 1, Fans 1");
    EXPECT_EQ(
        ann->Ask("message/messageVisitorList")["visitor_list"]["list"][0]["master"]["nickname"],
        "Ben");
    // Opening the visitor list has marked the visit as read: of one visit and one new fan, 1 is
    // left.
    EXPECT_EQ(ann->Ask("message/messageNoread")["msg_noread_notifications"], 1);
    EXPECT_EQ(Inbox(ben, "2"), "");

    ann->Ask("user/userBlackSet", {{"uid", ben->id}, {"type", "1"}});
    // He stops following first, so that the 403 comes from being blocked and not from following
    // twice.
    ben->Ask("circle/friendFollowCancel", {{"user_id_f", ann->id}});
    EXPECT_EQ(CodeOf(ben->Ask("circle/friendFollow", {{"user_id_f", ann->id}})), "403");
    EXPECT_EQ(Inbox(ann, "2"), "Visitors 0, Fans 1");
}

TEST_F(ServerNoticesTest, CommentsReachThoseWhomTheyName) {
    auto ann = Come("Ann"), ben = Come("Ben");
    // Nothing but the nickname in the text points to Ann; the request carries no id of hers.
    ben->Ask("circle/circlePostComment", {{"post_id", "1"}, {"content", "Look, @Ann!"}});
    Json row = ann->Ask("message/messageCircleList")["message_list"]["list"][0];
    EXPECT_EQ(row["type"], 1);
    // The row's extend is handed back as it came, and must lead to both the post and the comment.
    Json led = ann->Ask("circle/circlePostSpecial", {{"extend", row["extend"].AsText()}})["circle"];
    EXPECT_EQ(led["post_data"]["post_id"], "1");
    EXPECT_EQ(led["comment"]["content"], "Look, @Ann!");

    // One form serves both requests below: the reply needs the content, the list needs the two
    // ids.
    Form answer = {{"post_id", "1"},
                   {"comment_id", led["comment"]["comment_id"].AsText()},
                   {"content", "A frog!"}};
    Json reply = ann->Ask("circle/circlePostCommentReply", answer)["comment_reply"];
    EXPECT_EQ(reply["master"]["nickname"], "Ann");
    EXPECT_EQ(ann->Ask("circle/circlePostCommentReplyList", answer)["comment"]["total"], 1);
    // Ann's reply names nobody. Ben hears of it because the comment she answers is his.
    EXPECT_EQ(ben->Ask("message/messageCircleList")["message_list"]["list"][0]["type_desc"],
              "answers you");
}

TEST_F(ServerNoticesTest, OfAFilmTheyShowItsPicture) {
    auto ann = Come("Ann"), ben = Come("Ben");
    Json film;
    // The last film among the posts is kept; with none, film stays null.
    for (const Json& post :
         ben->Ask("circle/circleNear", {{"pageSize", "100"}})["post_list"]["list"].Items())
        if (post["album_url"].AsText().ends_with(".mp4"))
            film = post;
    ben->Ask("circle/circlePostComment",
             {{"post_id", film["post_id"].AsText()}, {"content", "Look, @Ann!"}});
    Json row = ann->Ask("message/messageCircleList")["message_list"]["list"][0];
    // Without a film the comparison below might hold between two missing values.
    ASSERT_FALSE(film.IsNull());
    // The row must show the still picture, as the address of the film itself ends with .mp4.
    EXPECT_EQ(row["album_url"], film["album_url_show"]);
}

TEST_F(NeighboursTest, TheyWriteBackAndThereIsMuchToRead) {
    auto ann = Come("Ann");
    EXPECT_EQ(Inbox(ann, "1"), "Mia 2, Strangers 1, Theo 0");
    // 200 messages at 20 a page make 10 pages, so this is the last one, and it must still be full.
    Json chat =
        ann->Ask("message/messagePrivateList", {{"uid", "101"}, {"page", "10"}})["message_list"];
    EXPECT_EQ(chat["total"], 200);
    EXPECT_EQ(chat["list"].Size(), 20u);
    Json zola = ann->Ask("user/userSearch", {{"content", "Zola"}})["user_list"]["list"][0];
    Json fans = ann->Ask("circle/friendFansList",
                         {{"uid", zola["user_id"].AsText()}, {"page", "90"}})["friend"];
    EXPECT_GT(fans["total"].AsInt(), 2000);
    // Somebody from deep in the list of fans must have a page of their own, under the same
    // nickname as in the list.
    EXPECT_EQ(ann->Ask("user/userInfo",
                       {{"uid", fans["list"][7]["user_id"].AsText()}})["user_info"]["nickname"],
              fans["list"][7]["nickname"]);

    ann->heard = "";
    ann->Ask("message/messagePrivateSend", {{"uid", "101"}, {"sub_type", "1"}, {"content", "Hi"}});
    // Mia's answer comes some time after the message to her has been sent.
    Await([&] { return ann->heard.contains("\"user_id\":\"101\""); });
    // Opening the chat has read Mia's 2 messages, and her answer adds 1 new one.
    EXPECT_EQ(Inbox(ann, "1"), "Mia 1, Strangers 1, Theo 0");
}

TEST_F(NeighboursTest, RewardsAreTakenOnce) {
    auto ann = Come("Ann");
    Json notices = ann->Ask("message/messageSystemList", {{"type", "8"}})["message_list"]["list"];
    Form first = {{"message_id", notices[0]["message_id"].AsText()}};
    EXPECT_EQ(ann->Ask("message/messageRewardReceiveSingle", first)["azs"], 5);
    // The same message again is refused and pays nothing more.
    EXPECT_EQ(CodeOf(ann->Ask("message/messageRewardReceiveSingle", first)), "404");
    Json rest = ann->Ask("message/messageRewardReceiveBatch");
    // The two amounts are joined as texts and not added.
    EXPECT_EQ(rest["ajb"].AsText() + rest["azs"].AsText(), "200");
    // With nothing left to take, the batch is refused rather than answered with zero.
    EXPECT_EQ(CodeOf(ann->Ask("message/messageRewardReceiveBatch")), "404");
}
