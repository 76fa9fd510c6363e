// What people find in rooms: five little moons. Who has one may buy the rest, and all five are worth a present.
#include "engine/data/Encode.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

#include <algorithm>

// Runs a hunt for a fixed set of pieces, whose counts are kept in the account. Find adds to a
// count when the request is signed, ListPieces shows the counts with the price and the state, and
// Reward charges for what is missing, gives the present and marks the hunt as done. The price is
// worked out anew from the counts each time, so each new kind that is found lowers it. The ids are
// also the keys of the kept counts, so a changed id loses what was found under the old one.
struct Piece {
    const char *id, *name, *icon;
};
static constexpr Piece pieces[] = {{"moon", "Old one", "goods/planet.png"},
                                   {"peach", "Peach", "goods/planet_peach.png"},
                                   {"rose", "Rosy", "goods/planet_rose.png"},
                                   {"sky", "Sky", "goods/planet_sky.png"},
                                   {"ring", "Ringed", "goods/planet_ring.png"}};
constexpr const char *Found = "found pieces", *Rewarded = "pieces rewarded";

static int CountOf(const Account& user, const Piece& piece) {
    return user.kept[Found][piece.id].AsInt();
}
// Counts kinds, not finds: three "moon" and nothing else still leave four missing.
static int Missing(const Account& user) {
    return int(std::ranges::count_if(pieces, [&](auto& one) { return !CountOf(user, one); }));
}
// In diamonds. Who has two kinds pays 3 * 12 = 36, and who has all five pays nothing.
static int Price(const Account& user) { return Missing(user) * 12; }

static Json ListPieces(const Question& question) {
    const Account& user = *question.account;
    Json list = Json::Array();
    for (const Piece& piece : pieces)
        list.Append(Json::Object({{"piece_id", piece.id},
                                  {"piece_name", piece.name},
                                  {"piece_icon", piece.icon},
                                  {"piece_icon_nohave", "goods/planet_lost.png"},
                                  {"count", CountOf(user, piece)}}));
    enum { ToBeFound, ForSale, Owned };
    // The reward is asked for first, because Reward fills all the counts and the state would
    // otherwise go back to ForSale. ForSale also stands for somebody who has all five, then at a
    // price of 0.
    const int status = user.kept[Rewarded].AsInt()               ? Owned
                       : Missing(user) == int(std::size(pieces)) ? ToBeFound
                                                                 : ForSale;
    return Json::Object({{"one", ToText(Price(user))},
                         {"status", status},
                         {"icons", Json::Array({"goods/coins.png", "goods/lantern.png"})},
                         {"piece_list", list}});
}

static Json Find(const Question& question) {
    const std::string id = question["piece_id"];
    auto piece = std::ranges::find(pieces, id, [](auto& one) { return std::string(one.id); });
    // The id, a "#", the time and the salt, in this order: "rose#100" and then the salt. The
    // underscore is there because `signed` is a keyword.
    const std::string signed_ = id + "#" + question["time"] + Answers::Setting("finds_salt");
    if (piece == std::end(pieces) || engine::ToHex(engine::Md5(signed_)) != question["sign"])
        return Refuse("404", "There is no such thing");
    Account& user = *question.account;
    Json found = user.kept.Has(Found) ? user.kept[Found] : Json::Object();
    // The same piece may be found again and then counts higher; that doesn't change the price.
    user.kept.Set(Found, found.Set(id, CountOf(user, *piece) + 1));
    return Json::Object();
}

static Json Reward(const Question& question) {
    Account& user = *question.account;
    if (user.kept[Rewarded].AsInt())
        return Refuse("110144", "You have it already");
    constexpr int coins = 300;
    const Goods* lantern = Goods::Find("1");
    Json reply = Json::Object({{"reward", RewardOf({{lantern, 1}}).Set("reward_jb", coins)}});
    // Nothing has been changed up to here, so when Take fails the counts stay and the present can
    // still be had later.
    if (!user.Take(reply, 0, Price(user)))
        return reply;
    user.Give(reply, coins, 0);
    Own(user, *lantern, 1);
    // Bought pieces are written down as found once, while real finds keep their number: 3 and 0
    // become 3 and 1. From then on none is missing.
    Json found = Json::Object();
    for (const Piece& piece : pieces)
        found.Set(piece.id, std::max(1, CountOf(user, piece)));
    user.kept.Set(Found, found).Set(Rewarded, 1);
    return reply;
}

const Answers::List pieceAnswers = {{"activity/pieceCollectEnter", &ListPieces},
                                    {"activity/pieceCollectReward", &Reward},
                                    {"room/findRoomPiece", &Find}};
