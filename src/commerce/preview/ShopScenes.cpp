// Rooms that are for sale: one walks about in them, and comes back to the page from which one came.
#include "commerce/preview/ShopScenePreview.h"
#include "commerce/shop/GoodBase.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/RoomSceneController.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/HiddenPages.h"
#include "ui/stack/UIManager.h"

using brask::uikit::UIManager;

namespace {

// A visit is first asked for, then being built, then standing with `scene` set. Raising `asked`
// outdates every callback that carries an older number.
struct ShownScene {
    int asked = 0;         // for the room that was chosen last
    bool isComing = false; // it is being built
    Ref<RefreshSceneSpawn> scene;
    Ref<ShopScenePreview> bar;
    HiddenPages pages;
};
PerWorld<ShownScene> visit;

} // namespace

void ShopController::JumpToScene(const Shared<GoodDetail>& goods_info) {
    // A room that stands has to be left first. One that is still on its way doesn't block another
    // choice; the newer number replaces it.
    if (!goods_info->scene || visit->scene)
        return;
    if (RoomSync::GetInstance()->IsInRoom())
        return Toast("请先离开房间");
    // The number goes up when this lambda is made, so `enter` has to be made after it to carry the
    // same one.
    auto stands = [this, goods_info, asked = ++visit->asked](const Ref<RefreshSceneSpawn>& scene) {
        if (asked != visit->asked) // the user is somewhere else by now
            return scene->DesBuild();
        visit->isComing = false;
        visit->scene = scene;
        visit->pages.Hide();
        SendMessage(GameCustomEvent::OPEN_SHOPSCENEPREVIEW, goods_info);
    };
    auto enter = [stands, asked = visit->asked](const Shared<RoomData>& room) {
        if (asked != visit->asked)
            return;
        visit->isComing = true;
        RoomSceneController::GetInstance()->GetSceneAndRole(
            room, Callback<Ref<RefreshSceneSpawn>>(stands));
    };
    auto refused = [](const Json& reply) { SayFailed(reply, "房间错误"); };
    ShopProxy::GetRoomData(goods_info->scene->room_id,
                           RoomDoors::IfStill(Callback<Shared<RoomData>>(enter)),
                           Callback<Json>(refused));
}

void ShopController::OnOpenShopScenePreview(const Any& goods) {
    UIManager::Open(visit->bar, EnumUIView::ShopScenePreview);
    visit->bar->OpenView(goods.As<Shared<GoodDetail>>());
}

bool ShopController::IsVisiting() { return visit->isComing || visit->scene; }

// Resets the state and brings the pages back, but doesn't take the room down; LeaveScene does
// that. The new number also ends a visit that is still loading.
void ShopController::ForgetScene() {
    ++visit->asked;
    visit->isComing = false;
    visit->scene = nullptr;
    UIManager::Close(visit->bar);
    visit->pages.Show();
}

void ShopController::LeaveScene() {
    // Kept here because ForgetScene clears it. It is null when the room was still being built;
    // `stands` then takes the room down itself when it comes.
    auto scene = visit->scene;
    ForgetScene();
    if (scene)
        RoomSceneController::GetInstance()->CloseScene(scene);
}

void ShopController::LeaveSceneToShopCart(const Shared<GoodDetail>& goods_info) {
    // Closes the bar, so the caller passes its own copy of the goods and not a reference to the
    // bar's member.
    LeaveScene();
    SendMessage(GameCustomEvent::CLOSE_SHOPDETAIL_VIEW); // it would lie over the cart
    ShopModel::Instance()->AddShopCartGoods(goods_info->goods_id);
    OpenShopCart();
}
