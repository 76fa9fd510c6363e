#include "avatar/editor/ElementCell.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/editor/ElementListData.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

static void ShowPrice(const Ref<Node>& price, const ElementListData& element) {
    const bool isForCoins = std::string(element.element_zs) == "0";
    auto coin = price->Find("Coin");
    coin->SetActive(true);
    VantaClient::ResourceUtility::SetIcon(coin->Get<engine::Picture>(),
                                          isForCoins ? "goods/coin" : "goods/diamond");
    price->Find("Amount")->Get<engine::Label>()->SetText(isForCoins ? element.element_jb
                                                                    : element.element_zs);
}

bool ElementCell::IsForSale(const ElementListData& element) {
    return !element.haved && !element.goods_id.empty();
}

void ElementCell::Show(const Ref<Node>& cell, const ElementListData& element) {
    cell->Find("Name")->SetActive(true);
    auto name = cell->Find("Name")->Get<engine::Label>();
    if (element.moulddata) // the user called it that
        name->SetText(element.element_name);
    else
        ConstantUtils::SetMultipleLanguageText(name, element.element_name);
    PictureLoader::Show(cell->Find("Cell/Thing")->Get<engine::Picture>(), element.element_icon,
                        DownType::Texture);
    auto price = cell->Find("Price");
    price->SetActive(IsForSale(element));
    ShowPrice(price, element);
}
