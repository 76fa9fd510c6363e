#include "server/calls/ThingCalls.h"

#include "avatar/record/ClothElementData.h"
#include "commerce/shop/GoodBase.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/ThingRows.h"
#include "editor/modelbuilder/RTCElementSegment.h"
#include "engine/web/WebForm.h"
#include "inventory/BagList.h"
#include "net/http/UntilThere.h"
#include "proto/records/MasterData.h"
#include "proto/records/SceneListData.h"
#include "social/friends/UserTL.h"

using SharedCall::Ask;
using SharedCall::Form;
using SharedCall::Ignore;
using SharedCall::Read;

static void AskWhether(const char* path, const Form& form, Asking how,
                       const Callback<bool>& callback) {
    Ask(
        path, form, [callback](const Json&) { callback(true); },
        [callback](const Json&) { callback(false); }, how);
}

static void AskToMake(const char* path, const Form& form,
                      const Callback<bool, std::string, std::string>& callback) {
    Ask(
        path, form,
        [callback](const Json& reply) {
            callback(true, reply["bag_id"].AsText(), reply["item_id"].AsText());
        },
        [callback](const Json& refusal) {
            SharedCall::SayRefused(refusal);
            callback(false, "", "");
        });
}

// -- The bag, gifts and the shop ---------------------------------------------------------------------

void ThingCalls::GetBagTabList(Many<BagTab> callback) {
    Ask(PROTOCOLS::bagTab, {}, Read("tab_list", callback), &Ignore);
}

void ThingCalls::BagUseFun(const std::string& bag_id, int use_num, Worked callback) {
    AskWhether(PROTOCOLS::bagUse, {{"bag_id", bag_id}, {"use_num", ToText(use_num)}}, Asking::Busy,
               callback);
}

void ThingCalls::BagClicFun(const std::string& bag_id) {
    Ask(PROTOCOLS::bagClick, {{"bag_id", bag_id}}, &Ignore, &Ignore, Asking::Quiet);
}

void ThingCalls::MakingFood(const std::string& cookbook_id, Made callback) {
    AskToMake(PROTOCOLS::cooking, {{"cookbook_id", cookbook_id}}, callback);
}

void ThingCalls::ShopGoodsBuySpecoal(const std::string& js, Made callback) {
    AskToMake(PROTOCOLS::shopGoodsBuySpecial, {{"goods_list", js}}, callback);
}

void ThingCalls::ShopGoodsInfo(const std::string& goods_id, One<GoodBase> callback) {
    Ask(PROTOCOLS::shopGoodsInfo, {{"goods_id", goods_id}}, Read("goods_info", callback), &Ignore);
}

void ThingCalls::GetGiftList(Many<CFG_Vantor_Gifts> callback) {
    Ask(PROTOCOLS::giftsList, {}, Read("gifts_list.list", callback), &Ignore);
}

void ThingCalls::GiftSend(const std::string& uid, const std::string& gifts_id, int gift_num,
                          One<MasterData> callback) {
    Ask(PROTOCOLS::giftsSend, {{"uid", uid}, {"gifts_id", gifts_id}, {"gifts_num", gift_num}},
        Read("accepter", callback), &Ignore);
}

void ThingCalls::PetsFollowSimple(const std::string& pets_id, const std::string& type,
                                  const Callback<>& act) {
    Ask(
        PROTOCOLS::petsFollowSimple, {{"pets_id", pets_id}, {"type", type}},
        [act](const Json&) { act(); }, &Ignore, Asking::Quiet);
}

// -- The user's works --------------------------------------------------------------------------------

void ThingCalls::GetSceneList(const std::string& uid, int page, Many<SceneListData> callback) {
    Ask(PROTOCOLS::userScene, {{"uid", uid}, {"page", page}}, Read("scene_list.list", callback),
        &Ignore, Asking::Quiet);
}

void ThingCalls::SceneMineTop(const std::string& scene_id, const std::string& type,
                              Worked callback) {
    AskWhether(PROTOCOLS::sceneMineTop, {{"scene_id", scene_id}, {"type", type}}, Asking::Quiet,
               callback);
}
void ThingCalls::SceneDelect(const std::string& scene_id, Worked callback) {
    SceneDelect(scene_id, Asking::Quiet, callback);
}
void ThingCalls::SceneDelect(const std::string& scene_id, Asking how, Worked callback) {
    AskWhether(PROTOCOLS::sceneMineDelete, {{"scene_id", scene_id}}, how, callback);
}
void ThingCalls::SceneOpen(const std::string& scene_id, const std::string& public_,
                           Worked callback) {
    SceneOpen({{"scene_id", scene_id}, {"public", public_}}, Asking::Quiet, callback);
}
void ThingCalls::SceneOpen(const Form& scene, Asking how, Worked callback) {
    AskWhether(PROTOCOLS::sceneMineOpen, scene, how, callback);
}
void ThingCalls::ElementMineTop(const std::string& element_id, const std::string& type,
                                Worked callback) {
    AskWhether(PROTOCOLS::elementMineTop, {{"element_id", element_id}, {"type", type}},
               Asking::Quiet, callback);
}
void ThingCalls::ElementMineDelete(const std::string& element_id, Worked callback) {
    AskWhether(PROTOCOLS::elementMineDelete, {{"element_id", element_id}}, Asking::Quiet, callback);
}

void ThingCalls::GetSceneTypesAndStyples(UntilThere& kinds, Many<SceneTypesData> types,
                                         Many<SceneStypleIDData> styles) {
    kinds.Ask(PROTOCOLS::sceneTypesAndStyles, {}, Callback<Json>([=](const Json& reply) {
                  Read("types", types)(reply);
                  Read("style", styles)(reply);
              }));
}

void ThingCalls::GetMouldDataByElementId(const std::string& id, One<RTCElementSegment> callback) {
    Ask(PROTOCOLS::elementModelData, {{"element_id", id}}, Read("element_data", callback), &Ignore,
        Asking::Quiet);
}

void ThingCalls::GetClothMine(const std::string&, Many<ClothElementData> callback) {
    Ask(PROTOCOLS::clothMine, {}, Read("cloth_list", callback), &Ignore, Asking::Quiet);
}
void ThingCalls::GetUserMould(const std::string&, Many<ClothElementData> callback) {
    Ask(PROTOCOLS::userModel, {}, Read("model_list", callback), &Ignore, Asking::Quiet);
}

// -- The profile -------------------------------------------------------------------------------------

void ThingCalls::UserInfoSet(const std::string& pro, const std::string& proData) {
    Ask(
        PROTOCOLS::userInfoSet, {{pro, proData}},
        [](const Json& reply) {
            if (reply["user_info"].Has("age"))
                MainAccountData::Instance()->userBase->age = reply["user_info"]["age"].AsText();
        },
        &Ignore, Asking::Quiet);
}

void ThingCalls::GetTiLI(UntilThere& stamina, One<UserTL> callback) {
    stamina.Ask(PROTOCOLS::userTL, {}, Read("user_tl", callback));
}
