// Message boards and photo walls at the local server.
#include "assets/cache/ResourceManager.h"
#include "building/BuildObjectType.h"
#include "components/boards/guestbook/MessageForm.h"
#include "components/boards/pictures/PhotoWallForm.h"
#include "core/module/HEventMain.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Texture.h"
#include "engine/input/Touch.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasScaler.h"
#include "home/placed/MessagePanObject.h"
#include "home/placed/PhotoWallObject.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "proto/records/ItemData.h"
#include "scene/MoxSceneConfig.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tour/Guest.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/LandScapeChange.h"

namespace {

// The app and the guest Juno share one account at a server of the test's own. The tests open pages
// by events, let the server refuse or delay single requests through local.Make, and then compare
// the page, the thing in the room and what the server has kept.
class GuestbookTest : public NetworkTest {
protected:
    GuestbookTest() {
        engine::Window::SetSize(2400, 1080);
        *PROTOCOLS::URL = local.Api();
        // With Juno's token the app acts as her, so what juno asks for directly is as if done on
        // her other phone.
        MainAccountData::Instance()->token = juno->token;
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        // The tests open their pages by broadcasting events, so the controllers have to be
        // registered before.
        controllers->RegistAndInit(EnumUIController::MessageController, "MessageController");
        controllers->RegistAndInit(EnumUIController::PhotoWallController, "PhotoWallController");
        controllers->RegistAndInit(EnumUIController::PromptController, "PromptController");
    }
    // Builds a board ("121") or a photo wall ("122") the way a room gets it: the data goes to
    // CheckObjType, which gives the object to initialise.
    static Ref<Node> Thing(const char* model, const char* category, const std::string& scene) {
        auto data = Create<ItemData>();
        data->scene_id = scene;
        data->elementData = Create<ElementData>();
        data->elementData->element_category = category;
        data->elementbuilddata = Create<BuildsData>();
        // Every thing gets the same guid. A wall built again therefore counts as the same wall,
        // and photos are looked up under this name.
        data->elementbuilddata->guid = "thing";
        auto node = engine::BuildTemplate(model, nullptr);
        BuildObjectType::CheckObjType(node, data, false)->Init(data);
        return node;
    }
    static std::string Line(const Ref<Node>& board, const char* name) {
        return board->FindDeep(name)->GetBelow<engine::Label>()->Text();
    }
    // Only types and taps. The answer comes later, so callers wait for what they expect of it.
    static void Write(const std::string& text) {
        At("inputpan")->GetBelow<engine::InputField>()->SetText(text);
        Tap("editorbtn");
    }

    LocalServer local;
    // Made from local.Api(), so it must stay declared after local: members are initialised in the
    // order of their declaration.
    Ref<Guest> juno = Create<Guest>(local.Api(), "Juno");
};

} // namespace

TEST_F(GuestbookTest, VisitorsLeaveMessages) {
    auto board = Thing("Model/message_board", "121", "workshop");
    // The count appears once the board has its first answer, so the trouble set below can't hit
    // that request.
    Await([&] { return Line(board, "message_count").ends_with(": 0"); });
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        brask::events::GameCustomEvent::OPEN_MESSAGE_VIEW);
    AllowErrors("complete error"); // the server refuses some of this
    local.Make("scene/sceneMessageList", "refuse=1&times=1");
    MessageForm::Instance()->CheckMessage(board->Get<MessagePanObject>());
    Await([] { return bool(Node::FindInWorld("Failed")); });
    // A list that couldn't be loaded must not look like an empty one.
    EXPECT_FALSE(Node::FindInWorld("Quiet"));
    Tap("Failed");
    Await([] { return bool(Node::FindInWorld("Quiet")); });
    Tap(At("Quiet")->Find("Action")); // writes the first message
    Run(0.1);
    // An empty text leaves the input page open, and the next Write types into the same field.
    Write("");
    // The delay leaves time to see the button busy before the refusal arrives.
    local.Make("scene/sceneMessageLeave", "delay=0.3&times=1");
    Write("oh shit"); // the server refuses it
    auto send = At("editorbtn")->Get<engine::Button>();
    EXPECT_TRUE(send->IsBusy());
    Await([&] { return !send->IsBusy(); });
    // After a refusal the text has to stay, so that the user can change it and needn't type it
    // again.
    EXPECT_EQ(At("inputpan")->GetBelow<engine::InputField>()->Text(), "oh shit");
    // The tag would blow up the rest of the line. It is kept as written on the server and in the
    // board's text, while the list shows it by way of PeersText.
    const std::string words = "Nice <size=300>tea";
    Write(words);
    Await([&] { return !Node::FindInWorld("inputpan"); });
    Await([&] { return Line(board, "First") == words; });
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        brask::events::GameCustomEvent::OPEN_MESSAGE_VIEW);
    MessageForm::Instance()->CheckMessage(board->Get<MessagePanObject>());
    Await([] { return bool(Node::FindInWorld("item(Clone)")); });
    EXPECT_EQ(At("item(Clone)")->FindDeep("Content")->Get<engine::Label>()->Text(),
              engine::PeersText(words));

    // Another account sees the same message, but without the right to delete it.
    Json seen = Create<Guest>(local.Api(), "Mia")
                    ->Ask("scene/sceneMessageList", {{"scene_id", "workshop"}});
    EXPECT_EQ(seen["message_list"]["list"][0]["message_content"].AsText(), words);
    EXPECT_EQ(seen["message_list"]["list"][0]["can_del"].AsInt(), 0) << "it isn't hers";

    constexpr const char* toast = "UGUI/UILayerSys/UniversalHnit";
    auto remove = [&] { Tap(At("item(Clone)")->FindDeep("deletebtn")); };
    local.Make("scene/sceneMessageDelete", "refuse=7&times=1");
    remove();
    Await([&] { return Node::FindInWorld(toast) && TextAt(toast) == "That didn't work"; });
    // Cleared away so that the check further down can tell whether a new one has come.
    DestroyNow(At(toast));

    // Taken down on another phone, while it still shows here.
    juno->Ask("scene/sceneMessageDelete",
              {{"scene_id", "workshop"},
               {"message_id", seen["message_list"]["list"][0]["message_id"].AsText()}});
    // A 404 means that the message is gone already, which is what the user wanted. So it counts as
    // deleted: the row disappears, no toast comes, and the board in the room forgets the text too.
    local.Make("scene/sceneMessageDelete", "refuse=404&times=1");
    remove();
    Await([] { return bool(Node::FindInWorld("Quiet")); });
    EXPECT_FALSE(Node::FindInWorld(toast));
    Await([&] { return Line(board, "First").empty(); });
}

// The other messages move up into its place.
TEST_F(GuestbookTest, OneTapDeletesOneMessage) {
    // The newest message stands on top, so they are left in reverse to read "first second third".
    for (const char* text : {"third", "second", "first"})
        juno->Ask("scene/sceneMessageLeave", {{"scene_id", "workshop"}, {"message_content", text}});
    engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    auto board = Thing("Model/message_board", "121", "workshop");
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        brask::events::GameCustomEvent::OPEN_MESSAGE_VIEW);
    MessageForm::Instance()->CheckMessage(board->Get<MessagePanObject>());
    auto shown = [] {
        std::string all;
        for (const auto& row : Node::FindBehaviours<Mox_HL::RoomMessageListItem>())
            all += row->ThisNode().FindDeep("Content")->Get<engine::Label>()->Text() + " ";
        return all;
    };
    // Looks up the rows anew for each tap, since they move up after a deletion. The 0.04 seconds
    // are far less than the delay of the answer, so the next tap comes while the deletion is still
    // on its way.
    auto tapBin = [this](std::size_t row) {
        auto rows = Node::FindBehaviours<Mox_HL::RoomMessageListItem>();
        engine::Touch::Tap(rows.at(row)->ThisNode().FindDeep("deletebtn"));
        Run(0.04);
    };
    Await([&] { return shown() == "first second third "; });
    // The deletion takes two seconds and the list after it one, which makes room for taps in
    // between and for an outdated list.
    local.Make("scene/sceneMessageDelete", "delay=2&times=1");
    local.Make("scene/sceneMessageList", "delay=1&times=1");
    tapBin(0);
    // This tap and the next come while "first" is being deleted. Neither may delete anything: not
    // "second", which moves up into row 0, and not "third" in row 2.
    tapBin(0);
    tapBin(2);
    Await([&] { return shown() == "second third "; });
    tapBin(0); // the list from before is still on its way
    Await([&] { return shown() == "third "; });
    // Waits by the clock for longer than the list's second. By then the old list, which still has
    // "second" in it, has arrived and must not have brought that row back.
    Await([end = Clock::SinceStart() + 1.2] { return Clock::SinceStart() > end; });
    EXPECT_EQ(shown(), "third ");
    Json left = juno->Ask("scene/sceneMessageList", {{"scene_id", "workshop"}});
    EXPECT_EQ(left["message_list"]["list"].Size(), 1u);
}

TEST_F(GuestbookTest, AMessageArrivesAfterItsPageWasClosed) {
    auto board = Thing("Model/message_board", "121", "workshop");
    auto open = [] {
        // The form is used right after this call, so the page has to be there when the broadcast
        // returns.
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
            brask::events::GameCustomEvent::OPEN_MESSAGE_VIEW);
        return MessageForm::Instance();
    };
    open()->AddMessage(board->Get<MessagePanObject>());
    Run(0.1);
    // The answer comes half a second after sending, when the page is closed already. The message
    // must still reach the board and show when the page is opened again.
    local.Make("scene/sceneMessageLeave", "delay=0.5&times=1");
    Write("See you");
    Tap("closebtn");
    Run(0.1);
    EXPECT_FALSE(MessageForm::Instance());
    EXPECT_FALSE(*LandScapeChange::isLandscape) << "upright, as before";
    open()->CheckMessage(board->Get<MessagePanObject>());
    Await([] { return bool(Node::FindInWorld("item(Clone)")); });
    Await([&] { return Line(board, "First") == "See you"; });
}

// Without it the user would see no room any more.
TEST_F(GuestbookTest, TheRoomsCameraComesBack) {
    auto& cameras = *CameraController::GetInstance();
    cameras.Init();
    auto isOn = [&] { return cameras.GetPlayerCamera()->ThisNode().IsActive(); };
    auto open = [](const Ref<Node>& board) {
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
            brask::events::GameCustomEvent::OPEN_MESSAGE_VIEW);
        MessageForm::Instance()->CheckMessage(board->Get<MessagePanObject>());
    };
    // Counts the cameras, since a page that left its own behind would raise the number.
    auto lookers = [] { return Node::FindBehaviours<engine::Camera>().size(); };
    auto first = Thing("Model/message_board", "121", "workshop"),
         second = Thing("Model/message_board", "121", "workshop");
    Run(0.1);
    const auto before = lookers();
    ASSERT_TRUE(isOn());
    open(first);
    // When the second page opens, the player's camera is off already because of the first. If that
    // were remembered as the state to restore, closing would leave the room dark.
    open(second); // both tapped at once
    Run(0.1);
    EXPECT_FALSE(isOn());
    EXPECT_EQ(lookers(), before);
    Tap("closebtn");
    Run(0.1);
    EXPECT_TRUE(isOn());
    EXPECT_EQ(lookers(), before);
    open(second);
    Run(0.1);
    // Nobody taps the close button here. The page has to notice that its board is gone, close
    // itself and give the camera back.
    DestroyNow(second); // the room ends
    Run(0.1);
    EXPECT_FALSE(MessageForm::Instance());
    EXPECT_TRUE(isOn());
}

// The limit is 100: fifty characters of weight two just fit, and one full stop more is too much.
// Bytes don't count, for these fifty take 150 of them in UTF-8. The balloon after a hundred
// letters weighs nothing.
TEST_F(GuestbookTest, ChineseCharactersWeighTwice) {
    std::string fifty;
    for (int i = 0; i < 50; ++i)
        fifty += "好";
    EXPECT_TRUE(MessageForm::IsCompliance(fifty));
    EXPECT_FALSE(MessageForm::IsCompliance(fifty + "."));
    EXPECT_TRUE(MessageForm::IsCompliance(std::string(100, 'a') + "🎈"));
    EXPECT_FALSE(MessageForm::IsCompliance(""));
}

TEST_F(GuestbookTest, APhotoThatIsNotTakenCanBeSentAgain) {
    // The photo goes to the scene of Juno's own room, and its id is known only to the server.
    const std::string scene =
        juno->Ask("room/roomData/", {{"room_id", "home-" + juno->id}})["room_data"]["scene_id"]
            .AsText();
    auto wall = Thing("Model/photo_board", "122", scene);
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        brask::events::GameCustomEvent::OPEN_PHOTOWALL_VIEW);
    engine::Image photo(3, 1, {255, 0, 0, 255, 0, 0, 0, 0, 0, 0, 255, 255}); // red, nothing, blue
    PhotoWallForm::Instance()->SetBuild(wall->Get<Mox_HL::PhotoWallObject>(), photo);
    Run(0.1);
    local.Make("scene/scenePhotoUpload", "refuse=7&times=1");
    AllowErrors("complete error");
    auto finish = At("finishbtn")->Get<engine::Button>();
    Tap("finishbtn");
    // The button is free again once the refusal has arrived; only then can the second tap count.
    Await([&] { return !finish->IsBusy(); });
    EXPECT_TRUE(PhotoWallForm::Instance()) << "the photo is still there";
    Tap("finishbtn");
    Await([&] { return !PhotoWallForm::Instance(); });
    auto renderer = wall->FindDeep("photo")->GetBelow<engine::Renderer>();
    // The photo is one pixel high, so a height of 720 shows that the picture made by the page has
    // arrived.
    Await([&] { return renderer->GetMaterial()->GetTexture("_BaseMap")->Height() == 720; });
    auto shown = renderer->GetMaterial()->GetTexture("_BaseMap");
    EXPECT_GT(shown->Read(10, 10, 1, 1)[0], 200) << "red on the left";
    // The middle third was transparent black. Its red would read as 0 if it were kept like that;
    // white gives 255.
    EXPECT_GT(shown->Read(shown->Width() / 2, 10, 1, 1)[0], 200) << "as white as on the page";
    EXPECT_GT(shown->Read(shown->Width() - 10, 10, 1, 1)[2], 200);
}

// The first photo takes longer than closing its page and choosing another one.
TEST_F(GuestbookTest, OfTwoPhotosOnTheirWayTheLastOneIsHungUp) {
    const std::string scene =
        juno->Ask("room/roomData/", {{"room_id", "home-" + juno->id}})["room_data"]["scene_id"]
            .AsText();
    auto wall = Thing("Model/photo_board", "122", scene);
    // Either of the two requests of an upload can be the slow one, so the race is run once for
    // each.
    for (const char* path : {"upload/uploadAlbum", "scene/scenePhotoUpload"}) {
        local.Make(path, "late=1&times=1");
        int done = 0;
        // The numbers are channels: 0 makes the first photo red, 2 the second one blue.
        for (int i : {0, 2}) {
            std::vector<std::uint8_t> colour(4, 0);
            colour[std::size_t(i)] = colour[3] = 255;
            wall->Get<Mox_HL::PhotoWallObject>()->ReadyUpLoadTexture(
                engine::Image(1, 1, colour), [&](bool worked) { done += worked; });
            Run(0.4); // so that the trouble meets the first one
        }
        // Both have to report success, the overtaken one too. The wait also keeps done alive until
        // the callbacks that refer to it have run.
        Await([&] { return done == 2; });
        auto shown = wall->FindDeep("photo")->GetBelow<engine::Renderer>()->GetMaterial();
        EXPECT_GT(shown->GetTexture("_BaseMap")->Read(0, 0, 1, 1)[2], 200)
            << path << ": no longer blue";
    }
}

TEST_F(GuestbookTest, APhotoStaysWhenTheNextOneIsRefused) {
    const std::string scene =
        juno->Ask("room/roomData/", {{"room_id", "home-" + juno->id}})["room_data"]["scene_id"]
            .AsText();
    auto wall = Thing("Model/photo_board", "122", scene);
    AllowErrors("complete error");
    std::vector<bool> answers;
    auto hang = [&](const std::vector<std::uint8_t>& colour) {
        wall->Get<Mox_HL::PhotoWallObject>()->ReadyUpLoadTexture(
            engine::Image(1, 1, colour), [&](bool worked) { answers.push_back(worked); });
    };
    local.Make("scene/scenePhotoUpload", "refuse=7&every=2");
    hang({255, 0, 0, 255});
    // The second photo is hung only when the first one's request is in turn or answered. Otherwise
    // the refusal of every second request might hit the red one.
    Await([&] { return WebManager::IsAnyInTurn(PROTOCOLS::scenePhotoUpload) || !answers.empty(); });
    hang({0, 0, 255, 255});
    Await([&] { return answers.size() == 2; });
    EXPECT_EQ(answers, (std::vector{true, false}));
    auto shown = wall->FindDeep("photo")->GetBelow<engine::Renderer>()->GetMaterial();
    ASSERT_TRUE(shown->GetTexture("_BaseMap"));
    // Red has no blue in it, while white and the refused photo would both read near 255.
    EXPECT_LT(shown->GetTexture("_BaseMap")->Read(0, 0, 1, 1)[2], 100) << "neither white nor blue";
}

TEST_F(GuestbookTest, WhoLeavesMeanwhileFindsThePhotoThereLater) {
    const std::string room = "home-" + juno->id,
                      scene =
                          juno->Ask("room/roomData/", {{"room_id", room}})["room_data"]["scene_id"]
                              .AsText();
    auto wall = Thing("Model/photo_board", "122", scene);
    int done = 0;
    wall->Get<Mox_HL::PhotoWallObject>()->ReadyUpLoadTexture(engine::Image(1, 1, {255, 0, 0, 255}),
                                                             [&](bool worked) { done += worked; });
    // The upload goes on without its wall: the callback still has to come, and the photo has to
    // appear on the wall built next, which shares the guid.
    DestroyNow(wall);
    // The user is back before the photo is uploaded.
    wall = Thing("Model/photo_board", "122", scene);
    Await([&] { return done == 1; });
    auto shown = wall->FindDeep("photo")->GetBelow<engine::Renderer>()->GetMaterial();
    ASSERT_TRUE(shown->GetTexture("_BaseMap"));
    EXPECT_GT(shown->GetTexture("_BaseMap")->Read(0, 0, 1, 1)[0], 200) << "the red one";
}

TEST_F(GuestbookTest, ThePhotoThatComesLateIsNotTheLastOne) {
    MainAccountData::Instance()->cdn_url = local.Web() + "/content";
    auto wall = Thing("Model/photo_board", "122", "workshop");
    auto cache = ResourceManager::GetInstance();
    auto now = Create<engine::Texture>();
    // This photo is in the cache already and can be shown at once, while the other one has to be
    // loaded from the local server first.
    cache->AddTexture("now.png", now, DownType::Album);
    for (const char* photo : {"rooms/moon-garden.webp", "now.png"}) {
        Mox_HL::MoxSceneConfig::photodic->AddOrReplace("thing", photo);
        // Makes the wall look up its photo again, the second time while the first is still being
        // loaded.
        Mox_HL::HEventMain::EventTrigger(Mox_HL::EventType::InitScenePhoto);
    }
    Await([&] { return cache->ContainsTexture("rooms/moon-garden.webp"); });
    // Gives the late photo time to reach the wall, where it must not replace the newer one.
    Run(0.1);
    auto shown = wall->FindDeep("photo")->GetBelow<engine::Renderer>()->GetMaterial();
    EXPECT_EQ(shown->GetTexture("_BaseMap"), now);
}
