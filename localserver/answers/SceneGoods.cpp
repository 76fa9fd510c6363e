// Scenes that the makers sell: whoever buys one gets a copy, to change it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

static Json Find(const char* key, const std::string& value) {
    for (const Json& goods :
         Answers::Read("scene/sceneUgcSystem").value()["scene_list"]["list"].Items())
        if (goods[key].AsText() == value)
            return goods;
    return {};
}

std::string GoodsOfScene(const std::string& sceneId) {
    return Find("scene_id", sceneId)["goods_id"].AsText();
}

std::string CopiedFrom(const Account& owner, const std::string& sceneId) {
    for (const Json& scene : owner.kept["scenes"].Items())
        if (scene["scene_id"].AsText() == sceneId)
            return scene["scene_id_origin"].AsText();
    return "";
}

static Json About(const Question& question) {
    Json goods = Find("goods_id", question["goods_id"]);
    if (goods.IsNull())
        return Refuse("404", "No such goods");
    Json scene = Json::Object({{"scene_id", goods["scene_id"]}});
    for (const auto& room : World::Get().rooms)
        if (room->scene_id == goods["scene_id"].AsText())
            scene.Set("room_id", room->room_id);
    return Json::Object({{"goods_info", goods.Set("scene", scene)}});
}

Json BuyScene(Account& user, const std::string& goodsId) {
    Json goods = Find("goods_id", goodsId);
    if (goods.IsNull())
        return {};
    Json reply = Json::Object();
    if (!user.Take(reply, goods["goods_jb"].AsInt(), goods["goods_zs"].AsInt()))
        return reply;
    const std::string id = World::Get().NewId(), draft = "0";
    Json scenes = Json::Array({Json::Object({{"scene_id", id},
                                             {"scene_id_origin", goods["scene_id"]},
                                             {"scene_name", goods["goods_name"]},
                                             {"scene_icon", goods["goods_icon"]},
                                             {"scene_status", draft}})});
    for (const Json& scene : user.kept["scenes"].Items())
        scenes.Append(scene);
    user.kept.Set("scenes", scenes);
    return reply.Set("scene_id", id);
}

static Json ListOwn(const Question& question) {
    Json rows = Json::Array();
    for (const Json& scene : question.account->kept["scenes"].Items())
        if (question["scene_status"].empty() || scene["scene_status"] == question["scene_status"])
            rows.Append(scene);
    return Json::Object({{"scene_list", Page(question, rows)}});
}

const Answers::List sceneGoodsAnswers = {
    {"shop/shopGoodsInfo", &About},
    {"scene/sceneMine", &ListOwn},
};
