// What strangers may do to others in the rooms that they make, and in those of all.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "games/singing/SongQueue.h"
#include "games/web/HTMLLinkComponent.h"
#include "games/web/MiniGameForm.h"
#include "player/PlayerController.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "tests/SignedIn.h"
#include "tests/components/Thing.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/LandScapeChange.h"

using engine::Touch;

namespace {

// Pairs the user's client with a second guest, Mallory, who talks to the server directly. The
// stranger sets a room up or sends something, then the user's client goes there and the test
// watches what happens to it without any touch of the user.
class StrangersRoomsTest : public SignedIn {
protected:
    StrangersRoomsTest() { stranger = Create<Guest>(*PROTOCOLS::URL, "Mallory"); }

    // Each of these rooms has one thing in a box that is as large as the room.
    std::string Begin() {
        return stranger
            ->Ask("scene/sceneMineCreate", {{"scene_name", "Come in"},
                                            {"scene_x", "12"},
                                            {"scene_y", "12"},
                                            {"type_id", "1"},
                                            {"type_sub_id", "11"}})["scene_id"]
            .AsText();
    }
    // Puts one thing with the given component into the room and opens the room to the public. It
    // starts from the data that the server made for the new room, so only the things have to be
    // filled in.
    void Publish(const std::string& scene, const std::string& component) {
        Json data =
                 stranger->Ask("scene/sceneMineData", {{"scene_id", scene}})["scene"]["scene_data"],
             things = data["mbuilds"][0];
        // Each component is a string with JSON in it, not an object within the data. The texts are
        // therefore appended as they are and escaped when the whole is written.
        Json components = Json::Array();
        for (const std::string& text :
             {box, std::string(R"({"componentkey": "IconPositonSave"})"), component})
            components.Append(text);
        things.Append(Json::Object({{"id", "sofa"},
                                    {"guid", "trap"},
                                    {"pos", "0,0,2"},
                                    {"erot", "0,0,0"},
                                    {"sca", "1,1,1"},
                                    {"objcomponents", components}}));
        // Only the first list of things is put back, with the sofa in it.
        data.Set("mbuilds", Json::Array({things}));
        stranger->Ask("scene/sceneMineSave", {{"scene_id", scene},
                                              {"scene_data", data.Write()},
                                              {"element_ids", "sofa"},
                                              {"is_open", "1"},
                                              {"public", "1"},
                                              {"scene_name", "Come in"}});
    }
    // Await keeps the client going until its own clock has passed the end, so whatever would
    // happen by itself has the time to do so.
    static void Live(double seconds) { // of the client's time
        double end = Clock::Now() + seconds;
        Await([=] { return Clock::Now() > end; });
    }

    // It is 20 high, which leaves a user who is put at a height of 30 outside, above it.
    const std::string box =
        R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 40, "y": 20, "z": 40}})";
    Ref<Guest> stranger;
};

} // namespace

// Each room has a door around its entrance that leads into the other one: nobody could stay, nor tap the way out.
TEST_F(StrangersRoomsTest, NobodyIsPassedOnFromDoorToDoor) {
    // Both rooms must exist before either is published, since each door needs the id of the other
    // room.
    const std::string first = Begin(), second = Begin();
    auto door = [](const std::string& to) {
        return R"({"componentkey": "JumpSceneSave", "triggerType": 1, "doorid": "x", "startlocalPoint": {"x": 0, "y": 0, "z": 2}, "roomid": ")" +
               to + "\"}";
    };
    Publish(first, door(second));
    Publish(second, door(first));
    SetOut(first);
    AwaitRoom(first);
    // The first room counts as one, so 2 means that the user was passed on once.
    int rooms = 1;
    std::string last = first;
    double end = Clock::Now() + 40;
    // Ends early at the fourth room, when the chain is proven. Otherwise it takes the full 40
    // seconds, as only time can show that nothing more happens.
    Await([&] {
        auto sync = RoomSync::GetInstance();
        if (sync->IsInRoom() && std::string(sync->curroomid) != last) {
            last = sync->curroomid;
            ++rooms;
        }
        return rooms > 3 || Clock::Now() > end;
    });
    EXPECT_LE(rooms, 2) << "the user hasn't touched anything";
    // A door takes who comes into it from outside: from up there they fall into it.
    PlayerController::GetInstance()->SetRolePosition(Vector3(0, 30, 0));
    // Doors still have to work: after the fall the user must arrive in whichever room they were
    // not in.
    AwaitRoom(last == first ? second : first);
}

// The page covers the whole screen, with whatever its author wants people to type there.
TEST_F(StrangersRoomsTest, NoPageOpensByItselfNorOutlivesItsRoom) {
    const std::string room = Begin();
    // The page is one of the test's own server, so opening it needs nothing from outside.
    Publish(room, R"({"componentkey": "HTMLLinkSave", "type": 2, "workType": 1, "linkPath": ")" +
                      server->Web() + "/webgames/balloons\"}");
    SetOut(room);
    AwaitRoom(room);
    Ref<HTMLLinkComponent> page;
    // The things of a room may come after the room itself, so this waits until the one with the
    // link is there.
    Await([&] {
        for (const auto& element : SceneElement::WithComponent(ComponentClass::HTMLLinkSave))
            page = element->Get<HTMLLinkComponent>();
        return bool(page);
    });
    // Time enough for a page that opens by itself to show up.
    Live(2);
    EXPECT_FALSE(MiniGameForm::Instance());
    page->ClickEventHandler(true); // the user taps its icon
    AwaitNode("leavegame");
    // The page is still open at this point, and leaving the room has to close it.
    HomeController::GetInstance()->BackHome(); // as when the user is sent away
    AwaitNode("UIHome11");
    Await([] { return !MiniGameForm::Instance(); });
    EXPECT_FALSE(MiniGameForm::Instance());
    EXPECT_FALSE(*LandScapeChange::isLandscape) << "the hub stands upright";
}

TEST_F(StrangersRoomsTest, ManyMessagesShowAFewBanners) {
    stranger->Enter("playground");
    Enter("playground");
    Live(2);
    constexpr std::size_t most = 10;
    // The remainder runs from 0 to 12, so each of the 13 kinds comes at least 23 times and none
    // can slip past the limit.
    for (int i = 0; i < 300; ++i) {
        Protos::ChatRequest line;
        line.ChatType = 2;
        line.Target = OwnId();
        // The content is JSON written as text inside the message.
        line.Content =
            Json::Object(
                {{"event_type", 1},
                 {"data", Json::Object({{"sub_type", i % 13},
                                        {"content", "Look here"},
                                        {"create_time", 1},
                                        {"master", Json::Object({{"user_id", stranger->id},
                                                                 {"nickname", "Mallory"}})}})}})
                .Write();
        stranger->Send(Network::Opcode::ChatRequest, line);
    }
    std::size_t seen = 0;
    double end = Clock::Now() + 12;
    Await([&] {
        // Keeps the highest number seen at one time, as banners come and go. One above the limit
        // ends the wait at once.
        seen = std::max(seen, Node::FindBehaviours<UIMyMessNewsFeedItem>().size());
        return seen > most || Clock::Now() > end;
    });
    // Without this the limit would also hold if no message had arrived at all.
    EXPECT_GT(seen, 0u);
    EXPECT_LE(seen, most);
}

// Somebody has put a song under the user's name before they came. Their microphone doesn't open by itself.
TEST_F(StrangersRoomsTest, NobodySingsWhatOthersChose) {
    AllowErrors("ALSA");
    // Two pages on which the user doesn't answer, and one on which they agree. The last shows that
    // the song can play at all, without which the silence of the others would prove nothing.
    for (auto [page, wants] : {std::pair(ChatMusicPage::MusicA, false),
                               {ChatMusicPage::Component, false},
                               {ChatMusicPage::MusicA, true}}) {
        SCOPED_TRACE(EnumName(page));
        stranger->Enter("midnight-karaoke");
        // The stranger has to be in the room before it can change the room's state.
        Await([this] { return stranger->isIn; });
        Protos::SingSongStage list;
        auto& song = list.Singdata.emplace_back();
        // The song stands under the user's own id, as if they had chosen it.
        song.UserId = OwnId();
        song.SongID = song.SongName = "Lanterns";
        song.Duration = 60;
        list.ChatMusicPage = int(page);
        Protos::SyncRequest request;
        request.RoomState.Make().Values["SingList"] = list.Serialize();
        stranger->Send(Network::Opcode::SyncRequest, request);
        // Lets the list reach the server before the user enters, so that they find it there.
        Live(0.5);
        Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
        auto sings = [page] { return bool(SongQueue::Of(page)->Playing()); };
        auto yes = [] { return Node::FindInWorld("UGUI/UILayerPop/hintbillboard/GB/Sure"); };
        // The question must be on the screen and not covered, as a tap would otherwise miss it.
        Await([&] { return yes() && Touch::CanReach(yes()); });
        if (wants) {
            Touch::Tap(yes());
            Await(sings);
        } else {
            // Nobody answers for 20 seconds. By then the question must have gone by itself, and
            // the song must not have started.
            Live(20);
            EXPECT_FALSE(sings());
            EXPECT_FALSE(Touch::CanReach(yes())) << "the others wait";
        }
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}
