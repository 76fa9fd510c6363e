/*
 * Switches the page between watching a fashion show and walking about, and asks TShowController
 * each time which of the two holds. The looks stay in the controller's list; the page itself
 * remembers only the index of the look on its single card. That card and the rows of the list go
 * through the same Fill, so an index means the same look in both. OnCreate has to find the nodes
 * before the other methods can run.
 */
#include "avatar/show/TShowView1.h"

#include "avatar/show/TShowController.h"
#include "avatar/show/TShowList.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(TShowView1, brask::uikit::BaseView)

using engine::Button, engine::Label, engine::ListRow, engine::ListView;

void TShowView1::OnCreate() {
    BaseView::OnCreate();
    changeBtn = mFrameObj->FindDeep("changeBtn");
    goodsBtn = mFrameObj->FindDeep("goodsBtn");
    zhuangItem = mFrameObj->FindDeep("taoItem");
    goodsPlane = mFrameObj->FindDeep("goodsPlane");
    // Both buttons share one handler: only one of them shows at a time, and ButtonClick asks the
    // controller which way to go.
    for (const char* mode : {"tT", "nor"})
        changeBtn->Find(mode)->Get<Button>()->clicked.Add({this, &TShowView1::ButtonClick});
    goodsBtn->Get<Button>()->clicked.Add({this, &TShowView1::GoodsClick});
    goodsPlane->FindDeep("closeBtn")->Get<Button>()->clicked.Add({this, [this] {
                                                                      goodsPlane->SetActive(false);
                                                                  }});
    ShowMode();
}

void TShowView1::ShowMode() {
    auto show = TShowController::GetInstance();
    const bool isWatching = show->IsWatching();
    changeBtn->Find("tT")->SetActive(isWatching);
    changeBtn->Find("nor")->SetActive(!isWatching);
    // Looks() is reached only while watching. An empty list leaves nothing to open, so the button
    // stays away.
    goodsBtn->SetActive(isWatching && !show->Looks()->mould_list.empty());
    if (!isWatching) {
        zhuangItem->SetActive(false);
        goodsPlane->SetActive(false);
    }
}

void TShowView1::ButtonClick() {
    auto show = TShowController::GetInstance();
    show->IsWatching() ? show->ToNor() : show->ToTshow();
    ShowMode();
}

void TShowView1::GoodsClick() {
    goodsPlane->SetActive(true);
    auto list = goodsPlane->GetBelow<ListView>(Inactive::Include);
    list->Start(int(TShowController::GetInstance()->Looks()->mould_list.size()), this,
                &TShowView1::OnGetItemByIndex);
}

Ref<ListRow> TShowView1::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    auto row = list->NewRow("item");
    Fill(&row->ThisNode(), index);
    row->ThisNode().FindDeep("curgood")->SetActive(TShowController::GetInstance()->CurModel() ==
                                                   index);
    return row;
}

void TShowView1::ShowTshowTaoZhuangItem(int look) {
    zhuangItem->SetActive(true);
    // onCard_ is set within the call, so that ShowPrices can fill the card again without being
    // told the look.
    Fill(zhuangItem, onCard_ = look);
}

void TShowView1::ShowPrices() {
    if (zhuangItem->IsSwitchedOn())
        Fill(zhuangItem, onCard_);
    ShowCurrent();
}

void TShowView1::ShowCurrent() {
    if (goodsPlane->IsSwitchedOn())
        goodsPlane->GetBelow<ListView>(Inactive::Include)->Refresh();
}

void TShowView1::Fill(const Ref<Node>& card, int index) {
    // The index has to lie within mould_list; nothing here checks it.
    const auto& look = TShowController::GetInstance()->Looks()->mould_list[std::size_t(index)];
    auto text = [&](const char* name, const std::string& value) {
        card->FindDeep(name)->Get<Label>()->SetText(value);
    };
    text("n_ame", look->mould_name);
    text("jinbi", MainAccountData::MoneyNumShow(look->jb));
    text("zhaunshi", MainAccountData::MoneyNumShow(look->zs));
    PictureLoader::Show(card->FindDeep("icon")->Get<engine::Picture>(), look->mould_url,
                        DownType::Album);
    auto buy = card->FindDeep("buyBtn")->Get<Button>();
    // Without this, a row that showed look 2 before and shows look 7 now would open the cart for
    // both.
    buy->clicked.Clear(); // rows are used again
    buy->clicked.Add({this, [=] { TShowController::GetInstance()->OpenShopCart(index); }});
}
