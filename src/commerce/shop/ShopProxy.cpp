/*
 * Sends the shop's requests through SharedCall::Ask and hands the parsed replies to callbacks.
 * Where a reply also belongs in ShopModel, it is written there first, so a callback already finds
 * the model up to date. The cart request has a second use: the AskAgain() overloads send it to
 * learn the present prices and ownership of goods that are already shown. ShopGoodsCollect() is
 * built on ShopGoodsInfo(), because it needs the server's state before it may change it.
 */
#include "commerce/shop/ShopProxy.h"

#include "commerce/shop/ShopModel.h"
#include "engine/scene/Tween.h"
#include "net/http/SharedCall.h"
#include "net/http/UntilThere.h"
#include "proto/records/RoomData.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"

DESCRIBE(ShopProxy, brask::uikit::BaseProxy)

using SharedCall::Ask;
using SharedCall::Ignore;
using SharedCall::Read;
using SharedCall::Rows;

void ShopProxy::GetShopTitle(const Callback<List<Shared<ShopTitle>>>& callback,
                             const Callback<Json>& refused) {
    Ask(PROTOCOLS::shopTitle, {}, Read("title_list", callback), refused, Asking::Quiet);
}

void ShopProxy::GetShopTab(const std::string& title,
                           const Callback<List<Shared<GoodsType>>>& callback,
                           const Callback<Json>& refused) {
    auto take = Read("tab_list", callback);
    // Any other title is a plain goods type: its rows come from the same request as in
    // ShopGoodsTab(), read as GoodsType here, and _Activity keeps what it had.
    if (title != "0")
        return Ask(PROTOCOLS::shopGoodsTab, {{"type_id", title}}, take, refused, Asking::Quiet);
    // "activity" lies beside "tab_list" in the reply, so this takes the whole Json instead of one
    // field. _Activity is stored before `take` runs, so that the callback for the rows can read
    // it.
    auto keep = [=](const Json& reply) {
        ShopModel::Instance()->_Activity = Rows<Activity>(reply["activity"]);
        take.Or(refused)(reply);
    };
    Ask(PROTOCOLS::shopTab, {}, Callback<Json>(keep), refused, Asking::Quiet);
}

void ShopProxy::ShopGoodsTab(const std::string& type_id,
                             const Callback<List<Shared<tab_list>>>& callback,
                             const Callback<Json>& refused) {
    Ask(PROTOCOLS::shopGoodsTab, {{"type_id", type_id}}, Read("tab_list", callback), refused,
        Asking::Quiet);
}

void ShopProxy::GetShopGoodsTabTypes(const Callback<List<Shared<ShopGoodsTabType>>>& callback) {
    Ask(PROTOCOLS::shopGoodsTabTypes, {}, Read("tab_type", callback), &Ignore);
}

void ShopProxy::ShopGoodsList(const Wanted& wanted, int page, int pageSize,
                              const Callback<Shared<GoodsPage>>& callback,
                              const Callback<Json>& refused) {
    // An empty source goes out as "1", the same as the default of Wanted. This matters for callers
    // that copy it from a record, as ShopShelf::Load() does with goods_source.
    Ask(PROTOCOLS::shopGoodsList,
        {{"type_id", wanted.type_id},
         {"sub_type_id", wanted.sub_type_id},
         {"third_type_id", wanted.third_type_id},
         {"goods_name", wanted.goods_name},
         {"sift", wanted.sift},
         {"recommend", wanted.recommend},
         {"source", wanted.source.empty() ? "1" : wanted.source},
         {"page", page},
         {"pageSize", pageSize}},
        Read("goods_list", callback), refused, Asking::Quiet);
}

void ShopProxy::ShopGoodsInfo(const std::string& goods_id,
                              const Callback<Shared<GoodDetail>>& callback,
                              const Callback<Json>& refused) {
    // The reply becomes curGoodDetail even when it has no goods_info, so readers of curGoodDetail
    // must expect null there. In that case `refused` gets the whole reply as Json, at once and
    // without a second try, since the server did answer.
    auto keep = [=](const Shared<ShopGoodsInfoResponse>& reply) {
        const auto& goods = reply->goods_info;
        ShopModel::Instance()->curGoodDetail = reply;
        if (!goods) // it isn't sold any more
            return refused(engine::ToJson(reply));
        ShopModel::Instance()->SetCollected(goods->goods_id, goods->collect == 1, goods->told);
        ShopModel::Instance()->TakeOwned({goods});
        callback(goods);
    };
    // Takes its refusal handler as a parameter so that the two tries can differ: the first gets
    // askAgain, the second the caller's own `refused`. That is what limits it to two requests.
    auto ask = [=](const Callback<Json>& no) {
        Ask(PROTOCOLS::shopGoodsInfo, {{"goods_id", goods_id}},
            Read("", Callback<Shared<ShopGoodsInfoResponse>>(keep)), no, Asking::Quiet);
    };
    // A refusal tells the user "sold out". Without a reason it may be the server's own trouble: asks once more.
    auto askAgain = [=](const Json& refusal) {
        constexpr float pause = 1;
        // A refusal with a reason goes straight to the caller. Without one, the second request is
        // only sent while somebody still waits for the answer; if nobody does, `refused` isn't
        // called either.
        if (WebManager::HasSaidWhy(refusal))
            refused(refusal);
        else if (callback.IsAlive())
            engine::CallLater(WebManager::GetInstance(), pause, [=] { ask(refused); });
    };
    ask(Callback<Json>(askAgain));
}

void ShopProxy::SayGone(const Json& refusal) {
    if (!WebManager::HasSaidWhy(refusal))
        Toast("商品已下架");
}

// Notes what the user owns before the caller sees the goods. Both ways of sending the cart request
// pass through here, so even a quiet AskAgain() without a callback has this effect.
static Callback<ShopProxy::Goods> KeepOwned(const Callback<ShopProxy::Goods>& callback) {
    return [callback](const ShopProxy::Goods& goods) {
        ShopModel::Instance()->TakeOwned(goods);
        callback(goods);
    };
}

// The form field is text, so the array is written out to a string and not nested in the form as
// Json.
static SharedCall::Form About(const List<Shared<GoodsSaveData>>& lines) {
    Json list = Json::Array();
    for (const auto& line : lines)
        list.Append(engine::ToJson(line));
    return {{"goods_list", list.Write()}};
}

void ShopProxy::ShopGoodsCart(const List<Shared<GoodsSaveData>>& lines,
                              const Callback<Goods>& callback, const Callback<Json>& refused,
                              Asking how) {
    Ask(PROTOCOLS::shopGoodsCart, About(lines), Read("goods_list", KeepOwned(callback)), refused,
        how);
}

// Keeps the order and any duplicates. The entries must not be null.
static std::vector<std::string> IdsOf(const ShopProxy::Goods& goods) {
    std::vector<std::string> ids;
    for (const auto& one : goods)
        ids.push_back(one->goods_id);
    return ids;
}

// Splits the goods marked as had in two. Those of which one is enough, by their kind or by what
// ShopModel knows, are owned; the rest are doubtful and are asked about again. Of A (had, one is
// enough), B (had, not known to be single) and C (not had), A is taken as owned, B is set back to
// 0 and asked for, and C is left alone.
void ShopProxy::TakeListed(const Goods& listed) {
    Goods owned, doubtful;
    for (const auto& one : listed)
        if (one->haved == 1) {
            const bool isOne = one->IsOneEnough() || ShopModel::Instance()->IsSingle(one->goods_id);
            (isOne ? owned : doubtful).push_back(one);
        }
    // These records are shared with `listed`, so the caller's list shows them as for sale too. The
    // cart's answer comes later and reports the owned ones through KeepOwned().
    for (const auto& one : doubtful)
        one->haved = 0;
    ShopModel::Instance()->TakeOwned(owned);
    AskAgain(IdsOf(doubtful));
}

void ShopProxy::ShopGoodsListByGoodsids(const std::string& goods_ids,
                                        const Callback<Goods>& callback,
                                        const Callback<Json>& refused) {
    // TakeListed() has to run first: it corrects `haved` in the very records that the callback
    // then receives.
    auto keep = [callback](const Goods& goods) {
        TakeListed(goods);
        callback(goods);
    };
    Ask(PROTOCOLS::shop_shopGoodsListByGoodsids, {{"goods_ids", goods_ids}},
        Read("goods_list", Callback<Goods>(keep)), refused);
}

void ShopProxy::AskAgain(const std::vector<std::string>& ids, const Callback<Goods>& callback) {
    // Without ids nothing is sent, and `callback` never runs. Don't wait for it without checking
    // the list.
    if (!ids.empty())
        ShopGoodsCart(GoodsSaveData::LinesOf(ids), callback, {}, Asking::Quiet);
}
void ShopProxy::AskAgain(UntilThere& prices, const std::vector<std::string>& ids,
                         const Callback<Goods>& callback) {
    // With nothing to ask for, `prices` is ended here, as no answer will come to do it.
    if (ids.empty())
        return prices.End();
    prices.Ask(PROTOCOLS::shopGoodsCart, About(GoodsSaveData::LinesOf(ids)),
               Read("goods_list", KeepOwned(callback)));
}
void ShopProxy::AskAgain(UntilThere& prices, const Goods& goods, const Callback<Goods>& callback) {
    AskAgain(prices, IdsOf(goods), callback);
}

// Renew() must come first: it replaces each row that was answered with a new record, so a row that
// is still one of `asked` got no answer. With A, B and C asked and A and C told, only B is still
// an old record; it goes unless the user owns it, and the result is 1. Rows that were not in
// `asked` stay.
int ShopProxy::RenewOffered(Goods& rows, const Goods& asked, const Goods& told) {
    Renew(rows, told);
    // An empty answer to several goods is taken as a failure and removes nothing. For a single one
    // it counts as "not sold any more", so that row can go.
    if (told.empty() && asked.size() > 1)
        return 0;
    return int(std::erase_if(rows, [&](const auto& goods) { // the others are new records
        return asked.Contains(goods) && !ShopModel::Instance()->Owns(*goods);
    }));
}

void ShopProxy::ShopGoodsRecommend(const Callback<Goods>& callback, const Callback<Json>& refused) {
    auto keep = [callback](const Goods& goods) {
        ShopModel::Instance()->RecommendShopList = goods;
        callback(goods);
    };
    Ask(PROTOCOLS::shopGoodsRecommend, {}, Read("goods_list", Callback<Goods>(keep)), refused,
        Asking::Quiet);
}

void ShopProxy::ShopGoodsCondition(const Callback<Shared<FilterCondition>>& callback,
                                   const Callback<Json>& refused) {
    Ask(PROTOCOLS::shopGoodsCondition, {}, Read("condition", callback), refused);
}

void ShopProxy::SetWish(const std::string& goods_id, bool isWished,
                        const Callback<bool>& callback) {
    // Wished is dispatched only after the server agreed, and before `callback`, so other listeners
    // have heard of it by then. On failure the user is told and `callback` still runs, with false.
    auto done = [=](const Json&) {
        Watcher::Dispatch(Wished, goods_id, isWished);
        callback(true);
    };
    auto refused = [callback](const Json& reply) {
        SayFailed(reply, "操作失败");
        callback(false);
    };
    Ask(isWished ? PROTOCOLS::makeGiftsWish : PROTOCOLS::cancelGiftsWish, {{"goods_id", goods_id}},
        Callback<Json>(done), Callback<Json>(refused));
}

// The server only switches it, and another phone of the user may have done so before.
void ShopProxy::ShopGoodsCollect(const std::string& goods_id) {
    // What the user saw when they tapped. It must be read now, because ShopGoodsInfo() overwrites
    // the model's value before `known` runs.
    const bool isCollected = ShopModel::Instance()->IsCollected(goods_id);
    auto done = [=](const Json&) { ShopModel::Instance()->SetCollected(goods_id, !isCollected); };
    auto refused = [goods_id](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        if (refusal.IsNull())
            ShopGoodsInfo(goods_id, {}); // it may have worked: asks for the present state
    };
    // `known` captures this without using it: the capture alone keeps it alive for as long as the
    // request holds the callback.
    auto sign = std::make_shared<Awaited>(); // ends with the first request
    sign->Set(true);
    auto known = [sign, isCollected, done, refused](const Shared<GoodDetail>& goods) {
        // Switches only if the server agrees with what the user saw. If they saw "not collected"
        // and collect is 0, the request goes out and the model becomes true. If collect is already
        // 1, switching would undo their wish; nothing is sent, and ShopGoodsInfo() has already put
        // the true state into the model.
        if ((goods->collect == 1) == isCollected)
            Ask(PROTOCOLS::shopGoodsCollect, {{"goods_id", goods->goods_id}}, Callback<Json>(done),
                Callback<Json>(refused));
    };
    ShopGoodsInfo(goods_id, Callback<Shared<GoodDetail>>(known), &SharedCall::SayRefused);
}

void ShopProxy::GetRoomData(const std::string& room_id, const Callback<Shared<RoomData>>& callback,
                            const Callback<Json>& refused) {
    Ask(PROTOCOLS::roomData, {{"room_id", room_id}}, Read("room_data", callback), refused);
}

void ShopProxy::GetSceneMineData(const std::string& scene_id,
                                 const Callback<Shared<CustomScenesData>>& callback,
                                 const Callback<Json>& refused) {
    Ask(PROTOCOLS::sceneMineData, {{"scene_id", scene_id}}, Read("scene", callback), refused);
}
