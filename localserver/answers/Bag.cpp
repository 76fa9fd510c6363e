// What users have in their bags. Everybody begins with replies/bag/bagList.json.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

#include <algorithm>

static Json Bag(const Account& user) {
    return user.kept.Has("bag") ? user.kept["bag"]
                                : Answers::Read("bag/bagList").value()["bag_list"]["list"];
}

void PutIntoBag(Account& user, const Json& thing) {
    Json things = Json::Array();
    bool isKnown = false;
    int highest = 0;
    for (Json one : Bag(user).Items()) {
        highest = std::max(highest, one["bag_id"].AsInt());
        if (one["bag_type"] == thing["bag_type"] && one["item_id"] == thing["item_id"]) {
            isKnown = true;
            one.Set("item_count", one["item_count"].AsInt() + 1);
        }
        things.Append(one);
    }
    if (!isKnown) {
        Json added = thing;
        added.Set("bag_id", ToText(highest + 1)).Set("item_count", 1).Set("is_new", 1);
        things.Append(added.Set("item_pos", highest + 1));
    }
    user.kept.Set("bag", things);
}

// "orderType" 1: the newest first.
static Json ListBag(const Question& question) {
    const std::string type = question["bag_type"];
    std::vector<Json> things;
    for (const Json& thing : Bag(*question.account).Items())
        if (type.empty() || type == "0" || thing["bag_type"].AsText() == type)
            things.push_back(thing);
    if (question["orderType"] == "1")
        std::ranges::reverse(things);
    Json rows = Json::Array();
    for (const Json& thing : things)
        rows.Append(thing);
    return Json::Object({{"bag_list", Page(question, rows)}});
}

// It isn't new any more.
static Json Click(const Question& question) {
    Json things = Json::Array();
    for (Json thing : Bag(*question.account).Items()) {
        if (thing["bag_id"].AsText() == question["bag_id"])
            thing.Set("is_new", 0);
        things.Append(thing);
    }
    question.account->kept.Set("bag", things);
    return Json::Object();
}

// How many there are of a kind, as if they were one thing.
static Json About(const Question& question) {
    Json found = Json::Object({{"bag_type", question["bag_type"]}, {"item_count", 0}});
    int count = 0;
    for (const Json& thing : Bag(*question.account).Items())
        if (thing["bag_type"].AsText() == question["bag_type"]) {
            found = thing;
            count += thing["item_count"].AsInt();
        }
    return Json::Object({{"bag_info", found.Set("item_count", count)}});
}

// By "bag_id", or anything of a "bag_type". What lasts, such as a lantern, is there again afterwards.
static Json Use(const Question& question) {
    constexpr int Lasts = 2;
    int number = std::max(1, engine::ToInt(question["use_num"], 1));
    bool isUsed = false;
    Json left = Json::Array();
    for (Json thing : Bag(*question.account).Items()) {
        int count = thing["item_count"].AsInt();
        bool isMeant = question.form.contains("bag_id")
                           ? thing["bag_id"].AsText() == question["bag_id"]
                           : thing["bag_type"].AsText() == question["bag_type"];
        if (!isUsed && isMeant && count >= number) {
            isUsed = true;
            if (thing["item_count_type"].AsInt() != Lasts)
                thing.Set("item_count", count -= number);
        }
        if (count > 0)
            left.Append(thing);
    }
    if (!isUsed)
        return Refuse("110143", "There is none left");
    question.account->kept.Set("bag", left);
    return Json::Object();
}

const Answers::List bagAnswers = {
    {"bag/bagList", &ListBag},
    {"bag/bagInfo", &About},
    {"bag/bagUse", &Use},
    {"bag/bagClick", &Click},
};
