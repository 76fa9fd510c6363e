// Private messages at the local server: who reads them, in which order, and who doesn't.
#include "engine/web/WebRequest.h"
#include "tests/localserver/ServerTest.h"

namespace {

// Lets guests write to each other through the server's requests and compares what each of them
// gets back as short texts. Page shows one conversation from the reader's side, while the
// inherited Inbox sums up the rows with their unread numbers. Most expectations depend on all
// messages written before them in the same test, so a line added in between shifts the later
// totals.
class ConversationsTest : public ServerTest {
protected:
    // Kind "1" is plain text and needs no extend; a photo is sent as "98" with the album's id in
    // extend.
    static Json Write(const Ref<Guest>& from, const Ref<Guest>& to, const std::string& text,
                      const std::string& kind = "1", const std::string& extend = "") {
        return from->Ask(
            "message/messagePrivateSend",
            {{"uid", to->id}, {"sub_type", kind}, {"content", text}, {"extend", extend}});
    }
    // "Ann 1, Ann 2, Ben 3", as the reader sees who wrote.
    static std::string Page(const Ref<Guest>& reader, const Ref<Guest>& partner, int page,
                            int size) {
        Json reply =
            reader->Ask("message/messagePrivateList",
                        {{"uid", partner->id}, {"page", ToText(page)}, {"pageSize", ToText(size)}});
        std::string lines;
        // "<" marks what the partner wrote and ">" what the reader did. A space follows each line,
        // so an empty page comes out as "of 0".
        for (const Json& line : reply["message_list"]["list"].Items())
            lines += (line["isfrom"] == 1 ? "<" : ">") + line["content"].AsText() + " ";
        return lines + "of " + reply["message_list"]["total"].AsText();
    }
};

} // namespace

TEST_F(ConversationsTest, BothReadTheSamePagesAndEachDeletesForThemselves) {
    auto ann = Come("Ann"), ben = Come("Ben"), cat = Come("Cat");
    for (int i = 1; i <= 4; ++i)
        Write(ann, ben, ToText(i));
    EXPECT_EQ(Inbox(ben, "1"), "Strangers 4");
    // Writing back also marks Ann's four messages as read, which is why Ben's unread number starts
    // again below.
    Write(ben, ann, "5");
    // Page 1 holds the newest lines, but within a page the older one comes first.
    EXPECT_EQ(Page(ann, ben, 1, 2), ">4 <5 of 5");
    EXPECT_EQ(Page(ben, ann, 1, 2), "<4 >5 of 5");
    // Five lines at two a page leave just the oldest for page 3.
    EXPECT_EQ(Page(ben, ann, 3, 2), "<1 of 5");
    EXPECT_EQ(Page(cat, ann, 1, 20), "of 0");

    // Following her gives Ann a row under her own name instead of a place among the strangers.
    ben->Ask("circle/friendFollow", {{"user_id_f", ann->id}});
    Write(ann, ben, "6");
    EXPECT_EQ(Inbox(ben, "1"), "Ann 1");
    EXPECT_EQ(ben->Ask("message/messageNoread")["msg_noread"], 1);
    ben->Ask("message/messageHomeDelete", {{"uid", ann->id}, {"type", "1"}});
    // No row is left for Ben and no line either, so the two texts together are just "of 0".
    EXPECT_EQ(Inbox(ben, "1") + Page(ben, ann, 1, 20), "of 0");
    EXPECT_EQ(Page(ann, ben, 1, 1), ">6 of 6");
    Write(ann, ben, "7");
    // The new message brings the row back, but not the six lines deleted before: the total starts
    // again at 1.
    EXPECT_EQ(Inbox(ben, "1") + " " + Page(ben, ann, 1, 20), "Ann 1 <7 of 1");
}

TEST_F(ConversationsTest, WhoGivesVipTimeHasNotReadWhatTheyGotBefore) {
    auto ann = Come("Ann"), ben = Come("Ben");
    Write(ben, ann, "Hi");
    Json order = ann->Ask("payment/paymentOrder",
                          {{"charge_id", "vip_30"}, {"charge_num", "1"}, {"uid", ben->id}});
    ann->Ask("payment/paymentPaid",
             {{"cpOrderId", order["order_data"]["cpOrderId"].AsText()}, {"token", ""}});
    EXPECT_EQ(Page(ann, ben, 1, 20), "<Hi >VIP for you! of 2");
    // Neither looking at the page nor the line that the gift wrote in Ann's name counts as
    // reading; only her own message below does.
    EXPECT_EQ(Inbox(ann, "1"), "Strangers 1");
    Write(ann, ben, "Hi");
    EXPECT_EQ(Inbox(ann, "1"), "Strangers 0");
}

TEST_F(ConversationsTest, PinnedRowsStayOnTop) {
    auto ann = Come("Ann"), ben = Come("Ben"), cat = Come("Cat");
    ann->Ask("circle/friendFollowMulti", {{"uids", ben->id + "," + cat->id}});
    ann->Ask("message/messageTop", {{"uid", ben->id}, {"type", "1"}, {"sub_type", "1"}});
    Write(ben, ann, "Hi");
    Write(cat, ann, "Hi");
    // Cat wrote last, yet Ben's row comes first because it was pinned, even before it had a
    // message.
    EXPECT_EQ(Inbox(ann, "1"), "Ben 1, Cat 1");
    EXPECT_EQ(CodeOf(ann->Ask("message/messageTop", {{"uid", "nobody"}, {"type", "1"}})), "404");
}

TEST_F(ConversationsTest, NobodyWritesToWhomTheyMayNot) {
    auto ann = Come("Ann"), ben = Come("Ben");
    auto upload = engine::WebRequest::Post(Server().Api() + "upload/uploadAlbum",
                                           engine::WebForm()
                                               .Add("token", ann->token)
                                               .Add("type", "1")
                                               .AddFile("image", "a picture", "me.png"));
    upload->SendAndWait();
    Json photo = ann->Ask("album/albumList", {{"type", "1"}})["album"]["list"][0];
    const std::string id = photo["album_id"].AsText();
    EXPECT_EQ(CodeOf(Write(ben, ann, "", "98", id)), "404") << "of somebody else's album";
    Json sent = Write(ann, ben, "", "98", id);
    // The sender gave only the album's id. The server answers with the picture's address in
    // extend, which is JSON inside a text and has to be parsed once more.
    EXPECT_EQ(Json::Parse(sent["extend"].AsText()).value()["album_url"], photo["album_url"]);

    EXPECT_EQ(CodeOf(Write(ann, ann, "Me")), "404");
    EXPECT_EQ(CodeOf(Write(ann, ben, " ")), "400");
    ben->Ask("user/userBlackSet", {{"uid", ann->id}, {"type", "1"}});
    EXPECT_EQ(CodeOf(Write(ann, ben, "Hello?")), "403");
    // A block works both ways: whoever set it can't write either.
    EXPECT_EQ(CodeOf(Write(ben, ann, "Go away")), "403");
    // The one line is the photo, whose content is empty; none of the refused messages was kept.
    EXPECT_EQ(Page(ben, ann, 1, 20), "< of 1");
    ben->Ask("user/userBlackSet", {{"uid", ann->id}, {"type", "2"}});
    EXPECT_EQ(CodeOf(Write(ann, ben, "Friends again?")), "0");
}
