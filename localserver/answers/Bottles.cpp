// Bottles with a message: thrown into the sea, and washed up before somebody else.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Lets users throw bottles into a sea that World keeps, and pick up those of others. Throw
// appends, so the newest bottle stands last, and Pick relies on that order. What a reader has seen
// is kept in the reader's account: "bottles_seen" counts the picks, and "bottles" holds the number
// of the pick at which each bottle last came. TakeBottle reads the same record to remove bottles
// from the sea.
static bool IsOwn(const Account& user, const std::string& picture) {
    return std::ranges::any_of(user.kept["album"].Items(), [&](const Json& entry) {
        return entry["album_url"] == picture || entry["album_url_show"] == picture;
    });
}

static Json Throw(const Question& question) {
    if (engine::Trim(question["content"]).empty())
        return Refuse("400", "There is nothing to read");
    // A picture is optional, but must be from the thrower's own album.
    if (!question["icon"].empty() && !IsOwn(*question.account, question["icon"]))
        return Refuse("404", "This isn't in your album");
    World& world = World::Get();
    world.bottles.Append(Json::Object({{"bottle_id", world.NewMessageId()},
                                       {"user_id", question.account->Id()},
                                       {"icon", question["icon"]},
                                       {"content", question["content"]}}));
    return Json::Object();
}

// Nobody finds their own bottle, and a block on either side hides it.
static bool MayFind(const Account& reader, const Json& bottle) {
    auto writer = Accounts::ById(bottle["user_id"].AsText());
    return writer->Id() != reader.Id() && !writer->blocks.Contains(reader.Id()) &&
           !reader.blocks.Contains(writer->Id());
}

// Six come ashore at a time. Every third is empty, to write in, and none comes twice; those that the user hasn't seen
// for longest come first, and of those the newest.
static Json Pick(const Question& question) {
    constexpr int atATime = 6;
    Account& reader = *question.account;
    int number = reader.kept["bottles_seen"].AsInt() + 1;
    // Stored before the search, so that picks which bring an empty bottle count too.
    reader.kept.Set("bottles_seen", number);
    Json seen = reader.kept.Has("bottles") ? reader.kept["bottles"] : Json::Object();
    Json found;
    // A bottle may come again six picks later: one seen at pick 4 fits from pick 10 on, as 4 <= 10
    // - 6. One never seen counts as -6, which fits even at the first pick, where the limit is -5.
    int foundSeen = number - atATime;
    for (const Json& bottle : World::Get().bottles.Items()) {
        int last = seen[bottle["bottle_id"].AsText()].AsInt(-atATime);
        // With "<=" a later bottle wins over an equal earlier one, which gives the newest among
        // those unseen.
        if (last <= foundSeen && MayFind(reader, bottle)) {
            found = bottle;
            foundSeen = last;
        }
    }
    if (number % 3 == 0 || found.IsNull())
        return Json::Object({{"bottle_data", Json::Object({{"bottle_id", ""}})}});
    // Only a bottle that is really handed out is marked; one passed over for an empty bottle stays
    // unseen.
    reader.kept.Set("bottles", seen.Set(found["bottle_id"].AsText(), number));
    auto writer = Accounts::ById(found["user_id"].AsText());
    found.Set("master", Accounts::About(*writer, question.account));
    return Json::Object({{"bottle_data", found.Set("mould", writer->user_mould)}});
}

const Answers::List bottleAnswers = {
    {"bottle/bottleThrow", &Throw},
    {"bottle/bottlePick", &Pick},
};

// Removes all of the writer's bottles that this reader has ever picked up; the writer's others
// stay in the sea.
void TakeBottle(const Account& reader, const Account& writer) {
    Json left = Json::Array();
    for (const Json& bottle : World::Get().bottles.Items())
        if (bottle["user_id"].AsText() != writer.Id() ||
            !reader.kept["bottles"].Has(bottle["bottle_id"].AsText()))
            left.Append(bottle);
    World::Get().bottles = left;
}
