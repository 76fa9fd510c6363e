// The friends' plaza: in which state everybody stands there, and what friends write on each other's boards.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Null when there is no such state.
static Json StateOf(const std::string& id) {
    // The id is compared as text but handed out as a number. The time is that of the call, so a
    // state that isn't kept has a new one at each request.
    for (const Json& row : BuiltInTables().value()["vantor_state_sys"].Items())
        if (row["state_id"].AsText() == id)
            return Json::Object({{"state_id", engine::ToInt(id)},
                                 {"state_type_id", row["state_type_id"]},
                                 {"state_name", row["state_name"]},
                                 {"state_content", row["state_desc"]},
                                 {"create_time", Now()}});
    return {};
}

// Who hasn't chosen a state gets one by their id, so that it is the same for everybody and at each
// request: 25 gives 25 % 12 + 1 = 2. This needs rows 1 to 12 in the table.
static Json StateOf(const Account& person) {
    constexpr int states = 12;
    return person.kept.Has("state") ? person.kept["state"]
                                    : StateOf(ToText(engine::ToInt(person.Id()) % states + 1));
}

static Json SetState(const Question& question) {
    Json state = StateOf(question["state_id"]);
    if (state.IsNull())
        return Refuse("404", "There is no such state");
    // The person's own words replace those of the table; type and name stay. The state is kept
    // whole, so a later change of the table doesn't reach it.
    question.account->kept.Set("state", state.Set("state_content", question["state_content"]));
    return Json::Object();
}

// Friends follow each other.
static Json ListFriends(const Question& question) {
    const Account& user = *question.account;
    std::vector<Shared<Account>> friends;
    // Both have to follow the other. Somebody followed by one side alone isn't listed.
    for (const auto& person : World::Get().people)
        if (user.follows.Contains(person->Id()) && person->follows.Contains(user.Id()))
            friends.push_back(person);
    // Page gets the number of friends and a function for one row by its index, so there is no need
    // to build a list of rows first.
    Json page = Page(question, int(friends.size()), [&](int i) {
        return Accounts::About(*friends[i], question.account)
            .Set("state", StateOf(*friends[i]))
            .Set("mould", friends[i]->user_mould);
    });
    // The asker's own state and mould go into the same object as the page of friends.
    return Json::Object(
        {{"friend", page.Set("state", StateOf(user)).Set("mould", user.user_mould)}});
}

// -- The boards ----------------------------------------------------------------------------------------------

static Json Write(const Question& question) {
    auto owner = Accounts::ById(question["uid"]);
    // Somebody whom the owner has blocked gets the same answer as for an unknown owner, so it
    // doesn't tell them about the block.
    if (!owner || owner->blocks.Contains(question.account->Id()))
        return Refuse("404", "Their board isn't there");
    // Trimmed only for this test. A comment is kept as it was sent, with the spaces around it.
    if (engine::Trim(question["comment"]).empty())
        return Refuse("400", "There is nothing to read");
    Json board = owner->kept["board"];
    // New entries go to the end, so the board is kept with the oldest first.
    board.Append(Json::Object({{"user_id", question.account->Id()},
                               {"content", question["comment"]},
                               {"create_time", Now()}}));
    owner->kept.Set("board", board);
    return Json::Object();
}

static Json Read(const Question& question) {
    auto owner = Accounts::ById(question["uid"]);
    if (!owner)
        return Refuse("404", "Their board isn't there");
    const Json& board = owner->kept["board"];
    return Json::Object({{"comment_list", Page(question, int(board.Size()), [&](int i) {
                              // The board holds only the writer's id. Name and looks are added
                              // while reading, so old entries show the writer as they are now, and
                              // as this reader may see them.
                              Json entry = board[i];
                              auto writer = Accounts::ById(entry["user_id"].AsText());
                              return entry.Set("master",
                                               Accounts::About(*writer, question.account));
                          })}});
}

// Nothing is kept of a poke and nobody is told here; the answer only says whether there is such a
// person.
static Json Poke(const Question& question) {
    return Accounts::ById(question["uid"]) ? Json::Object() : Refuse("404", "No such person");
}

const Answers::List plazaAnswers = {
    {"circle/friendList/", &ListFriends},
    {"user/userStateSet", &SetState},
    {"user/userComment/", &Write},
    {"user/userCommentList/", &Read},
    {"user/userPoke", &Poke},
};
