// How avatars look. Each user has one look here, and its id is the user's.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"

static Json Save(const Question& question) {
    auto wear = Json::Parse(question["mould_wear"]);
    if (!wear || !wear->IsObject())
        return Refuse("400", "This is no look");
    Json look = Json::Object({{"mould_face", question["mould_face"]},
                              {"mould_body", question["mould_body"]},
                              {"mould_wear", question["mould_wear"]},
                              {"mould_gender", engine::ToInt(question["mould_gender"], 2)},
                              {"element_data", WornElements(*wear)}});
    Account& user = *question.account;
    bool isSuit = question["source"] == "2"; // one more to choose from
    if (!isSuit) {
        user.user_mould = look;
        user.user_base.Set("mould_id", user.Id());
    }
    return Json::Object({{"mould_id", user.Id()}, {"mould_data", look}});
}

// Each user has one look here: the copy takes its place.
static Json Copy(const Question& question) {
    Json look = BroughtLook(question["mould_id"]);
    if (look.IsNull())
        return Refuse("404", "There is no such look");
    question.account->user_mould = look;
    return Json::Object(
        {{"mould_data", Json::Object({{"mould_id", question.account->Id()},
                                      {"mould_gender", look["mould_gender"].AsText()},
                                      {"mould_icon", question.account->user_base["avatar"]},
                                      {"mould_status", "1"}})}});
}

static Json Current(const Question& question) {
    const Account& user = *question.account;
    return Json::Object({{"mould_current", Json::Object({{"mould_id", user.Id()},
                                                         {"mould_data", user.user_mould}})}});
}

static Json Data(const Question& question) {
    auto person = Accounts::ById(question["mould_id"]);
    return person ? Json::Object({{"mould_data", person->user_mould}})
                  : Refuse("404", "There is no such look");
}

// What avatars can do, one kind at a time.
static Json Actions(const Question& question) {
    Json chosen = Json::Array();
    Json all = Answers::Read("user/actionlist").value();
    for (const Json& action : all["action_list"].Items())
        if (action["action_type_id"].AsText() == question["action_type_id"])
            chosen.Append(action);
    return Json::Object({{"action_list", chosen}});
}

const Answers::List lookAnswers = {
    {"user/mouldSave", &Save}, {"user/mouldSystemCopy", &Copy}, {"user/mouldUserCurrent", &Current},
    {"user/mouldData", &Data}, {"user/actionlist", &Actions},
};
