/*
 * Shows one piece with its price and buys it on a click. ShowElement keeps the piece and its cost,
 * OnClickBuyItem checks the purse and sends the request, and the reply either refreshes the list
 * of pieces or is told to the user. Replies carry the id they were asked for, since the form may
 * show another piece by then.
 */
#include "commerce/dialog/buyitemview.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(buyitemview, MoxForm, FIELDS(micon, mtext, mprice),
         METHODS(OnClickBuyItem, CloseForm))

void buyitemview::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    ThisNode().SetActive(true);
}
void buyitemview::CloseForm() {
    // With no piece set, a click does nothing and a late reply doesn't close the form again.
    curdata = nullptr;
    ThisNode().SetActive(false);
    closed();
}

void buyitemview::ShowElement(const Shared<ElementData>& element) {
    curdata = element;
    price_ = element->Price();
    PictureLoader::Show(micon, element->model_icon, DownType::Texture);
    mtext->SetText(engine::PeersText(Translated(element->element_name)));
    // For a cost in one kind the other part is 0: 0 coins and 5 diamonds show 5 diamonds.
    mprice->Show(price_.coins + price_.diamonds,
                 price_.coins > 0 ? PriceTag::Coins : PriceTag::Diamonds);
}

void buyitemview::OnClickBuyItem() {
    if (!curdata || !Purse::CanPay(price_.coins, price_.diamonds))
        return;
    const std::string id = curdata->element_id;
    SharedCall::Ask(PROTOCOLS::sceneElementBuy, {{"element_id", id}},
                    {this, [=, this](const Json&) { OnBought(id); }},
                    {this, [=, this](const Json& reply) { OnRefused(id, reply); }});
}

void buyitemview::OnBought(const std::string& element) {
    Watcher::Dispatch(MoxEventType::RefreshDecorateList);
    // The list is refreshed in any case, but the form closes only if it still shows this piece.
    if (curdata && curdata->element_id == element)
        CloseForm();
}

// Without an answer it may have been bought: the catalogue asks anew, and shows it.
void buyitemview::OnRefused(const std::string& element, const Json& reply) {
    if (reply.IsNull())
        return OnBought(element);
    GoodsOrder::SayRefused(reply);
}
