// The tour through the avatar editor's stage: what its camera sees, backgrounds and poses, its lists and the dialog of
// items.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterElementList.h"
#include "avatar/editor/CharacterElementListPanel.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/CustomCommonGet.h"
#include "avatar/editor/ElementListData.h"
#include "engine/controls/Toggle.h"
#include "engine/templates/Template.h"
#include "hub/stage/Home3DMainManager.h"
#include "scene/LoadController.h"
#include "scene/loading/LoadView.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

using VantaClient::ECustomStyple, VantaClient::FaceType;

// The camera is steered by page and part alone, so no editor has to be open.
static void See(Tour& tour, ECustomStyple page, FaceType part, const char* name) {
    CustomManager::Instance()->ChangeCustomCamera(page, part);
    tour.Picture(name);
}

// Goes straight onto the popup layer, past the view manager, so the caller has to destroy what it
// gets.
static Ref<Node> OpenPanel(const char* name) {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    return engine::BuildTemplate(std::string("UI/CustomRole/") + name, layer);
}

// Fills the list with three made-up goods and tries one on. The hooks are set before Init, so that
// a page asked for while the list is being filled is counted too.
static void ChooseHats(Tour& tour) {
    auto node = OpenPanel("ElementList");
    auto panel = node->Get<CharacterElementListPanel>();
    AnyList hats;
    for (const char* model : {"hat001", "glasses001", "glasses002"}) {
        auto hat = Create<ElementListData>();
        hat->element_name = hat->prefab_name = model;
        hat->element_icon =
            std::string(model).starts_with("hat") ? "goods/hat.png" : "goods/glasses.png";
        hat->goods_id = hat->element_jb = "480";
        hat->element_zs = "0";
        hats.push_back(hat);
    }
    int asked = 0;
    panel->RefreshAction = [&] { ++asked; };
    panel->SetKind(ECustomStyple::Cloth, int(VantaClient::ClothType::Toushi));
    // Hats and glasses alike go into the Toushi slot, which is also the kind the panel was given.
    auto wear = [](const Shared<ElementListData>& hat, bool isOn) {
        CustomManager::Instance()->ChangeBodyClothing(
            CustomManager::Instance()->testPlayer, isOn ? std::string(hat->prefab_name) : "",
            VantaClient::ClothType::Toushi, "", {}, {}, true);
    };
    panel->Chosen.Add(wear);
    panel->Init(hats);
    tour.Wait(0.5);
    // Index 1 is therefore hat001. It is switched on directly instead of tapped, which runs the
    // Chosen hook and so dresses testPlayer.
    node->FindDeep("Content")->Children()[1]->Get<engine::Toggle>()->SetOn(
        true); // the first cell takes everything off
    tour.Picture("hats");
    // Three goods fit without scrolling, so exactly one further page is due: none would leave a
    // longer list cut off, and several would be the same question repeated.
    tour.Expect(asked == 1, "its end is in sight, and it asks for no page, or for several");
    Destroy(node);
}

// No hook is set here: only the looks of six filled cells and of a tapped one count.
static void LookThroughTheGrid(Tour& tour) {
    auto node = OpenPanel("ElementGrid");
    List<Shared<ElementListData>> things;
    for (const char* name : {"hoodie", "hat", "glasses", "dress", "jacket", "tee"}) {
        auto thing = Create<ElementListData>();
        thing->element_name = name;
        thing->element_icon = Format("goods/{0}.png", name);
        thing->goods_id = thing->element_jb = "480";
        thing->element_zs = "0";
        things.push_back(thing);
    }
    node->Get<CharacterElementList>()->Init(things);
    tour.Tap("cell2");
    tour.Picture("grid");
    Destroy(node);
}

static void PickColour(Tour& tour) {
    auto node = OpenPanel("ColorPick");
    // Only red, green and blue come from the picker; alpha is held at 1, and the colour goes to
    // the hair whatever part was looked at before.
    node->Get<ColorPick>()->colorUpdateAction.Add([](const Colour& colour) {
        auto manager = CustomManager::Instance();
        manager->ChangeColor(manager->testPlayer, int(FaceType::Hair),
                             {colour.r, colour.g, colour.b, 1});
    });
    tour.Tap("Hue");
    tour.Tap("Saturation");
    tour.Picture("colours");
    Destroy(node);
}

// A fall while the loading page shows, as scripts may bring it about.
static void FallWhileItLoads(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    tour.Arrive("UGUI/UILayerGuide/LoadView");
    auto view = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::LoadView).As<LoadView>();
    view->SetFallLoad(true);
    // The falling figure is put below this node some time after SetFallLoad, so the child count
    // tells when there is something to picture.
    auto place = Node::FindInWorld("node_fallLoad/modelPos");
    tour.Until([=] { return place->ChildCount() > 0; }, "nobody falls");
    tour.Picture("falls");
    LoadController::GetInstance()->CloseView();
    tour.Wait(0.1);
    // The stage for the fall has to go with the loading view that brought it.
    tour.Expect(!Node::FindInWorld("node_fallLoad"), "the stage stays");
}

void TourAvatar(Tour& tour) {
    SignInAsJuno(tour);
    tour.Wait(1);
    Home3DMainManager::GetInstance()->SetEnable(false); // hidden pages leave it like that
    auto pages = brask::uikit::Emvc::Inst()->ViewMgr();
    pages->HideAllView();

    auto manager = CustomManager::Instance();
    // The callback writes to a local, so the function must not go on before it has run; the wait
    // below holds it until then.
    bool isThere = false;
    manager->CreateCustomPlayer(false, [&] { isThere = true; }, {});
    tour.Until([&] { return isThere; }, "nobody comes onto the stage");
    See(tour, ECustomStyple::Cloth, FaceType::Body, "whole");
    See(tour, ECustomStyple::Body, FaceType::Xiazhi, "legs");
    See(tour, ECustomStyple::NieLian, FaceType::Face, "face");
    See(tour, ECustomStyple::NieLian, FaceType::Ear, "ear");
    See(tour, ECustomStyple::Cloth, FaceType::Top, "top");
    manager->RotateModel(90, 300);
    tour.Picture("turned");

    manager->ChangeBg("rooms/lantern-lake.webp");
    tour.Wait(1);
    See(tour, ECustomStyple::Cloth, FaceType::Body, "photo-behind");
    manager->Change3DBg("backdrop_lagoon");
    tour.Picture("studio");
    // Set back to the photo, since the hub is pictured with its backdrop later on.
    manager->ChangeBg("rooms/lantern-lake.webp");

    ChooseHats(tour);
    LookThroughTheGrid(tour);
    PickColour(tour);

    std::string answer;
    // Each button writes its own word, so a mix-up of the two callbacks would show as no.
    CustomCommonGet::Set(
        "恭喜获得", "Sunset hoodie", "goods/hoodie.png", [&] { answer = "yes"; },
        [&] { answer = "no"; }, "Warm and soft", "穿上", "取消");
    tour.Picture("item");
    tour.Tap("UGUI/UILayerPop/CustomPic2/GB/Sure");
    tour.Expect(answer == "yes", "the item isn't taken");

    bool isSaved = false;
    manager->CheckGoodsAndSave({}, [&] { isSaved = true; });
    tour.Until([&] { return isSaved; }, "the look isn't saved");
    tour.Picture("saved");
    // The stage is given up before the hidden pages return and the hub is tapped.
    manager->Release();
    pages->ShowAllView();
    tour.Tap("huichengBtn");
    tour.Wait(3);
    tour.Picture("hub-backdrop");
    tour.Tap("UGUI/UGUIRoot/HomeView/UIHome11/Tabs/homeBtn");
    manager->ChangeBg("");
    manager->SaveUserModelInfo();

    EnterRoom(tour, "moon-garden");
    tour.Wait(2);
    tour.Picture("face-in-the-garden");
    FallWhileItLoads(tour);
    LeaveRoom(tour);

    GoTo(tour, "catwalk");
    tour.Arrive("UITshow");
    tour.Arrive("ShowAI");
    // The waits follow the show: six seconds before the first picture, 3.2 more to the pose.
    // Changing the first one shifts what the second picture catches.
    tour.Wait(6);
    tour.Picture("catwalk");
    tour.Wait(3.2);
    tour.Picture("pose");
    tour.Tap("goodsBtn");
    tour.Wait(4);
    tour.Picture("looks");
    tour.Tap("closeBtn");
    tour.Tap("tT");
    tour.Picture("among-the-guests");
    tour.Tap("nor");
    tour.Tap("tT");
    tour.Wait(0.5);
    LeaveRoom(tour);
    tour.Expect(!Node::FindInWorld("ShowAI"), "the show goes on in the hub");

    // The second visit leaves right after tT, without the half second of the first, so that
    // leaving in mid-change is tried too.
    GoTo(tour, "catwalk");
    tour.Arrive("UITshow");
    tour.Arrive("ShowAI");
    tour.Tap("tT");
    LeaveRoom(tour);
}
