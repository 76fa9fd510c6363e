// Who follows whom, and how people find each other.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Crowd.h"
#include "localserver/Inbox.h"
#include "localserver/Reactions.h"
#include "localserver/Tasks.h"
#include "localserver/World.h"

// Keeps and lists the ties between people. An account holds the ids of those it follows, so fans
// are found by going through everybody, and friends by looking at both sides. FollowedBy and
// FansOf make lists of ids, which ListRelated narrows by name and turns into pages. Following goes
// through SetFollow, whether for one person or for many. Whose gives the account that a list is
// about, or null when the "uid" belongs to nobody.
Shared<Account> Whose(const Question& question) {
    const std::string reader = question.account->Id(); // the asker, unless a "uid" is given
    return Accounts::ById(question["uid"].empty() ? reader : question["uid"]);
}

// -- Following ---------------------------------------------------------------------------------------

void StartToFollow(Account& fan, Account& person) {
    // Added without a look at what is there, so the caller must make sure that the fan doesn't
    // follow this person yet. SetFollow does so by removing the id first.
    fan.follows.push_back(person.Id());
    auto notice = Create<Notice>();
    notice->kind = Inbox::Fans;
    notice->user_id = fan.Id();
    notice->content = "follows you now";
    Inbox::Tell(person, notice);
    Inbox::Announce(person, Inbox::NewFan, fan, "{0} follows you now");
    // Counts for the person who gained a fan, not for the one who follows.
    Tasks::Note(person, "fan");
}

static Json SetFollow(const Question& question, bool isOn) {
    // Answered before the lookup, and nothing is stored for it.
    if (question["user_id_f"] == "npc") // somebody made up, whom the newbie guide tells to follow
        return Json::Object({{"follow", isOn ? 3 : 2}});
    auto person = Accounts::ById(question["user_id_f"]);
    if (!person || person == question.account)
        return Refuse("404", "No such person");
    // A block stops a new follow, but not taking one back.
    if (isOn && person->blocks.Contains(question.account->Id()))
        return Refuse("403", "They don't want that");
    // Removed in both cases. For a cancel that is all there is to do; for a follow it tells
    // whether the tie is new and keeps the id from being there twice.
    bool hasFollowed = question.account->follows.Remove(person->Id());
    // Already followed: the id goes back in, now at the end, and the person gets no second notice.
    if (isOn && hasFollowed) {
        question.account->follows.push_back(person->Id());
    } else if (isOn) {
        StartToFollow(*question.account, *person);
        Reactions::To(Reactions::Follow, {.by = question.account->Id(), .to = person->Id()});
    }
    // Read after the change, so the client gets the tie as it is now.
    return Json::Object({{"follow", Accounts::About(*person, question.account)["follow"]}});
}
static Json Follow(const Question& question) { return SetFollow(question, true); }
static Json CancelFollow(const Question& question) { return SetFollow(question, false); }

static Json FollowMany(const Question& question) {
    // The answers to the single follows are dropped: an unknown id or somebody who blocks the
    // asker is passed over, and the rest are still followed.
    for (const std::string& id : engine::Split(question["uids"], ",")) {
        Question one = question;
        one.form["user_id_f"] = id;
        Follow(one);
    }
    return Json::Object();
}

static Json ByIds(const Question& question, const std::string& ids) {
    Json rows = Json::Array();
    // Unknown ids are left out, so there can be fewer rows than ids. The order is that of the
    // request.
    for (const std::string& id : engine::Split(ids, ","))
        if (auto person = Accounts::ById(id))
            rows.Append(Accounts::About(*person, question.account));
    return rows;
}
static Json FollowStatus(const Question& question) {
    return Json::Object({{"follow_status", ByIds(question, question["user_ids"])}});
}
static Json ListByIds(const Question& question) {
    return Json::Object({{"user_list", ByIds(question, question["uids"])}});
}

// -- Lists -------------------------------------------------------------------------------------------

enum class Relation { Followed, Fan, Friend }; // friends follow each other

// A plain enum, since it is compared with the client's number: 0, 1 or 2. Other numbers act like
// LastFirst.
enum FollowOrder { LastFirst, FirstFirst, ByName };

// Before all others come those that were put to the top.
static std::vector<std::string> FollowedBy(const Account& person, bool onlyFriends,
                                           int order = LastFirst) {
    std::vector<std::string> ids;
    const Json& tops = person.kept["tops"];
    // New ids are added at the end, so going backwards gives the latest first. The count is made
    // an int so that an empty list starts at -1 and ends the loop.
    for (int i = int(person.follows.size()) - 1; i >= 0; --i)
        if (auto other = Accounts::ById(person.follows[i]);
            other && (!onlyFriends || other->follows.Contains(person.Id())))
            ids.push_back(other->Id());
    if (order == FirstFirst)
        std::ranges::reverse(ids);
    if (order == ByName)
        std::ranges::sort(ids, {}, [](const std::string& id) {
            return engine::ToLower(Accounts::ById(id)->user_base["nickname"].AsText());
        });
    // Comes last, because sorting afterwards would scatter those at the top. With 5, 8 and 9
    // followed in turn and 8 put to the top, the order is 9, 8, 5 before this step, and then 8
    // comes first.
    return GreatestFirst(ids, [&](const std::string& id) { return tops.Has(id); });
}

std::vector<std::string> FansOf(const Account& person) {
    std::vector<std::string> ids;
    // Nobody stores their own fans, so everybody's follows are searched.
    for (const auto& fan : World::Get().people)
        if (fan->follows.Contains(person.Id()))
            ids.push_back(fan->Id());
    // The crowd's fans come after the people. ListRelated uses the account of each id without a
    // check, so Accounts has to know these ids, too.
    for (int i = 0; i < Crowd::FansOf(person); ++i)
        ids.push_back(Crowd::FanNumber(i));
    return ids;
}

static Json NewestPost(const Account& person) {
    // The first match is the newest, so the search can stop there. Posts that aren't public are
    // passed over, even for their author; with no match the result is null.
    for (const auto& post : World::Get().posts) // the newest first
        if (post->user_id == person.Id() && post->isPublic)
            return Json::Object({{"post_id", post->post_id},
                                 {"post_type", 1},
                                 {"album_url", PictureOf(*post)},
                                 {"content", post->content},
                                 {"create_time", post->create_time}});
    return {};
}

static Json ListRelated(const Question& question, Relation relation) {
    auto whose = Whose(question);
    if (!whose)
        return Refuse("404", "No such person");
    // "order_type" has no effect on fans, who come in the order that FansOf gives.
    auto ids = relation == Relation::Fan ? FansOf(*whose)
                                         : FollowedBy(*whose, relation == Relation::Friend,
                                                      engine::ToInt(question["order_type"]));
    // Done before Page, so that the pages count just the matches. Case doesn't matter, and an
    // empty name leaves the list whole.
    if (std::string wanted = engine::ToLower(question["nickname"]); !wanted.empty())
        std::erase_if(ids, [&](const std::string& id) {
            auto name = Accounts::ById(id)->user_base["nickname"].AsText();
            return !engine::ToLower(name).contains(wanted);
        });
    return Json::Object({{"friend", Page(question, int(ids.size()), [&](int i) {
                              auto person = Accounts::ById(ids[i]);
                              // Two points of view meet in a row: the tie is the asker's, while
                              // "is_top" comes from the list of the person asked about.
                              return Accounts::About(*person, question.account)
                                  .Set("is_top", int(whose->kept["tops"].Has(ids[i])))
                                  .Set("circle", NewestPost(*person));
                          })}});
}

// "type" is 1 to put somebody to the top of one's list, else they go back to their place.
static Json PutToTop(const Question& question) {
    Account& user = *question.account;
    if (!user.follows.Contains(question["user_id_f"]))
        return Refuse("404", "You don't follow them");
    // Before the first use there is nothing stored, so an empty object has to be made.
    Json tops = user.kept.Has("tops") ? user.kept["tops"] : Json::Object();
    // Removed whatever "type" is, so that anything but "1" simply leaves the person out.
    tops.Remove(question["user_id_f"]);
    if (question["type"] == "1")
        tops.Set(question["user_id_f"], 1);
    user.kept.Set("tops", tops);
    return Json::Object();
}
static Json ListFollows(const Question& q) { return ListRelated(q, Relation::Followed); }
static Json ListFans(const Question& q) { return ListRelated(q, Relation::Fan); }
static Json ListFriends(const Question& q) { return ListRelated(q, Relation::Friend); }

static Json ListFriendsHomes(const Question& question) {
    Json friends = Json::Array();
    // A home is found by its name, "home-12" for account 12. Friends without a home, or whose home
    // is shut, are left out.
    for (const std::string& id : FollowedBy(*question.account, true))
        if (auto home = World::FindRoom("home-" + id); home && !home->is_shut) {
            const Json& about = Accounts::ById(id)->user_base;
            friends.Append(Json::Object({{"user_id", id},
                                         {"nickname", about["nickname"]},
                                         {"avatar", about["avatar"]},
                                         {"room_id", home->room_id},
                                         {"scene_id", home->scene_id}}));
        }
    return Json::Object({{"user_list", friends}});
}

static Json Search(const Question& question) {
    constexpr int oneself = 4;
    std::string wanted = engine::ToLower(question["content"]);
    Json rows = Json::Array();
    for (const auto& person : World::Get().people) {
        std::string name = engine::ToLower(person->user_base["nickname"].AsText());
        // An empty search finds nobody. The id has to match as a whole, the name in part: "12"
        // finds account 12 and somebody called Ann12, but not account 123 by its id.
        if (wanted.empty() || (person->Id() != wanted && !name.contains(wanted)))
            continue;
        Json row = Accounts::About(*person, question.account);
        // The asker may find themselves, and that row gets a type of its own.
        rows.Append(person == question.account ? row.Set("type", oneself) : row);
    }
    return Json::Object({{"user_list", Page(question, rows)}});
}

// Whom the user doesn't follow yet.
static Json Recommend(const Question& question) {
    const Account& reader = *question.account;
    // A negative number becomes 0 first, because as an unsigned count it would turn huge and let
    // everybody in.
    std::size_t count = std::max(engine::ToInt(question["count"], 15), 0);
    Json some = Json::Array();
    // Takes people in the order in which World has them, until there are enough; there may be
    // fewer than asked for.
    for (const auto& person : World::Get().people)
        if (some.Size() < count && person != question.account &&
            !reader.follows.Contains(person->Id()))
            some.Append(Accounts::About(*person, question.account)
                            .Set("follow_count", FansOf(*person).size()));
    return Json::Object({{"user_list", some}});
}

static Json SetBlack(const Question& question) {
    List<Text>& blocks = question.account->blocks;
    // Removed first in both cases, so blocking twice leaves one entry and anything but "1" lifts
    // the block. SetFollow looks into this list of the person to be followed; a follow that exists
    // already isn't ended here.
    blocks.Remove(question["uid"]);
    if (question["type"] == "1")
        blocks.push_back(question["uid"]);
    return Json::Object();
}

const Answers::List friendAnswers = {
    {"user/userListByUserids", &ListByIds},
    {"user/userSearch", &Search},
    {"user/userRecommendList", &Recommend},
    {"user/userBlackSet", &SetBlack},
    {"circle/friendFollow", &Follow},
    {"circle/friendFollowCancel", &CancelFollow},
    {"circle/friendFollowMulti", &FollowMany},
    {"circle/friendFollowTop", &PutToTop},
    {"circle/friendFollowStatus", &FollowStatus},
    {"circle/friendFollowList", &ListFollows},
    {"circle/friendFansList", &ListFans},
    {"circle/friendListNew", &ListFriends},
    {"family/familyFriend", &ListFriendsHomes},
};
