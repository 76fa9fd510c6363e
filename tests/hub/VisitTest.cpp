// Whoever comes into a place finds it, and themselves, as if they hadn't been anywhere before.
#include "assets/cache/ResourceManager.h"
#include "chat/panel/PersonCard.h"
#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "home/HomeLandController.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/doors/JumpSceneComponent.h"
#include "hub/match/UISoulSettleMentCtr.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMateType.h"
#include "media/publish/RelasePhotoForm.h"
#include "player/PlayerController.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "proto/team.pb.h"
#include "room/Whereabouts.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "tests/SignedIn.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/LandScapeChange.h"

using brask::events::GameCustomEvent;

namespace {

// Sends a signed-in user in and out of rooms, homes and the hub, and checks what they find there.
// One group of helpers turns what is on show into a set of paths, so that a fresh visit and a
// later one can be compared. Another makes rooms with equal guids and reads the photo on their
// wall. The tests slow down or refuse answers of the server to act while a place is still loading.
class VisitTest : public SignedIn {
protected:
    // The end is worked out once, when the lambda is made, and each poll compares the clock with
    // it. It serves where there is no event to wait for, as when something must not happen.
    static void Live(double seconds) {
        ::Await([end = Clock::SinceStart() + seconds] { return Clock::SinceStart() > end; });
    }

    // Taps the way out on the loading page.
    static void TurnBack() {
        // Looks for the page on each poll, since it may not have come yet or may already be gone.
        auto wayOut = [] {
            auto page = Node::FindInWorld("LoadView");
            return page ? page->FindDeep("closeBtn") : nullptr;
        };
        Await([=] { return wayOut() && wayOut()->IsActive(); });
        Live(1);
        Await([=] { return bool(engine::Touch::Tap(wayOut())); }); // nothing lies over it
        AwaitNode("UIMain");
        // The hub can be there before the loading page has gone. Without this wait, the next call
        // could find the old page's button.
        Await([] { return !Node::FindInWorld("LoadView"); });
    }

    // Plays the door directly, without a touch, and returns before the next room is there. An id
    // that no door has does nothing, so the caller's next wait is what fails.
    static void GoThrough(const std::string& id) {
        for (const auto& element : SceneElement::WithComponent(ComponentClass::JumpSceneSave))
            if (auto door = element->Get<JumpSceneComponent>(); door->data->doorid == id)
                door->Play();
    }

    // -- What is left of a room -------------------------------------------------------------------------------------
    using Facts = std::set<std::string>;
    // A hidden node leaves out everything below it, too. At depth 0 the node itself is still
    // noted, but not its children: from "UGUI" with depth 2 the walk reaches
    // "UGUI/UILayerPop/hintbillboard" and stops there. Siblings of the same name become one entry,
    // as this is a set.
    static void Add(Facts& facts, const Node& node, const std::string& path, int depth) {
        if (!node.IsActive())
            return;
        facts.insert(path);
        if (depth > 0)
            for (Node* child : node.Children()) {
                // Without a common name, the same body would give other paths on each visit, and
                // no two visits would be equal.
                const bool isBody = child->Name().contains(':'); // each has a number
                Add(facts, *child, path + "/" + (isBody ? "body" : child->Name()), depth - 1);
            }
    }
    // The pages that show, the room's buttons, and the user with all that they wear and hold.
    static Facts Now() {
        Facts facts;
        // Two levels below UGUI end at the pages, so what changes inside a page doesn't count as a
        // difference. The user needs far more levels, for a held thing hangs deep in the body.
        constexpr int layersAndPages = 2, toTheHands = 15;
        Add(facts, *Node::FindInWorld("UGUI"), "UGUI", layersAndPages);
        facts.erase("UGUI/UILayerPop/ScreenIcon"); // where those of things hang, once there was one
        if (auto buttons = Node::FindBehaviour<RefreshSceneSliderUi>())
            Add(facts, buttons->ThisNode(), "buttons", 1);
        if (auto player = OwnPlayer()) {
            Add(facts, player->ThisNode(), "user", toTheHands);
            // A pose that stays on after its thing is gone changes no node, so the clip is noted
            // as a fact of its own.
            facts.insert("clip " + player->curClipname);
        }
        if (CLoadComponent::GetInstance()->IsInteraction_ing())
            facts.insert("busy");
        return facts;
    }
    // Gives what is in the first set and not in the second: {a, b} and {b, c} give {a}. The
    // difference needs sorted input, which std::set provides.
    static Facts Lacking(const Facts& some, const Facts& others) {
        Facts lacking;
        std::ranges::set_difference(some, others, std::inserter(lacking, lacking.end()));
        return lacking;
    }
    static void ExpectFresh(const Facts& fresh, const char* way) {
        SCOPED_TRACE(way);
        // Waits at most 20 times half a second, so ten seconds, and stops as soon as the sets are
        // equal.
        for (int i = 0; i < 20 && Now() != fresh; ++i) // some of it comes later than the room
            Live(0.5);
        // The first check names what was left over, the second what is missing. Comparing both
        // ways makes a failure print just the paths that differ.
        EXPECT_EQ(Lacking(Now(), fresh), Facts());
        EXPECT_EQ(Lacking(fresh, Now()), Facts());
    }
    // With a thing in the hand, and the panel of filters open.
    static void EnterAndPlay() {
        Enter("moon-garden");
        AwaitNode("UIRefreshScene");
        Ref<HoldObjectComponent> lantern;
        Await([&] {
            // The things of a room may come after its page, so this is asked again until one that
            // can be held is there. With several, the last one found is taken.
            for (const auto& element : SceneElement::WithComponent(ComponentClass::HoldObjectSave))
                lantern = element->Get<HoldObjectComponent>();
            return bool(lantern);
        });
        Live(1);
        lantern->Play();
        HomeLandController::GetInstance()->ScreenShot();
        Live(0.5);
    }

    // -- Rooms whose things have the same guids, as copies of a room do ------------------------------------------------
    static std::string MakeCopy(const Ref<Guest>& owner, const char* name) {
        // Creates a scene in the owner's name, reads its data back, hangs up a photo board and
        // saves it all as open and public. The board's guid is fixed, so two calls give two scenes
        // that both have a "wall".
        const Json made = owner->Ask("scene/sceneMineCreate", {{"scene_name", name},
                                                               {"scene_x", "12"},
                                                               {"scene_y", "12"},
                                                               {"type_id", "1"},
                                                               {"type_sub_id", "11"}});
        const std::string scene = made["scene_id"].AsText();
        Json data = owner->Ask("scene/sceneMineData", {{"scene_id", scene}})["scene"]["scene_data"];
        Json things = data["mbuilds"][0];
        things.Append(Json::Object({{"id", "photo_board"},
                                    {"guid", "wall"},
                                    {"pos", "0,0,2"},
                                    {"erot", "0,0,0"},
                                    {"sca", "1,1,1"}}));
        // The builds are a list of lists. The saved scene has a single inner list: the first one,
        // with the board added.
        data.Set("mbuilds", Json::Array({things}));
        owner->Ask("scene/sceneMineSave", {{"scene_id", scene},
                                           {"scene_data", data.Write()},
                                           {"element_ids", "photo_board"},
                                           {"is_open", "1"},
                                           {"public", "1"},
                                           {"scene_name", name}});
        return scene;
    }
    // Answers "no wall" both when the element is missing and when its photo node is, so it can be
    // polled while a room is still loading. "nothing" means that the board is there but has no
    // texture.
    static std::string OnTheWall() {
        auto wall = SceneElement::Find("wall");
        auto photo = wall ? wall->ThisNode().FindDeep("photo") : nullptr;
        if (!photo)
            return "no wall";
        auto texture = photo->GetBelow<engine::Renderer>()->GetMaterial()->GetTexture("_BaseMap");
        return texture ? texture->Name() : "nothing";
    }
};

} // namespace

TEST_F(VisitTest, TheNextRoomIsAsFresh) {
    AllowErrors("roomScene"); // the answer of the room that is given up
    Facts fresh;
    // Only the second round's facts are kept. They are those of the cafe, where each of the ways
    // below ends.
    for (int i = 0; i < 2; ++i) { // some places for icons and pages are made only once
        Enter(i == 0 ? "moon-garden" : "cloudtop-cafe");
        AwaitNode("UIRefreshScene");
        // Gives the late parts of the room time to come, or they would later be taken for
        // leftovers.
        Live(5);
        fresh = Now();
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
    struct {
        const char* name;
        std::function<void()> go;
    } const ways[] = {{"by the back button",
                       [] {
                           HomeController::GetInstance()->BackHome();
                           AwaitNode("UIMain");
                           Enter("cloudtop-cafe");
                       }},
                      {"after a friend",
                       [] {
                           PlayMateManager::GetInstance()->NewsFeed_RoomJump(
                               "cloudtop-cafe", "cloudtop-cafe", 1, "");
                           // The garden's own page may still be up right after the jump, so the
                           // wait for UIRefreshScene alone could end too early.
                           AwaitRoom("cloudtop-cafe");
                       }},
                      {"after a friend, from the films",
                       [] {
                           HomeController::GetInstance()->BackHome();
                           AwaitNode("UIMain");
                           // The page of films is opened over the hub and isn't among the fresh
                           // facts, so it shows up as a leftover if the jump doesn't close it.
                           SendMessage(GameCustomEvent::OpenVideoDyView);
                           PlayMateManager::GetInstance()->NewsFeed_RoomJump(
                               "cloudtop-cafe", "cloudtop-cafe", 1, "");
                           AwaitRoom("cloudtop-cafe");
                       }},
                      {"straight into another room", [] { Enter("cloudtop-cafe"); }},
                      {"by the loading page of another room", [this] {
                           // Holds back one answer only. The loading page then stays long enough
                           // to turn back, while the cafe entered afterwards isn't slowed down.
                           server->Make("room/roomScene", "delay=600&times=1");
                           HomeController::GetInstance()->JumpToRefreshScene(Room(
                               // This game asks behind its page.
                               "song-way", "SongWay", MSceneType(100)));
                           TurnBack();
                           Enter("cloudtop-cafe");
                       }}};
    // All ways run in one session, so something left behind by one of them can still show up in
    // those after it.
    for (const auto& way : ways) {
        EnterAndPlay();
        // Makes sure that playing has left its marks. Otherwise the comparison below could pass
        // without anything having been cleared away.
        EXPECT_NE(Now(), fresh);
        way.go();
        AwaitNode("UIRefreshScene");
        ExpectFresh(fresh, way.name);
    }
}

TEST_F(VisitTest, GuidsAreOfTheirRoom) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const std::string first = MakeCopy(mia, "First"), second = MakeCopy(mia, "Second");
    // Only the first room gets a photo. The second has a board with the same guid and none of its
    // own.
    mia->Ask("scene/scenePhotoUpload",
             {{"scene_id", first}, {"zujian_id", "wall"}, {"album_url", "rooms/moon-garden.webp"}});
    Enter(second);
    Await([] { return OnTheWall() != "no wall"; });
    Live(2);
    // Taken from the untouched board after two seconds, in case something comes late. The test
    // needn't know what an empty board shows; it compares with this.
    const std::string empty = OnTheWall();
    Enter(first);
    Await([&] { return OnTheWall() != "no wall" && OnTheWall() != empty; });
    // The second room now stands for a moment before its list of photos is there. In that time a
    // photo remembered by guid alone would hang on the wrong wall.
    server->Make("scene/scenePhotoList", "delay=0.3");
    Enter(second);
    Await([] { return OnTheWall() != "no wall"; });
    // Far longer than the delay, so that a photo put up late is noticed as well.
    Live(8);
    EXPECT_EQ(OnTheWall(), empty);
}

TEST_F(VisitTest, AHomeIsntKeptInMemory) {
    auto isOpen = [] { return ResourceManager::GetInstance()->ContainsBundle("Neighbourhood"); };
    SceneHomeManager::GetfamilyData();
    AwaitNode("SceneHomeView");
    Await([] { return !Node::FindInWorld("LoadView"); });
    // The bundle has to be found while the home is open, or not finding it later would prove
    // nothing.
    EXPECT_TRUE(isOpen());
    HomeController::GetInstance()->ToHub({});
    AwaitNode("UIMain");
    EXPECT_FALSE(isOpen());
}

// Saving such a scene would take the surfaces away. The editor is wide, and the hub is upright.
TEST_F(VisitTest, ASceneWhoseSurfacesAreRefusedIsntEdited) {
    AllowErrors("complete error");
    server->Make("scene/sceneMineShard", "refuse=3");
    auto scene = Create<CustomScenesData>();
    scene->scene_id = "80";
    bool isOpen = false;
    RoomSceneController::GetInstance()->CreateScene(
        scene, "80",
        Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>(
            [&](const auto&, const auto&) { isOpen = true; }),
        false);
    // The hub is upright, so the wait below would end at once if the screen hadn't turned first.
    Await([] { return *LandScapeChange::isLandscape; });
    // Ends with either outcome, so that an editor that does open fails the check and not the wait.
    Await([&] { return isOpen || !*LandScapeChange::isLandscape; });
    EXPECT_FALSE(isOpen);
    AwaitNode("UIMain");
}

TEST_F(VisitTest, EveryLoadingPageHasAWayOut) {
    for (const char* slow : {"slow_thing", "roomScene", PROTOCOLS::familyAreaList})
        AllowErrors(slow);
    // Prefabs are kept by system, so the path has to name the one that the test runs on.
    server->Make("content/prefab/" + engine::Device::System() + "/slow_thing", "delay=600");
    Shared<CustomScenesData> scene;
    auto known = [&](const Shared<CustomScenesData>& document, const Shared<CustomSceneInfo>&) {
        scene = document;
    };
    // Fetches the real document of a room, which then gets one more thing that doesn't finish
    // loading.
    RefreshSceneProxy::GetRoomSceneData(
        "moon-garden", Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(known), {}, {});
    Await([&] { return bool(scene); });
    // The id "slow" ties the two entries together: the element says which prefab to load, and the
    // build below places it in the room. Both have to be in the document.
    auto model = Create<ElementData>();
    model->element_id = "slow";
    model->load_level = "1";
    model->model_prefab = "slow_thing";
    scene->element_data.push_back(model);
    auto thing = Create<BuildsData>();
    thing->id = "slow";
    scene->scene_data->mbuilds[0].push_back(thing);
    // Set only after the document has arrived, since a fetch by one of these paths would be held
    // back, too.
    for (const char* path : {"room/roomScene", PROTOCOLS::familyAreaList})
        server->Make(path, "delay=600");

    using Built = Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>;
    struct {
        const char* name;
        std::function<void()> go;
    } const places[] = {
        {"a room",
         [&] {
             HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden"), 0, {}, false,
                                                               scene);
         }},
        {"a room that is a bundle",
         [] { HomeController::GetInstance()->JumpToRefreshScene(Room("rooftop", "Square")); }},
        {"one's own scene",
         [&] {
             // The callback is empty, for nothing here waits for the scene to open.
             RoomSceneController::GetInstance()->CreateScene(scene, "moon-garden", Built(), false);
         }},
        {"one's home", &SceneHomeManager::GetfamilyData},
        {"a song",
         [] {
             HomeController::GetInstance()->JumpToRefreshScene(
                 Room("song-way", "SongWay", MSceneType(100)));
         }},
        {"the hall of shows", [] {
             HomeController::GetInstance()->JumpToRefreshScene(
                 Room("show-hall", "", MSceneType::DDT));
         }}};
    // TurnBack ends in the hub with the loading page gone, which is where the next place has to
    // start from.
    for (const auto& [name, go] : places) {
        SCOPED_TRACE(name);
        go();
        TurnBack();
        EXPECT_TRUE(Node::FindBehaviours<RefreshSceneSpawn>().empty())
            << "it stands behind the hub";
        // Besides the room's objects, the record of where the user is and the engine's scene have
        // to be back as well. Either could still point to the place that was given up.
        EXPECT_FALSE(Whereabouts::Current());
        EXPECT_EQ(engine::Scene::Current().Name(), "Game");
    }
}

// The user taps a door, and a head in the chat before the server has said what lies behind the door.
TEST_F(VisitTest, ACardStaysBehindADoor) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    // Returns at once, so the pages below open while the door's answer is still on its way.
    GoThrough("door");
    PersonCard::Open(mia->id);
    AwaitNode("ImageCard2View");
    SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
    AwaitNode("OptionView");
    bool isAnswered = false;
    // This question is left open on purpose. Its callback notes any answer, also one given by
    // whatever closes the board.
    HintBillboard::Show("提示", "是否删除此作品", [&](bool) { isAnswered = true; });
    AwaitRoom("lantern-lake");
    AwaitNode("UIRefreshScene");
    for (const char* page : {"ImageCard2View", "OptionView"})
        EXPECT_FALSE(Node::FindInWorld(page)) << page;
    // The question has to be gone without having been answered. The tap must find no button, and
    // the callback must not have run, for that would have decided about the user's work.
    EXPECT_FALSE(engine::Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure") || isAnswered);
}

TEST_F(VisitTest, WhoBeginsToWriteAtADoorMayStay) {
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    // Delays one answer by a second, in which the user opens the form and writes.
    server->Make("room/roomData/", "times=1&delay=1");
    GoThrough("door");
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    RelasePhotoForm::Instance()->ShowGJRelase(engine::Image(30, 40), "localphoto");
    Node::FindInWorld("photodesc")->Get<engine::InputField>()->SetText("Hello");
    // Tries until the tap lands, so it also waits for the question to come up.
    auto answer = [](const char* button) {
        const std::string question = "UGUI/UILayerPop/hintbillboard/GB/";
        Await([=] { return bool(engine::Touch::Tap(question + button)); });
    };
    answer("Cancel");
    // Longer than the delayed answer takes, so a door that opens in spite of the refusal would be
    // noticed by the wait for the old room.
    Live(2);
    AwaitRoom("moon-garden");
    EXPECT_TRUE(RelasePhotoForm::Instance()) << "the words are lost";
    // The same door again with the words still in the form: this time the user agrees, and the
    // form has to go.
    GoThrough("door");
    answer("Sure");
    AwaitRoom("lantern-lake");
    AwaitNode("UIRefreshScene");
    EXPECT_FALSE(RelasePhotoForm::Instance());
}

// Often it is their own room that they save on the way to friends there.
TEST_F(VisitTest, ARoomIsAsItWasSavedWhileTheUserWasAsked) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const std::string scene = MakeCopy(mia, "Mine");
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    RelasePhotoForm::Instance()->ShowGJRelase(engine::Image(30, 40), "localphoto");
    Node::FindInWorld("photodesc")->Get<engine::InputField>()->SetText("Hello");
    HomeController::GetInstance()->JumpToRefreshScene(Room(scene));
    // The jump has to be held up by the question first, so that the saving below falls between
    // asking for the room and entering it.
    AwaitNode("hintbillboard");
    const Json saved = mia->Ask("scene/sceneMineData", {{"scene_id", scene}})["scene"];
    // Renames the board in the written data, so its guid tells which version of the room was
    // loaded: "wall" is from before the question, "new wall" from after it.
    mia->Ask("scene/sceneMineSave",
             {{"scene_id", scene},
              {"scene_data", engine::Replace(saved["scene_data"].Write(), "wall", "new wall")},
              {"element_ids", "photo_board"},
              {"is_open", "1"},
              {"public", "1"},
              {"scene_name", "Mine"}});
    Await([] { return bool(engine::Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure")); });
    AwaitNode("UIRefreshScene");
    // Waits for either board, so a room in its old state fails the check below and doesn't just
    // run out of time.
    Await([] { return SceneElement::Find("wall") || SceneElement::Find("new wall"); });
    EXPECT_TRUE(SceneElement::Find("new wall"));
}

// Doors take the user out of their team.
TEST_F(VisitTest, WhoWentThroughADoorCanStillJoinAFriend) {
    auto teams = PlayMateManager::GetInstance();
    teams->CreateTeamJoinRequest();
    Await([&] { return bool(teams->GetTeamInfo()); });
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Protos::TeamJoinRequest greenhouse;
    // Mia names a room and no team, so she gets a team of her own, which the user is invited to
    // later.
    greenhouse.RoomId = greenhouse.SceneId = "greenhouse";
    mia->Send(Network::Opcode::TeamJoinRequest, greenhouse);
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    GoThrough("door");
    AwaitRoom("lantern-lake");
    AwaitNode("UIRefreshScene");
    EXPECT_FALSE(teams->GetTeamInfo()) << "the next door asks whether to leave them";
    auto invitation = Create<PlayMatePopInvite>();
    // Teams are numbered in the order they are made. The user's came first and Mia's second, so 2
    // is hers.
    invitation->TeamId = 2;
    teams->Accept(*invitation);
    // The user and Mia make two. The info is checked first, as it is empty until the server has
    // answered.
    Await([&] { return teams->GetTeamInfo() && teams->GetTeamInfo()->Users.size() == 2; });
}

// Teams look for members by calling the world, and whoever is in a room reads it, too.
TEST_F(VisitTest, WhoStaysInTheirTeamStaysInTheirRoom) {
    auto teams = PlayMateManager::GetInstance();
    teams->CreateTeamJoinRequest();
    Await([&] { return bool(teams->GetTeamInfo()); });
    const std::uint64_t own = teams->GetTeamInfo()->TeamId;
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Protos::TeamJoinRequest along;
    // Mia names the user's team, so she joins it. Theo's empty request below starts another, which
    // gets the next number, own + 1.
    along.TeamId = own;
    mia->Send(Network::Opcode::TeamJoinRequest, along);
    Await([&] { return teams->GetTeamInfo()->Users.size() == 2; });
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    auto theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    theo->Send(Network::Opcode::TeamJoinRequest, Protos::TeamJoinRequest());
    // Accepts an invitation to the given team and then taps the named button on the card that asks
    // about it. The tap is repeated until the card is there and can be reached.
    auto accept = [&](std::uint64_t id, const char* answer) {
        auto invitation = Create<PlayMatePopInvite>();
        invitation->TeamId = id;
        teams->Accept(*invitation);
        Await([=] {
            auto card = Node::FindInWorld("PublicPlane(Clone)");
            return card && engine::Touch::Tap(card->FindDeep(answer));
        });
    };
    // The first invitation is to the team that the user is in already, the second to Theo's, which
    // they turn down. Neither may take them out of the room.
    for (auto [id, answer] : {std::pair(own, "SureBtn"), {own + 1, "CloseBtn"}}) {
        accept(id, answer);
        // Leaving would take a moment, so the check waits for it before it says that the user
        // stayed.
        Live(1);
        EXPECT_TRUE(RoomSync::GetInstance()->IsInRoom()) << answer;
    }
    EXPECT_EQ(teams->GetTeamInfo()->Users.size(), 2u);
    accept(own + 1, "OkBtn");
    // Between two teams there may be no info at all, so it is checked before its id is read.
    Await([&] { return teams->GetTeamInfo() && teams->GetTeamInfo()->TeamId == own + 1; });
    EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom());
}

// The team's page opens by itself in the hub.
TEST_F(VisitTest, NoTeamCoversWhatIsToldOfAMeeting) {
    auto teams = PlayMateManager::GetInstance();
    teams->CreateTeamJoinRequest();
    Await([&] { return bool(teams->GetTeamInfo()); });
    Watcher::Dispatch(PlayMateType::PM_CLOSE, false);
    // Names the person met before the room is entered, for the page shown on the way back tells of
    // them.
    UISoulSettleMentCtr::Model()->InitDate("Mia", "");
    Enter("moon-garden", "", MSceneType::SoulMatch);
    AwaitNode("UIRefreshScene");
    HomeController::GetInstance()->BackHome();
    AwaitNode("SoulSettleMent");
    // The team's page could come after the other one, so its absence counts only after a while.
    Live(1);
    EXPECT_FALSE(Node::FindInWorld("UIplaymate"));
}

// Only who asks to join hears that a team is gone, and they do so in the hub.
TEST_F(VisitTest, ATeamThatIsGoneCostsNobodyTheirRoom) {
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    auto invitation = Create<PlayMatePopInvite>();
    // No team has been made in this test, so the server knows none with this number.
    invitation->TeamId = 99;
    PlayMateManager::GetInstance()->Accept(*invitation);
    // Accepting leads to the hub first. The notice is answered there, and only then does the way
    // lead back to the room.
    AwaitNode("UIMain");
    Await([] { return bool(engine::Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure")); });
    AwaitRoom("moon-garden");
}
