// Scenes that the makers sell: whoever buys one gets a copy, to change it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

std::string GoodsOfScene(const std::string& sceneId) {
    auto found = std::ranges::find(Goods::All(), sceneId, &Goods::sceneId);
    return found == Goods::All().end() || sceneId.empty() ? "" : found->id;
}

std::string CopiedFrom(const Account& owner, const std::string& sceneId) {
    for (const Json& scene : owner.kept["scenes"].Items())
        if (scene["scene_id"].AsText() == sceneId)
            return scene["scene_id_origin"].AsText();
    return "";
}

std::string CopyScene(Account& user, const Goods& goods) {
    const std::string id = World::Get().NewId(), draft = "0";
    Json scenes = Json::Array({Json::Object({{"scene_id", id},
                                             {"scene_id_origin", goods.sceneId},
                                             {"scene_name", goods.name},
                                             {"scene_icon", goods.icon},
                                             {"scene_status", draft}})});
    for (const Json& scene : user.kept["scenes"].Items())
        scenes.Append(scene);
    user.kept.Set("scenes", scenes);
    return id;
}

static Json ListOwn(const Question& question) {
    Json rows = Json::Array();
    for (const Json& scene : question.account->kept["scenes"].Items())
        if (question["scene_status"].empty() || scene["scene_status"] == question["scene_status"])
            rows.Append(scene);
    return Json::Object({{"scene_list", Page(question, rows)}});
}

const Answers::List sceneGoodsAnswers = {
    {"scene/sceneMine", &ListOwn},
};
