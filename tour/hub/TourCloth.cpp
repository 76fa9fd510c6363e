// The tour through painting a T-shirt: brush, sticker, photo and text, steps back, and selling it.
#include "commerce/shop/ShopProxy.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "media/album/PhotoVideoProxy.h"
#include "room/Whereabouts.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/hub/ClothWalk.h"
#include "ugc/cloth/PaintManager.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Page = "UGUI/UGUIRoot/UICreateToEditClothView/Create_EditCloth/";

// Draws two strokes, the second in another size and colour. One step back and one forward again
// leave both on the shirt, so the painting goes on from the full picture.
static void Draw(Tour& tour) {
    tour.Drag(Page + "FingerInput", {240, 160});
    tour.Tap("largesizeBtn");
    tour.Tap("colour7");
    tour.Drag(Page + "FingerInput", {-240, 160});
    tour.Picture("brush");
    tour.Tap("undoBtn");
    tour.Picture("one-step-back");
    tour.Tap("redoBtn");
}

static void Stick(Tour& tour) {
    tour.Tap("decalBtn");
    tour.Tap("104");
    tour.Wait(0.3);
    tour.Drag(Page + "FingerInput", {-150, 150});
    tour.Picture("sticker");
    // A sticker just placed is still pending. One step back must drop it, and choosing the same
    // one again must bring up a new one.
    tour.Tap("undoBtn");
    tour.Expect(!PaintManager::GetInstance()->HasPending(), "a sticker can't be taken back");
    tour.Tap("104");
    tour.Wait(0.3);
    tour.Expect(PaintManager::GetInstance()->HasPending(), "nobody can have it again");
    (void)engine::Touch::Drag(Node::FindInWorld(Page + "FingerInput"), {-150, 150});
    tour.Wait(0.2);          // the photo still glides
    tour.Tap("phoneTexBtn"); // sticks it on with the choice there
    tour.Expect(PaintManager::GetInstance()->HasPending(), "the next finger takes it along");
    tour.Wait(0.3);
    // Has to be set before the tap on mobileBtn, as this is the picture that the pretended device
    // hands over.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/people/03.png";
    tour.Tap("mobileBtn");
    tour.Wait(1);
    tour.Drag(Page + "FingerInput", {150, -150});
    tour.Picture("photo");
    tour.Tap("albumBtn");
    tour.Arrive("Create_EditCloth_Album");
    // Needs a photo in the album, which is why the tour fills it before it paints.
    tour.Tap("albumCell(Clone)");
    tour.Picture("album");
    tour.Tap("UGUI/UGUIRoot/UIEditAlbumView/Create_EditCloth_Album/bottom/createBtn");
    tour.Vanish("Create_EditCloth_Album");
    tour.Drag(Page + "FingerInput", {-170, -150});
}

// So that there is one.
static void FillAlbum(Tour& tour) {
    // Turns true only in the callback for an upload that worked; without that call the wait ends
    // with the message.
    bool isThere = false;
    PhotoVideoProxy::UpLoadPhotoAlbun(
        "me.png",
        engine::Files::Read(engine::Files::ContentFolder() + "/pictures/heads/05.png").value(),
        [&](const Shared<UpLoad_Info>&) { isThere = true; }, {});
    tour.Until([&] { return isThere; }, "the album takes no photo");
}

static void FindInShop(Tour& tour) {
    tour.Tap("shangchengBtn");
    tour.Arrive("searchBtn");
    tour.Tap("searchBtn");
    tour.Type("by Juno");
    tour.Tap("UGUI/UILayerPop/ShopView/UIShop/Search/Go");
    tour.Wait(1.5);
    tour.Picture("in-the-shop");
    tour.Tap("UGUI/UILayerPop/ShopView/UIShop/Top/Back");
}

static int LeftToday(Tour& tour) {
    // Optional, so that an answer of 0 pieces still ends the wait and isn't taken for no answer.
    std::optional<int> left;
    UICreateClothProxy::Get()->UGCTime([&](int pieces) { left = pieces; });
    tour.Until([&] { return bool(left); }, "no answer");
    return *left;
}

// What was refused is still begun, and costs nothing more.
static void LeaveRefused(Tour& tour) {
    tour.Tap("createBtn");
    tour.Arrive("Create_UpladCloth");
    tour.Wait(0.5);
    // The refusal comes only after five seconds. The call to leave falls about one second after
    // the tap, while the upload is still open.
    MakeTrouble("element/elementUgcUpload", "refuse=7&delay=5&times=1");
    tour.Tap("confirmBtn");
    tour.Wait(1);
    Whereabouts::LeaveFirst({}); // as if a friend called them
    tour.Wait(0.2);
    // About 1.2 of the five seconds have passed, so no question may be there yet; it has to wait
    // for the outcome, and appears once the upload is refused.
    tour.Expect(!Node::FindInWorld("UGUI/UILayerPop/LeaveQuestion"), "it is being kept");
    tour.Arrive("UGUI/UILayerPop/LeaveQuestion");
    tour.Picture("not-kept");
    tour.Tap("UGUI/UILayerPop/LeaveQuestion/Box/Buttons/Stay");
    tour.Tap("UGUI/UGUIRoot/UICreateClothUploadView/Create_UpladCloth/Behind");
    tour.Wait(0.5);
    // Taken after the refusal and before the page is left. If 3 are left here, opening the garment
    // again must still show 3; a fresh start would lower it.
    const int left = LeftToday(tour);
    tour.Tap(Page + "top/Back");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive("UgcCreateView");
    tour.Wait(0.5);
    ClothWalk::Open(tour, "fe_top023");
    tour.Expect(LeftToday(tour) == left, "it was begun anew");
}

// It is the first one in the wardrobe.
static void KeepAndWear(Tour& tour) {
    for (const char* back : {"Search/Back", "Top/Back"})
        tour.Tap("UGUI/UILayerPop/ShopView/UIShop/" + std::string(back));
    ClothWalk::Open(tour, "fe_top023");
    ClothWalk::Write(tour, "mine");
    LeaveRefused(tour);
    ClothWalk::Write(tour, "mine");
    tour.Tap("createBtn");
    tour.Arrive("Create_UpladCloth");
    tour.Tap("confirmBtn");
    tour.Vanish("Create_UpladCloth");
    // Since nothing was put up for sale this time, the way ends with a question that leads to the
    // wardrobe, not on the create page.
    tour.Arrive("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Picture("wear-it");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive("UICharacter");
    tour.Wait(2);
    tour.Picture("wardrobe");
}

void TourCloth(Tour& tour) {
    SignInAsJuno(tour);
    // Comes first, because Stick taps a photo in the album later on.
    FillAlbum(tour);
    ClothWalk::Open(tour, "fe_top023");
    tour.Picture("plain");
    Draw(tour);
    Stick(tour);
    ClothWalk::Write(tour, "to the moon");
    tour.Picture("text");
    tour.Tap("switchClothBtn");
    tour.Picture("back");
    tour.Tap("switchClothBtn");
    tour.Tap(Page + "top/Back");
    tour.Picture("really");
    // Answers the question about leaving with no, so the painted shirt is still there for the sale
    // that follows.
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Cancel");
    ClothWalk::Sell(tour, 120);
    tour.Picture("sold");

    // Opens the page by its message, without a tap on any button.
    SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
    tour.Arrive("Create_SelectCloth");
    tour.Picture("what-to-paint");
    tour.Tap("UGUI/UGUIRoot/UICreateToSelectClothView/Create_SelectCloth/top/Back");
    tour.Arrive("UgcCreateView");
    FindInShop(tour);
    KeepAndWear(tour);
}
