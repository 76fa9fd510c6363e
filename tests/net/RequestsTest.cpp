/*
 * Makes calls of the proxies against prepared replies, and checks the path and body that go out
 * and what the callbacks hear of the reply. Ask carries one call through: it sets the reply,
 * calls, and waits for a callback to write to heard or, where none is to come, for a new line in
 * the log. The later tests look at scenes kept on the device, names chosen by the server, uploads,
 * and what the user reads after a refusal.
 */
#include "config/tables/CDNConfig.h"
#include "editor/modelbuilder/RTCBuildProProxy.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "hub/MainProxy.h"
#include "hub/invite/InviteFriendProxy.h"
#include "hub/party/PartyProxy.h"
#include "inventory/UIBagProxy.h"
#include "media/album/PhotoVideoProxy.h"
#include "npc/timeline/TalksData.h"
#include "proto/records/RoomData.h"
#include "scene/RefreshListData.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/SceneDetailInfo.h"
#include "scene/materials/ReadBuildMaterial.h"
#include "social/friends/UserInfoData.h"
#include "tests/net/Api.h"
#include "util/GameTool.h"

namespace {

class RequestsTest : public Api {
protected:
    // What the callbacks of one call heard, once its reply was handled.
    std::string heard;
    void Ask(const std::function<void()>& call, const std::string& reply) {
        answers = {reply};
        questions.clear();
        heard.clear();
        call();
        // Counted after the call, so that a line logged by the call itself isn't taken for the
        // handling of the reply.
        std::size_t lines = log.size();
        Await([&] {
            // A reply that reaches no callback leaves heard empty. It counts as handled once the
            // question was asked, nothing is busy and the log has grown, so such a reply must
            // leave a line there.
            return !heard.empty() || (!questions.empty() && !IsBusy() && log.size() > lines);
        });
        // The first callback ends the wait, but a call may have several; some more frames let the
        // others be heard, too.
        Run(0.1);
    }
};

} // namespace

TEST_F(RequestsTest, AsksAndReads) {
    auto hear = [this](const auto&... values) { ((heard += ToText(values) + " "), ...); };
    auto rooms = [=](const auto& data) { hear(data->total, data->room_list.at(0)->room_id); };
    auto worked = [=](bool isDone) { hear(isDone); };
    auto made = [=](bool isMade, const std::string& bag, const std::string& item) {
        hear(isMade, bag, item);
    };
    struct {
        std::function<void()> call;
        // The form is what stands between token and device_id in the body. The first two cases
        // show what is left out of it: page 0, an empty room_type, room_tab 0 and begin -1, while
        // begin 0 is sent.
        const char *path, *form, *reply, *heard;
    } cases[] = {
        {[&] { MainProxy::GetRoomListData(0, rooms, "", 0, 20, -1, true); }, "room/roomList",
         "pageSize=20", R"({"code": "0", "data": {"total": 3, "room_list": [{"room_id": 8}]}})",
         "3 8 "},
        {[&] { MainProxy::GetRoomListData(2, rooms, "9", 4, 20, 0, true); }, "room/roomList",
         "page=2&room_type=9&room_tab=4&pageSize=20&begin=0", R"({"code": "3"})", ""},
        {[&] {
             // One reply serves all three callbacks, in this order. In the next two cases room_id
             // is missing or null, which counts as no room even though the code is "0".
             PartyProxy::GetPartyRanOne(
                 worked, [=](const auto& room) { hear(room->room_id); },
                 [=](const auto& user) { hear(user->nickname); });
         },
         "room/roomPartyRandOne", "",
         R"({"code": "0", "room_info": {"room_id": "8"}, "user_info": {"nickname": "Lin"}})",
         "True 8 Lin "},
        {[&] { PartyProxy::GetPartyRanOne(worked, {}, {}); }, "room/roomPartyRandOne", "",
         R"({"code": "0", "room_info": {}})", "False "},
        {[&] { PartyProxy::GetPartyRanOne(worked, {}, {}); }, "room/roomPartyRandOne", "",
         R"({"code": "0", "room_info": {"room_id": null}})", "False "},
        {[&] { PartyProxy::RoomPartyRandNew({}, 3, [=] { hear("none"); }); },
         "room/roomPartyRandNew", "type=3", R"({"code": "0", "room_info": {"room_id": ""}})",
         "none "},
        {[&] {
             // Of the three entries, null and "x" are no objects and are dropped, which leaves 1;
             // the total comes as text and is read as the number 12.
             InviteFriendProxy::GetFanList(
                 1, 10, [=](const auto& fans, int all) { hear(fans.size(), all); }, "");
         },
         "circle/friendFansList", "page=1&pageSize=10",
         R"({"code": "0", "friend": {"total": "12", "list": [{"user_id": "1"}, null, "x"]}})",
         "1 12 "},
        {[&] { RTCBuildProProxy::ElementMineDelete("4", worked); }, "element/elementMineDelete",
         "element_id=4", R"({"code": "3"})", "False "},
        {[&] { UIBagProxy::MakingFood("4", made); }, "bag/cooking", "cookbook_id=4",
         R"({"code": "0", "bag_id": 5, "item_id": 6})", "True 5 6 "},
        {[&] {
             // The scene_shard is JSON within a text of the JSON reply, so it is parsed a second
             // time.
             RefreshSceneProxy::InitBuildMap(
                 "4", [=](const auto& map) { hear(map ? map->maps : "none"); });
         },
         "scene/sceneMineShard", "scene_id=4",
         R"({"code": "0", "scene_shard": "{\"maps\": \"a,b\"}"})", "a,b "},
        {[&] {
             // Here the inner text is the JSON string "null" and no object. The callback is called
             // all the same, with an empty pointer, so whoever waits learns that there is no map.
             RefreshSceneProxy::InitBuildMap(
                 "4", [=](const auto& map) { hear(map ? map->maps : "none"); });
         },
         "scene/sceneMineShard", "scene_id=4", R"({"code": "0", "scene_shard": "\"null\""})",
         "none "},
        {[&] {
             // The callback that is passed last is called first: "Roof" is heard before the scene
             // and the room.
             RefreshSceneProxy::GetRoomSceneData(
                 "4",
                 [=](const auto& scene, const auto& room) { hear(scene->scene_id, room->room_im); },
                 [=](const auto& page) { hear(page->scene_name); });
         },
         "room/roomScene", "room_id=4",
         R"({"code": "0", "scene": {"scene_id": 4}, "room": {"room_im": 2}, "scene_info": {"scene_name": "Roof"}})",
         "Roof 4 2 "},
        // A reply of another form reaches nobody.
        {[&] { PartyProxy::GetPartyTab([=](const auto& tabs) { hear(tabs.size()); }, {}); },
         "room/roomPartyTabList", "", R"({"code": "0", "tab_list": "nonsense"})", ""},
    };
    for (const auto& c : cases) {
        if (std::string(c.reply).contains(R"("code": "3")"))
            ExpectError("Http request complete error");
        if (std::string(c.reply).contains("nonsense"))
            ExpectError("tab_list");
        Ask(c.call, c.reply);
        std::string between = *c.form ? "&" : "";
        EXPECT_EQ(questions.at(0).path, std::string("/api/") + c.path);
        EXPECT_EQ(questions.at(0).body, "token=secret" + between + c.form + "&device_id=0")
            << c.path;
        EXPECT_EQ(heard, c.heard) << c.path << " " << c.reply;
    }
}

TEST_F(RequestsTest, AnUnchangedSceneIsShownFromTheDevice) {
    auto ask = [this](const std::string& version) {
        Ask(
            [&] {
                RefreshSceneProxy::GetCustomScenesData(
                    "12", version, PROTOCOLS::roomroomSceneDetail, {{"room_id", "5"}},
                    [this](const Json& reply) { heard = reply["name"].AsText(); }, {});
            },
            R"({"code": "0", "name": "Roof", "scene_version": "35"})");
        EXPECT_EQ(heard, "Roof");
        return questions.size();
    };
    EXPECT_EQ(ask("34"), 1u);
    // The copy is named after the version asked for, 34, although the reply says 35. Only when no
    // version is asked for, as below, does the reply's own give the name.
    Await([&] { return engine::Files::IsFile(data / "scenes/7_12_34.json"); });
    EXPECT_EQ(ask("34"), 0u);
    EXPECT_EQ(ask(""), 1u) << "nobody knows which version it is";
    Await([&] { return engine::Files::IsFile(data / "scenes/7_12_35.json"); });
    EXPECT_EQ(ask("35"), 0u);
    engine::Files::Write(data / "scenes/7_12_35.json", "{\"code").value();
    EXPECT_EQ(ask("35"), 1u) << "the copy is damaged";
    // The damaged text is six bytes long, so a larger file means that the new reply has replaced
    // it.
    Await([&] { return engine::Files::Size(data / "scenes/7_12_35.json") > 6; });
    MainAccountData::Instance()->userBase->user_id = "8"; // on the same phone
    EXPECT_EQ(ask("35"), 1u) << "what the server says to one of them may not hold for the other";
}

// What the server names its scenes and pictures is its own affair.
TEST_F(RequestsTest, NamesOfTheServerTouchNothingOfTheClient) {
    GameTool::SetString("token", "mine");
    // Saved first, so that the last check can read the file anew and see whether something was
    // written over it.
    engine::Preferences::Default().Save().value();
    RefreshSceneProxy::persistentDataWrite("token", "9", Json::Object());
    EXPECT_EQ(GameTool::GetString("token"), "mine");
    CDNConfig::WriteTextureBase64(Create<TextureClass>(), "preferences.png", "http://c");
    // The picture's record also ends in .json, so only its own folder keeps it apart from the
    // client's preferences.json.
    Await([&] { return engine::Files::IsFile(data / "pictures/preferences.json"); });
    EXPECT_EQ(engine::Preferences(data / "preferences.json").GetText("token"), "mine");
}

TEST_F(RequestsTest, UploadsPictures) {
    Ask(
        [this] {
            PhotoVideoProxy::UploadElemen(
                "77", "bytes", [this](const auto& stored) { heard = stored->mapping; }, {});
        },
        R"({"code": "0", "upload_info": {"mapping": "m.png"}})");
    EXPECT_EQ(heard, "m.png");
    EXPECT_TRUE(questions.at(0).body.contains(
        "name=\"mapping\"; filename=\"77.png\"\r\nContent-Type: image/jpg\r\n\r\nbytes\r\n"));
    ExpectError("Http request complete error");
    Ask(
        [this] {
            PhotoVideoProxy::UpLoadPhotoAlbun("77", "bytes", {}, [this] { heard = "refused"; });
        },
        R"({"code": "3"})");
    EXPECT_EQ(heard, "refused");
    // A reply with code "0" but without upload_info has stored nothing either: the error names the
    // missing field, and the same callback is called as after a refusal.
    ExpectError("upload_info");
    Ask(
        [this] {
            PhotoVideoProxy::UpLoadPhotoAlbun("77", "bytes", {}, [this] { heard = "lost"; });
        },
        R"({"code": "0"})");
    EXPECT_EQ(heard, "lost");
}

// Whoever has tapped waits for something that doesn't come.
TEST_F(RequestsTest, ARefusalIsReadByWhoHasTapped) {
    AllowErrors(""); // all of them are refused
    bool hasEnded = false;
    const std::function<void()> taps[] = {
        [&] {
            UIBagProxy::MakingFood("4", [&](bool isMade, const std::string&, const std::string&) {
                // Only a call that reports failure counts; no call at all would leave the flag
                // false.
                hasEnded = !isMade;
            });
        },
        [&] { TalksData::Ask("4", [&](const auto& talks) { hasEnded = !talks; }); },
    };
    answers = {R"({"code": "3"})"};
    for (const auto& tap : taps) {
        hasEnded = false;
        tap();
        AwaitAnswers();
        EXPECT_TRUE(hasEnded);
        EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.");
        // Otherwise the next tap could pass with the hint that this one has left.
        DestroyNow(At("UGUI/UILayerSys/UniversalHnit"));
    }
}
