/*
 * Dresses a rack with its clothes, and on a tap tries them on the user's avatar. Play() asks the
 * server once for clothes, goods and purchase lines, keeps the three lists, and goes through
 * HaveBuy() to ChangeWear(), which opens the panel, tells it the pieces and only then changes the
 * avatar. Later taps use the kept lists. As answers come late, wanted_ names the rack used last,
 * and an answer for another one is stored but not worn. ShowLoading() and HideLoading() bracket
 * the wait, and the latter may be called at any time.
 */
#include "components/shopping/WearClothComponent.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CombineMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/SaveData.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "components/CLoadComponent.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/shopping/OwnLook.h"
#include "components/shopping/ShopBuyUI.h"
#include "engine/animation/Animator.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"
#include "util/ConstantUtils.h"

DESCRIBE(WearClothComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(WearClothSaveData, ComponentData,
         FIELDS(wearData, wearName, wearIcon, weargender, actionData, actionName, actionIcon,
                AreaName, loaclPosition, localRotate))
}

using VantaClient::ClothType, VantaClient::ElementModule, VantaClient::UserClothElementData;

// -- The rack --------------------------------------------------------------------------------------------------------

std::vector<std::string> WearClothComponent::Ids() const {
    // No data, an empty text and "None" all mean a rack without clothes.
    const std::string ids = data ? std::string(data->wearData) : "";
    return ids.empty() || ids == "None" ? std::vector<std::string>() : engine::Split(ids, ",");
}

void WearClothComponent::Created() {
    Watcher::On(ShopModel::PricesChanged, {this, &WearClothComponent::OnPrices});
}

void WearClothComponent::InitComplete() {
    const std::string pose = data->actionData;
    if (ThisNode().GetBelow<engine::Animator>(Inactive::Include) && !pose.empty() && pose != "None")
        AniController::GetInstance()->GetAinRes(pose, {this, &WearClothComponent::OnPose});
    CLoadComponent::GetInstance()->AddClothelement(data->wearData, data->AreaName, this);
}

void WearClothComponent::OnPose(const Shared<engine::Clip>& clip) {
    if (clip)
        ConstantUtils::AnimatorOvrrideClip(ThisNode().GetBelow<engine::Animator>(Inactive::Include),
                                           clip);
}

void WearClothComponent::RequestComplete(const Clothes& clothes) {
    // The flag follows the latest answer: clothes dress a bare rack once, while an empty answer
    // clears it, so that the next one with clothes dresses the rack again.
    if (std::exchange(isDressed_, !clothes.empty()))
        return; // asked again for new racks, the area also answers those that are dressed
    Clothes own;
    // The rack's own ids lead, so the pieces keep its order, and those meant for other racks of
    // the area are passed over.
    for (const std::string& id : Ids())
        for (const auto& piece : clothes)
            if (piece->element_id == id)
                own.push_back(piece);
    CombineMesh::WearCloth(&ThisNode(), own);
}

// -- Using it --------------------------------------------------------------------------------------------------------

void WearClothComponent::Play() {
    isNear_ = true;
    if (!OwnPlayer())
        return;
    if (!OwnLook::Body()) {
        // The icon stays, as the user may change their look.
        TypedComponent::EnterClickTriggerExit();
        return Toast("当前形象不符", 1);
    }
    if (Ids().empty())
        return;
    *wanted_ = this;
    ShowLoading();
    // The question is already under way. This tap has made the rack the wanted one again and
    // renewed the loading screen, and OnGoods() does the rest.
    if (isAsking_)
        return;
    if (!userCloths.empty())
        return HaveBuy();
    isAsking_ = true;
    auto refused = [this](const Json& refusal) {
        // Allows the next tap to ask again; the lists are still empty then.
        isAsking_ = false;
        SharedCall::SayRefused(refusal);
        HideLoading();
    };
    SharedCall::Ask("room/roomDisplayrack", {{"element_ids", data->wearData}},
                    {this, &WearClothComponent::OnGoods}, {this, refused}, Asking::Quiet);
}

// The second tap uses the rack, too.
void WearClothComponent::Stop() { Play(); }

void WearClothComponent::EnterClickTriggerExit() {
    // HideLoading() must not bring the icon back once the user has walked away. Play() calls the
    // base method directly where the icon is to remain possible.
    isNear_ = false;
    TypedComponent::EnterClickTriggerExit();
}

void WearClothComponent::OnGoods(const Json& reply) {
    isAsking_ = false;
    ShopModel::Instance(); // tells when their prices change
    userCloths = SharedCall::Rows<UserClothElementData>(reply["element_data"]);
    goodsLists = SharedCall::Rows<GoodsList>(reply["goods_list"]);
    goodsIdLists = SharedCall::Rows<GoodsIdList>(reply["goods"]);
    ElementModule::Instance()->AddClothes(userCloths);
    // If the user has turned to another rack meanwhile, this answer must not change their clothes.
    if (*wanted_ == Ref(this))
        HaveBuy();
    else
        HideLoading();
}

// Updates what is tried on, too.
void WearClothComponent::OnPrices() {
    std::vector<std::string> ids;
    for (const auto& piece : goodsLists)
        ids.push_back(piece->goods_id);
    auto came = [this](const List<Shared<GoodBase>>& told) {
        ShopProxy::RenewOffers(goodsLists, told);
        // The cart adds up its total from the goods records, so it has to count again after new
        // prices.
        if (auto cart = ShopBuyUI::Instance())
            cart->RefreshSoon();
    };
    ShopProxy::AskAgain(prices_, ids, {this, came});
}

const char* WearClothComponent::Hint() const {
    // The three lists belong together by index. With three clothes but two goods, HaveBuy() would
    // read past the end at index 2, so it asks here first.
    if (userCloths.size() != goodsLists.size() || userCloths.size() != goodsIdLists.size())
        return "商品值与衣服数量不符";
    // Relies on the caller having checked that there is a Body().
    const std::string own = ToText(OwnLook::Body()->creater->Gender);
    for (const auto& piece : userCloths) {
        const std::string gender = piece->element_gender;
        // One piece that doesn't fit turns down the whole rack, so a suit is never put on in part
        // for this reason.
        if (gender != own && gender != ToText(int(Gender::Both)))
            return "性别不一样";
    }
    return nullptr;
}

void WearClothComponent::HaveBuy() {
    if (goodsLists.empty() || !OwnLook::Body())
        return;
    if (const char* hint = Hint()) {
        HideLoading();
        return Toast(hint);
    }
    std::vector<RackPiece> pieces;
    // The pieces share their records with this rack, so SetOwned() on a piece in the cart is seen
    // here at the next tap.
    for (std::size_t i = 0; i < userCloths.size(); ++i)
        pieces.push_back({userCloths[i], goodsLists[i], goodsIdLists[i]});
    // Owned clothes are tried on all the same; the cart leaves them out.
    if (std::ranges::all_of(pieces, &RackPiece::IsOwned))
        Toast("已拥有无需购买，看看其他的吧~");
    ChangeWear(pieces);
}

void WearClothComponent::ChangeWear(const std::vector<RackPiece>& pieces) {
    SendMessage(GameCustomEvent::SceneShopBuyClothView);
    // The page has to be open by now, as its Created() sets the instance and remembers the user's
    // clothes. Without a panel nothing is put on, for nobody would take it off again.
    auto panel = ShopBuyUI::Instance();
    if (!panel)
        return HideLoading();
    // Comes before the change of clothes: the panel recognises a worn garment by the pieces it was
    // told of, and couldn't price an unknown one.
    panel->AddCloth(pieces);
    auto worn = [this](const Ref<Node>&) {
        HideLoading();
        if (auto cart = ShopBuyUI::Instance())
            cart->RefreshSoon();
    };
    for (const auto& piece : userCloths) {
        const ClothType slot{engine::ToInt(piece->element_sub_type_id)};
        // A slot number without a name or an unusable model name skips that piece; the others
        // still go on.
        if (EnumName(slot).empty() || !VantaClient::IsAssetName(piece->model_prefab))
            continue;
        CustomManager::Instance()->ChangeBodyClothing(OwnLook::Body(), piece->model_prefab, slot,
                                                      piece->element_id, piece, {this, worn},
                                                      false);
    }
}

void WearClothComponent::Destroyed() {
    HideLoading();
    // What was tried on from this rack comes off with it, unless an order is under way, when the
    // panel ignores the request.
    if (auto panel = ShopBuyUI::Instance())
        for (const auto& goods : goodsLists)
            panel->RemoveItemEvent(goods);
}

// -- Meanwhile -------------------------------------------------------------------------------------------------------

void WearClothComponent::ShowLoading() {
    // Ends an earlier wait first, so that each Show() has its Hide() and an old timer can't cut
    // the new wait short.
    HideLoading();
    isLoading_ = true;
    UILoading::Instance()->Show();
    // Without this the screen would stay up if the answer or the new mesh never came.
    timeOut_ = engine::CallLater(this, 2, {this, &WearClothComponent::HideLoading});
}

void WearClothComponent::HideLoading() {
    timeOut_.Kill();
    // The timer, an answer and Destroyed() may all end the same wait. Only the first hides the
    // screen, so a loading screen shown by others isn't taken away.
    if (!std::exchange(isLoading_, false))
        return;
    if (UILoading::Instance())
        UILoading::Instance()->Hide();
    auto icon = m_TriggerExtendComponent ? m_TriggerExtendComponent->ClickIconBoo : nullptr;
    // The icon returns just for a user who is still at the rack.
    if (icon && isNear_)
        icon->Group_Show();
}
