// The first day of new users, if the server leads them. Else guides, which lie in front of everything, are only for who
// signs in with a phone number that begins with 1377. The designers' table vantor_guide has the steps.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"

#include <map>

constexpr const char *Step = "guide_step", *Finished = "guide_finish",
                     *Told = "guide_told"; // the part that was told last, and its reward
constexpr const char* AllDone = "1017";    // clients show the reward that comes with it
constexpr const char *Lantern = "1", *Hat = "hat002";
constexpr const char* LanternPart = "1003"; // in which it is bought, again if the part begins again

bool WantsGuides(const Account& user) {
    return user.kept.Has("guided") || user.key.starts_with("mobile 1377");
}

static const std::map<std::string, Json>& Steps() {
    static const std::map<std::string, Json> steps = [] {
        std::map<std::string, Json> made;
        const Json tables = BuiltInTables().value();
        for (const Json& row : tables["vantor_guide"].Items())
            made[row["guide_id"].AsText()] = row;
        return made;
    }();
    return steps;
}

static std::string StepOf(const Account& user) {
    return user.kept.Has(Step) ? user.kept[Step].AsText() : "1001";
}

Json GuideOf(const Account& user) {
    const bool isDone = !WantsGuides(user) || StepOf(user) == AllDone;
    Json finished = user.kept[Finished].IsArray() ? user.kept[Finished] : Json::Array();
    if (!WantsGuides(user))
        for (const auto& [id, row] : Steps())
            if (const std::string range = row["guide_range"].AsText(); !range.empty())
                finished.Append(range);
    return Json::Object({{"guide_id", isDone ? AllDone : StepOf(user).c_str()},
                         {"guide_stage", isDone ? "2" : "1"},
                         {"guide_stage_max", "2"},
                         {"guide_task_open", 0},
                         {"guide_finish", finished}});
}

// The first row of the next part, or the end.
static std::string After(const std::string& id) {
    for (const auto& [next, row] : Steps())
        if (row["guide_id_pre"].AsText() == id && !row["guide_range"].AsText().size())
            return next;
    return AllDone;
}

// Of a part that is done already, clients may tell again when an answer was lost: they get the same one, and nothing comes
// twice.
static Json Complete(const Question& question) {
    Account& user = *question.account;
    auto step = Steps().find(question["guide_id"]);
    if (!WantsGuides(user))
        return Refuse("404", "You know your way around");
    Json reply = Json::Object({{"reward", Json::Object()}});
    const bool skips = question["skip"] == "1";
    if (step == Steps().end() && !skips)
        return Refuse("404", "There is no such step");
    const std::string range = skips ? "" : step->second["guide_range"].AsText();
    if (!range.empty()) {
        Json finished = user.kept[Finished].IsArray() ? user.kept[Finished] : Json::Array();
        user.kept.Set(Finished, finished.Append(range));
    } else if (skips)
        user.kept.Set(Step, AllDone);
    else if (StepOf(user) <= question["guide_id"]) {
        user.kept.Set(Step, After(question["guide_id"]));
        const Goods* hat = StepOf(user) == AllDone ? Goods::Find(Hat) : nullptr;
        if (hat && CountOwned(user, hat->id) == 0) {
            Own(user, *hat, 1);
            reply.Set("reward", RewardOf({{hat, 1}}));
        }
        user.kept.Set(Told,
                      Json::Object({{"step", question["guide_id"]}, {"reward", reply["reward"]}}));
    } else if (user.kept[Told]["step"].AsText() == question["guide_id"])
        reply.Set("reward", user.kept[Told]["reward"]);
    return reply.Set("user_guide", GuideOf(user));
}

bool IsGuideGift(const GoodsLines& lines, const Account& user) {
    return WantsGuides(user) && StepOf(user) != AllDone && lines.size() == 1 &&
           lines[0].first->id == Lantern && lines[0].second == 1 &&
           (StepOf(user) == LanternPart || CountOwned(user, Lantern) == 0);
}

static Json ListElements(const Question& question) {
    Json list = Json::Array();
    for (const std::string& id : engine::Split(question["element_ids"], ","))
        if (const Goods* goods = Goods::Find(id))
            list.Append(AboutGoods(*goods, *question.account)["element"]);
    return Json::Object({{"element_list", list}});
}

const Answers::List guideAnswers = {
    {"user/userGuideComplete", &Complete},
    {"element/elementListByElementids", &ListElements},
};
