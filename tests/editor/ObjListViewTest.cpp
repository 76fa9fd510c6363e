// The catalogue of things to place: what it lists, and that one finger places one thing.
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "building/HomeTasks.h"
#include "building/OperatingStepManager.h"
#include "components/album/UniversityMapMaterialList.h"
#include "config/account/MainAccountData.h"
#include "core/module/MoxEventType.h"
#include "editor/catalogue/HomeSceneObjListView.h"
#include "editor/catalogue/ObjViewListItem.h"
#include "editor/textures/textureitem.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/physics/BoxCollider.h"
#include "net/http/PROTOCOLS.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/BuildingSite.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/ElementData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/TemplateText.h"
#include "tests/player/OwnAvatar.h"
#include "tour/Guest.h"
#include "ui/older/SwitchButton.h"

using engine::Touch;

namespace {

// Simulated fingers tap and drag rows of a goods list while an editor reduced to its bare needs
// records what arrives. TestEditor names a Ground as its building site, and Ground collects the
// things that join it, so the tests read positions, boxes and counts from there. The fixture
// brings up a local server, a guest's account, the loading cover, a camera and the editor before a
// page is built. Most tests then open a list, tap a chip for a kind, wait for the names of the
// rows and only then touch a row, since rows come from the server and are replaced with each new
// answer.
class Ground final : public Behaviour, public BuildingSite {
    DESCRIBED(Ground)
    std::vector<Ref<BuildObject>> things;
    float CurFloorHeight() const override { return 0; }

protected:
    // Things are kept in the order in which they join, so things.back() is the newest. Nothing is
    // ever removed here: what is undone still counts in Placed() and must be recognised by
    // isTakenAway.
    void Join(const Ref<BuildObject>& build) override { things.push_back(build); }
};
DESCRIBE(Ground, Behaviour)

class TestEditor final : public BuildingManager {
    DESCRIBED(TestEditor)
    Ref<Ground> ground = Create<Node>("ground")->Add<Ground>();
    Ref<BuildingSite> Site() const override { return ground; }
    Shared<CustomScenesData> Place() const override { return place; }
    // Answers false at once without writing anything. Tests about saving go through SaveWithCover
    // and pass a writer of their own.
    void Save(const Callback<bool>& done) override { done(false); }
    void Leave(const Callback<>& left) override { left(); }
    Shared<CustomScenesData> place = Create<CustomScenesData>();
};
DESCRIBE(TestEditor, BuildingManager)

class ObjListViewTest : public OwnAvatar {
protected:
    // Account and server address are set before the loading cover and the editor are made, so that
    // whatever these ask for already goes to the local server with Ann's token.
    ObjListViewTest() {
        engine::Window::SetSize(2400, 1080);
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
        MainAccountData::Instance()->token = ann->token;
        *PROTOCOLS::URL = server.Api();
        // The tests for waiting look for this cover by its path,
        // UGUI/UGUIRoot/UILoading/ColliderMask, so it has to be built under just this root.
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UGUIRoot"));
        auto& camera = engine::Camera::Main()->ThisNode();
        // Without a parent nothing else moves the camera along, and the position below is one in
        // the world.
        camera.SetParent({});
        camera.SetPosition({0, 4, -6});
        camera.LookAt({0, 0.5f, 0});
        editor = Create<Node>("editor")->Add<TestEditor>();
        editor->Init();
        editor->sceneid = "draft";
        // Choosing a sky writes into scene_data, which the test for homes reads back, so the place
        // needs one from the start.
        editor->place->scene_data = Create<SceneData>();
    }
    // The name of the view becomes a component of the template, and both names used here are found
    // again as an ObjListView. Chip 2 serves as the sign that the kinds have come; before that a
    // tap on a chip would have no target.
    void Open(const std::string& view) {
        page = BuildText("{use: Editor/Goods, " + view + ": }", At("UGUI/UGUIRoot"));
        list = page->Get<ObjListView>();
        list->ShowForm();
        Await([&] { return bool(Chip("2")); });
        Run(0.1);
    }
    Ref<Node> Chip(const std::string& id) const { return page->FindDeep("Chip" + id); }
    // What the built rows say, without marks.
    std::string Names() const {
        std::vector<std::string> names;
        for (const auto& row : page->FindDeep("mrect")->Get<engine::ListView>()->Rows())
            names.push_back(row->ThisNode().Find("Name")->Get<engine::Label>()->Text());
        return engine::Join(names, ", ");
    }
    // Compares only the beginning, so a test needn't know the whole list. It is met at once if the
    // old rows begin the same way, so a test that wants to see a change has to pass through
    // another list first.
    void AwaitNames(const std::string& first) {
        Await([&] { return Names().starts_with(first); });
        Run(0.4);
    }
    Ref<Node> Row(int index) const {
        return &page->GetBelow<engine::ListView>()->Row(index)->ThisNode();
    }
    std::size_t Placed() const { return editor->ground->things.size(); }

    // Members are made in the order of their declaration: the server must stand before the guest,
    // who asks it for its address, and both are ready when the constructor's body runs.
    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
    Ref<TestEditor> editor;
    Ref<Node> page;
    Ref<ObjListView> list;
};

} // namespace

TEST_F(ObjListViewTest, OneFingerPlacesOneThing) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa, Pink sofa");
    Tap(Row(0));
    Tap(Row(0)); // too quick to place another one
    ASSERT_EQ(Placed(), 1u);
    // The height expected is that of CurFloorHeight, which Ground gives as 0.
    EXPECT_NEAR(editor->ground->things[0]->modelpos().y, 0, 0.01f);
    EXPECT_TRUE(Row(0)->FindDeep("Used")->IsActive());
    EXPECT_FALSE(Row(1)->FindDeep("Used")->IsActive());

    ASSERT_TRUE(Touch::Drag(Row(1), Vector2{0, 500}));
    Run(0.1);
    ASSERT_EQ(Placed(), 2u);
    auto dropped = editor->ground->things[1];
    EXPECT_EQ(editor->buildmanager->getcurbuild(), dropped);
    // The thing's place is projected back to the screen and compared with the point where the
    // finger let go, the middle of the row plus 500 pixels upwards. 100 pixels of difference are
    // allowed.
    Vector2 seen(engine::Camera::Main()->WorldToScreen(dropped->modelpos()));
    EXPECT_LT((seen - engine::Canvas::ToPixel(*Row(1), {}) - Vector2{0, 500}).Length(), 100);

    // Dragged over the place and back, and along the list.
    auto things = [] { return engine::Scene::Current().TopNodes().size(); };
    // Counts the nodes at the top of the scene, not the placed things. Something that was made
    // only to be carried and then left behind would show up here, though it never joined the
    // ground.
    auto before = things();
    Vector2 from = engine::Canvas::ToPixel(*Row(2), {});
    Touch::Down(from);
    // The finger goes out as far as 500 pixels and returns to 20, which is over the list again, so
    // letting go there must place nothing.
    for (float up : {60, 300, 500, 200, 20}) {
        Touch::Move(from + Vector2{0, up});
        editor->buildmanager->ClearGizm(); // the other thumb lets go of what was chosen
        Run(0.04);
    }
    Touch::Up();
    Run(0.1);
    // This goes 400 pixels sideways and only 30 up, so it has to count as moving the list and not
    // as carrying a thing out of it.
    ASSERT_TRUE(Touch::Drag(Row(2), Vector2{-400, 30}));
    Run(0.1);
    EXPECT_EQ(Placed(), 2u);
    EXPECT_EQ(things(), before);

    // Undoing goes from the newest to the oldest, so the dropped thing disappears before the
    // tapped one. Both stay in the ground's list, which is why the mark on them is asked for.
    for (const auto& thing : {dropped, editor->ground->things[0]}) {
        OperatingStepManager::Revoke();
        EXPECT_TRUE(thing->isTakenAway);
    }
    Run(1);
    Tap(Row(0));
    EXPECT_TRUE(Row(0)->FindDeep("Used")->IsActive()); // the new list knows it, too
    OperatingStepManager::ClearSteps();
}

TEST_F(ObjListViewTest, AThingStaysUnderTheFingerThatCarriesIt) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa, Pink sofa");
    const Vector2 from = engine::Canvas::ToPixel(*Row(1), {}), to = from + Vector2{300, 500};
    Touch::Down(from, 1);
    for (int i = 1; i <= 5; ++i) {
        // Five equal steps of (60, 100) pixels; the last one, with i = 5, lands exactly on the
        // target. The cast keeps i / 5 from being a division of whole numbers, which would give 0
        // four times.
        Touch::Move(from + (to - from) * (float(i) / 5), 1);
        Run(0.04);
    }
    Touch::Down({260, 500}, 2); // the other thumb takes the stick
    Run(0.1);
    // The carrying finger lifts while the second still rests at (260, 500). The thing must land
    // where finger 1 was, neither at the other finger nor only once both are up.
    Touch::Up(1);
    Run(0.1);
    Touch::Up(2);
    ASSERT_EQ(Placed(), 1u);
    const Vector2 seen(
        engine::Camera::Main()->WorldToScreen(editor->ground->things[0]->modelpos()));
    EXPECT_LT((seen - to).Length(), 150) << ToText(Vector3(seen));
}

// What is dropped then wouldn't be written, but count as saved.
TEST_F(ObjListViewTest, NothingIsDroppedWhileThePlaceIsSaved) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    const Vector2 from = engine::Canvas::ToPixel(*Row(1), {});
    Touch::Down(from, 1);
    for (float up : {60, 300, 500}) {
        Touch::Move(from + Vector2{0, up}, 1);
        Run(0.04);
    }
    bool isSaved = false;
    // The writer hands back an empty form, and the second callback tells that saving is over.
    // Saving starts with the thing still in the air, and the finger lifts 0.04 later, so the drop
    // falls into the time of saving.
    editor->SaveWithCover([] { return SharedCall::Form(); }, [&](const Json&) { isSaved = true; });
    Run(0.04);
    Touch::Up(1);
    // Counting only after the end of saving also catches a thing that was held back and placed
    // late.
    Await([&] { return isSaved; });
    EXPECT_EQ(Placed(), 0u);
}

TEST_F(ObjListViewTest, APhotoThatIsStillBeingSentIsSavedToo) {
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/rooms/snow-village.webp";
    // The server takes a second to answer the upload, so the look at IsSaved after 0.1 surely
    // falls into the time of sending.
    server.Make(PROTOCOLS::uploadElement, "delay=1");
    std::string hung, saved = "nothing yet";
    UniversityMapMaterialList::Open()->Enter({}, {}, [&](const std::string& name) { hung = name; });
    EXPECT_TRUE(editor->IsSaved());
    UniversityMapMaterialList::Open()->OnPhoto();
    Run(0.1);
    EXPECT_FALSE(editor->IsSaved()) << "whoever leaves is asked";
    // Copies the name at the moment of writing. The text "nothing yet" means the writer wasn't
    // called; an empty one would mean it was called before the upload had given the picture its
    // name.
    auto write = [&] {
        saved = hung;
        return SharedCall::Form();
    };
    editor->SaveWithCover(write, {});
    Await([&] { return saved != "nothing yet"; });
    EXPECT_NE(saved, "");
    EXPECT_TRUE(editor->IsSaved());
}

TEST_F(ObjListViewTest, ThingsLieWhereOneLooks) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    const auto& search = page->FindDeep("Search")->Get<engine::InputField>()->submitted;
    search("paper lamps"); // they hang over all of the place
    AwaitNames("Strings of paper lamps");
    Tap(Row(0));
    Await([&] { return Placed() == 1; });
    search("blue sofa");
    AwaitNames("Blue sofa");
    Run(0.2);
    OwnPlayer()->ThisNode().SetActive(false); // hidden, as while the user looks from all sides
    auto& camera = engine::Camera::Main()->ThisNode();
    // Each pair is where the camera stands and the point it looks at, with the points all at
    // height 0. The first pair is spelled out so that the type of the list can be deduced; the
    // others follow it.
    for (auto [from, at] : {std::pair(Vector3(0, 15, -3), Vector3(2, 0, 0)),
                            {Vector3(4, 2, -4), Vector3(4, 0, 3)},
                            {Vector3(0, 3, -3), Vector3(-1, 0, -1)}}) {
        camera.SetPosition(from);
        camera.LookAt(at);
        ASSERT_TRUE(Touch::TapAtOnce(Row(0))); // after this the camera follows the user again
        Run(0.6);                              // a quick second tap would be a double tap
        Vector3 place = editor->ground->things.back()->modelpos();
        EXPECT_LT((place - at).Length(), 0.6f) << ToText(place);
    }
    const auto first = editor->ground->things.back();
    Tap(Row(0));
    const auto second = editor->ground->things.back();
    // The camera follows the user again and the same row is tapped once more, so the second sofa
    // has to find room beside the first: at the same height within 0.1, and not on top of it.
    EXPECT_NEAR(first->modelpos().y, second->modelpos().y, 0.1f) << "one stands on the other";
    // One box is shrunk by 0.06 so that two sofas that merely touch don't count as overlapping.
    EXPECT_FALSE(first->GetCenterBound().Overlaps(second->GetCenterBound().Grown(-0.06f)));
    second->ThisNode().SetAngles({0, 45, 0});
    // CopyBuild takes no argument and copies what is chosen, so the choice has to be made first.
    // The turn by 45 degrees before it makes the copy find room beside a box that doesn't lie
    // along the axes.
    editor->buildmanager->SetGizm(second);
    const auto copy = editor->CopyBuild();
    EXPECT_LT((copy->modelpos() - second->modelpos()).Length(), 3);
    editor->buildmanager->SetGizm(copy);
    Run(0.1);
    EXPECT_FALSE(copy->curred()) << "it stands in the first one";
}

TEST_F(ObjListViewTest, CarpetsLieOnTheGroundAndCarryTheRest) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    page->FindDeep("Search")->Get<engine::InputField>()->submitted("carpet");
    AwaitNames("Round carpet");
    OwnPlayer()->ThisNode().SetActive(false);
    auto& camera = engine::Camera::Main()->ThisNode();
    // An almost level look: it sinks by 0.5 over 6 of depth, so from a height of 1.5 it would meet
    // the ground only 18 further on, at z = 14. The carpet must lie at height 0 all the same.
    camera.SetPosition({0, 1.5f, -4});
    camera.LookAt({0, 1, 2});
    ASSERT_TRUE(Touch::TapAtOnce(Row(0)));
    Await([&] { return Placed() == 1; });
    const auto carpet = editor->ground->things[0];
    EXPECT_NEAR(carpet->modelpos().y, 0, 0.1f);
    Run(0.6);
    ASSERT_TRUE(Touch::TapAtOnce(Row(0)));
    Await([&] { return Placed() == 2; });
    const engine::Box next = editor->ground->things[1]->GetCenterBound();
    EXPECT_FALSE(next.Overlaps(carpet->GetCenterBound().Grown(-0.01f))) << "one lies in the other";
    page->FindDeep("Search")->Get<engine::InputField>()->submitted("coffee");
    AwaitNames("Coffee table");
    // From 3 above and 3 in front, the camera looks down on the middle of the carpet at 45
    // degrees.
    camera.SetPosition(carpet->modelpos() + Vector3(0, 3, -3));
    camera.LookAt(carpet->modelpos());
    ASSERT_TRUE(Touch::TapAtOnce(Row(0)));
    Await([&] { return Placed() == 3; });
    const auto table = editor->ground->things[2];
    // The distance includes the height, so 0.3 rules out both a table pushed off to the side and
    // one hanging above the carpet.
    EXPECT_LT((table->modelpos() - carpet->modelpos()).Length(), 0.3f) << "it isn't on the carpet";
    editor->buildmanager->SetGizm(table);
    Run(0.1);
    // Standing on a carpet means touching it, and that must not be reported as standing in
    // something.
    EXPECT_FALSE(table->curred());
    const auto copy = editor->CopyBuild();
    editor->buildmanager->SetGizm(copy);
    Run(0.1);
    EXPECT_FALSE(copy->curred()) << "it stands in the first one";
    // The copy is still the chosen one, so after it is lifted by 3 the next CopyBuild takes it as
    // its model and has to keep its height instead of going down to the ground.
    copy->SetMove(Vector3::Up * 3);
    EXPECT_NEAR(editor->CopyBuild()->modelpos().y, copy->modelpos().y, 0.05f) << "it hung";
}

TEST_F(ObjListViewTest, NothingIsPlacedInTheGround) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    for (const char* hung : {"Hanging chair", "Wall clock", "Strings of paper lamps"}) {
        page->FindDeep("Search")->Get<engine::InputField>()->submitted(hung);
        AwaitNames(hung);
        const std::size_t before = Placed();
        Tap(Row(0));
        Await([&] { return Placed() > before; });
        // Looks at the lowest point of the box and not at modelpos, since a thing may reach below
        // its own origin. The ground is at 0, and 0.1 is left for inexact boxes.
        EXPECT_GT(editor->ground->things.back()->GetCenterBound().low.y, -0.1f) << hung;
    }
}

TEST_F(ObjListViewTest, NothingIsPlacedBehindTheAvatar) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    auto camera = engine::Camera::Main();
    const Vector3 avatar = OwnPlayer()->ThisNode().Position();
    camera->ThisNode().SetPosition(avatar + Vector3(0, 1.5f, -3));
    camera->ThisNode().LookAt(avatar + Vector3::Up);
    Tap(Row(0));
    ASSERT_EQ(Placed(), 1u);
    // The screen position of a point half a unit to the avatar's right. What is placed must appear
    // further right than that, so that the avatar doesn't cover it.
    const float side = camera->WorldToScreen(avatar + Vector3::Right * 0.5f).x;
    EXPECT_GT(camera->WorldToScreen(editor->ground->things[0]->modelpos()).x, side);
    Run(0.6);                // a quick second tap would be a double tap
    auto standAtWall = [&] { // the wall leaves the camera no room
        // The camera is 0.3 from the avatar and looks level along x, right through the avatar's
        // own place. Evading to the right is then easily too much, so the thing must still be left
        // of the screen's right edge.
        camera->ThisNode().SetPosition(avatar + Vector3(-0.3f, 1.5f, 0));
        camera->ThisNode().LookAt(avatar + Vector3(3, 1.5f, 0));
    };
    standAtWall();
    Tap(Row(0));
    ASSERT_EQ(Placed(), 2u);
    standAtWall(); // the camera has followed the avatar
    EXPECT_LT(camera->WorldToScreen(editor->ground->things.back()->modelpos()).x,
              engine::Device::ScreenSize().x)
        << "nobody sees it";
}

TEST_F(ObjListViewTest, WhoTapsTwiceWhileWalkingHasOneBesideTheOther) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    for (std::size_t count : {1, 2, 3}) {
        Tap(Row(0));
        Run(0.6); // a quick second tap would be a double tap
        ASSERT_EQ(Placed(), count);
        const auto& things = editor->ground->things;
        // Shrinking by 0.25 lifts the lower side as well, so a thing that stands on the ground
        // shows 0.25 there. It also lets neighbours reach into each other a little without failing
        // the test.
        const auto room = things.back()->GetCenterBound().Grown(-0.25f);
        EXPECT_NEAR(room.low.y, 0.25f, 0.1f) << "it doesn't stand on the ground";
        // Compares the newest with the ones before it. With count 1 there is nothing to compare;
        // with 3 it is checked against things 0 and 1.
        for (std::size_t i = 0; i + 1 < count; ++i)
            EXPECT_FALSE(things[i]->GetCenterBound().Overlaps(room)) << i << " of " << count;
    }
}

TEST_F(ObjListViewTest, SearchesAndFiltersHaveTheirOwnAnswers) {
    Open("SceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    page->FindDeep("Search")->Get<engine::InputField>()->submitted("lamp");
    AwaitNames("Floor lamp");
    // The menu is hidden until the filter is tapped, so it has to be searched for among inactive
    // nodes too.
    auto menu = page->GetBelow<ScreenMenuView>(Inactive::Include);
    // Opens the menu, flips its first style switch, leaves by the button named in then and returns
    // what is marked afterwards. "Start" keeps the change and "Close" must take it back. In the
    // third call the flip switches the style off, so closing has to bring it back.
    auto markStyle = [&](const char* then) {
        Tap(page->FindDeep("Filter"));
        Run(0.4);
        const std::string before = menu->GetStyleArgs();
        Tap(&menu->ThisNode().FindDeep("Styles")->GetBelow<SwitchButton>()->ThisNode());
        EXPECT_NE(menu->GetStyleArgs(), before);
        Tap(menu->ThisNode().FindDeep(then));
        Run(0.4);
        return menu->GetStyleArgs();
    };
    EXPECT_EQ(markStyle("Close"), "") << "nothing was filtered";
    const std::string style = markStyle("Start");
    EXPECT_NE(style, "");
    EXPECT_EQ(markStyle("Close"), style) << "it still is";
    auto plants = Create<ScreenMenuView::ScreenData>();
    plants->tag_ids = "1";
    list->Screen(plants);
    // There are none for the living room.
    Await([&] { return page->FindDeep("Nothing")->IsActive(); });
    EXPECT_EQ(Names(), "");
    Tap(page->FindDeep("Kind"));
    Run(0.4);
    Tap(Chip("1")); // nothing lies over the kinds
    AwaitNames("Blue sofa");
    EXPECT_EQ(menu->GetStyleArgs(), "") << "all show";
    Tap(Chip("2"));
    AwaitNames("Cloud chair");
    // From here on the server refuses every list. Kind 1 was fetched before and must still show,
    // while kind 3 was never asked for and fails.
    server.Make("scene/sceneElementList", "refuse=7"); // what is known needs no server
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    // Asked twice, because a refusal must not be remembered as the answer for kind 3. The second
    // round leaves the notice standing, and a tap on it asks again once the server answers.
    for (int i = 0; i < 2; ++i) {
        ExpectError("error code:7");
        Tap(Chip("3"));
        Await([&] { return page->FindDeep("Failed")->IsActive(); });
        if (i == 0)
            Tap(Chip("1")); // the chip is still there
    }
    server.Make("scene/sceneElementList", "");
    Tap(page->FindDeep("Failed"));
    AwaitNames("Coffee table");
}

TEST_F(ObjListViewTest, WhatCannotBeHadIsSaidAndNotPlaced) {
    Open("SceneObjListView");
    auto thing = Create<ItemData>();
    thing->elementData = Create<ElementData>();
    thing->prefab = thing->elementData->model_prefab = "nowhere";
    AllowErrors("404");
    list->OnClickGobjItem(thing);
    Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
    EXPECT_EQ(Placed(), 0u);

    auto isBusy = [] { return bool(Node::FindInWorld("UGUI/UGUIRoot/UILoading/ColliderMask")); };
    EXPECT_FALSE(isBusy());
    // The drop path needs a finger that is down when GetDropItem is called and lifts while the
    // model is still being fetched.
    Touch::Down({1200, 700});
    list->GetDropItem(thing, 1);
    Run(0.04);
    Touch::Up();
    // Waits for the cover to appear before waiting for it to go; otherwise the second wait would
    // be met before loading had begun.
    Await(isBusy);
    Await([&] { return !isBusy(); });
    EXPECT_EQ(Placed(), 0u);

    // With editorfh set, neither a tap nor a drop may place anything. The prefab is changed as
    // well, so that this doesn't merely repeat the failure of the unknown name.
    editor->editorfh = true;
    thing->prefab = thing->elementData->model_prefab = "sofa";
    list->OnClickGobjItem(thing);
    list->GetDropItem(thing, 1);
    Run(0.1);
    EXPECT_EQ(Placed(), 0u);
}

// Whoever saves the place before a surface has come would lose it.
TEST_F(ObjListViewTest, SurfacesAreWaitedFor) {
    auto isBusy = [] { return bool(Node::FindInWorld("UGUI/UGUIRoot/UILoading/ColliderMask")); };
    auto surface = Create<texturedata>();
    surface->mapping_url = "nowhere";
    auto cell = engine::BuildTemplate("UI/Editor/TextureItem", At("UGUI/UGUIRoot"));
    cell->Get<textureitem>()->SetData(Create<Node>("sofa")->Add<BuildObject>(), 0, surface);
    AllowErrors("404");
    cell->Get<textureitem>()->ClickItem();
    DestroyNow(cell); // the panel shows another part
    Run(0.04);
    // The cell that asked for the surface is gone by now, so the cover must not depend on it. It
    // has to lift after a failed download, too, or the user would be locked out.
    EXPECT_TRUE(isBusy());
    Await([&] { return !isBusy(); });
}

TEST_F(ObjListViewTest, HomesTellTheirTasks) {
    // Set before the list opens, so that the list already finds itself in a home.
    editor->sceneid = "home";
    std::string told;
    Watcher::On(MoxEventType::HomeTask, [&](HomeTaskType type, const std::string& kind) {
        // Strings the events together in the order they come, so one comparison checks kind, order
        // and number. An event without a kind leaves a bare space, as in "UseSky ; ".
        told += std::string(EnumName(type)) + " " + kind + "; ";
    });
    Open("HomeSceneObjListView");
    Tap(Chip("1"));
    AwaitNames("Blue sofa");
    Tap(Row(0));
    EXPECT_EQ(told, "BuyElement 4,1,1; PlaceElement 4,1,1; ");
    EXPECT_EQ(editor->buildmanager->getcurbuild(), editor->ground->things.at(0));

    told.clear();
    list->OnSearch("sunset");
    AwaitNames("Sunset");
    Tap(Row(0));
    Run(0.1);
    EXPECT_EQ(told, "BuyElement 4,8,5; UseSky ; ");
    EXPECT_EQ(std::string(editor->place->scene_data->sceneskymaterial), "sunset");
    // Inside, nothing else shows which sky is used.
    EXPECT_TRUE(Row(0)->FindDeep("Used")->IsActive());
    // The sky went into the scene's data and not onto the ground, so the sofa is still the only
    // thing there.
    EXPECT_EQ(Placed(), 1u);
}

TEST_F(ObjListViewTest, ATaskLeadsToWhatItNeedsOnce) {
    *HomeTasks::way = "4,8,5";
    Open("HomeSceneObjListView");
    // No chip was tapped: the list went by itself to 4,8,5, the kind that buying the sunset
    // reports in the test above.
    AwaitNames("Sunny day");
    // Shown a second time, the list must not be led there again.
    list->ShowForm();
    Run(0.5);
    EXPECT_FALSE(page->FindDeep("Open")->IsActive());
}

TEST_F(ObjListViewTest, StatesFollowWhatIsOwnedAndUsed) {
    // Owning decides only while usable is 1. With 0 the thing can't be used even if owned, and
    // with 2 it counts as in use even if haved is 0.
    struct {
        int usable, haved;
        ObjViewListItem::buildelementstate state;
    } cases[] = {{1, 0, ObjViewListItem::cannotuse},
                 {1, 1, ObjViewListItem::canuse},
                 {0, 1, ObjViewListItem::cannotuse},
                 {2, 0, ObjViewListItem::useing}};
    for (const auto& [usable, haved, state] : cases) {
        auto thing = Create<ItemData>();
        thing->elementData = Create<ElementData>();
        thing->elementData->usable = usable;
        thing->elementData->haved = haved;
        EXPECT_EQ(ObjViewListItem::StateOf(*thing), state) << usable << haved;
    }
}
