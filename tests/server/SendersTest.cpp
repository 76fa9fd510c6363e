/*
 * Checks what reaches the server when the client logs in, shares something with the room or asks
 * for something. Sent runs one action and turns the messages that arrive into a line of text,
 * which the tests compare with the expected line. Describe and Payloads unpack the messages that
 * carry others inside, so a wrong key or field shows up in that text. Most cases need Connect
 * first, while the login test makes its own connections.
 */
#include "account/panels/UIChangeName.h"
#include "avatar/record/ElementModule.h"
#include "engine/controls/InputField.h"
#include "games/singing/SingDataMono.h"
#include "net/http/PROTOCOLS.h"
#include "proto/Descriptor.h"
#include "proto/SyncKeys.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "tests/Await.h"
#include "tests/net/NetworkTest.h"
#include "tests/web/TestServer.h"

using Network::Opcode;

namespace {

class SendersTest : public NetworkTest {
protected:
    // What the server gets when `send` runs: "130 room SingList {...}", with the message as JSON.
    std::string Sent(const std::function<void()>& send) {
        // Whatever arrived earlier is dropped first, so the text holds just what this action
        // caused. Several messages are joined with a bar, and an empty text means that nothing was
        // sent, which some cases below expect.
        server->received.clear();
        send();
        Run(0.1);
        std::string text;
        for (const auto& info : server->received)
            text += (text.empty() ? "" : " | ") + ToText(info.Opcode) + Describe(info);
        return text;
    }

private:
    // Two kinds of message are mere envelopes: their values are serialized messages under string
    // keys, and Payloads has to open them. For the rest, the name of the opcode is also the name
    // of the message type, so the type can be looked up and filled from the bytes.
    static std::string Describe(const Network::MessageInfo& info) {
        if (Opcode(info.Opcode) == Opcode::SyncRequest) {
            auto request = *Protos::SyncRequest::Parse(info.Message);
            return (request.UserState
                        ? Payloads(request.UserState->Values, Protos::SyncMap::UserState)
                        : "") +
                   (request.RoomState
                        ? Payloads(request.RoomState->Values, Protos::SyncMap::RoomState)
                        : "");
        }
        if (Opcode(info.Opcode) == Opcode::SetUserRequest) {
            auto request = *Protos::SetUserRequest::Parse(info.Message);
            // The id stands both in the request and in the user info inside it, and the two have
            // to agree with the test's own user.
            EXPECT_EQ(request.UserId, "7001");
            EXPECT_EQ(request.UserInfo->UserId, "7001");
            return Payloads(Protos::UserInfoExt::Parse(request.UserInfo->Ext)->Values,
                            Protos::SyncMap::User);
        }
        auto message = Protos::FindMessage(EnumName(Opcode(info.Opcode)))->Make();
        EXPECT_TRUE(message->MergeFrom(info.Message));
        return " " + message->ToText();
    }
    static std::string Payloads(const Map<std::string, std::string>& values, Protos::SyncMap map) {
        std::string text;
        for (const auto& [key, value] : values) {
            const auto* known = Protos::FindSyncKey(map, key);
            EXPECT_TRUE(known) << key;
            // A key without a payload type carries plain text, as UserAnis does with 7001:wave,
            // and is shown as it is. An unknown key has already failed the test above, but is
            // still printed so that the difference can be read.
            if (!known || !known->payload) {
                text += " " + key + " " + value;
                continue;
            }
            auto message = known->payload->Make();
            EXPECT_TRUE(message->MergeFrom(value));
            text += " " + key + " " + message->ToText();
        }
        return text;
    }
};

} // namespace

TEST_F(SendersTest, LoginPresentsTheUser) {
    auto& account = *MainAccountData::Instance();
    account.userBase->vip_level = 3;
    account.userBase->vip_etime = -1;
    // Logs in anew, since the look and the profile are read when the connection is made. The list
    // is cleared before that, so its first message is the login request; if none came, at(0)
    // throws.
    auto login = [&] {
        server->received.clear();
        network->CloseServer();
        network->ConnectServer({});
        Run(0.2);
        auto request = *Protos::LoginRequest::Parse(server->received.at(0).Message);
        return Protos::UserInfoExt::Parse(request.UserInfo->Ext)->Values;
    };
    auto values = login();
    // Without a look there is one value, the profile. The look joins it further down, once the
    // account has one.
    ASSERT_EQ(values.size(), 1);
    EXPECT_EQ(Protos::UserDataBase::Parse(values.at("userData"))->ToText(),
              R"({ "userName": "Anna", "avartImage": "anna.png", "vipLevel": 3, "vipEtime": -1 })");

    account.userMould->mould_wear = R"({"hairSave": "hair_3", "gender": 1})";
    account.userMould->mould_gender = 1;
    auto cloth = Create<VantaClient::UserClothElementData>();
    cloth->element_id = "55"; // its other texts are unset, as the API may send them
    cloth->element_name = "Hat";
    account.userMould->element_data.push_back(cloth);
    account.userMould->element_data.push_back(nullptr); // servers also send elements that are null
    // Of the two elements in the list just one is sent, and just with its id: the null is skipped,
    // and the name Hat stays at home.
    values = login();
    EXPECT_EQ(Protos::UserMould::Parse(values.at("UserMould"))->ToText(),
              R"({ "mouldWear": { "hairSave": "hair_3", "gender": 1 }, "mouldGerden": 1, )"
              R"("elementData": [ { "elementid": "55" } ] })");
    auto avatar = VantaClient::ElementModule::Instance();
    EXPECT_EQ(avatar->CustomData->mould_wear, account.userMould->mould_wear);
    EXPECT_EQ(avatar->ClothDic.at("55")->element_name, "Hat");
    // The avatar module gets the element's contents in an object of its own, so it isn't the same
    // pointer as the one in the account.
    EXPECT_NE(avatar->ClothDic.at("55"), cloth);

    ExpectError("the look of the account");
    // A look that can't be parsed must not prevent the login. The error is logged, the look is
    // left out, and one value remains, as in the first login.
    account.userMould->mould_wear = "damaged";
    EXPECT_EQ(login().size(), 1);
}

TEST_F(SendersTest, ShareWithTheRoom) {
    Connect();
    // The number in front is the opcode, then comes the key, and then the payload. Actions that
    // have nothing to tell expect an empty text: an animation without a name, for instance, or
    // lyrics of two lines. Of three lines the first and the last are sent, so "la", "", "lo"
    // becomes Top la and Down lo. Fields without a value don't appear, which is why SingList shows
    // no songs.
    struct {
        std::function<void(NetworkController&)> send;
        std::string expected;
    } cases[] = {
        {[](auto& n) { n.TakeRideSync("g", {1, 2, 3}, {0, 0, 0, 1}, 1.5f, {.isStart = true}); },
         R"(130 TakeRideSync_7001 { "userid": "7001", "isexecute": true, "position": [ 1, 2, 3 ], )"
         R"("rotate": [ 0, 0, 0, 1 ], "guid": "g", "isStart": true, "rideSpeed": 1.5 })"},
        {[](auto& n) { n.PushMoxPlayEffect("boom", 1.5f, {1, 0.5f, 0}, ""); },
         R"(130 PushMoxPlayEffect { "userid": "7001", "effectkey": "boom", "duration": "1.5", )"
         R"("posoffest": "1,0.5,0" })"},
        {[](auto& n) { n.PushShapeShift(7, "a"); },
         R"(130 PushShapeShift { "userid": "7001", "propid": "7", "args": "a" })"},
        {[](auto& n) { n.SyncAni("wave"); }, "130 UserAnis 7001:wave"},
        {[](auto& n) { n.SyncAni(""); }, ""},
        {[](auto& n) { n.PushDoublePersonAction("7002", 3, 1); },
         R"(130 PushDoublePersonAction { "sendUserID": "7001", "BeinterUserID": "7002", )"
         R"("ActionType": 3, "type": 1 })"},
        {[](auto& n) { n.FishingSync({.start = true}, "rod", 2, false); },
         R"(14 RoomFishing { "userid": "7001", "guid": "rod", "speed": 2, "Isexecute": true, )"
         R"("start": true })"},
        {[](auto& n) { n.PushWearTps("rifle", 2, ""); },
         R"(14 MoxTpsWeaponUserSyncChange { "userid": "7001", "Weaponkey": "rifle", "state": "2" })"},
        {[](auto& n) { n.PushRoomVideo("tv", "a.mp4", "1", 0, true, ""); }, ""},
        {[](auto& n) { n.FarEndKRCSync({"la", "", "lo"}, ChatMusicPage::MusicA); },
         R"(130 KRCSync { "Top": "la", "Down": "lo", "ChatMusicPage": 1 })"},
        {[](auto& n) { n.FarEndKRCSync({"la", "lo"}, ChatMusicPage::MusicA); }, ""},
        {[](auto& n) { n.UpdataSingList({}, true, ChatMusicPage::DJB); },
         R"(130 SingList { "IsAddSing": true, "ChatMusicPage": 2 })"},
        {[](auto& n) { n.AiScorePush(9); },
         R"(130 AiScorePush_7001 { "uid": "7001", "Score": 9 })"},
        {[](auto& n) { n.UpdataVoice(true, 0.5f); },
         R"(14 VoiceData { "micStatus": true, "micVolume": 0.5, "userid": "7001" })"},
    };
    // The cases share one connection, and Sent clears the list before each, so no case sees the
    // messages of the one before.
    for (const auto& c : cases)
        EXPECT_EQ(Sent([&] { c.send(*network); }), c.expected);
}

TEST_F(SendersTest, ChangesOfTheUserReachTheOthers) {
    Connect();
    auto look = Create<MainAccountData::_UserMould>();
    // The JSON names no gender, so the look is sent with the default 2, while mouldGerden comes
    // from the separate field and stays 1.
    look->mould_wear = R"({"hairSave": "hair_3"})";
    look->mould_gender = 1;
    EXPECT_EQ(
        Sent([&] { PlayerSync::ChangeUserMould(look); }),
        R"(14 UserMould { "mouldWear": { "hairSave": "hair_3", "gender": 2 }, "mouldGerden": 1 })");
    MainAccountData::Instance()->userBase->vip_level =
        2; // otherwise the badge would go with a new picture
    // Empty arguments keep the name and the picture as they are, so Anna and anna.png go out
    // again, with the new level.
    EXPECT_EQ(Sent([] { PlayerSync::ChangeUserBase("", ""); }),
              R"(14 userData { "userName": "Anna", "avartImage": "anna.png", "vipLevel": 2 })");
}

// The game server tells rooms the names that it learned at the login, so it has to hear of new ones.
TEST_F(SendersTest, ANewNameReachesTheOthersOnceItIsKept) {
    std::atomic<int> asked = 0;
    TestServer api([&](const TestServer::Question&) {
        // The first question is answered with code 0, which accepts the name, and later ones with
        // code 1, which refuses it.
        return TestServer::Ok(++asked == 1 ? R"({"code": "0"})" : R"({"code": "1"})");
    });
    *PROTOCOLS::URL = api.Address("/api/");
    Connect();
    auto panel = engine::BuildTemplate("UI/ChangeName/UIChangeName", At("UGUI/UILayerPop"));
    Run(0.1);
    auto name = panel->GetBelow<UIChangeName>();
    auto choose = [&](const char* text) {
        panel->FindDeep("inputField")->Get<engine::InputField>()->SetText(text);
        name->Sure();
    };
    auto told = [&](const char* text) {
        return Sent([&] {
            choose(text);
            // Right after the tap nothing may have been sent, as the API hasn't accepted the name
            // yet. The wait then keeps updating the server until a message is there.
            EXPECT_TRUE(server->received.empty());
            Await([&] {
                server->Update();
                return !server->received.empty();
            });
        });
    };
    EXPECT_EQ(told("Lin7"), R"(14 userData { "userName": "Lin7", "avartImage": "anna.png" })");
    ExpectError("code:1"); // somebody else has that name
    // A refused name still causes a message, but with the name that is valid, so that the others
    // never see Mia.
    EXPECT_EQ(told("Mia"), R"(14 userData { "userName": "Lin7", "avartImage": "anna.png" })");
    // These two are chosen without waiting in between, so both questions are under way at once.
    // Neither refusal may leave its own name, or the other one, in the account.
    for (const char* text : {"Kim", "Zoe"}) { // neither name is kept
        ExpectError("code:1");
        choose(text);
    }
    Await([&] { // the answers come in either order
        // One refusal was for Mia and one each for Kim and Zoe, which makes three. Checking the
        // name earlier could miss an answer that still changes it.
        return std::ranges::count_if(log, [](auto& line) { return line.contains("code:1"); }) == 3;
    });
    EXPECT_EQ(MainAccountData::Instance()->userBase->nickname, "Lin7");
}

TEST_F(SendersTest, KeepTheVipLevelOfTheLogin) {
    auto& user = *MainAccountData::Instance()->userBase;
    user.vip_level = 2;
    Connect();
    // The level changes after the login, yet the message below still carries 2, the value from the
    // time of Connect.
    user.vip_level = 5;
    EXPECT_EQ(Sent([&] { network->UpdataRoomUserInfo(4); }),
              R"(14 UserInfoUpdata { "userName": "Anna", "avartImage": "anna.png", )"
              R"("userRoomType": 4, "userid": "7001", "vipLevel": 2 })");
    // A null picture has to leave its field out of the message and not stop the sending.
    user.avatar = nullptr; // somebody without a picture
    EXPECT_EQ(Sent([&] { network->UpdataRoomUserInfo(4); }),
              R"(14 UserInfoUpdata { "userName": "Anna", "userRoomType": 4, "userid": "7001", )"
              R"("vipLevel": 2 })");
}

TEST_F(SendersTest, AskTheServer) {
    Connect();
    // These messages aren't envelopes, so the text is the opcode and the whole message, and "{ }"
    // means one without content. Bytes are shown in base64: the value "v" of the vehicle's data
    // becomes "dg==".
    struct {
        std::function<void(NetworkController&)> send;
        std::string expected;
    } cases[] = {
        {[](auto& n) { n.RoomRestoreRequest(); }, "106 { }"},
        {[](auto& n) { n.RoomVehicleRideRequestFun("car", "7001", 2, {{"k", "v"}}, 1); },
         R"(116 { "VehicleId": "car", "UserId": "7001", "Data": { "k": "dg==" }, "Sit": 2, "Ready": 1 })"},
        {[](auto& n) { n.SongDownloadNotify("7001", "s", 500); },
         R"(610 { "UserId": "7001", "SongId": "s", "LeftTime": "500" })"},
        {[](auto& n) { n.CTeacherApplyNotify(); }, "805 { }"},
        {[](auto& n) { n.PaokuPrepareRequest(3, 2, true, 10, 60); },
         R"(1000 { "GameType": 3, "Player": 2, "StartManual": true, "WaitDuration": 10, )"
         R"("GameDuration": 60 })"},
        {[](auto& n) { n.PaokuPassNotify(8, 1, 30, true); },
         R"(1007 { "GameId": 8, "PosId": 1, "CostTime": 30, "IsPass": true })"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Sent([&] { c.send(*network); }), c.expected);
}

TEST_F(SendersTest, AvatarsSurviveTheWay) {
    // The look comes back letter for letter, so the order of the keys, the nulls and the zeros
    // count too. The fractions 1.25 and 0.5 are exact in binary and can't change through rounding.
    std::string look = R"({"bodySave":[{"id":1,"floatValue":1.25,"floatValue1":0,"strValue":""}],)"
                       R"("faceSave":null,"clothSave":[{"id":3,"floatValue":0,"floatValue1":0,)"
                       R"("strValue":"coat"}],"clothElementSave":null,"spriteSave":null,)"
                       R"("colorSave":[{"id":2,"color":{"x":1,"y":0.5,"z":0,"w":1}}],)"
                       R"("headSave":"head_1","hairSave":"hair_3","hairExtra":"pos:0,1,0",)"
                       R"("gender":1,"style":4})";
    auto message = NetworkController::StringToVirtual(look);
    EXPECT_EQ(NetworkController::VirtualToString(message), look);
    // Without any text no default of a look applies.
    EXPECT_EQ(NetworkController::StringToVirtual("").ToText(), "{ }");
    EXPECT_EQ(NetworkController::StringToVirtual("{}").ToText(), R"({ "gender": 2 })");
    // Null entries in the lists are dropped, so what is left equals the result for an empty
    // object.
    EXPECT_EQ(
        NetworkController::StringToVirtual(R"({"bodySave": [null], "colorSave": [null]})").ToText(),
        R"({ "gender": 2 })");
    // Text that isn't JSON throws, unlike the empty text above, which gives an empty message.
    EXPECT_THROW(NetworkController::StringToVirtual("no json"), Error);
}
