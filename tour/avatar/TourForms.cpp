// The tour through the forms for avatars: the bar, the editor with its suits and colours, the older one with its levels, a
// body part by part, ready-made looks, and the way into the world.
#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/formshell/LoadingForm.h"
#include "avatar/formshell/ProcedureCustomRole.h"
#include "avatar/formshell/UIExtension.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/avatar/Cells.h"
#include "tour/shows/Maker.h"

using namespace VantaClient;

static Ref<CustomRoleController> Role() { return CustomManager::Instance()->testPlayer; }
// DialogForm and Box/Buttons/Confirm give UGUI/UILayerPop/DialogForm/Box/Buttons/Confirm. With
// several forms open at once, a bare Confirm could be found in the wrong one.
static std::string In(const char* form, const std::string& path) {
    return Format("UGUI/UILayerPop/{0}/{1}", form, path);
}
// A form can be there before its figure is, so both are waited for; the remaining time lets the
// figure settle before a picture.
static void Arrive(Tour& tour, const char* form) {
    tour.Arrive(Format("UGUI/UILayerPop/{0}", form));
    tour.Until([] { return bool(Role()); }, "nobody stands there");
    tour.Wait(1.5);
}

// Works on a list named Suits that is already open, and leaves it as it was, since the suit is
// deleted at the end.
static void KeepASuit(Tour& tour, const char* name) {
    tour.Arrive("AddBtn(Clone)");
    tour.Tap("AddBtn(Clone)");
    tour.Arrive("CustomRoleDialogForm");
    tour.Tap(In("CustomRoleDialogForm", "GB/Confirm"));
    tour.Wait(0.5);
    // The form still being open is the sign that a suit without a name was turned down.
    tour.Expect(UIExtension::HasUIForm(UIFormId::CustomRoleDialogForm), "a suit needs no name");
    tour.Tap(In("CustomRoleDialogForm", "GB/Input"));
    tour.Type(name);
    tour.Picture("suit-name");
    tour.Tap(In("CustomRoleDialogForm", "GB/Confirm"));
    tour.Until([=] { return bool(FindCell("Suits", name)); }, "the suit isn't kept");
    tour.Wait(1);
    ChooseCell(tour, "Suits", name);
    tour.Wait(2); // its photo comes from the server
    tour.Picture("suit");
    // A tap on the suit that is already chosen asks about deleting it.
    ChooseCell(tour, "Suits", name);
    tour.Arrive("DialogForm");
    tour.Picture("suit-asks");
    // In this dialog Confirm keeps the suit and Cancel deletes it. Nothing changes in the list
    // after Confirm, so there is only time to wait for; after Cancel the cell's absence can be
    // polled.
    tour.Tap(In("DialogForm", "Box/Buttons/Confirm"));
    tour.Wait(0.5);
    tour.Expect(bool(FindCell("Suits", name)), "a suit that was to stay is gone");
    ChooseCell(tour, "Suits", name);
    tour.Tap(In("DialogForm", "Box/Buttons/Cancel"));
    tour.Until([=] { return !FindCell("Suits", name); }, "the suit can't be deleted");
}

static void UseEditor(Tour& tour) {
    ProcedureCustomRole::Enter();
    Arrive(tour, "NewCustomRoleForm");
    tour.Picture("face");
    ChooseCell(tour, "elementTypeList", "Eyes");
    tour.Tap("zidingyiBtn");
    tour.Picture("sliders");
    // The same button closes the sliders, so that the kinds can be chosen again.
    tour.Tap("zidingyiBtn");
    ChooseCell(tour, "elementTypeList", "Hair");
    tour.Tap("colorBtn");
    tour.Tap("Hue");
    tour.Picture("colours");
    tour.Tap("confirmBtn");
    tour.Tap(In("NewCustomRoleForm", "Sheet/Head/topTypeToggleGroup/cloth"));
    ChooseCell(tour, "elementTypeList", "Dresses");
    ChooseCell(tour, "Things", "Melon dress");
    // Wanted() has no entry for the slot until a dress is chosen; which dress it is isn't checked.
    tour.Until([] { return Role()->Get<CombineSkinMesh>()->Wanted().Get(ClothType::Lianyiqun); },
               "she has no dress on");
    tour.Picture("dress");
}

// What she has tried on is bought and saved on the way.
static void LeaveIt(Tour& tour) {
    const std::string bar = In("GameMainMenuForm", "toggleParent/");
    // Another entry of the main menu is tapped with the look unsaved, which brings the question,
    // then the purchase, then the new page.
    tour.Tap(bar + "talk");
    tour.Arrive("DialogForm");
    tour.Picture("not-saved");
    tour.Tap(In("DialogForm", "Box/Buttons/Confirm"));
    tour.Arrive("UICommonBuy");
    tour.Tap(In("CommonBuyView", "UICommonBuy/Box/Buttons/Buy"));
    // Both have to be there, as the maker's buttons are tapped right afterwards.
    tour.Until([] { return Maker::Stage() && Maker::Stage()->aniManager; }, "nobody makes a show");
    tour.Picture("makes-a-show");
    Maker::Tap(tour, "Panels/Top/BackBtn");
    Maker::Tap(tour, "SaveAndRelease/Box/Buttons/Leave");
    Arrive(tour, "NewCustomRoleForm");
    tour.Tap(In("NewCustomRoleForm", "Sheet/Head/topTypeToggleGroup/cloth"));
    ChooseCell(tour, "elementTypeList", "Dresses");
    tour.Until([] { return bool(FindCell("Things", "Melon dress")); }, "her dress is gone");
    // Whether the purchase counted is read from the cell: its Price node has to be switched off.
    tour.Expect(!FindCell("Things", "Melon dress")->Find("Price")->IsActive(),
                "what was bought still has a price");
    tour.Tap(bar + "shop");
    tour.Arrive("ShopView");
    tour.Wait(1.5);
    tour.Picture("shop");
}

static void UseOlderEditor(Tour& tour) {
    UIExtension::OpenUIForm(UIFormId::CustomRole);
    Arrive(tour, "CustomRole");
    const std::string panel = In("CustomRole", "leftView/");
    tour.Picture("older");
    // One step down or up in the editor; the two seconds let the change of panels end before the
    // picture.
    auto level = [&](const std::string& button, const char* name) {
        tour.Tap(button);
        tour.Wait(2);
        tour.Picture(name);
    };
    level(panel + "toolView/Face", "older-kinds");
    // Picked by place, not by text: the third kind, renamed so that Tap can find it.
    Node::FindInWorld(panel + "kindView/Viewport/Content")->Children()[2]->SetName("a-kind");
    level("a-kind", "older-hair");
    level("colItem", "older-colours");
    tour.Tap("Hue");
    tour.Tap("Saturation");
    level("Sure", "older-dyed");
    level("colItem", "older-saved-colours");
    // Three steps back for the three levels entered: Face, a-kind and the colours. Sure had gone
    // up one level by itself, which is why colItem was tapped twice.
    for (const char* name : {"back-1", "back-2", "back-3"})
        level(In("CustomRole", "Top/Back"), name);
    tour.Tap(panel + "toolView/Cloth");
    tour.Wait(2);
    Node::FindInWorld(panel + "kindView/Viewport/Content")->Children().back()->SetName("suits");
    level("suits", "older-suits");
    KeepASuit(tour, "Rainy Sunday #2");
}

static void ShapeABody(Tour& tour) {
    UIExtension::OpenUIForm(UIFormId::CustomRoleForm);
    Arrive(tour, "CustomRoleForm");
    ChooseCell(tour, "Scroll", "Head");
    const std::string knob = In("CustomRoleForm", "Sheet/curSlider/Area/Knob");
    tour.Drag(knob, {300, 0});
    tour.Picture("bones");
    // bodyList[2] is what the slider for Head moves; its neutral value is 1, to which Reset has to
    // bring it back exactly.
    tour.Expect(Role()->bodyData->bodyList[2]->floatValue > 1, "the head stays as large");
    tour.Tap(In("CustomRoleForm", "Sheet/Tools/Reset"));
    tour.Wait(0.5);
    tour.Expect(Role()->bodyData->bodyList[2]->floatValue == 1, "the head stays larger");
    tour.Drag(knob, {300, 0}); // so that there is something to save
    tour.Wait(0.3);
}

static void TakeAReadyLook(Tour& tour) {
    // Copied as a string before the forms change it, for the comparison below.
    const std::string before = ElementModule::Instance()->CurMouldId;
    UIExtension::OpenSelectSystemCard(false);
    tour.Arrive("SelectSystemCardForm");
    tour.Picture("ready-looks");
    Node::FindInWorld(In("SelectSystemCardForm", "Box/Content/Cards/Viewport/Content"))
        ->Children()[0]
        ->SetName("a-look");
    tour.Tap("a-look");
    tour.Arrive("ImageCardForm");
    tour.Expect(before != std::string(ElementModule::Instance()->CurMouldId), "it isn't worn");
    tour.Wait(1.5);
    tour.Picture("own-looks");
    tour.Tap(In("ImageCardForm", "Behind"));
    tour.Wait(0.5);
}

// Like the two tours below, signs in by itself and so can run alone.
void TourForms(Tour& tour) {
    SignInAsJuno(tour);
    UseEditor(tour);
    LeaveIt(tour);
}

void TourOlderForm(Tour& tour) {
    SignInAsJuno(tour);
    ProcedureCustomRole::Enter();
    Arrive(tour, "NewCustomRoleForm");
    UseOlderEditor(tour);
    // Enter opened the first form, so Leave ends the whole procedure and has to bring back the
    // hub.
    ProcedureCustomRole::Leave();
    tour.Arrive("UIHome11");
}

void TourSmallForms(Tour& tour) {
    SignInAsJuno(tour);
    ProcedureCustomRole::Enter();
    Arrive(tour, "NewCustomRoleForm");
    TakeAReadyLook(tour);
    // Runs after TakeAReadyLook, so that no other look is put on over its unsaved change.
    ShapeABody(tour);
    UIExtension::OpenLoading(LoadingStyle::Normal);
    tour.Picture("loading");
    UIExtension::CloseGameForm(UIFormId::LoadingForm);
    UIExtension::OpenUIForm(UIFormId::GameMenuForm);
    tour.Picture("menu");
    tour.Tap(In("GameMenuForm", "Box/Content/World"));
    tour.Arrive("DialogForm"); // asks, since she was shaped
    // Cancel doesn't mean staying here: the forms have to close all the same and give way to the
    // world.
    tour.Tap(In("DialogForm", "Box/Buttons/Cancel"));
    tour.Until([] { return !UIExtension::HasUIForm(UIFormId::GameMainMenuForm); },
               "the forms stay open");
    tour.Wait(2);
    tour.Picture("world");
}
