/*
 * Runs the shop page's widgets: which panels show for a view type, the row of titles, the cart's
 * badge and the buttons. ShopModel supplies the state that is drawn here, and taps go on to
 * ShopController, to Shelves or out as messages, so this class keeps hardly any state itself. The
 * title buttons are copies of one template node, found again later by a name made from their id.
 */
#include "commerce/shop/ShopForm.h"

#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopShelves.h"
#include "commerce/shop/ShopSift.h"
#include "commerce/shop/ShopView.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Badge.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

namespace VantaClient {

DESCRIBE(ShopForm, Behaviour,
         FIELDS(Above, Sheet, centre, Shelves, normalTopView, searchTopView, mainView, filterView,
                Finding, CartCount, titleContent, titleGo, bannerPanelContent, searchInput, Sift),
         METHODS(Back, OpenWishList, OpenShopCart, OpenSearchView, OpenFilter, Search, ShowAll))

void ShopForm::Created() {
    // The submitted text is ignored because Search reads the field itself, which lets a button
    // call it as well.
    searchInput->submitted.Add({this, [this](const std::string&) { Search(); }});
    Watcher::On(ShopModel::CartChanged, {this, &ShopForm::RefreshShopCount});
    // CartChanged only tells of later changes, so the first count is fetched by hand.
    RefreshShopCount();
}

void ShopForm::RefreshShopCount() { CartCount->SetCount(ShopModel::Instance()->CountShown()); }

// Of a less tall screen the goods take less, or the user would be tiny. A wide one has them side by side.
void ShopForm::LateFrame() {
    constexpr float ForUser = 830, Least = 1090, Most = 1240; // a row of goods needs the least
    Vector2 page = ThisNode().Rectangle().Size(), screen = engine::Device::ScreenSize();
    bool isUpright = page.x < page.y && screen.x < screen.y;
    // The exchange stands first so that it runs on every frame. The result is true only if this
    // frame and the one before were both upright, which leaves the first frame after a turn alone.
    bool stays = std::exchange(wasUpright_, isUpright) && isUpright;
    // The goods get what the user leaves, within limits: a page 2000 high gives 1170, one of 1800
    // gives 970 and is raised to 1090, one of 2400 gives 1570 and is cut to 1240.
    float height = std::clamp(page.y - ForUser, Least, Most);
    if (!stays || Sheet->Rectangle().Height() == height) // while it turns, either place is in use
        return;
    Sheet->Rectangle().SetHeight(height);
    // Above starts where Sheet ends, so both have to change together.
    Above->Rectangle().SetOffsetMin({0, height});
}

void ShopForm::Show(ShopViewType type, bool isBack) {
    // Filter and Search keep mainView on behind them, Sub turns it off, and Finding belongs to
    // Main alone.
    normalTopView->SetActive(type != ShopViewType::Search);
    searchTopView->SetActive(type == ShopViewType::Search);
    mainView->SetActive(type != ShopViewType::Sub);
    Finding->SetActive(type == ShopViewType::Main);
    filterView->SetActive(type == ShopViewType::Filter);
    if (type != ShopViewType::Search ||
        isBack) // from what was found one goes on with the same words
        return;
    searchInput->SetText("");
    searchInput->Activate();
}

void ShopForm::OpenFilterView(const Shared<FilterCondition>& condition) { Sift->Open(condition); }

// -- The titles ------------------------------------------------------------------------------------------------------

static void ShowIcon(Node& button, const ShopTitle& title) {
    static const Map<std::string, const char*> icons = {
        {"0", "star"}, {"1", "shirt"}, {"2", "sofa"}, {"3", "home"}, {"4", "smile"}};
    // Just one of the two nodes is active: the icon for an id in the table, otherwise the picture
    // loaded from title_icon.
    auto icon = button.Find("Icon"), picture = button.Find("Picture");
    const auto* known = icons.Get(title.goods_type_id);
    icon->SetActive(known);
    picture->SetActive(!known);
    if (known)
        icon->Get<engine::Icon>()->SetIcon(*known);
    else
        PictureLoader::Show(picture->Get<engine::Picture>(), title.title_icon, DownType::Texture);
}

void ShopForm::ShowTitle() {
    bannerPanelContent->SetActive(ShopModel::Instance()->curTitle == "0");
    // Loops over a copy of the children, since destroying one may change the list itself. The
    // template stays, as the new buttons are copied from it.
    for (Node* button : std::vector(titleContent->Children()))
        if (button != titleGo.Get())
            Destroy(button);
    for (const auto& title : ShopModel::Instance()->titles) {
        std::string id = title->goods_type_id;
        // ChangeTitle looks for this name: id "2" becomes "title2".
        auto button = titleGo->CopyAs("title" + id, titleContent);
        button->SetActive(true);
        ShowIcon(*button, *title);
        button->Find("Label")->Get<engine::Label>()->SetText(
            engine::PeersText(Translated(title->title_name)));
        auto toggle = button->Get<engine::Toggle>();
        // Set silently, or drawing the row would count as a choice of title.
        toggle->SetOnSilently(id == ShopModel::Instance()->curTitle);
        toggle->changed.Add({this, [this, id](bool isOn) {
                                 // Only a toggle that goes on counts, not the one that goes off in
                                 // exchange, and the title already showing isn't opened again.
                                 if (isOn && id != ShopModel::Instance()->curTitle)
                                     OnTitle(id);
                             }});
    }
}

void ShopForm::ChangeTitle(const std::string& id) {
    // SetOn, unlike SetOnSilently, reports the change, so the handler from ShowTitle runs and
    // calls OnTitle. An id without a button does nothing.
    if (auto button = titleContent->Find("title" + id))
        button->Get<engine::Toggle>()->SetOn(true);
}

void ShopForm::OnTitle(const std::string& id) {
    bannerPanelContent->SetActive(id == "0");
    Shelves->ShowTitle(id);
}

// -- Its buttons -----------------------------------------------------------------------------------------------------

void ShopForm::Back() {
    // The first page has nothing before it within the shop, so the whole view is hidden instead.
    if (ShopModel::Instance()->curViewType == ShopViewType::Main)
        ShopController::Instance()->View()->OnHide();
    else
        ShopController::Back();
}

void ShopForm::OpenWishList() { SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, OwnId()); }
void ShopForm::OpenShopCart() { ShopController::Instance()->OpenShopCart(); }
void ShopForm::OpenSearchView() {
    ShopController::Instance()->View()->OpenView(ShopViewType::Search);
}
void ShopForm::OpenFilter() { ShopController::Instance()->OpenFilter(); }

void ShopForm::Search() {
    // Blanks at either end are dropped, so "  hat " looks for "hat" and a field of blanks looks
    // for nothing.
    if (auto words = std::string(engine::Trim(searchInput->Text())); !words.empty())
        ShopController::OpenSub(words);
}

void ShopForm::ShowAll(const std::string& place) {
    SendMessage(GameCustomEvent::Open_ShopTwoView, place);
}

} // namespace VantaClient
