/*
 * Asks the API about the bag, gifts, the shop, the user's works and the profile, and gives the
 * results to callbacks. A method puts its arguments into a form of texts and sends it with Ask to
 * a path from PROTOCOLS. Where records are wanted, Read makes them from the named place of the
 * reply; where success is what counts, AskWhether turns the outcome into a bool. No state is kept
 * here between calls, but UserInfoSet writes to the account.
 */
#include "net/http/ThingCalls.h"

#include "avatar/record/ClothElementData.h"
#include "commerce/shop/GoodBase.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/ThingRows.h"
#include "editor/modelbuilder/RTCElementSegment.h"
#include "engine/web/WebForm.h"
#include "home/panels/SceneListData.h"
#include "inventory/BagList.h"
#include "net/http/SharedCall.h"
#include "social/friends/MasterData.h"
#include "social/friends/UserTL.h"

using SharedCall::Ask;
using SharedCall::Form;
using SharedCall::Read;

// The content of the reply isn't looked at: that it came means true, and a refusal means false. So
// callers have one callback for both and can't learn the reason of a refusal from it.
static void AskWhether(const char* path, const Form& form, bool isload,
                       const Callback<bool>& callback) {
    Ask(
        path, form, isload, [callback](const Json&) { callback(true); },
        [callback](const Json&) { callback(false); });
}

// Both ids are taken from the top of the reply, as text. After a refusal they are empty, so the
// callback has to look at its bool first.
static void AskToMake(const char* path, const Form& form,
                      const Callback<bool, std::string, std::string>& callback) {
    Ask(
        path, form, false,
        [callback](const Json& reply) {
            callback(true, reply["bag_id"].AsText(), reply["item_id"].AsText());
        },
        [callback](const Json&) { callback(false, "", ""); });
}

// -- The bag, gifts and the shop ---------------------------------------------------------------------

void ThingCalls::GetBagList(const std::string& bag_type, int page, int orderType,
                            Many<BagList> callback, int pageSize) {
    // The numbers travel as text, page 2 as "2". The rows stand two steps down in the reply:
    // "list" inside "bag_list".
    Ask(PROTOCOLS::bagList,
        {{"bag_type", bag_type},
         {"page", ToText(page)},
         {"pageSize", ToText(pageSize)},
         {"orderType", ToText(orderType)}},
        true, Read("bag_list.list", callback));
}

void ThingCalls::GetBagTabList(Many<BagTab> callback) {
    Ask(PROTOCOLS::bagTab, {}, true, Read("tab_list", callback));
}

void ThingCalls::BagUseFun(const std::string& bag_id, int use_num, Worked callback) {
    AskWhether(PROTOCOLS::bagUse, {{"bag_id", bag_id}, {"use_num", ToText(use_num)}}, true,
               callback);
}

void ThingCalls::BagClicFun(const std::string& bag_id) {
    // Nothing here depends on the reply, so Ignore takes it.
    Ask(PROTOCOLS::bagClick, {{"bag_id", bag_id}}, true, &SharedCall::Ignore);
}

void ThingCalls::MakingFood(const std::string& cookbook_id, Made callback) {
    AskToMake(PROTOCOLS::cooking, {{"cookbook_id", cookbook_id}}, callback);
}

void ThingCalls::ShopGoodsBuySpecoal(const std::string& js, Made callback) {
    // `js` goes out unchanged as one field, so the caller has to write the whole list of goods as
    // text beforehand.
    AskToMake(PROTOCOLS::shopGoodsBuySpecial, {{"goods_list", js}}, callback);
}

void ThingCalls::ShopGoodsInfo(const std::string& goods_id, One<GoodBase> callback) {
    // The empty place given to Read makes a record of the whole reply, and this step hands on just
    // its goods_info. `response` needs no check for null: Read logs a record it can't make and
    // doesn't call `finish` then.
    Callback<Shared<ShopGoodsInfoResponse>> finish = [callback](const auto& response) {
        callback(response->goods_info);
    };
    Ask(PROTOCOLS::shopGoodsInfo, {{"goods_id", goods_id}}, true, Read("", finish));
}

void ThingCalls::GetGiftList(Many<CFG_Vantor_Gifts> callback) {
    Ask(PROTOCOLS::giftsList, {}, true, Read("gifts_list.list", callback));
}

void ThingCalls::GiftSend(const std::string& uid, const std::string& gifts_id, int gift_num,
                          One<MasterData> callback) {
    // The record comes from "accepter" in the reply, not from the uid that was sent. If it can't
    // be made, Read logs that place and the callback isn't called.
    Ask(PROTOCOLS::giftsSend,
        {{"uid", uid}, {"gifts_id", gifts_id}, {"gifts_num", ToText(gift_num)}}, true,
        Read("accepter", callback));
}

void ThingCalls::PetsFollowSimple(const std::string& pets_id, const std::string& type,
                                  const Callback<>& act) {
    // `act` learns that an answer came, but nothing of what is in it.
    Ask(PROTOCOLS::petsFollowSimple, {{"pets_id", pets_id}, {"type", type}}, false,
        [act](const Json&) { act(); });
}

// -- The user's works --------------------------------------------------------------------------------

void ThingCalls::GetSceneList(const std::string& uid, int page, Many<SceneListData> callback) {
    Ask(PROTOCOLS::userScene, {{"uid", uid}, {"page", ToText(page)}}, false,
        Read("scene_list.list", callback));
}

void ThingCalls::SceneMineTop(const std::string& scene_id, const std::string& type,
                              Worked callback) {
    AskWhether(PROTOCOLS::sceneMineTop, {{"scene_id", scene_id}, {"type", type}}, false, callback);
}
void ThingCalls::SceneDelect(const std::string& scene_id, Worked callback) {
    AskWhether(PROTOCOLS::sceneMineDelete, {{"scene_id", scene_id}}, false, callback);
}
void ThingCalls::SceneOpen(const std::string& scene_id, const std::string& public_,
                           Worked callback) {
    // The parameter has its underscore because `public` is a keyword; the field goes out without
    // it.
    AskWhether(PROTOCOLS::sceneMineOpen, {{"scene_id", scene_id}, {"public", public_}}, false,
               callback);
}
void ThingCalls::ElementMineTop(const std::string& element_id, const std::string& type,
                                Worked callback) {
    AskWhether(PROTOCOLS::elementMineTop, {{"element_id", element_id}, {"type", type}}, false,
               callback);
}
void ThingCalls::ElementMineDelete(const std::string& element_id, Worked callback) {
    AskWhether(PROTOCOLS::elementMineDelete, {{"element_id", element_id}}, false, callback);
}

void ThingCalls::GetSceneTypesAndStyples(Many<SceneTypesData> types,
                                         Many<SceneStypleIDData> styles) {
    // One reply holds both lists, so each Reading is called by hand on the same one. Their results
    // are dropped: if "types" can't be read, that is logged and `types` isn't called, but `styles`
    // still gets its turn.
    Ask(PROTOCOLS::sceneTypesAndStyles, {}, false, [=](const Json& reply) {
        Read("types", types)(reply);
        Read("style", styles)(reply);
    });
}

void ThingCalls::GetMouldDataByElementId(const std::string& id, One<RTCElementSegment> callback) {
    Ask(PROTOCOLS::elementModelData, {{"element_id", id}}, false, Read("element_data", callback));
}

void ThingCalls::GetClothMine(const std::string&, Many<ClothElementData> callback) {
    Ask(PROTOCOLS::clothMine, {}, false, Read("cloth_list", callback));
}
void ThingCalls::GetUserMould(const std::string&, Many<ClothElementData> callback) {
    Ask(PROTOCOLS::userModel, {}, false, Read("model_list", callback));
}

// -- The profile -------------------------------------------------------------------------------------

void ThingCalls::UserInfoSet(const std::string& pro, const std::string& proData) {
    // The caller names the field, so one call sets a single one. The age is taken from the reply
    // and not from `proData`, so the account shows what the server made of the change. A reply
    // without an age leaves the old one in place.
    Ask(PROTOCOLS::userInfoSet, {{pro, proData}}, false, [](const Json& reply) {
        if (reply["user_info"].Has("age"))
            MainAccountData::Instance()->userBase->age = reply["user_info"]["age"].AsText();
    });
}

void ThingCalls::GetTiLI(One<UserTL> callback) {
    Ask(PROTOCOLS::userTL, {}, false, Read("user_tl", callback));
}
