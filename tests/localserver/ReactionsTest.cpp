// What the people of the local server do about a user who is alone there.
#include "engine/web/WebRequest.h"
#include "proto/team.pb.h"
#include "tests/localserver/ServerTest.h"

using Network::Opcode;

namespace {

// Starts the server with its residents and checks what they do when a single guest greets,
// invites, travels or posts. Nearly all steps are requests or messages followed by a wait on what
// the guest has heard or where somebody stands, since the residents act in their own time. Where
// something must not happen, an answer from Mia serves as the clock. The rate set for the people
// differs from test to test and is set before the reaction that depends on it.
class ReactionsTest : public ServerTest {
protected:
    std::vector<std::string> Options() const override { return {"--residents", "yes"}; }

    Ref<Guest> ComeTo(const std::string& room) {
        auto ann = Create<Guest>(Server().Api(), "Ann");
        // An empty name stands for the guest's own home, which can only be named once she has an
        // id.
        ann->Enter(room.empty() ? "home-" + ann->id : room);
        Await([&] { return ann->isIn; });
        return ann;
    }
    static void AwaitNear(const Ref<Guest>& ann, const std::string& id) {
        Await([&] {
            // Whether a position is known is asked first, so nobody is measured who hasn't been
            // heard of yet.
            return ann->positions.contains(id) &&
                   Vector3::Distance(ann->positions[id], ann->position) < 2.5f;
        });
    }
    static void WriteToMia(const Ref<Guest>& ann) {
        ann->Ask("message/messagePrivateSend",
                 {{"uid", mia}, {"sub_type", "1"}, {"content", "Hi"}});
        // Waits for any message that carries Mia's id. What was heard before stays in the text, so
        // this works as a clock only while nothing of hers is in it.
        Await([&] { return ann->heard.contains("\"user_id\":\"101\""); });
    }
    static constexpr const char *mia = "101", *theo = "102";
};

} // namespace

TEST_F(ReactionsTest, TheyAnswerWhoGreetsThemUnlessTheyAreToBeCalm) {
    auto ann = ComeTo("moon-garden");
    ann->Say("<sprite=2>");                               // they never begin with one
    Await([&] { return ann->heard.contains(" says "); }); // to whoever is new
    WriteToMia(ann);
    // By the time Mia has answered the letter, an answer to the greeting would have had its chance
    // too.
    EXPECT_FALSE(ann->heard.contains("says <sprite"));

    Server().Make("people", "rate=1");
    ann->Say("<sprite=2>");
    Await([&] { return ann->heard.contains("says <sprite"); });
}

TEST_F(ReactionsTest, TheyDontCutInOnThoseWhoTalkToEachOther) {
    Server().Make("people", "rate=10");
    auto ann = ComeTo("moon-garden"), ben = Create<Guest>(Server().Api(), "Ben");
    ben->Enter("moon-garden");
    // Half a step away is well within the distance at which AwaitNear counts two people as
    // together.
    ben->Walk(ann->position + Vector3(0.5f, 0, 0));
    AwaitNear(ann, ben->id);
    ann->Say("<sprite=2>");
    WriteToMia(ann); // who takes longer than others to answer
    EXPECT_FALSE(ann->heard.contains("says <sprite"));
    ben->Leave();
    // Ann has to hear that Ben is gone before she greets again, or she could still pass for
    // somebody in a conversation.
    Await([&] { return ann->heard.contains("bye " + ben->id); });
    ann->Say("<sprite=2>");
    Await([&] { return ann->heard.contains("says <sprite"); });
}

TEST_F(ReactionsTest, TheyComeWhereOneAsksThem) {
    Server().Make("people", "rate=10");
    auto ann = ComeTo("greenhouse");
    ann->Ask("room/roomFriendInvite",
             {{"uid", mia}, {"room_id", "greenhouse"}, {"room_id_origin", "greenhouse"}});
    AwaitNear(ann, mia);
    ann->Walk({4, 0, 3}); // and go along
    AwaitNear(ann, mia);
    // Forgets what was heard in the greenhouse, so that only news from the next room can end the
    // wait below.
    ann->heard = "";
    ann->Enter("moon-garden"); // she lives there, and is back there
    Await([&] { return ann->heard.contains("with 101") || ann->heard.contains("welcome 101"); });
}

TEST_F(ReactionsTest, TheyTravelWithTheTeam) {
    Server().Make("people", "rate=10");
    auto ann = ComeTo("greenhouse");
    Protos::TeamJoinRequest team;
    team.RoomId = team.SceneId = "lantern-lake";
    ann->Send(Opcode::TeamJoinRequest, team);
    // Invites Theo by letter. The team's number is written out here and not read from an answer,
    // so it has to be the first team on this server.
    ann->Ask("message/messagePrivateSend",
             {{"uid", theo}, {"sub_type", "12"}, {"extend", R"({"TeamId": 1})"}});
    // Theo's answer comes before the leadership is offered to him, as he has to be in the team by
    // then.
    Await([&] { return ann->heard.contains("\"user_id\":\"102\""); });
    Protos::TeamTransferMasterRequest theoLeads;
    theoLeads.Master = theo;
    ann->Send(Opcode::TeamTransferMasterRequest, theoLeads);
    // Although Theo was named, it is Ann who must hear this before she sends the team on its way.
    Await([&] { return ann->heard.contains("You lead"); }); // and nobody else can
    ann->Send(Opcode::Team2RoomRequest, Protos::Team2RoomRequest());
    ann->Enter("lantern-lake");
    AwaitNear(ann, theo);
}

TEST_F(ReactionsTest, WhoIsInTheHubHearsOfFriendsAtTheirDoor) {
    Server().Make("people", "rate=1000");
    // Created directly and not with ComeTo, because the news at the door is for somebody who is in
    // no room yet.
    auto ann = Create<Guest>(Server().Api(), "Ann");
    Await([&] { return ann->heard.contains("{0} is at your door"); });
    ann->Enter("home-" + ann->id);
    AwaitNear(ann, mia);
}

TEST_F(ReactionsTest, FriendsComeByAndLikeWhatOnePosts) {
    Server().Make("people", "rate=100");
    auto ann = ComeTo("");
    AwaitNear(ann, mia); // whom newcomers follow from the start

    auto upload = engine::WebRequest::Post(Server().Api() + "upload/uploadAlbum",
                                           engine::WebForm()
                                               .Add("token", ann->token)
                                               .Add("type", "1")
                                               .AddFile("image", "a picture", "me.png"));
    upload->SendAndWait();
    const Json photo = ann->Ask("album/albumList", {{"type", "1"}})["album"]["list"][0];
    ann->Ask("circle/circlePublish", {{"album_id", photo["album_id"].AsText()}});
    Await([&] {
        const Json post = ann->Ask("circle/circleMine")["post_list"]["list"][0];
        // Both numbers have to be exactly 1 in the same answer; each round asks anew.
        return post["star_num"].AsInt() == 1 && post["comment_num"].AsInt() == 1;
    });
    auto newest = [&] {
        return ann->Ask("circle/circleNear")["post_list"]["list"][0]["master"]["user_id"].AsText();
    };
    Await([&] { return newest() != ann->id; }); // they have something to show, too

    ann->Ask("circle/circlePublish", {{"album_id", photo["album_id"].AsText()}});
    // A set, so the same picture offered twice counts once and ten different ones are needed.
    std::set<std::string> pictures; // people say which of them is nicer
    for (const Json& one : ann->Ask("circle/randCircleJbPost")["list"].Items())
        pictures.insert(one["album_url"].AsText());
    EXPECT_EQ(pictures.size(), 10u);
}
