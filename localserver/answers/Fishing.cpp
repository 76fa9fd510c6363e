// Fishing: what bites, and what of it goes into the bag. One line in four comes back empty.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

// Decides by the number of casts, not by chance, what bites, and leaves the fish in the account's
// "caught" until Keep moves it into the bag. Keep therefore needs a successful Cast before it, and
// a further Cast replaces a fish that wasn't kept.
static Json Cast(const Question& question) {
    Json& kept = question.account->kept;
    int cast = kept["casts"].AsInt();
    kept.Set("casts", cast + 1);
    // Casts 0, 1 and 2 bite and cast 3 doesn't. An empty line also clears the earlier fish, so it
    // can't be kept any more.
    if (cast % 4 == 3) {
        kept.Set("caught", Json());
        return Json::Object({{"fishing", Json::Object({{"type", "1"}})}});
    }
    const Json fish = Answers::Read("room/roomFishing").value()["fish_list"];
    // Goes round the list, which mustn't be empty: with five fish, cast 6 gives the one at index
    // 1.
    const Json& caught = fish[cast % fish.Size()];
    kept.Set("caught", caught);
    return Json::Object({{"fishing", Json::Object({{"type", "2"}, {"fish", caught}})}});
}

// Only what has just been caught, and once.
static Json Keep(const Question& question) {
    const Json caught = question.account->kept["caught"];
    // The check for an empty id matters: with nothing caught, an empty "item_id" would otherwise
    // match.
    if (question["type"] != "1" || caught["fish_id"].AsText().empty() ||
        caught["fish_id"].AsText() != question["item_id"])
        return Refuse("110144", "You haven't caught that");
    // Cleared so that a repeated request is refused and doesn't fill the bag twice.
    question.account->kept.Set("caught", Json());
    PutIntoBag(*question.account, Json::Object({{"bag_type", InBag::Fish},
                                                {"item_id", caught["fish_id"]},
                                                {"item_name", caught["fish_name"]},
                                                {"item_icon", caught["fish_icon"]},
                                                {"item_desc", caught["fish_desc"]}}));
    return Json::Object();
}

const Answers::List fishingAnswers = {{"room/roomFishing", &Cast}, {"bag/bagGet", &Keep}};
