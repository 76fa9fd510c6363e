// People: their profiles, and who follows whom.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Whose page it is: "uid", or whoever asks.
static Shared<Account> Whose(const Question& question) {
    return question["uid"].empty() ? question.account : Accounts::ById(question["uid"]);
}

static Json People(const Question& question, const std::function<bool(const Account&)>& wanted) {
    Json rows = Json::Array();
    for (const auto& person : World::Get().people)
        if (wanted(*person))
            rows.Append(Accounts::About(*person, question.account));
    return rows;
}

static Json Profile(const Question& question) {
    auto found = Whose(question);
    if (!found)
        return Refuse("404", "No such person");
    const Account& person = *found;
    Json profile = person.user_base;
    for (const char* secret : {"jb", "zs", "interest"})
        profile.Remove(secret);
    for (auto [field, value] : Accounts::About(person, question.account).Members())
        profile.Set(field, value);
    auto posts = std::ranges::count(World::Get().posts, person.Id(),
                                    [](const auto& post) { return std::string(post->user_id); });
    auto fans =
        People(question, [&](const Account& fan) { return fan.follows.Contains(person.Id()); });
    profile.Set("follow_num", person.follows.size());
    profile.Set("fans_num", fans.Size());
    profile.Set("circle_num", posts);
    profile.Set("scene_num", 1);
    for (const char* choice : {"modelling", "modelling_3d"})
        profile.Set(choice, person.kept[choice].AsText());
    profile.Set("zan_num", 0);
    profile.Set("in_black", int(person.blocks.Contains(question.account->Id())));
    return Json::Object({{"user_info", profile}});
}

// -- Following ---------------------------------------------------------------------------------------

static Json SetFollow(const Question& question, bool isOn) {
    auto person = Accounts::ById(question["user_id_f"]);
    if (!person || person == question.account)
        return Refuse("404", "No such person");
    List<Text>& follows = question.account->follows;
    follows.Remove(person->Id());
    if (isOn)
        follows.push_back(person->Id());
    return Json::Object({{"follow", Accounts::About(*person, question.account)["follow"]}});
}
static Json Follow(const Question& question) { return SetFollow(question, true); }
static Json CancelFollow(const Question& question) { return SetFollow(question, false); }

static Json FollowMany(const Question& question) {
    for (const std::string& id : engine::Split(question["uids"], ",")) {
        Question one = question;
        one.form["user_id_f"] = id;
        Follow(one);
    }
    return Json::Object();
}

static Json FollowStatus(const Question& question) {
    auto ids = engine::Split(question["user_ids"], ",");
    return Json::Object({{"follow_status", People(question, [&](const Account& person) {
                              return std::ranges::find(ids, person.Id()) != ids.end();
                          })}});
}

// -- Lists -------------------------------------------------------------------------------------------

enum class Relation { Followed, Fan, Friend }; // friends follow each other

static Json ListRelated(const Question& question, Relation relation) {
    auto whose = Whose(question);
    if (!whose)
        return Refuse("404", "No such person");
    auto rows = People(question, [&](const Account& person) {
        bool isFollowed = whose->follows.Contains(person.Id());
        bool isFan = person.follows.Contains(whose->Id());
        return relation == Relation::Followed ? isFollowed
               : relation == Relation::Fan    ? isFan
                                              : isFollowed && isFan;
    });
    return Json::Object({{"friend", Page(question, rows)}});
}
static Json ListFollows(const Question& q) { return ListRelated(q, Relation::Followed); }
static Json ListFans(const Question& q) { return ListRelated(q, Relation::Fan); }
static Json ListFriends(const Question& q) { return ListRelated(q, Relation::Friend); }

static Json ListByIds(const Question& question) {
    auto ids = engine::Split(question["uids"], ",");
    return Json::Object({{"user_list", People(question, [&](const Account& person) {
                              return std::ranges::find(ids, person.Id()) != ids.end();
                          })}});
}

static Json Search(const Question& question) {
    std::string wanted = engine::ToLower(question["content"]);
    auto rows = People(question, [&](const Account& person) {
        std::string name = engine::ToLower(person.user_base["nickname"].AsText());
        return !wanted.empty() && (person.Id() == wanted || name.contains(wanted));
    });
    return Json::Object({{"user_list", Page(question, rows)}});
}

// Whom the user doesn't follow yet.
static Json Recommend(const Question& question) {
    const Account& reader = *question.account;
    Json some = Json::Array();
    for (const Json& person : People(question, [&](const Account& p) {
                                  return &p != &reader && !reader.follows.Contains(p.Id());
                              }).Items())
        if (int(some.Size()) < engine::ToInt(question["count"], 15))
            some.Append(person);
    return Json::Object({{"user_list", some}});
}

static Json SetBlack(const Question& question) {
    List<Text>& blocks = question.account->blocks;
    blocks.Remove(question["uid"]);
    if (question["type"] == "1")
        blocks.push_back(question["uid"]);
    return Json::Object();
}

const Answers::List friendAnswers = {
    {"user/userInfo", &Profile},
    {"user/userListByUserids", &ListByIds},
    {"user/userSearch", &Search},
    {"user/userRecommendList", &Recommend},
    {"user/userBlackSet", &SetBlack},
    {"circle/friendFollow", &Follow},
    {"circle/friendFollowCancel", &CancelFollow},
    {"circle/friendFollowMulti", &FollowMany},
    {"circle/friendFollowStatus", &FollowStatus},
    {"circle/friendFollowList", &ListFollows},
    {"circle/friendFansList", &ListFans},
    {"circle/friendListNew", &ListFriends},
};
