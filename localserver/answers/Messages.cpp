// Private messages. The clients bring theirs to each other over the game server; money in one is kept here
// until the other takes it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

enum Kind { Coins = 10, Diamonds, IntoTeam };

static void Bring(const Question& question, const std::string& id) {
    constexpr int PrivateMessage = 1;
    Rooms::Get().Notify(question["uid"], PrivateMessage,
                        Json::Object({{"message_id", id},
                                      {"sub_type", engine::ToInt(question["sub_type"])},
                                      {"master", Accounts::About(*question.account, {})},
                                      {"content", question["content"]},
                                      {"extend", question["extend"]},
                                      {"event_type", PrivateMessage}}));
}

static Json Send(const Question& question) {
    int kind = engine::ToInt(question["sub_type"]);
    auto to = Accounts::ById(question["uid"]);
    if (kind == IntoTeam && to)
        Bring(question, "team-" + World::Get().NewId());
    if (kind != Coins && kind != Diamonds)
        return Json::Object();
    int count = Json::Parse(question["extend"]).value_or(Json())["count"].AsInt();
    if (!to || count < 1)
        return Refuse("404", "Nobody to give this to");
    Json reply = Json::Object();
    if (!question.account->Take(reply, kind == Coins ? count : 0, kind == Diamonds ? count : 0))
        return reply;

    int number = to->kept["gift_count"].AsInt() + 1;
    const std::string id = "gift-" + ToText(number);
    Json gifts = to->kept.Has("gifts") ? to->kept["gifts"] : Json::Object();
    to->kept.Set("gift_count", number);
    to->kept.Set("gifts", gifts.Set(id, Json::Object({{"kind", kind}, {"count", count}})));
    Bring(question, id);
    return reply;
}

static Json Take(const Question& question) {
    Account& user = *question.account;
    Json gifts = user.kept["gifts"], left = Json::Object();
    Json gift = gifts[question["message_id"]];
    if (gift.IsNull())
        return Refuse("404", "It was taken already");
    for (auto [id, other] : gifts.Members())
        if (id != question["message_id"])
            left.Set(id, other);
    user.kept.Set("gifts", left);
    int count = gift["count"].AsInt();
    bool isCoins = gift["kind"].AsInt() == Coins;
    Json reply =
        Json::Object({{"reward", Json::Object({{isCoins ? "reward_jb" : "reward_zs", count}})}});
    user.Give(reply, isCoins ? count : 0, isCoins ? 0 : count);
    return reply;
}

const Answers::List messageAnswers = {
    {"message/messagePrivateObtain", &Take},
    {"message/messagePrivateSend", &Send},
};
