// How avatars look. Each user has one look here, whose id is the user's, and suits to put on.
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
    if (question["source"] == "2") {
        int number = user.kept["suits_made"].AsInt() + 1;
        user.kept.Set("suits_made", number);
        Json suit = Json::Object({{"mould_id", Format("{0}-{1}", user.Id(), number)},
                                  {"mould_name", question["mould_name"]},
                                  {"mould_gender", question["mould_gender"]},
                                  {"mould_icon", question["mould_icon"]},
                                  {"mould_data", look}});
        Json suits = user.kept["suits"].IsNull() ? Json::Array() : user.kept["suits"];
        suits.Append(suit);
        user.kept.Set("suits", suits);
        return Json::Object({{"mould_id", suit["mould_id"]}, {"mould_data", look}});
    }
    user.user_mould = look;
    user.user_base.Set("mould_id", user.Id());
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

static Json Suits(const Question& question) {
    Json suits = question.account->kept["suits"];
    return Json::Object({{"suit_list", suits.IsNull() ? Json::Array() : suits}});
}

static Json DeleteSuit(const Question& question) {
    Json left = Json::Array();
    for (const Json& suit : question.account->kept["suits"].Items())
        if (suit["mould_id"].AsText() != question["mould_id"])
            left.Append(suit);
    if (left.Size() == question.account->kept["suits"].Size())
        return Refuse("404", "There is no such suit");
    question.account->kept.Set("suits", left);
    return Json::Object();
}

// What stands behind somebody on their pages, and their pose.
static Json SetModelling(const Question& question) {
    for (const char* field : {"modelling", "modelling_3d"})
        question.account->kept.Set(field, question[field]);
    return Json::Object();
}

static Json Data(const Question& question) {
    for (const Json& suit : question.account->kept["suits"].Items())
        if (suit["mould_id"].AsText() == question["mould_id"])
            return Json::Object({{"mould_data", suit["mould_data"]}});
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
    {"user/mouldSave", &Save},
    {"user/mouldSystemCopy", &Copy},
    {"user/mouldUserCurrent", &Current},
    {"user/mouldData", &Data},
    {"user/actionlist", &Actions},
    {"user/mouldSuitCustom", &Suits},
    {"user/mouldSuitCustomDelete", &DeleteSuit},
    {"user/userModellingSet", &SetModelling},
};
