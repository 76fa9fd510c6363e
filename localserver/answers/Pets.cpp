// Pets: which one goes with somebody, and how it is.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

#include <algorithm>

// Null when there is no such pet.
static Json Pet(const Account& user, const std::string& id) {
    // A pet that was stroked before is kept in the account and goes before the one in the bag,
    // which only has the values to start with.
    if (const Json& known = user.kept["pets"][id]; !known.IsNull())
        return known;
    const Json bag = Answers::Read("bag/bagList").value();
    for (const Json& thing : bag["bag_list"]["list"].Items())
        if (thing["bag_type"].AsInt() == 20 && thing["item_id"] == id)
            return Json::Object({{"pets_id", id},
                                 {"pets_name", thing["item_name"]},
                                 {"intimacy", 40},
                                 {"intimacy_by_stroke", 2},
                                 {"full", 70},
                                 {"mood", 80}});
    return {};
}

// For those who show a person: without a pet they get an empty object, not null.
Json PetBeside(const Account& user) {
    Json pet = Pet(user, user.user_base["pets_id"].AsText());
    return pet.IsNull() ? Json::Object() : pet;
}

static Json About(const Question& question) {
    Json pet = Pet(*question.account, question["pets_id"]);
    return pet.IsNull() ? Refuse("110201", "There is no such pet")
                        : Json::Object({{"pets_data", pet}});
}

static Json Follow(const Question& question) {
    enum Type { Comes = 1, Goes = 2 };
    const int type = engine::ToInt(question["type"]);
    // About looks the pet up. Its refusal has no pets_data, so one check covers an unknown pet,
    // and a type that is neither 1 nor 2 gets the same answer.
    Json reply = About(question);
    if (reply["pets_data"].IsNull() || (type != Comes && type != Goes))
        return Refuse("110201", "There is no such pet");
    // Only the id is stored. PetBeside looks up the rest, so later strokes show on the pet that
    // goes along.
    question.account->user_base.Set("pets_id", type == Comes ? question["pets_id"] : "");
    return reply;
}

static Json Stroke(const Question& question) {
    Account& user = *question.account;
    Json pet = Pet(user, question["pets_id"]);
    // About finds no pet either, so the refusal is worded in one place.
    if (pet.IsNull())
        return About(question);
    // Stops at 100: from 99, a stroke worth 2 gives 100.
    pet.Set("intimacy", std::min(100, pet["intimacy"].AsInt() + pet["intimacy_by_stroke"].AsInt()));
    Json pets = user.kept["pets"].IsNull() ? Json::Object() : user.kept["pets"];
    // Once it is here, Pet finds it first. Without this, each stroke would start from 40 again and
    // end at 42.
    user.kept.Set("pets", pets.Set(question["pets_id"], pet));
    return Json::Object({{"pets_data", pet}});
}

const Answers::List petAnswers = {
    {"pets/petsData", &About},
    {"pets/petsFollowSimple", &Follow},
    {"pets/petsStroke", &Stroke},
};
