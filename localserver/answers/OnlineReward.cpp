// OnlineReward: gifts for the time that somebody is online, counted from the first question of the day's list.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Hands out gifts in steps as somebody's time online grows. The account keeps when the clock
// started and how many steps were claimed; since steps are claimed in order, that one number tells
// which are done. Listing and claiming both work from these two values.
struct Step {
    int seconds, coins, diamonds;
};
// The seconds have to rise from step to step, as Claim stops at the first one not reached. They
// count from the start of the clock, not from the step before.
static constexpr Step steps[] = {{60, 100, 0}, {600, 200, 0}, {1800, 0, 5}, {3600, 500, 10}};

// Whichever request comes first starts the clock, and gets 0 seconds.
static int Online(Account& user) {
    if (!user.kept.Has("online_since"))
        user.kept.Set("online_since", Now());
    return int(Now()) - user.kept["online_since"].AsInt();
}

// The id of the step that comes next, from 1; "-1" after the last one.
static std::string Next(const Account& user) {
    int claimed = user.kept["online_claimed"].AsInt();
    return claimed == int(std::size(steps)) ? "-1" : ToText(claimed + 1);
}

static Json ListGifts(const Question& question) {
    Account& user = *question.account;
    int online = Online(user), claimed = user.kept["online_claimed"].AsInt();
    Json list = Json::Array();
    // Status 2 is claimed, 1 ready, 0 still to come. After 700 seconds with one step claimed, the
    // list reads 2, 1, 0, 0.
    for (int i = 0; i < int(std::size(steps)); ++i)
        list.Append(Json::Object({{"online_id", ToText(i + 1)},
                                  {"online_time", ToText(steps[i].seconds)},
                                  {"reward", Json::Object({{"reward_jb", steps[i].coins},
                                                           {"reward_zs", steps[i].diamonds}})},
                                  {"status", i < claimed ? 2 : int(steps[i].seconds <= online)}}));
    return Json::Object(
        {{"online_id", Next(user)}, {"online_time", online}, {"online_list", list}});
}

static Json Claim(const Question& question) {
    Account& user = *question.account;
    int online = Online(user), claimed = user.kept["online_claimed"].AsInt(), coins = 0,
        diamonds = 0;
    Json ids = Json::Array();
    // Takes all that is ready at once: after 700 seconds with nothing claimed, steps 1 and 2 bring
    // 300 coins.
    for (; claimed < int(std::size(steps)) && steps[claimed].seconds <= online; ++claimed) {
        coins += steps[claimed].coins;
        diamonds += steps[claimed].diamonds;
        ids.Append(ToText(claimed + 1));
    }
    if (ids.Size() == 0)
        return Refuse("1", "Nothing is ready yet");
    // This has to be stored before the reply is built, since Next reads it from the account.
    user.kept.Set("online_claimed", claimed);
    Json reply =
        Json::Object({{"online_id", Next(user)},
                      {"online_time", online},
                      {"online_ids", ids},
                      {"reward", Json::Object({{"reward_jb", coins}, {"reward_zs", diamonds}})}});
    user.Give(reply, coins, diamonds);
    return reply;
}

const Answers::List onlineRewardAnswers = {{"user/userOnlineList", &ListGifts},
                                           {"user/userOnlineReward", &Claim}};
