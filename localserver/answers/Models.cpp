// The 3D models that somebody built: drafts, and published ones, which their makers find in the catalogue of the scene
// editor. Others find those that are for sale.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/Uploads.h"
#include "localserver/World.h"

#include <ranges>

// Answers what the scene editor asks about built models, and tells other code which published ones
// exist and what they cost. Records lie in the world's model map under their id, while the models
// that everybody has come from files and are no part of that map. Saving writes a whole record
// after its checks, and deleting sets a mark on it, so a deleted model leaves the lists but can
// still be looked up by id. Drafts and published models share the map and differ in "is_draft",
// which the lists, the sale and the lookups go by.
constexpr int Draft = 1; // "is_draft"
// The presence of this key counts, not its value. Lists and the sale ask for it, IsPublishedModel
// doesn't.
constexpr const char* Gone = "is_deleted";

// Everybody has some from the start.
static std::vector<Json> Everybodys(const char* path) {
    // The entries are copied into a vector, because the file they are read from is gone when this
    // returns.
    const Json file = Answers::Read(path).value();
    const auto models = file["element_list"]["list"].Items();
    return {models.begin(), models.end()};
}

static bool IsDraft(const Json& model) { return model["is_draft"].AsInt() == Draft; }

// -- Those of one user -------------------------------------------------------------------------------------------------------

// "source" is 1 for drafts, 2 for published ones.
static Json ListOwn(const Question& question) {
    // First come the user's own undeleted models, then everybody's except those whose ids the user
    // has put into "deletedModels". The filter for drafts runs over both kinds afterwards, and
    // paging comes last, so that pages are cut from what is really shown.
    const Account& user = *question.account;
    std::vector<Json> models;
    for (const auto& [id, model] : World::Get().models)
        if (model["user_id"].AsText() == user.Id() && !model.Has(Gone))
            models.insert(models.begin(), model);
    for (const Json& model : Everybodys("element/elementModelDraft"))
        if (!user.kept["deletedModels"].Has(model["element_id"].AsText()))
            models.push_back(model);
    Json rows = Json::Array();
    // Two truth values are compared here: source "1" keeps the drafts, and anything else, even an
    // empty one, keeps the published models.
    for (Json& model : models)
        if (IsDraft(model) == (question["source"] == "1"))
            rows.Append(model.Set("model_prefab_json", nullptr)); // comes with the model itself
    return Json::Object({{"element_list", Page(question, rows)}});
}

// Looks among the asker's own models first, then in both files of everybody's. A model built by
// somebody else gets the same 404 as an unknown id. "deletedModels" isn't asked here, so one of
// everybody's that the user removed from the list is still found.
static Json Find(const Question& question) {
    const std::string id = question["element_id"];
    const Json* built = World::Get().models.Get(id);
    if (built && (*built)["user_id"].AsText() == question.account->Id() && !built->Has(Gone))
        return Json::Object({{"element_data", *built}});
    for (const char* path : {"element/elementModelDraft", "element/elementModelSystem"})
        for (const Json& model : Everybodys(path))
            if (model["element_id"].AsText() == id)
                return Json::Object({{"element_data", model}});
    return Refuse("404", "No such model");
}

// What stands in scenes of it stays there.
static Json Delete(const Question& question) {
    // A built model is marked in its own record, for everyone. Any other id is merely noted with
    // the user, so that one of everybody's models vanishes from this user's list and stays in the
    // lists of others.
    const std::string id = question["element_id"];
    if (Json* built = World::Get().models.Get(id)) {
        if ((*built)["user_id"].AsText() != question.account->Id())
            return Refuse("403", "This model isn't yours");
        built->Set(Gone, 1);
        return Json::Object();
    }
    // The ids are the keys of this object, so ListOwn can ask with Has, and deleting the same one
    // twice changes nothing.
    Json deleted = question.account->kept["deletedModels"];
    question.account->kept.Set("deletedModels", deleted.Set(id, 1));
    return Json::Object();
}

// -- Saving ------------------------------------------------------------------------------------------------------------------

static Json WhyNot(const Question& question, const Json& before) {
    // The first check that fails gives the refusal, and a null answer means that Save may go on. A
    // draft has to bring its model as JSON, a published one as an uploaded file.
    const bool isDraft = question["is_sell"] == "-1";
    if (question["element_name"].empty())
        return Refuse("400", "It needs a name");
    if (!Uploads::Read(question["element_icon"]))
        return Refuse("400", "It needs a picture");
    if (isDraft ? question["element_prefab_json"].empty()
                : !Uploads::Read(question["element_prefab"]))
        return Refuse("400", "There is no model in it");
    // A price of 0 passes: such a model is published but not for sale, as IsForSale wants more
    // than 0.
    if (!isDraft && engine::ToInt(question["element_jb"], -1) < 0)
        return Refuse("400", "That price isn't allowed");
    // "before" is null for a new model and for an id that isn't in the map, so there is no owner
    // to compare with.
    if (!before.IsNull() && before["user_id"].AsText() != question.account->Id())
        return Refuse("403", "This model isn't yours");
    return {};
}

// With an "element_id" it takes the place of that one. "is_sell" is -1 for drafts.
static Json Save(const Question& question) {
    const std::string known = question["element_id"];
    auto& models = World::Get().models;
    // The map is asked with contains first, since reading a missing key with [] would add an empty
    // record under it.
    if (Json refusal =
            WhyNot(question, known.empty() || !models.contains(known) ? Json() : models[known]);
        !refusal.IsNull())
        return refusal;
    // Once WhyNot has agreed, a known id in the map is sure to be the user's own. It is kept, so
    // scenes that use it get the new version. An empty id or one from everybody's files gets a
    // fresh id that starts with "built".
    const bool isOwn = models.contains(known);
    const std::string id = isOwn ? known : "built" + World::Get().NewId();
    if (!isOwn && !known.empty())
        Delete(question); // it takes the place of one that everybody has
    // The record is made anew rather than changed, so saving a deleted model of one's own also
    // drops the mark and brings it back. Some values are stored under two names, such as
    // "element_shard" and "model_shard", the latter being what PublishedModel reads.
    Json model = Json::Object({{"element_id", id},
                               {"element_type_id", question["element_sub_type_id"]},
                               {"element_style", question["style_id"]},
                               {"model_icon", question["element_icon"]},
                               {"model_prefab", question["element_prefab"]},
                               {"model_shard", question["element_shard"]},
                               {"model_prefab_json", question["element_prefab_json"]},
                               {"is_draft", int(question["is_sell"] == "-1")},
                               {"user_id", question.account->Id()}});
    for (const char* field : {"element_sub_type_id", "element_third_type_id", "element_name",
                              "element_mesh", "element_shard", "element_jb"})
        model.Set(field, question[field]);
    models[id] = model;
    return Json::Object({{"element_info", Json::Object({{"element_id", id}})}});
}

// -- In scenes ---------------------------------------------------------------------------------------------------------------

static std::vector<std::string> NewestFirst(const std::function<bool(const Json&)>& isWanted) {
    // Inserting at the front turns the map's order around: a, b, c become c, b, a. Drafts and
    // deleted models are dropped before isWanted is asked.
    std::vector<std::string> ids;
    for (const auto& [id, model] : World::Get().models)
        if (!IsDraft(model) && !model.Has(Gone) && isWanted(model))
            ids.insert(ids.begin(), id);
    return ids;
}
static bool IsForSale(const Json& model) {
    return model["element_jb"].AsInt() > 0 && !IsDraft(model) && !model.Has(Gone);
}
static bool IsBy(const Json& model, const Account& user) {
    return model["user_id"].AsText() == user.Id();
}

std::vector<std::string> ModelsOf(const Account& maker) {
    return NewestFirst([&](const Json& model) { return IsBy(model, maker); });
}
// The reader's own models are left out, as PublishedModel lets makers have theirs for nothing.
std::vector<std::string> ModelsForSale(const Account& reader) {
    return NewestFirst([&](const Json& model) { return IsForSale(model) && !IsBy(model, reader); });
}

// A deleted model still counts, so that scenes in which it stands can go on showing it.
bool IsPublishedModel(const std::string& id) {
    const Json* model = World::Get().models.Get(id);
    return model && !IsDraft(*model);
}

// Its maker, and whoever it isn't sold to, has it for nothing.
Json PublishedModel(const std::string& id, const Account& reader) {
    if (!IsPublishedModel(id))
        return {};
    // This can't be null, since IsPublishedModel has just found the same id.
    const Json& model = *World::Get().models.Get(id);
    constexpr const char *thing = "10", *file = "2", *free = "2", *paid = "1";
    // With a price of 50, a stranger is told "50" and has the model only if they own one. Its
    // maker is told "0" and has it. Once it is deleted it is no longer for sale, so it costs
    // nobody anything.
    const bool costs = IsForSale(model) && !IsBy(model, reader);
    return Json::Object({{"element_id", id},
                         {"element_name", model["element_name"]},
                         {"element_buy_type", costs ? paid : free},
                         {"element_jb", costs ? model["element_jb"].AsText() : "0"},
                         {"element_zs", "0"},
                         {"element_category", thing},
                         {"load_level", "2"},
                         {"model_id", id},
                         {"model_name", model["element_name"]},
                         {"model_icon", model["model_icon"]},
                         {"model_prefab", model["model_prefab"]},
                         {"model_prefab_type", file},
                         {"model_shard", model["model_shard"]},
                         {"haved", int(!costs || CountOwned(reader, id) > 0)},
                         {"usable", 1}});
}

// As it is now: its maker may have changed it.
const Goods* ModelAsGoods(const std::string& id) {
    // Entries of a std::map stay where they are when others are added, so a pointer handed out
    // earlier remains valid. Another call for the same id refills the same entry, and holders of
    // the old pointer then see the new name and price.
    static std::map<std::string, Goods> all;
    const Json* model = World::Get().models.Get(id);
    if (!model || !IsForSale(*model))
        return nullptr;
    Goods& goods = all[id];
    goods.id = id;
    goods.name = (*model)["element_name"].AsText();
    goods.icon = (*model)["model_icon"].AsText();
    goods.model = (*model)["model_prefab"].AsText();
    goods.kind = Goods::Thing;
    goods.coins = (*model)["element_jb"].AsInt();
    goods.painterId = (*model)["user_id"].AsText();
    goods.isSeveral = true;
    return &goods;
}

// -- What there is to build with -----------------------------------------------------------------------------------------------

static Json ListThings(const Question&) {
    // The same fixed things for every asker. The id serves as name and prefab too and gives the
    // picture its path: "stool" has "furniture/stool.png".
    Json things = Json::Array();
    for (const char* id :
         {"stool", "table", "rocket", "chair", "bench", "armchair", "bookcase", "cactus", "tree"})
        things.Append(Json::Object({{"model_id", id},
                                    {"model_name", id},
                                    {"model_icon", Format("furniture/{0}.png", id)},
                                    {"model_prefab", id}}));
    return Json::Object({{"model_list", things}});
}

const Answers::List modelAnswers = {
    {"element/elementModelDraft", &ListOwn},   {"element/elementModelData", &Find},
    {"element/elementMineDelete", &Delete},    {"element/elementModelUpload", &Save},
    {"element/elementModelList", &ListThings},
};
