// The panels and libraries of the component editor: what they do to the settings of a thing.
#include "building/HGObject.h"
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/SceneElement.h"
#include "components/lighting/LightBinderComponent.h"
#include "components/lighting/MaterialBinderComponent.h"
#include "components/lighting/PTCMoveGameBase.h"
#include "components/music/MusicBinderComponent.h"
#include "components/seats/SingPersonActionSaveData.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/RTCGizmoController.h"
#include "editor/components/libraries/ActionListUI.h"
#include "editor/components/libraries/GoodsListUI.h"
#include "editor/components/libraries/SongListUI.h"
#include "editor/components/panels/LightComponentUI.h"
#include "editor/screen/EditorScreenManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Light.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/files/BundleWriter.h"
#include "engine/gfx/Material.h"
#include "engine/modelling/Shapes.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/net/Api.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

using namespace ObjComponentConfig;

namespace {

// Puts a thing with a mesh, a light and given saved components into the component editor. Tests
// press its buttons or call its libraries, then read the records through Record and compare them
// with what is seen on the mesh and light.
class ComponentPanelsTest : public OwnAvatar {
protected:
    // The category matters as much as the components: tests with 81 get a second light panel, and
    // those with 101 get a material record that wasn't among the saved ones.
    void Open(const List<Text>& components, const char* category = "") {
        engine::Window::SetSize(2400, 1080);
        auto node = Create<Node>("sofa");
        mesh = Create<Node>("pm", node)->Add<engine::MeshRenderer>(); // as a screen has it
        mesh->SetMaterial(Create<engine::Material>("unlit"));
        Create<Node>("bulb", node)->Add<engine::Light>();
        auto build = node->Add<HGObject>();
        thing = node->Add<SceneElement>();
        auto saved = Create<BuildsData>();
        saved->objcomponents = components;
        auto entry = Create<ElementData>();
        entry->element_category = category;
        thing->SetInfo(saved, entry, true, false);
        // Taken before the view opens, so that a change made merely by opening shows up too.
        before = thing->GetSaveComponent();
        *EditorScreenManager::currentHGObject = build;
        constexpr auto id = EnumUIController::DECAddComponentController;
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        SendMessage(GameCustomEvent::DECAddComponentViewOpen);
        // The panels need a moment before Hub and Click can find them.
        Run(0.3);
    }
    static DecComponentTotal& Hub() { return *DecComponentTotal::Instance(); }
    static void Click(const char* panel, const char* button) {
        Hub().ThisNode().FindDeep(panel)->FindDeep(button)->Get<engine::Button>()->Click();
        Run(0.1);
    }
    template <class T>
    Shared<T> Record() const {
        // Gives the first record of this type, or null. Tests call it again after each change
        // instead of keeping the result, because a reset may replace the record.
        for (const auto& one : thing->ComDataTotal)
            if (auto record = one.As<T>())
                return record;
        return nullptr;
    }

    Ref<SceneElement> thing;
    Ref<engine::MeshRenderer> mesh;
    List<std::string> before;
};

// Most tests save this box and the icon below along with their own component, as the editor adds
// both by itself when they are missing.
constexpr const char* Box =
    R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 3, "y": 2, "z": 3}})";
constexpr const char* Icon =
    R"({"componentkey": "IconPositonSave", "LocalPosition": {"x": 0, "y": 1, "z": 0}})";

Shared<AnimatorEditor::PersonList> Entry(const char* desc) {
    auto entry = Create<AnimatorEditor::PersonList>();
    entry->desc = desc;
    return entry;
}

} // namespace

TEST_F(ComponentPanelsTest, LookingAtThemChangesNothing) {
    // Eight records with uneven settings, among them an unknown key and numbers that aren't the
    // defaults. A panel that wrote its own view of them back while opening would alter the text
    // compared at the end.
    Open(
        {Box, Icon,
         R"({"componentkey": "SingPersonActionSave", "personLimits": 1, "FromTomorrow": {"a": 1}, "BinderActionLists":
              [{"actionDesc": "sitdown", "LocalPosition": {"x": 0.4, "y": 0, "z": 0}, "allNodesData":
              [{"animatorNodeType": 5, "nodeStructInfo": {"positionWeigth": 0.5}}]}, {"actionDesc": "lying"}]})",
         R"({"componentkey": "DoublePersonActionSave", "FirstAction": {"actionDesc": "sitdown"}, "SecondAction":
              {"actionDesc": "sitdown"}, "ThirdAction": {"actionDesc": "sitGround"}})",
         R"({"componentkey": "EffectBinderSave", "playType": 2, "effectSubitems": [{"fxDesc": "stardust",
              "fxdelayTime": 0.1, "LocalScale": {"x": 2, "y": 2, "z": 2}}]})",
         R"({"componentkey": "MusicBinderSave", "loopType": 1, "TriggerType": 1, "volume": 0.25, "BinderMusicData":
              [{"musicDesc": "rain.mp3", "musicName": "Rain", "musicIcon": "rain", "delayTime": 2}]})",
         R"({"componentkey": "VideoBinderSave", "playType": 2, "ControlLimit": 2, "Volume": 0.5, "screenVideos":
              [{"video_url": "a.mp4"}]})",
         R"({"componentkey": "LightBinderSave", "type": 1, "range": 4})"});
    auto light = thing->ThisNode().GetBelow<engine::Light>();
    EXPECT_EQ(light->range, 4) << "it shines while one looks at it";
    // One for each of the eight records above.
    EXPECT_EQ(Hub().decComponentViewBases.size(), 8u);
    SendMessage(GameCustomEvent::DECAddComponentViewHide);
    // Counted before any time passes, so previews must be gone as soon as the view is hidden and
    // not a frame later. Inactive ones count as well, which leaves just the mesh.
    EXPECT_EQ(thing->ThisNode().GetAllBelow<engine::Renderer>(Inactive::Include).size(), 1u)
        << "surfaces can be chosen for what only showed while it was edited";
    Run(0.3);
    EXPECT_EQ(thing->GetSaveComponent(), before);
    // The saved range of 4 was only shown for the time of editing; the light gets its own 10 back.
    EXPECT_EQ(light->range, 10);
    // The two are pm and bulb, which Open made.
    EXPECT_EQ(thing->ThisNode().ChildCount(), 2) << "no preview stays";
}

TEST_F(ComponentPanelsTest, SongsReachTheRecord) {
    Open({Box, Icon, R"({"componentkey": "MusicBinderSave"})"});
    // Reads the songs from the current record each time, so it also works once a reset has taken
    // place.
    auto songs = [this] {
        std::vector<std::string> names;
        for (const auto& song : Record<MusicBinderSaveData>()->BinderMusicData)
            names.push_back(song->musicDesc);
        return engine::Join(names, " ");
    };
    SongListUI& library = *Hub().songListUI;
    for (const char* name : {"a", "b", "c"})
        library.AddDecType(Entry(name));
    EXPECT_EQ(songs(), "a b c");
    // The record was saved without a volume, yet a song that was added has to be audible.
    EXPECT_EQ(Record<MusicBinderSaveData>()->volume, 1) << "nobody would hear it";
    // Moving index 2 to 0 turns a b c into c a b, and removing index 1 then leaves c b.
    library.Move(2, 0);
    library.Remove(1);
    EXPECT_EQ(songs(), "c b");
    Click("MusicComponent", "reset");
    EXPECT_EQ(songs(), "");
    // The library must write to the record that is there after the reset. If it held on to the
    // earlier one, d would be lost or come after c and b.
    library.AddDecType(Entry("d")); // the library was open all the time
    EXPECT_EQ(songs(), "d");
}

TEST_F(ComponentPanelsTest, PlacesHaveTheirIconsAndEndsAlong) {
    Open({Box, Icon, R"({"componentkey": "SingPersonActionSave"})"});
    // Asked for anew after each click, since places are added, moved and removed.
    auto places = [this] { return Record<SingPersonActionSaveData>()->BinderActionLists; };
    const char* panel = "SingleBinderAcitonComponent";
    Click(panel, "AddPlace_But");
    Click(panel, "AddPlace_But");
    ASSERT_EQ(places().size(), 2u);
    // The number of people follows the number of places: two here, and one again after a place is
    // closed.
    EXPECT_EQ(Record<SingPersonActionSaveData>()->personLimits, 2);

    // Makes the figure at the second place the target of the handle, which is the node moved
    // below.
    Click(panel, "PersonPosition_But");
    auto person = RTCGizmoController::GetInstance()->TargetObject();
    ASSERT_TRUE(person);
    // Kept as a value before the move, to measure how far the icon has risen.
    Vector3 icon = places()[1]->iconLoaclPosition;
    person->SetLocalPosition(person->LocalPosition() + Vector3{0, 0.5f, 1});
    // No finger is dragging here, so the end of the drag is called by hand; it is what writes the
    // new place to the record.
    person->Get<PTCMoveGameBase>()->OnMoveGizmoDragEnd();
    EXPECT_EQ(places()[1]->LocalPosition, person->LocalPosition());
    // The icon goes up by the same 0.5 as the person, while the end stays at height 0.
    EXPECT_NEAR(places()[1]->iconLoaclPosition.y, icon.y + 0.5f, 0.001f);
    EXPECT_EQ(places()[1]->endLocalPosition.y, 0) << "one gets up onto the ground";

    Click(panel, "singAction_close_But");
    EXPECT_EQ(places().size(), 1u);
    EXPECT_EQ(Record<SingPersonActionSaveData>()->personLimits, 1);
}

TEST_F(ComponentPanelsTest, PeopleCanReachAndSeeWhatIsNew) {
    Open({});
    thing->ThisNode().SetLocalScale({2, 2, 2});
    mesh->SetMesh(engine::MakeShape(engine::ShapeKind::Cube));
    mesh->ThisNode().SetLocalScale({4, 1, 2});
    // Nothing was saved, so this one call must bring the box and the icon along with the music.
    Hub().AddComponent(ComponentClass::MusicBinderSave, false);
    auto box = Record<BoxExtendSaveData>();
    auto icon = Record<IconPositonSaveData>();
    ASSERT_TRUE(box && icon) << "it does nothing without";
    // The cube measures 4 by 1 by 2, and 8 by 2 by 4 in a thing scaled by 2. A metre on each side
    // makes 10 by 4 by 6, and divided by the scale again that is 5 by 2 by 3.
    EXPECT_EQ(box->LocalScale, Vector3(5, 2, 3)) << "a metre on each side";
    EXPECT_GT(icon->LocalPosition.y, 1) << "above it";
}

// In rooms icons keep beside the user's face, but while they build, their avatar isn't to be seen.
TEST_F(ComponentPanelsTest, AnIconShowsWhereItWillBe) {
    // Gives the avatar a head, 1.6 above its feet, as something the icon can keep beside.
    Create<Node>("Bip001 HeadNub", &player->ThisNode())->SetLocalPosition({0, 1.6f, 0});
    Open({Box, Icon});
    const Vector3 place = player->ThisNode().Position() + Vector3{0, 1.2f, 0};
    // Moves the thing so that its icon's place falls exactly on the avatar, 1.2 above the ground
    // it stands on. Only then do the two ways of placing the sign differ.
    thing->ThisNode().SetPosition(place - Record<IconPositonSaveData>()->LocalPosition);
    Hub().Enter(thing);
    auto sign = Node::FindInWorld("UGUI/UILayerPop/ScreenIcon/iconcom");
    for (bool isSeen : {true, false}) {
        player->ThisNode().SetActive(isSeen);
        // Time for the sign to get from one place to the other.
        Run(0.6);
        // Brings the point in the world into the coordinates of the sign's parent, so that the two
        // can be compared.
        const Vector2 over = ConstantUtils::CalWorldPositionToLocalRect(
            sign->Parent(), place, CameraController::GetInstance()->GetCamera());
        // With the avatar in sight the sign must stand more than 10 units aside; with it hidden,
        // within 10 of the true place.
        EXPECT_EQ((Vector2(sign->LocalPosition()) - over).Length() > 10, isSeen);
    }
}

// A lamp has a light of its own, and a switch for it.
TEST_F(ComponentPanelsTest, ALampHasAPanelForEachOfItsLights) {
    Open({Box, Icon, R"({"componentkey": "LightBinderSave", "range": 4})"}, "81");
    // A copy, so the filter below leaves the hub's own list as it is.
    std::vector<Ref<DecComponentBase>> panels = Hub().decComponentViewBases;
    std::erase_if(panels,
                  [](const Ref<DecComponentBase>& one) { return !one.As<LightComponentUI>(); });
    ASSERT_EQ(panels.size(), 2u);
    // Two entries alone would not do, as the same panel could be listed twice.
    EXPECT_NE(panels[0], panels[1]);
}

TEST_F(ComponentPanelsTest, ALampThatIsSwitchedOnIsNoSun) {
    Open({Box, Icon, R"({"componentkey": "LightBinderSave", "type": 0, "range": 4})"});
    auto kind = Hub().ThisNode().FindDeep("lighttype")->Get<engine::DropDown>();
    // For a thing outside category 81 the list leaves the sun out, so an index doesn't mean the
    // same kind of light for every thing.
    EXPECT_EQ(engine::Join(kind->Options(), ","), "Spotlight,Bulb");
    // Index 1 is Bulb in this short list, and must reach the light as Point.
    kind->SetValue(1);
    EXPECT_EQ(thing->ThisNode().GetBelow<engine::Light>()->kind, engine::LightKind::Point);
    EXPECT_EQ(kind->Chosen(), "Bulb");

    // The next lamp gets the same panel.
    thing->elementData->element_category = "81";
    // Without its records and with another category the thing stands in for a second lamp. Exit
    // comes before Enter so that the panel is really used again.
    thing->ComDataTotal.clear();
    Hub().Exit();
    Hub().Enter(thing);
    // Bulb has moved from index 1 to 2. An index left over from the first lamp would now say
    // Sunlight.
    EXPECT_EQ(engine::Join(kind->Options(), ","), "Spotlight,Sunlight,Bulb");
    EXPECT_EQ(kind->Chosen(), "Bulb");
}

// Stored numbers have as many digits as they like.
TEST_F(ComponentPanelsTest, LongNumbersFitAndStayAsTheyAre) {
    Open({Box, Icon, R"({"componentkey": "LightBinderSave", "range": 3.3333333})"});
    auto range = Hub().ThisNode().FindDeep("rangepan")->GetBelow<engine::InputField>();
    // The field shows two decimals, while the record keeps all that it was given.
    EXPECT_EQ(range->Text(), "3.33");
    const float before = Record<LightBinderSaveData>()->range;
    // Reading 3.33 back would cut the stored number short, so a text that is still what the field
    // showed must not be written.
    range->ended(range->Text()); // the field ends, but nobody has typed
    EXPECT_EQ(Record<LightBinderSaveData>()->range, before);
    // A negative range is raised to 0, and the field has to show the number that is really used.
    range->ended("-3");
    EXPECT_EQ(range->Text(), "0") << "it says what the lamp doesn't do";
}

TEST_F(ComponentPanelsTest, ATintIsSeenAndTakenOffAgain) {
    Open({Box, Icon}, "101");
    // The colour is read before any tint, to tell later whether the reset brings it back.
    const Colour own = mesh->GetMaterial()->GetColour("_BaseColor"),
                 red = *Colour::Parse("#DF1125");
    ASSERT_TRUE(Record<MaterialBinderSaveData>()) << "these all have a surface";
    Click("MaterialBinderComponent", "m_color_button");
    // In the first round the dot goes from off to on. In the second SetOn(false) is called on it,
    // and it must come out on again with the mesh still red.
    for (int taps = 0; taps < 2; ++taps) { // the second tap counts, too
        auto dot = Hub().ThisNode().FindDeep("#DF1125")->Get<engine::Toggle>();
        dot->SetOn(!dot->IsOn());
        EXPECT_TRUE(dot->IsOn());
        EXPECT_EQ(mesh->GetMaterial()->GetColour("_BaseColor"), red);
    }
    EXPECT_EQ(Record<MaterialBinderSaveData>()->color, red);
    Click("MaterialBinderComponent", "reset");
    // Emptying the record isn't enough: the reset must also undo the tint on the mesh.
    EXPECT_EQ(mesh->GetMaterial()->GetColour("_BaseColor"), own);
    EXPECT_FALSE(Record<MaterialBinderSaveData>()->iscolorChange);
}

TEST_F(ComponentPanelsTest, AWallpaperStaysWhileOneLooksAtThem) {
    Open({Box, Icon}, "101");
    // The wallpaper is put on while the view is closed, so opening it is the only thing that could
    // replace it. The material record of this category has no pattern to show, and must not put
    // back the earlier material.
    SendMessage(GameCustomEvent::DECAddComponentViewHide);
    auto wallpaper = Create<engine::Material>("unlit");
    mesh->SetMaterial(wallpaper);
    SendMessage(GameCustomEvent::DECAddComponentViewOpen);
    Run(0.3);
    EXPECT_EQ(mesh->GetMaterial(), wallpaper);
}

TEST_F(ComponentPanelsTest, APatternThatWasTintedCanBeTakenOff) {
    // Builds a small bundle in memory whose main file is one plain material.
    engine::BundleWriter bundle({.main = "materials/stripes.yaml"});
    bundle.Add("materials/stripes.yaml", "shader: unlit\n");
    // The server owns a copy of the bundle and answers every question with it, whatever the
    // address.
    TestServer content([stripes = *bundle.Finish()](const TestServer::Question&) {
        return TestServer::Ok(stripes);
    });
    // Has to be set before the pattern is asked for, or the request would go elsewhere.
    MainAccountData::Instance()->cdn_url = content.Address("");
    Open({Box, Icon}, "101");
    // Keeps the material itself, as the last check wants this one back and not merely one that
    // looks the same.
    const auto own = mesh->GetMaterial();
    Record<MaterialBinderSaveData>()->texture2dDesc = "stripes";
    thing->Get<MaterialBinderComponent>()->UpdateMAtTexture();
    // The pattern comes from the server, so the mesh changes some time after the call.
    Await([&] { return mesh->GetMaterial() != own; });
    const Colour red = *Colour::Parse("#DF1125");
    // The tint goes straight to the mesh's materials, past the component's record. The reset has
    // to find its way back all the same.
    for (const auto& material : mesh->OwnMaterials()) // as the editor's palette does it
        material->SetColour("_BaseColor", red);
    EXPECT_EQ(mesh->GetMaterial()->GetColour("_BaseColor"), red);
    Click("MaterialBinderComponent", "reset");
    EXPECT_EQ(mesh->GetMaterial(), own);
}

// -- What comes from the server ----------------------------------------------------------------------------------------

class ComponentPanelsLibrariesTest : public Api {
protected:
    // Only the view is built here, without a controller or a thing, as these tests talk to the
    // libraries directly.
    ComponentPanelsLibrariesTest() {
        engine::Window::SetSize(2400, 1080);
        engine::BuildTemplate("UI/DECAddComponentView/DECAddComponentView", At("UGUI/UGUIRoot"));
    }
};

TEST_F(ComponentPanelsLibrariesTest, ARefusedPageCanBeAskedForAgain) {
    auto page = [](const std::string& goods) {
        return R"({"code": "0", "goods_list": {"list": [)" + goods + "]}}";
    };
    // Used up in this order: the tabs, a first page of two, a refusal, the same page asked for
    // again, and an empty page that ends the list.
    answers = {
        R"({"code": "0", "tab_type": [{"goods_type_id": "1", "goods_type_name": "Hats"}]})",
        page(R"({"goods_id": "h1", "goods_name": "Cap"}, {"goods_id": "h2", "goods_name": "Bow"})"),
        R"({"code": "500", "message": "Later"})",
        page(R"({"goods_id": "h3", "goods_name": "Crown"})"), page("")};
    ExpectError("Later");
    GoodsListUI& library = *DecComponentTotal::Instance()->goodsListUI;
    std::vector<std::string> taken;
    library.Enter(
        [&](const Shared<AnimatorEditor::PersonList>& goods) { taken.push_back(goods->guid); });
    // Null while there are no rows yet, so the wait below can call it from the start.
    auto again = [&]() -> Ref<Node> { // the button in the last row
        auto rows = library.ThisNode().GetBelow<engine::ListView>()->Rows();
        return rows.empty() ? nullptr : rows.back()->ThisNode().Find("Failed");
    };
    Await([&] { return again() && again()->IsActive(); });
    // The refusal must not cost the goods that had already come.
    EXPECT_EQ(library.Count(Library::Offered), 2);
    auto add = library.ThisNode().FindDeep("AddAction")->Get<engine::Button>();
    add->Click();
    EXPECT_TRUE(taken.empty()) << "nothing is chosen";
    again()->Get<engine::Button>()->Click();
    // Tabs, first page, refused page, its repetition and the empty last page make five.
    Await([&] { return questions.size() == 5; });
    Run(0.2);
    // Two from the first page and one from the repeated one; a page asked for twice must not be
    // listed twice.
    EXPECT_EQ(library.Count(Library::Offered), 3);
    library.Choose(2);
    add->Click();
    // The first click uses the choice up, so the second adds nothing and h3 is taken just once.
    add->Click();
    EXPECT_EQ(taken, std::vector<std::string>{"h3"});
}

TEST_F(ComponentPanelsLibrariesTest, ALateAnswerForAnotherThingIsNoRefusal) {
    answers = {R"({"music": [{"music_name": "rain"}]})", R"({"music": [{"music_name": "wind"}]})"};
    *PROTOCOLS::VantaEditorUrl = *PROTOCOLS::URL;
    auto& hub = *DecComponentTotal::Instance();
    SongListUI& library = *hub.songListUI;
    // Does what changing over to another thing does: the hub gets a new element with this id, and
    // the library asks for its songs.
    auto open = [&](const char* id) {
        auto entry = Create<ElementData>();
        entry->element_id = id;
        hub.dataElement = Create<Node>(id)->Add<SceneElement>();
        hub.dataElement->SetInfo(Create<BuildsData>(), entry, true, false);
        library.ButDefault();
        Run(0.2);
    };
    // Holds the first answer back, so that the library is left and opened for another thing while
    // the question is still open.
    holds = true;
    open("1");
    Await([&] { return questions.size() == 1; });
    library.Exit();
    open("2");
    // From here both answers may arrive, the late one for the first thing included.
    holds = false;
    Await([&] { return library.Count(Library::Offered) == 1; });
    // Only the song for the second thing may be listed. The late answer must neither add rain nor
    // count as a failure that keeps wind away.
    EXPECT_EQ(library.LookAt(Library::Offered, 0).name, "wind");
}
