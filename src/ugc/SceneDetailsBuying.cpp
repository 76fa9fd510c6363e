// The part of SceneDetailsController that buys scenes: the user gets a copy of what the makers sell, to
// change it in the scene editor.
#include "assets/download/DownLoadController.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/DecorationController.h"
#include "editor/DecorationManager.h"
#include "engine/base/Numbers.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "proto/records/gooddata.h"
#include "room/RoomDoors.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/SceneDetailsView.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/PromptController.h"
#include "ui/mvc/EnumUIView.h"

using SharedCall::Ask;

// Opens a scene's page from the shop. Two answers are needed first, the goods and then the room
// they name; JudgeToScene takes over from there.
void SceneDetailsController::ShowForSale(const std::string& goods_id) {
    GiveUpDownloads();
    _CloseScene(); // of several that were tapped, the last one counts
    auto show = [this](const Json& reply) {
        const std::string room = RoomOf(reply);
        // RoomOf has told the user already.
        if (room.empty())
            return;
        // Takes its own hold of the goods, since curgooddata changes with the next reply that
        // RoomOf reads.
        const Callback<Shared<RoomData>> open =
            opened_.IfWanted([this, goods = curgooddata](const auto& data) {
                JudgeToScene(data, {}, {});
                // Has to follow JudgeToScene, whose _CloseScene empties offered_. ShowPrice and
                // the choice of rooms look at it once the page's data is there.
                offered_ = goods;
            });
        RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", room}},
                       SharedCall::Read("room_data", open));
    };
    RoomDoors::Ask(PROTOCOLS::shopGoodsInfo, {{"goods_id", goods_id}}, opened_.IfWanted(show));
}

// Where the room's scene is for sale, its page says for how much.
void SceneDetailsController::ShowPrice() {
    // Opened from the shop, the goods are known and the button buys. Otherwise the shop is asked,
    // provided the scene names any goods.
    if (offered_)
        return _detailView->ShowGoods(offered_, SceneDetailsView::Button::Buys);
    if (customSceneInfo->goods_id.empty())
        return;
    auto show = [this](const Json& reply) {
        auto goods = engine::FromJson<gooddata>(reply["goods_info"]);
        if (goods && _detailView) // without goods it isn't sold any more
            _detailView->ShowGoods(goods);
    };
    // Goes through price_, which _CloseScene ends, so a late price doesn't land on the next page.
    price_.Ask(PROTOCOLS::shopGoodsInfo, {{"goods_id", customSceneInfo->goods_id}}, {this, show});
}

// A price in coins goes first: with goods_jb at 300 the question names 300 coins, with goods_jb at
// 0 and goods_zs at 20 it names 20 diamonds.
void SceneDetailsController::OfferCopy(const Shared<gooddata>& goods) {
    const bool isForCoins = engine::ToInt(goods->goods_jb) > 0;
    auto question = Translated(isForCoins ? "花{0}金币买下一份吗？" : "花{0}钻石买下一份吗？",
                               {MainAccountData::MoneyNumShow(
                                   engine::ToInt(isForCoins ? goods->goods_jb : goods->goods_zs))});
    auto answer = [=, this](bool yes) {
        if (yes)
            ToUgcScene(goods->goods_id);
    };
    // An answer given after the page has changed is dropped and buys nothing.
    HintBillboard::Show("提示", question, opened_.IfWanted(answer));
}

// Begins a purchase. The steps are GetGoodInfor, EnterRoom, OnClickBuy, OnBuyComplete and
// OpenCopy, each begun by the answer to the one before.
void SceneDetailsController::ToUgcScene(const std::string& goodids) {
    if (tougcok || !_detailView) // another one is being bought
        return;
    // Serves two ends: while it is set, no second purchase can begin, and OpenCopy runs it to
    // clear the page away. Every way out of a purchase has to empty it, or the button stays dead
    // while the page is open.
    tougcok = {this, [this] {
                   DownLoadController::GetInstance()->RemoveAllABHandle();
                   ClearScene();
               }};
    ToUgc(goodids);
}

void SceneDetailsController::ToUgc(const std::string& goodis) { GetGoodInfor(goodis); }

void SceneDetailsController::GetGoodInfor(const std::string& goods_id) {
    Ask(PROTOCOLS::shopGoodsInfo, {{"goods_id", goods_id}},
        opened_.IfWanted(this, &SceneDetailsController::EnterRoom), NotBought());
}

// Besides finding the room, it sets curgooddata, which OnClickBuy and OpenCopy use later. Without
// goods or a room it tells the user and returns an empty text.
std::string SceneDetailsController::RoomOf(const Json& reply) {
    curgooddata = engine::FromJson<gooddata>(reply["goods_info"]);
    const Json& scene = reply["goods_info"]["scene"];
    if (curgooddata && scene.Has("room_id"))
        return scene["room_id"].AsText();
    PromptController::Instance()->OpenPhotoGraph("房间配置错误");
    return "";
}

void SceneDetailsController::EnterRoom(const Json& reply) {
    const std::string room = RoomOf(reply);
    if (room.empty()) {
        tougcok = {};
        return;
    }
    // Tied to the page before the request goes out: if the page closes in the meantime, nothing is
    // ordered.
    auto buy = opened_.IfWanted([this] { OnClickBuy(); });
    // The room's data isn't used here. What counts is that the server gives it at all; a refusal
    // ends the purchase before any order is sent.
    Ask(PROTOCOLS::roomData, {{"room_id", room}}, [buy](const Json&) { buy(); }, NotBought());
}

void SceneDetailsController::OnClickBuy() {
    // Not wrapped in IfWanted, unlike the steps before: once paid for, the result must be dealt
    // with even if the page is gone. The two functions tell OnBuyComplete later whether page and
    // room are still as they were.
    auto bought = [this, isOpen = opened_.StillWanted(), isStill = RoomDoors::Still()](
                      const auto& what) { OnBuyComplete(what->scene_id, isOpen, isStill); };
    GoodsOrder::Send(GoodsOrder::Of(curgooddata->goods_id), {this, bought}, NotBought());
}

Callback<Json> SceneDetailsController::NotBought() {
    return opened_.IfWanted(this, &SceneDetailsController::OnBuyError);
}

// Without an answer, or with too little money, the user was told already.
void SceneDetailsController::OnBuyError(const Json& reply) {
    // Lets the user try again.
    tougcok = {};
    if (!reply.IsNull() && !Purse::IsTooLittle(reply))
        PromptController::Instance()->OpenPhotoGraph("购买失败");
}

// From here on it is the user's, even if it can't be opened now, the page is gone or a friend has called. After a lost
// answer nobody knows which one it is.
void SceneDetailsController::OnBuyComplete(const std::string& scene_id,
                                           const std::function<bool()>& isOpen,
                                           const std::function<bool()>& isStill) {
    // Opens the copy if its data came and both page and room are unchanged. In any other case the
    // user reads that it can be found among their own scenes.
    auto open = [=, this](const Json& answer) {
        auto scene = engine::FromJson<CustomScenesData>(answer["scene"]);
        if (scene && isOpen() && isStill())
            return OpenCopy(scene, scene_id);
        // With the page gone, tougcok may by now belong to another purchase, so it is left alone.
        if (isOpen())
            tougcok = {};
        PromptController::Instance()->OpenPhotoGraph("已经是你的了，在你的场景里可以找到它");
    };
    // An empty id means nothing can be fetched; the null answer has no scene and leads to the
    // message.
    if (scene_id.empty())
        open(Json());
    else
        GetSceneInfor(scene_id, {this, open});
}

// `cb` also gets a refusal, which has no scene in it.
void SceneDetailsController::GetSceneInfor(const std::string& scene_id, const Callback<Json>& cb) {
    Ask(PROTOCOLS::sceneMineData, {{"scene_id", scene_id}}, cb, cb);
}

void SceneDetailsController::OpenCopy(const Shared<CustomScenesData>& scene,
                                      const std::string& scene_id) {
    // Emptied before it runs, because it ends in _CloseScene, which assigns to tougcok and would
    // otherwise destroy the function in the middle of its call. Afterwards the page's fields are
    // null, but curgooddata is kept and still needed below.
    std::exchange(tougcok, {})();
    if (auto hub = GetView(EnumUIView::UgcCreateView))
        hub->Hide();
    Json name = Json::Object({{"ugc_name", curgooddata->goods_name}});
    PalluPlatformSDK::GetInstance()->TaEvent("load_ugcmodel", name);
    // Runs when the scene has been built. By then curgooddata may be that of other goods, so it
    // keeps its own.
    auto edit = [=, this, goods = curgooddata](const Ref<RefreshSceneSpawn>& spawn,
                                               const Ref<LightMapSceneSpawn>& lightMapSpawn) {
        PalluPlatformSDK::GetInstance()->TaEvent("use_ugcmodel", name);
        PalluPlatformSDK::GetInstance()->TaEvent_af(AppsFlyerEvent::ugc_create_complete);
        DecorationController::GetInstance()->SetOpenUserId(OwnId());
        auto editor = DecorationManager::Instance();
        editor->GetRoomScene(spawn, lightMapSpawn, scene_id, scene->scene_id_origin, true);
        editor->SetGoodData(goods);
        // Sent last, when the editor has both the scene and the goods.
        SendMessage(GameCustomEvent::OPEN_Decoration_VIEW);
    };
    RoomSceneController::GetInstance()->CreateScene(
        scene, scene_id, Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>(this, edit),
        true);
}
