// Presents: for who comes back each day, for VIPs, and the ways to coins that cost nothing but time. Each counts once.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Daily.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

#include <random>
#include <set>

// Hands out coins, diamonds and things for signing in, for VIPs, for the wheel, for games and for
// choosing pictures. A reward is built as Json by Money or RewardOf, and Give puts it both on the
// account and into the reply. Each way has its own guard: a count in Daily for what comes back
// each day, a kept time for the wheel, a kept mark for a game. The handlers check the guard first,
// then set it, and give last; that order should stay.
static Json Money(int coins, int diamonds) {
    return Json::Object({{"reward_jb", coins}, {"reward_zs", diamonds}});
}

// The amounts are read out of the reward that is shown, so what is told and what is given can't
// differ. `name` is the key under which the client looks for it.
static Json Give(Account& user, const Json& reward, const char* name = "reward") {
    Json reply = Json::Object({{name, reward}});
    user.Give(reply, reward["reward_jb"].AsInt(), reward["reward_zs"].AsInt());
    // Rewards from Money have no such list, and the loop then does nothing. A thing that Goods
    // doesn't know stays in the reply but isn't given.
    for (const Json& element : reward["reward_element"].Items())
        if (const Goods* goods = Goods::Find(element["element_id"].AsText()))
            Own(user, *goods, element["element_count"].AsInt());
    return reply;
}

// -- Seven days --------------------------------------------------------------------------------------------------

constexpr int days = 7;
constexpr const char *Signed = "signed", *SignIn = "sign in";

// Day 2 isn't among the things and gives 200 coins, and the last day gives 20 diamonds. A day
// added to the map goes before both rules.
static Json RewardOfDay(int day) {
    static const std::map<int, const char*> things = {
        {1, "1"}, {3, "16"}, {4, "4"}, {5, "18"}, {6, "hat004"}};
    auto thing = things.find(day);
    return thing != things.end() ? RewardOf({{Goods::Find(thing->second), 1}})
           : day == days         ? Money(0, 20)
                                 : Money(200, 0);
}

// For the login: after the last day comes an eighth, which clients take for the end.
void TellOfSigning(const Account& user, Json& userBase) {
    // On the day of the seventh present this tells 7, with is_today_sign set. From the next day on
    // nothing is noted for today, and it tells 8.
    int done = user.kept[Signed].AsInt(), isToday = Daily::Count(user, SignIn);
    userBase.Set("is_today_sign", isToday);
    userBase.Set("sign_day_num", done == days && !isToday ? days + 1 : done);
}

static Json ListDays(const Question&) {
    Json list = Json::Array();
    for (int day = 1; day <= days; ++day)
        list.Append(Json::Object({{"day", ToText(day)}, {"reward", RewardOfDay(day)}}));
    return Json::Object({{"sign_list", list}});
}

static Json Sign(const Question& question) {
    Account& user = *question.account;
    // Counts presents taken, not days in a row: who signs three times and stays away for a week
    // goes on with day 4.
    int done = user.kept[Signed].AsInt();
    // The count of today stops a second present on one day; the other test ends the row after the
    // seventh, which RewardOfDay knows as the last.
    if (Daily::Count(user, SignIn) || done == days)
        return Refuse("110192", "You have today's present already");
    Daily::Note(user, SignIn);
    user.kept.Set(Signed, done + 1);
    // `done` is still the number from before this present, so with none taken this is day 1.
    return Give(user, RewardOfDay(done + 1));
}

// -- VIPs --------------------------------------------------------------------------------------------------------

constexpr const char* VipPresent = "vip present";

static Json SignVip(const Question& question) {
    Account& user = *question.account;
    if (!HasVip(user))
        return Refuse("110191", "That is for VIPs");
    if (Daily::Count(user, VipPresent))
        return Refuse("110192", "You have today's present already");
    Daily::Note(user, VipPresent);
    // Grows with the level: 300 coins a day at level 3.
    return Give(user, Money(100 * user.user_base["vip_level"].AsInt(), 0));
}

// The status is today's count under the same key that SignVip notes, so it turns from 0 to 1 with
// the present.
static Json AboutVip(const Question& question) {
    return Json::Object({{"vip_list", Json::Array()},
                         {"sign_status", Daily::Count(*question.account, VipPresent)}});
}

// -- The wheel ---------------------------------------------------------------------------------------------------

constexpr const char* NextTurn = "next_turn";
// Coins and diamonds, of which one is 0 in each pair. The order is that of the wheel: AboutWheel
// numbers the prizes from 1 and Turn answers with the index + 1, so both follow when a prize is
// moved. AboutWheel goes by the coins to choose icon and type.
static const std::pair<int, int> prizes[] = {{50, 0},  {0, 2},  {100, 0}, {20, 0},
                                             {300, 0}, {0, 10}, {80, 0},  {30, 0}};

// An account that never turned has 0 as its time and may turn at once. Without the max, a rest
// long over would show as a negative number.
static int SecondsToTurn(const Account& user) {
    return std::max(0, user.kept[NextTurn].AsInt() - Now());
}

static Json AboutWheel(const Question& question) {
    Json list = Json::Array();
    // The size is read before the new entry is in the list, so the ids begin with 1.
    for (const auto& [coins, diamonds] : prizes)
        list.Append(Json::Object({{"id", ToText(list.Size() + 1)},
                                  {"icon", coins ? "goods/coin.png" : "goods/diamond.png"},
                                  {"type", coins ? "2" : "1"},
                                  {"reward_jb", ToText(coins)},
                                  {"reward_zs", ToText(diamonds)}}));
    return Json::Object({{"list", list}, {"ttl", SecondsToTurn(*question.account)}});
}

static Json Turn(const Question& question) {
    constexpr int hour = 3600;
    Account& user = *question.account;
    if (SecondsToTurn(user) > 0)
        return Refuse("110193", "The wheel needs a rest");
    // Static, so the seed is drawn once and later turns go on in the same sequence.
    static std::mt19937 random{std::random_device()()};
    // The distribution includes both ends, hence the - 1. Each of the eight prizes is equally
    // likely.
    int prize = std::uniform_int_distribution<int>(0, std::size(prizes) - 1)(random);
    // Set before the reply is built, so that the ttl below tells the new rest: 2 * 3600 = 7200
    // seconds for VIPs and 14400 for others.
    user.kept.Set(NextTurn, Now() + (HasVip(user) ? 2 : 4) * hour);
    return Give(user, Money(prizes[prize].first, prizes[prize].second), "reward_detail")
        .Set("reward_id", prize + 1)
        .Set("ttl", SecondsToTurn(user));
}

// -- Games, for which somebody must have played so long ----------------------------------------------------------

struct PaidGame {
    const char *id, *page, *name, *icon; // a page of webgames/
    int seconds, coins;

    int Played(const Account& user) const { return user.kept[KeptPlayed()].AsInt(); }
    bool IsPaid(const Account& user) const { return user.kept[KeptPaid()].AsInt() != 0; }
    // Both keys are made from the page and not from the id, such as "seconds of pairs". Another
    // page name would lose the time played and also the mark that the game was paid.
    std::string KeptPlayed() const { return Format("seconds of {0}", page); }
    std::string KeptPaid() const { return Format("coins of {0}", page); }
};
static const PaidGame paidGames[] = {
    {"1", "balloons", "Pop the balloons", "goods/vehicle_hotairballoon.png", 60, 30},
    {"2", "pairs", "Two of a kind", "goods/heart.png", 60, 40}};

static const PaidGame* GameOf(const Question& question) {
    // The id is found by comparing text, since one side is a std::string. An unknown id gives
    // null, which callers have to check.
    auto found = std::ranges::find(paidGames, question["game_id"], &PaidGame::id);
    return found == std::end(paidGames) ? nullptr : found;
}

static Json ListGames(const Question& question) {
    const Account& user = *question.account;
    Json list = Json::Array();
    // A task_status of 2 means that the coins were given, 1 that they weren't, whether or not
    // enough has been played.
    for (const PaidGame& game : paidGames)
        list.Append(Json::Object({{"game_id", game.id},
                                  {"name", game.name},
                                  {"icon", game.icon},
                                  {"game_url", Format("{0}/webgames/{1}", Answers::web, game.page)},
                                  {"reward_jb", ToText(game.coins)},
                                  {"game_time", game.seconds},
                                  {"user_game_time", game.Played(user)},
                                  {"task_status", game.IsPaid(user) ? 2 : 1}}));
    return Json::Object({{"list", list}});
}

static Json AddPlayTime(const Question& question) {
    const PaidGame* game = GameOf(question);
    if (!game)
        return Refuse("404", "There is no such game");
    Account& user = *question.account;
    // A negative time counts as none, so the sum can't go down. With 40 seconds kept, 25 more make
    // 65.
    const int played = std::max(0, engine::ToInt(question["game_time"]));
    user.kept.Set(game->KeptPlayed(), game->Played(user) + played);
    return Json::Object();
}

static Json RewardGame(const Question& question) {
    Account& user = *question.account;
    const PaidGame* game = GameOf(question);
    // An unknown game gets the same answer as one played too little. `game` has to be tested
    // first, since the rest reads from it.
    if (!game || game->Played(user) < game->seconds)
        return Refuse("404", "Play a little longer");
    if (game->IsPaid(user))
        return Refuse("110192", "You have these coins already");
    // This mark has no day, so each game pays an account once and not once a day.
    user.kept.Set(game->KeptPaid(), 1);
    // The coins stand in the reply twice, inside the reward and beside it.
    return Give(user, Money(game->coins, 0)).Set("reward_jb", game->coins);
}

// -- Which picture is nicer --------------------------------------------------------------------------------------

constexpr const char *Pictures = "pictures", *Pairs = "pairs";
// RewardPictures wants this many choices, and ListPictures shows two pictures for each, at most 2
// * 5 = 10.
constexpr int pairs = 5;

// Counts one choice for today. Which picture it was isn't kept, so choosing the same one again
// counts too.
Json NoteNicer(const Question& question) {
    if (!World::FindPost(question["post_id"]))
        return Refuse("404", "No such picture");
    Daily::Note(*question.account, Pairs);
    return Json::Object();
}

static Json ListPictures(const Question& question) {
    constexpr std::size_t most = 2 * pairs;
    Json list = Json::Array();
    // Goes by the end of the name, in small letters only.
    auto isPicture = [](const std::string& file) {
        return file.ends_with(".png") || file.ends_with(".webp");
    };
    std::set<std::string> seen; // several people may post the same one
    // The insert has to stay the last test, since it also notes the address. Before the others, a
    // post that isn't public could use up an address and hide a public post with the same picture.
    for (const auto& post : World::Get().posts)
        if (list.Size() < most && post->isPublic && isPicture(post->album_url) &&
            seen.insert(post->album_url).second)
            list.Append(Json::Object({{"post_id", post->post_id},
                                      {"album_url", post->album_url},
                                      {"album_url_show", post->album_url}}));
    return Json::Object({{"status", Daily::Count(*question.account, Pictures)}, {"list", list}});
}

static Json RewardPictures(const Question& question) {
    if (Daily::Count(*question.account, Pictures))
        return Refuse("110192", "That was today's reward");
    // Both counts are those of today, so choices made yesterday don't help towards today's reward.
    if (Daily::Count(*question.account, Pairs) < pairs)
        return Refuse("110197", "There are more pictures to look at");
    Daily::Note(*question.account, Pictures);
    return Give(*question.account, Money(60, 0));
}

// Only leaves a mark in the account; no coins are given for it.
static Json NoteRating(const Question& question) {
    question.account->kept.Set("google_star", 1);
    return Json::Object();
}

const Answers::List presentAnswers = {
    {"user/userSignList", &ListDays},
    {"user/userSign", &Sign},
    {"user/vipSign", &SignVip},
    {"user/vipInfoList", &AboutVip},
    {"user/userGoogleStar", &NoteRating},
    {"game/turntableList", &AboutWheel},
    {"game/turntableLottery", &Turn},
    {"game/rewardJbGameList", &ListGames},
    {"game/rewardJbAddtime", &AddPlayTime},
    {"game/rewardJbGame", &RewardGame},
    {"circle/randCircleJbPost", &ListPictures},
    {"circle/commentCircleJb", &RewardPictures},
};
