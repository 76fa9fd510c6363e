// The tour through the avatar editor: clothes, a face, sliders and colours, back and forward, a suit, what a broken save
// leaves, and the way home.
#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "player/CameraController.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/avatar/Cells.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

using VantaClient::ClothType;

// Asked for each time instead of kept, since the figure on the stage comes and goes; it is null
// while nobody stands there.
static Ref<VantaClient::CustomRoleController> Role() {
    return CustomManager::Instance()->testPlayer;
}
// Reads what the figure is meant to wear, as Wanted() gives it. With nobody on the stage or
// nothing in the slot the result is empty, so a wait can poll it without asking first.
static std::string Worn(ClothType slot) {
    const auto worn = Role() ? Role()->Get<VantaClient::CombineSkinMesh>()->Wanted()
                             : Map<ClothType, VantaClient::CombineSkinMesh::Garment>();
    const auto* garment = worn.Get(slot);
    return garment ? garment->model : "";
}

// Turns a point of the body into a touch: the bone's place, moved up or down in the world, is
// projected to a pixel. 0.06 above Head hits the face, 0.2 below Pelvis the trousers. The short
// wait keeps press and release apart.
static void TapBone(Tour& tour, const char* bone, float up) {
    auto camera = CameraController::GetInstance()->GetCamera();
    const Vector3 pixel =
        camera->WorldToScreen(Role()->GetBonePos(bone)->Position() + Vector3{0, up, 0});
    engine::Touch::Down({pixel.x, pixel.y});
    tour.Wait(0.05);
    engine::Touch::Up();
    tour.Wait(1);
}

// Below the page.
static std::string In(const std::string& path) {
    // Whole paths keep names such as Back or Sure from being found elsewhere: Top/Back becomes
    // UGUI/UGUIRoot/UICharacterView/UICharacter/Top/Back.
    return "UGUI/UGUIRoot/UICharacterView/UICharacter/" + path;
}
// From coarse to fine: a page decides which kinds are offered, and a kind which things, so they
// have to be chosen in that order.
static constexpr const char *Pages = "TopFunctionListContent", *Kinds = "ElementTypeList",
                            *Things = "OldElementList";

static void Dress(Tour& tour) {
    ChooseCell(tour, Kinds, "Tops");
    ChooseCell(tour, Things, "Strawberry jumper");
    tour.Until([] { return Worn(ClothType::Shangyi) == "fe_top025"; }, "she has no jumper on");
    tour.Picture("jumper");
    ChooseCell(tour, Kinds, "Dresses");
    ChooseCell(tour, Things, "Starry night dress");
    tour.Until([] { return Worn(ClothType::Lianyiqun) == "fe_dr025"; }, "she has no dress on");
    // A dress covers both halves, so choosing one has to empty the slot for trousers.
    tour.Expect(Worn(ClothType::Xiazhuang).empty(), "the trousers stay on below the dress");
    tour.Picture("dress");
}

// The tap on the head comes first because it leads to the kinds of the face; Skin, Hair and Pupils
// are looked for among those.
static void MakeUp(Tour& tour) {
    TapBone(tour, "Head", 0.06f);
    tour.Picture("face");
    ChooseCell(tour, Kinds, "Skin");
    ChooseCell(tour, Things, "Honey");
    tour.Picture("skin");
    ChooseCell(tour, Kinds, "Hair");
    tour.Tap(In("Sheet/ColorPanel/systemColorList/Viewport/Content/6"));
    tour.Picture("pink-hair");
    tour.Tap("customColorBtn");
    tour.Tap("Hue");
    tour.Tap("Saturation");
    tour.Picture("palette");
    tour.Tap("cancelBtn");
    tour.Wait(0.5);
    ChooseCell(tour, Kinds, "Pupils");
    ChooseCell(tour, Things, "Lagoon");
    tour.Picture("eyes");
}

static void Shape(Tour& tour) {
    ChooseCell(tour, Kinds, "Eyes");
    tour.Tap("zidingyiToggle");
    tour.Picture("sliders");
    tour.Drag("Knob", {300, 0}); // of the first slider
    tour.Wait(0.3);
    ChooseCell(tour, "ZidingyiList", "Place and tilt");
    tour.Drag("direction", {200, 120});
    tour.Picture("pad");
    tour.Tap("zidingyiBack");
    ChooseCell(tour, Pages, "Body");
    ChooseCell(tour, Kinds, "Legs");
    tour.Tap("zidingyiToggle");
    tour.Picture("legs");
    tour.Tap(In("Top/Back"));
}

// Make-up and sliders lie above the dress in the history, so it takes several steps to reach it.
// The loop stops at the step that removes the dress; after one more Undo a single Redo would no
// longer bring it back. Twelve is the bound in case it never goes.
static void GoBackAndForward(Tour& tour) {
    const std::string dress = Worn(ClothType::Lianyiqun);
    for (int i = 0; i < 12; ++i) {
        tour.Tap("Undo");
        if (Worn(ClothType::Lianyiqun).empty())
            break;
    }
    tour.Wait(1);
    tour.Expect(Worn(ClothType::Lianyiqun).empty(), "the dress can't be taken back");
    tour.Picture("undone");
    tour.Tap("Redo");
    tour.Wait(1);
    tour.Expect(Worn(ClothType::Lianyiqun) == dress, "the dress doesn't come again");
}

static void KeepASuit(Tour& tour) {
    ChooseCell(tour, Pages, "Outfits");
    tour.Arrive("AddBtn(Clone)");
    tour.Tap("AddBtn(Clone)");
    tour.Arrive("dialog");
    // Sure is tapped without a name first: the dialog has to stay open for the name that follows.
    tour.Tap(In("dialog/GB/Sure"));
    tour.Expect(bool(Node::FindInWorld("dialog")), "a suit needs no name");
    tour.Tap(In("dialog/GB/Input"));
    tour.Type("Rainy Sunday");
    tour.Tap(In("dialog/GB/Sure"));
    tour.Until([] { return bool(FindCell("CreateList", "Rainy Sunday")); }, "the suit isn't there");
    tour.Wait(1);
    ChooseCell(tour, "CreateList", "Rainy Sunday");
    tour.Picture("suit");
    tour.Tap("changeBtn");
    tour.Wait(1);
    // One refusal only: the first delete fails and the suit has to stay, the second goes through.
    // The suit is chosen anew before each.
    MakeTrouble("user/mouldSuitCustomDelete", "refuse=500&times=1");
    ChooseCell(tour, "CreateList", "Rainy Sunday");
    tour.Tap("deleteBtn");
    tour.Picture("suit-stays");
    ChooseCell(tour, "CreateList", "Rainy Sunday");
    tour.Tap("deleteBtn");
    tour.Until([] { return !FindCell("CreateList", "Rainy Sunday"); }, "the suit can't be deleted");
}

static void StandSomewhere(Tour& tour) {
    ChooseCell(tour, Pages, "Characters");
    tour.Picture("nothing");
    ChooseCell(tour, Pages, "Backdrops");
    tour.Wait(0.5);
    auto cells = Node::FindInWorld(In("Sheet/OldElementList/List/Viewport/Content"));
    // A cell without a Thing node has nothing to load and counts as ready; otherwise the wait
    // couldn't end.
    auto isSeen = [](Node* cell) {
        auto picture = cell->Find("Cell/Thing");
        return !picture || picture->Get<engine::Picture>()->Texture();
    };
    tour.Until([&] { return std::ranges::all_of(cells->Children(), isSeen); },
               "the backdrops have no pictures");
    tour.Picture("backdrops");
    // Renamed so that it can be tapped, since this cell, the third, is picked by place and not by
    // text.
    cells->Children()[2]->SetName("a-backdrop");
    tour.Tap("a-backdrop");
    tour.Wait(1);
    ChooseCell(tour, Pages, "Moves");
    tour.Picture("moves");
    ChooseCell(tour, Things, "Bow");
}

// What she tries on isn't hers: saving asks to buy it first.
static void Save(Tour& tour) {
    // Refuses the first save only. After it haveChange has to be true still, and Back has to ask.
    // Keep then meets no further refusal, and TourAvatarEditor waits for the page to vanish.
    MakeTrouble("user/mouldSave", "refuse=500&times=1");
    tour.Tap("saveBtn");
    tour.Arrive("UICommonBuy");
    tour.Picture("buys");
    tour.Tap("UGUI/UILayerPop/CommonBuyView/UICommonBuy/Box/Buttons/Buy");
    tour.Wait(1.5);
    tour.Picture("refused");
    tour.Expect(UICharacterController::GetInstance()->haveChange, "a refused look counts as saved");
    tour.Tap(In("Top/Back"));
    tour.Arrive("leave");
    tour.Picture("leaves");
    tour.Tap(In("leave/Box/Buttons/Keep"));
}

// Who has just come changes their face, then their clothes, and is in the hub.
static void ComeAnew(Tour& tour) {
    brask::uikit::Emvc::Inst()->ViewMgr()->HideAllViewExpect(EnumUIView::HomeView);
    UICharacterController::OpenFromHub(true);
    tour.Until([] { return bool(Role()); }, "no newcomer comes onto the stage");
    tour.Wait(1.5);
    tour.Picture("new-face");
    tour.Tap("Confirm");
    tour.Picture("new-clothes");
    tour.Tap("Confirm");
    tour.Vanish("UICharacter");
    tour.Wait(2);
    tour.Picture("hub");
}

// The steps build on each other: GoBackAndForward takes back the dress that Dress put on,
// KeepASuit stores what is worn by then, and Save needs things not yet bought. ComeAnew starts
// only after the page has gone.
void TourAvatarEditor(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("huichengBtn");
    tour.Tap("nielianBtn");
    tour.Arrive("UICharacter");
    tour.Until([] { return bool(Role()); }, "nobody comes onto the stage");
    tour.Wait(1.5);
    tour.Picture("clothes");
    TapBone(tour, "Pelvis", -0.2f);
    tour.Picture("trousers");
    Dress(tour);
    MakeUp(tour);
    Shape(tour);
    GoBackAndForward(tour);
    KeepASuit(tour);
    StandSomewhere(tour);
    Save(tour);
    tour.Vanish("UICharacter");
    tour.Wait(2);
    tour.Picture("home");
    ComeAnew(tour);
}
