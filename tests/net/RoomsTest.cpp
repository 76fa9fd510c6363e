// People at the local server: in its rooms and teams, over good links and bad ones.
#include "engine/files/Files.h"
#include "engine/web/WebRequest.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/team.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/net/BadNetwork.h"
#include "tour/Guest.h"

using Network::Opcode;

namespace {

// Guests get their ids in the order they first sign in, so the first name is 1001 and the next
// 1002. A name that signs in again gets its old id back.
class RoomsTest : protected OwnData, public World {
protected:
    // The same folder is kept on each start, so a second Start finds the accounts, follows and
    // uploads of the first.
    void Start(std::vector<std::string> options = {}) {
        options.insert(options.end(), {"--keep", data / "server"});
        server.emplace(options);
    }
    Ref<Guest> Come(const std::string& name, const std::string& room = "moon-garden") {
        auto guest = Create<Guest>(server->Api(), name);
        guest->Enter(room);
        Await([&] { return guest->isIn; });
        return guest;
    }
    // The server is a process of its own, so time is real.
    void Await(const std::function<bool()>& done) {
        ::Await([&] {
            // Nothing else here drives the bad link, so it moves on only while a test waits. It
            // takes milliseconds, the clock gives seconds.
            if (network)
                network->Update(std::uint32_t(Clock::SinceStart() * 1000));
            return done();
        });
    }
    // Searches the whole log, not just what came since the call. Where the same words may have
    // come before, the log must be emptied first, or the wait ends at once.
    void AwaitWords(const Ref<Guest>& guest, const std::string& words) {
        Await([&] { return guest->heard.contains(words); });
    }

    std::optional<LocalServer> server;
    std::optional<BadNetwork> network;
};

} // namespace

TEST_F(RoomsTest, PeopleMeetThroughLossAndARestart) {
    Start();
    // This Ann signs in only to learn where the rooms are, since the bad link must know that
    // address before anybody can go through it.
    std::string rooms =
        Create<Guest>(server->Api(), "Ann")
            ->Ask("user/login", {{"login_type", "1"}})["app_setting"]["tcp_server_host"]
            .AsText();
    network.emplace(*engine::UdpAddress::Parse(rooms), Faults{.loss = 0.1, .disorder = 10});
    std::string address = network->Address().ToText();

    auto ann = Create<Guest>(server->Api(), "Ann", address);
    ann->Enter("garden");
    Await([&] { return ann->isIn; });
    auto ben = Create<Guest>(server->Api(), "Ben", address);
    ben->Enter("garden");
    AwaitWords(ann, "welcome");
    Await([&] { return ben->isIn; });
    // Who enters is told of everybody inside, himself included, and those already there get a
    // welcome. So Ann hears of 1002 by "welcome" and Ben by "with".
    EXPECT_EQ(ann->heard, "with 1001 welcome 1002 ");
    EXPECT_EQ(ben->heard, "with 1001 with 1002 ");

    ben->heard.clear();
    std::string lines;
    for (int i = 0; i < 40; ++i) {
        ann->Say(ToText(i));
        lines += "1001 says " + ToText(i) + " ";
    }
    // Waits for the length, not the words: 10 lines of 12 characters and 30 of 13 make 510. A
    // doubled or misplaced line then shows in the comparison.
    Await([&] { return ben->heard.size() >= lines.size(); });
    EXPECT_EQ(ben->heard, lines);

    // Both ports must stay the same, since the guests keep the web address and the bad link keeps
    // the room address. This one has to be read before the server goes.
    std::string port = server->Web().substr(server->Web().rfind(':') + 1);
    server.reset();
    Start({"--port", port, "--rooms", rooms.substr(rooms.rfind(':') + 1)});
    for (const auto& guest : {ann, ben}) {
        guest->Connect();
        Await([&] { return guest->isIn; });
    }
    ben->Say("home");
    AwaitWords(ann, "1002 says home");
}

TEST_F(RoomsTest, EverybodyHearsWhatIsForThem) {
    Start();
    auto ann = Come("Ann"), ben = Come("Ben");
    auto far = Come("Far", "greenhouse");
    ben->heard = far->heard = "";
    ann->Walk({0, 0, 1});
    Await([&] { return ben->positions["1001"].z == 1; });
    ann->DressLike("111");
    ann->Hold("2");
    ann->Say("Hello");
    Protos::ChatRequest line;
    // The second part names the speaker. Ann's own id goes through, while the next line, which she
    // sends as 1002, must reach nobody.
    line.Content = "0|1001|Ann|heads/01.png|All of you!|0";
    ann->Send(Opcode::ChatRequest, line);
    line.Content = "0|1002|Ben|heads/01.png|I am a fool|0";
    ann->Send(Opcode::ChatRequest, line);
    // Leaving comes last on the same link, so once Ben hears "bye", the forged line can no longer
    // turn up late.
    ann->Leave();
    AwaitWords(ben, "bye");
    std::string all = "1001 writes 0|1001|Ann|heads/01.png|All of you!|0 ";
    EXPECT_EQ(ben->heard,
              "1001 has UserMould 1001 has BagToolID 1001 says Hello " + all + "bye 1001 ");
    EXPECT_EQ(far->heard, all);

    auto liar = Create<Guest>(server->Api(), "Lia");
    liar->id = "1002"; // claims to be somebody else
    // The refusal comes before Enter is called: the id doesn't fit the token got for Lia, so
    // signing in on the link already fails.
    AwaitWords(liar, "refused: Please sign in again");
    liar->Enter("moon-garden");
    // Nothing announces an entry that doesn't happen, so it gets a moment in which it could.
    Run(0.1);
    EXPECT_FALSE(liar->isIn);
}

TEST_F(RoomsTest, NobodyStopsWhoLivesThereForAnother) {
    Start();
    auto ann = Come("Ann"), ben = Come("Ben");
    ben->heard = "";
    // Sends one value of Ann's state. In values like "pearl|1002|wave" the second part names the
    // user it is about; in those from standing it is the first part of WH.
    auto tell = [&](const std::string& key, const std::string& value) {
        Protos::SyncRequest request;
        request.UserState.Make().Values[key] = value;
        ann->Send(Opcode::SyncRequest, request);
    };
    auto standing = [](const char* holder) {
        Protos::SyncVehicle place;
        place.WH = Format("{0}|990|a|0", holder);
        return place.Serialize();
    };
    tell("NPCRoleAiState_TriggerPlayer", "pearl|1002|wave");
    tell("pearl", standing("1002"));
    // Splits the log in two: had a value that names 1002 got through, its key would stand before
    // these words.
    ann->Say("Mine");
    tell("NPCRoleAiState_TriggerPlayer", "pearl|1001|wave");
    tell("pearl", standing("1001"));
    // With 0 the value names nobody, and the server passes it on just like one with Ann's own id.
    tell("NPCRoleAiState_TriggerPlayer", "pearl|0|walk");
    tell("NPCRoleAiState_CalibrationRequest", "pearl|0");
    ann->Leave();
    AwaitWords(ben, "bye");
    EXPECT_EQ(ben->heard,
              "1001 says Mine NPCRoleAiState_TriggerPlayer pearl "
              "NPCRoleAiState_TriggerPlayer NPCRoleAiState_CalibrationRequest bye 1001 ");
}

TEST_F(RoomsTest, WhoLosesTheLinkKeepsThePlaceForAWhile) {
    Start({"--place", "3"});
    auto ann = Come("Ann"), ben = Come("Ben");
    ben->Hold("2");
    // Ann must hear this before lose empties her log, or it could come late and spoil the exact
    // comparison.
    AwaitWords(ann, "BagToolID");

    // Cuts Ben off and waits until Ann knows. The fault counts for one time, so it doesn't strike
    // again when he connects.
    auto lose = [&] {
        ann->heard.clear();
        ben->LoseLink();
        // So that the server notices at once, not after ten seconds.
        server->Make("rooms/1002", "break=1&times=1");
        AwaitWords(ann, "lost 1002");
    };
    lose();
    auto cat = Come("Cat"); // still sees Ben, who has lost his link
    EXPECT_EQ(cat->heard, "with 1001 with 1002 with 1003 ");
    ben->heard.clear();
    ben->Connect();
    Await([&] { return ben->isIn; });
    AwaitWords(ann, "back 1002");
    EXPECT_EQ(ben->heard, "with 1001 with 1002 with 1003 ");
    EXPECT_EQ(ann->heard, "lost 1002 welcome 1003 back 1002 ") << "he never left";

    lose();
    // Nobody reconnects him this time, so the place runs out. After the goodbye he is a newcomer,
    // with "welcome" instead of "back".
    AwaitWords(ann, "bye 1002");
    ben->Connect();
    AwaitWords(ann, "welcome 1002");
}

TEST_F(RoomsTest, RoomsHaveRulesAndTheirOwners) {
    Start();
    auto ann = Come("Ann", "home-1001"), ben = Come("Ben", "home-1001"),
         cat = Come("Cat", "home-1001");
    auto sendAway = [](const Ref<Guest>& who, const std::string& whom) {
        Protos::UserBlackSync kick;
        kick.UserName = whom;
        who->Share("Black", kick);
        Protos::ToUserStopMic mute;
        mute.Userid = whom;
        who->Share("ToUserStopMic", mute);
        Protos::VoiceUpOrDown stop;
        stop.UserId = who->id;
        stop.OtheruserId = whom;
        who->Share("VoiceUporDown", stop);
    };
    cat->heard.clear();
    sendAway(ben, "1003"); // refused: it isn't his room
    // The key carries Ben's own id, but the one inside is Cat's, and that is enough to have it
    // dropped.
    Protos::TakeRideSync ride;
    ride.Userid = "1003"; // he isn't Cat, either
    ben->Share("TakeRideSync_1002", ride);
    Protos::SyncUserPosition place;
    place.X = 9;
    ben->Share("1003", place);
    Protos::VoiceUpOrDown wish; // anybody may ask for a seat, but not as somebody else
    wish.UserId = "1001";
    wish.OtheruserId = "1003";
    wish.UpOrDown = true;
    wish.VoiceCommand = 2;
    ben->Share("VoiceUporDown", wish);
    // Sent last on the same link, so when it arrives all that Ben tried before has been judged,
    // and the log must hold nothing else.
    ben->Say("Out!");
    AwaitWords(cat, "Out!");
    EXPECT_EQ(cat->heard, "1002 says Out! ");

    cat->heard.clear();
    // Ben can't raise himself, but the owner can raise him. After that the three messages that
    // were dropped above do reach Cat.
    EXPECT_EQ(ben->Ask("room/roomManagerSet", {{"room_id", "home-1001"}, {"uid", "1002"}})["code"],
              "403");
    EXPECT_EQ(ann->Ask("room/roomManagerSet", {{"room_id", "home-1001"}, {"uid", "1002"}})["code"],
              "0");
    sendAway(ben, "1003");
    ann->Ask("room/roomBlackerSet", {{"room_id", "home-1001"}, {"uid", "1003"}});
    AwaitWords(cat, "VoiceUporDown");
    EXPECT_EQ(cat->heard, "Black ToUserStopMic VoiceUporDown ");
    cat->Leave();
    const Json page = cat->Ask("user/userInfo", {{"uid", "1001"}})["user_info"];
    cat->Enter(page["home_scene_id"].AsText()); // as "Visit" does
    AwaitWords(cat, "refused: You were sent out of this room");

    // The ids come as a list with commas. Cat was never made a manager, and her id in front must
    // not keep Ben from losing the right.
    ann->Ask("room/roomManagerDelete", {{"room_id", "home-1001"}, {"uid", "1003,1002"}});
    EXPECT_EQ(
        ben->Ask("room/roomForbidSpeakAll", {{"room_id", "home-1001"}, {"type", "1"}})["code"],
        "403");
}

TEST_F(RoomsTest, AFullRoomTakesNobodyAndARobotNeedsCompany) {
    Start();
    auto ann = Come("Ann", "cloudtop-cafe");
    auto robot = [&](const std::string& id) {
        auto guest = Create<Guest>(server->Api(), "Robot");
        guest->id = id;
        guest->token.clear();
        return guest;
    };
    auto alone = robot("uid-1");
    alone->Enter("greenhouse");
    AwaitWords(alone, "refused: Robots come with somebody");
    auto thief = robot("1001");
    AwaitWords(thief, "refused: Nobody brought this robot");
    // Ann and uid-2 to uid-4 make four. Nobody holds on to these guests, yet they must stay for
    // the room to be full.
    for (int i = 2; i <= 4; ++i)
        robot("uid-" + ToText(i))->Enter("cloudtop-cafe"); // which has four seats
    AwaitWords(ann, "uid-2");
    AwaitWords(ann, "uid-3");
    AwaitWords(ann, "uid-4");

    auto ben = Create<Guest>(server->Api(), "Ben");
    ben->Enter("cloudtop-cafe");
    AwaitWords(ben, "refused: This room is full");
    ann->Leave(); // and the robots go with her
    // Ben isn't in the room and hears nothing of it, so the list is asked again and again until
    // the room is gone from it.
    Await([&] {
        return ben->Ask("room/roomSceneOnline", {{"room_id", "cloudtop-cafe"}})["room_list"]
                   .Size() == 0;
    });
    ben->heard.clear();
    ben->Enter("cloudtop-cafe");
    AwaitWords(ben, "with");
    EXPECT_EQ(ben->heard, "with " + ben->id + " ");
}

TEST_F(RoomsTest, AMeetingOfTwoIsOnNoList) {
    Start();
    auto ann = Create<Guest>(server->Api(), "Ann"), ben = Create<Guest>(server->Api(), "Ben");
    ann->Ask("room/roomPartyRandOne");
    std::string room = ben->Ask("room/roomPartyRandOne")["room_info"]["room_id"].AsText();
    ben->Enter(room);
    // He must really be inside, or the room would be missing from the lists below for the wrong
    // reason.
    Await([&] { return ben->isIn; });
    auto inGarden = ann->Ask("room/roomSceneOnline", {{"room_id", "moon-garden"}})["room_list"];
    for (const Json& open : inGarden.Items())
        EXPECT_NE(open["room_id"].AsText(), room);
    for (const char* list : {"user/userScene", "scene/userRoomJoinList"})
        EXPECT_FALSE(ben->Ask(list, {{"uid", ben->id}}).Write().contains("Two strangers")) << list;
    EXPECT_EQ(ann->Ask("user/userInfo", {{"uid", ben->id}})["user_info"]["room"], "");
}

TEST_F(RoomsTest, AStrangeServerOpensAFullRoomOnceMore) {
    Start({"--manners", "strange"});
    auto ann = Come("Ann", "cloudtop-cafe"); // which has four seats
    // With Ann these fill the four seats. Eve and Finn then ask for the same room and land
    // together in a second one.
    for (const char* name : {"Ben", "Cat", "Dan"})
        Come(name, "cloudtop-cafe");
    auto eve = Come("Eve", "cloudtop-cafe"), finn = Come("Finn", "cloudtop-cafe");
    ann->Say("Full");
    finn->Say("Here");
    AwaitWords(eve, "Here");
    EXPECT_FALSE(eve->heard.contains("Full"));
}

TEST_F(RoomsTest, TeamsTalkAmongThemselves) {
    Start();
    auto ann = Come("Ann"), ben = Come("Ben"), cat = Come("Cat");
    Protos::TeamJoinRequest join;
    join.RoomId = "greenhouse";
    ann->Send(Opcode::TeamJoinRequest, join); // makes the first team
    // The first team has the number 1. Ben's request comes over another link, so Ann's gets a
    // moment to arrive first.
    join.TeamId = 1;
    Run(0.1);
    ben->Send(Opcode::TeamJoinRequest, join);
    Run(0.1);
    // This is Cat coming into the room. Ann has to hear it before the logs are emptied, or it
    // could turn up in the exact comparison.
    AwaitWords(ann, "welcome 1003");
    ann->heard = cat->heard = "";
    Protos::ChatRequest line;
    line.ChatType = 1;
    line.Target = "1";
    line.Content = "Psst";
    cat->Send(Opcode::ChatRequest, line); // she isn't in that team
    ben->Send(Opcode::ChatRequest, line);
    AwaitWords(ann, "1002 writes Psst");
    EXPECT_EQ(ann->heard, "1002 writes Psst ");
    EXPECT_EQ(cat->heard, "");

    Protos::TeamBackRequest back;
    back.TeamUserInfo.Make().Nickname = "Benny"; // he has changed his name since the last room
    ben->Send(Opcode::TeamBackRequest, back);
    AwaitWords(ann, "ready Benny");
}

TEST_F(RoomsTest, OneSeesWhatTheOtherDid) {
    Start();
    auto ann = Come("Ann"), ben = Come("Ben");
    // The number is seen from who asks: 1 when only he follows, 2 when only the other does, 3 when
    // both do. Ann's step gives 1 and 2, and Ben's answer to it 3.
    EXPECT_EQ(ann->Ask("circle/friendFollow", {{"user_id_f", "1002"}})["follow"], 1);
    EXPECT_EQ(ben->Ask("user/userInfo", {{"uid", "1001"}})["user_info"]["follow"], 2);
    EXPECT_EQ(ben->Ask("circle/friendFollow", {{"user_id_f", "1001"}})["follow"], 3);
    EXPECT_EQ(ann->Ask("circle/friendListNew")["friend"]["list"][0]["nickname"], "Ben");
    Json room = ann->Ask("room/roomList", {{"pageSize", "1"}})["data"]["room_list"][0];
    EXPECT_EQ(room["user_count"], 2);
    EXPECT_EQ(room["user_list"][1]["nickname"], "Ben");

    ann->Ask("room/roomFriendInvite",
             {{"uid", "1002"}, {"room_id", "home-1001"}, {"room_id_origin", "home-1001"}});
    AwaitWords(ben, "Ann's home");

    auto upload = engine::WebRequest::Post(
        server->Api() + "upload/uploadAvatar",
        engine::WebForm().Add("token", ann->token).AddFile("image", "a picture", "me.png"));
    upload->SendAndWait();
    std::string name = Json::Parse(upload->Body()).value()["upload_info"]["image"].AsText();
    server.reset();
    Start();
    // The restart named no port, so the address is asked of the new server. The picture can only
    // come from the kept folder.
    auto picture = engine::WebRequest::Get(server->Web() + "/content/icon/" + name);
    picture->SendAndWait();
    EXPECT_EQ(picture->Body(), "a picture");
    auto again = Create<Guest>(server->Api(), "Ben");
    EXPECT_EQ(again->Ask("user/userInfo", {{"uid", "1001"}})["user_info"]["follow"], 3);
}

TEST_F(RoomsTest, PathsCanBeToldToFail) {
    Start();
    auto ann = Create<Guest>(server->Api(), "Ann");
    auto code = [&] { return ann->Ask("bag/bagList")["code"].AsText(); };
    // With times the fault is used up: two calls get 110143 and the third is answered as usual.
    server->Make("bag/bagList", "refuse=110143&times=2");
    EXPECT_EQ(code() + " " + code() + " " + code(), "110143 110143 0");
    // Without times a fault stays until the next Make for the same path replaces it, as the delay
    // does below. A cut link shows as code -1.
    server->Make("bag/bagList", "break=1");
    EXPECT_EQ(code(), "-1");
    server->Make("bag/bagList", "delay=0.3");
    auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(code(), "0");
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(300));
    server->Make("bag/bagList", "");
    // For a file the number becomes the HTTP status, while for a call it was the code in the
    // reply.
    server->Make("content/icon/heads/01.png", "refuse=404");
    auto picture = engine::WebRequest::Get(server->Web() + "/content/icon/heads/01.png");
    picture->SendAndWait();
    EXPECT_EQ(picture->Status(), 404);
}
