/*
 * Goes through the painting pages by taps: from the hub to one garment's paint page, then text on
 * it, then out through the sale to the create page. Each step waits for its page or for the paint
 * manager before it taps on, so the calls need this order, each starting on the page where the one
 * before ended. No state is kept between them.
 */
#include "tour/hub/ClothWalk.h"

#include "engine/controls/Button.h"
#include "scene/document/ElementData.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "ugc/cloth/PaintManager.h"
#include "ugc/create/UgcClothingView.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/create/UgcCreateProxy.h"

void ClothWalk::Open(Tour& tour, const std::string& elementId) {
    tour.Tap("ugcBtn");
    tour.Arrive("UgcCreateView");
    UgcCreateForm::instanceview->InitIndex(int(UgcTab::Clothing));
    tour.Wait(1);
    Shared<ElementData> cloth;
    // The callback writes into a local by reference, so the wait for it has to stay in this
    // function.
    UgcCreateProxy::Get()->GetElementUGCSystem(
        [&](const List<Shared<ElementData>>& clothes) {
            for (const auto& one : clothes)
                if (std::string(one->element_id) == elementId)
                    cloth = one;
        },
        0, 0, 0, 1, 100);
    tour.Until([&] { return bool(cloth); }, "nobody can paint " + elementId);
    UgcClothingView::Choose(cloth); // as a tap on it does
    tour.Arrive("Create_EditCloth");
    tour.Until([] { return PaintManager::GetInstance()->IsReady(); }, "the garment doesn't come");
    tour.Wait(0.6);
}

void ClothWalk::Write(Tour& tour, const std::string& text) {
    tour.Tap("textBtn");
    tour.Arrive("textInput");
    tour.Type(text);
    tour.Wait(0.3);
}

void ClothWalk::Sell(Tour& tour, int price) {
    tour.Tap("createBtn");
    tour.Arrive("Create_UpladCloth");
    tour.Picture("ready");
    tour.Tap("sellBtn");
    tour.Tap("PriceInput");
    tour.Type(ToText(price));
    tour.Tap("StyleBtn");
    tour.Arrive("UGCClothStyleView");
    tour.Tap("Cute");
    tour.Tap("Words");
    tour.Picture("style");
    tour.Tap("UGUI/UGUIRoot/UICreateClothStyleView/UGCClothStyleView/bottom/createBtn");
    tour.Vanish("UGCClothStyleView");
    tour.Picture("for-sale");
    // Refuses one upload only: the first confirm has to leave the page open, the second one closes
    // it.
    MakeTrouble("element/elementUgcUpload", "refuse=7&times=1");
    tour.Tap("confirmBtn");
    tour.Wait(2);
    tour.Expect(bool(Node::FindInWorld("Create_UpladCloth")), "a refusal has closed the page");
    tour.Tap("confirmBtn"); // tries again
    tour.Vanish("Create_UpladCloth");
    tour.Arrive("UgcCreateView");
    tour.Wait(0.5);
}
