// The 3D models that somebody built.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

// Everybody has some from the start. "source" is 1 for drafts, 2 for published ones.
static Json ListOwn(const Question& question) {
    Json rows = Json::Array(), file = Answers::Read("element/elementModelDraft").value();
    for (const Json& model : file["element_list"]["list"].Items())
        if ((model["is_draft"].AsInt() == 1) == (question["source"] == "1") &&
            !question.account->kept["deletedModels"].Has(model["element_id"].AsText()))
            rows.Append(model);
    return Json::Object({{"element_list", Page(question, rows)}});
}

static Json Find(const Question& question) {
    for (const char* path : {"element/elementModelDraft", "element/elementModelSystem"})
        for (const Json& model : Answers::Read(path).value()["element_list"]["list"].Items())
            if (model["element_id"].AsText() == question["element_id"])
                return Json::Object({{"element_data", model}});
    return Refuse("404", "No such model");
}

static Json Delete(const Question& question) {
    Json deleted = question.account->kept["deletedModels"];
    question.account->kept.Set("deletedModels", deleted.Set(question["element_id"], 1));
    return Json::Object();
}

const Answers::List modelAnswers = {
    {"element/elementModelDraft", &ListOwn},
    {"element/elementModelData", &Find},
    {"element/elementMineDelete", &Delete},
};
