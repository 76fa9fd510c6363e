// How avatars look. What somebody wears belongs to their account, and has the user's id at first; other looks that they
// keep wait in `kept`, beside the suits to put on.
#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/Goods.h"
#include "localserver/Tasks.h"

// Moves looks between two places: the worn one is user_mould, with its id in user_base, and the
// others lie in kept["looks"] by id. PutOn swaps them, so the worn look isn't among the others,
// and deleting, listing and using looks rely on that. As long as no id was set, the user's own id
// stands for the worn look. Suits are a list of their own that is never worn directly. Ids begin
// with the owner's id, by which Data finds looks and suits of anybody.
static std::string WornId(const Account& user) {
    std::string id = user.user_base["mould_id"].AsText();
    return id.empty() ? user.Id() : id;
}

static std::string NewId(Account& user) {
    // The count only goes up, also when looks are deleted, so an id doesn't come back for another
    // look. With looks_made at 2, user 1001 gets 1001-look3.
    const int number = user.kept["looks_made"].AsInt() + 1;
    user.kept.Set("looks_made", number);
    return Format("{0}-look{1}", user.Id(), number);
}

// With what its pieces cost who asks; what they don't own isn't theirs because a suit or another one's look has it.
static Json Told(const Json& look, const Question& question) {
    // The pieces go into a new array, because what AboutRack adds holds for who asks and has no
    // place in the stored look. Pieces that aren't known goods are told as they are.
    Json pieces = Json::Array();
    for (Json piece : look["element_data"].Items()) {
        if (const Goods* goods = Goods::Find(piece["element_id"].AsText()))
            for (auto [name, value] : AboutRack(*goods, *question.account).Members())
                piece.Set(name, value);
        pieces.Append(piece);
    }
    Json told = look;
    return told.Set("element_data", pieces);
}

// Only goods with a painter must be owned. Ids that are no goods, and goods without a painter,
// pass whether owned or not.
static bool MayWear(const Account& user, const std::string& id) {
    const Goods* goods = Goods::Find(id);
    return !goods || goods->painterId.empty() || CountOwned(user, id) > 0;
}

// Takes one that isn't worn; null when there is none.
static Json TakeLook(Account& user, const std::string& id) {
    // Writes the map anew without the wanted look. If the id isn't there, everything is carried
    // over and taken stays null.
    Json left = Json::Object(), taken;
    for (const auto& [other, look] : user.kept["looks"].Members())
        if (other == id)
            taken = look;
        else
            left.Set(other, look);
    // Set even when nothing was found, so that afterwards there is an object in any case. PutOn
    // can therefore add to it without asking whether it exists.
    user.kept.Set("looks", left);
    return taken;
}

// The one before is kept.
static bool PutOn(Account& user, const std::string& id) {
    // If the look isn't kept, what is worn stays untouched.
    Json look = TakeLook(user, id);
    if (look.IsNull())
        return false;
    Json looks = user.kept["looks"];
    // Must come before mould_id changes, as WornId reads it. If A is worn and B is put on, the map
    // loses B and gains A.
    user.kept.Set("looks", looks.Set(WornId(user), user.user_mould));
    user.user_mould = look;
    user.user_base.Set("mould_id", id);
    return true;
}

static Json Save(const Question& question) {
    // The clothes arrive as JSON text. They are parsed first because element_data is made from
    // them, and nothing is stored if they are no object.
    auto wear = Json::Parse(question["mould_wear"]);
    if (!wear || !wear->IsObject())
        return Refuse("400", "This is no look");
    Json look = Json::Object({{"mould_face", question["mould_face"]},
                              {"mould_body", question["mould_body"]},
                              {"mould_wear", question["mould_wear"]},
                              {"mould_gender", engine::ToInt(question["mould_gender"], 2)},
                              {"element_data", WornElements(*wear)}});
    Account& user = *question.account;
    // Source 2 keeps the look as a suit and leaves what is worn alone. Suits have their own count
    // and ids like 1001-3, which can't be mistaken for a look's 1001-look3.
    if (question["source"] == "2") {
        int number = user.kept["suits_made"].AsInt() + 1;
        user.kept.Set("suits_made", number);
        Json suit = Json::Object({{"mould_id", Format("{0}-{1}", user.Id(), number)},
                                  {"mould_name", question["mould_name"]},
                                  {"mould_gender", question["mould_gender"]},
                                  {"mould_icon", question["mould_icon"]},
                                  {"mould_data", look}});
        Json suits = user.kept["suits"].IsNull() ? Json::Array() : user.kept["suits"];
        suits.Append(suit);
        user.kept.Set("suits", suits);
        return Json::Object({{"mould_id", suit["mould_id"]}, {"mould_data", Told(look, question)}});
    }
    // Gathered here and stored only after every piece has passed, so a refusal halfway leaves the
    // account as it was.
    Json seen = user.kept["seen_clothes"].IsObject() ? user.kept["seen_clothes"] : Json::Object();
    for (const Json& piece : look["element_data"].Items()) {
        const std::string id = piece["element_id"].AsText();
        if (!MayWear(user, id))
            return Refuse("403", "Somebody else painted that");
        seen.Set(id, 1); // what one wears is nothing new
    }
    user.kept.Set("seen_clothes", seen);
    // Compared before user_mould is replaced below. Who wore nothing so far doesn't get the note,
    // nor who saves the same pieces in the same order.
    const Json worn = user.user_mould["element_data"];
    if (worn.Size() > 0 && worn.Write() != look["element_data"].Write())
        Tasks::Note(user, "dressed");
    KeepWorn(user);
    // If the id is that of a kept look, this one becomes the worn one and is then overwritten by
    // what was saved. With the id of the worn look, or an empty one, nothing is swapped.
    PutOn(user, question["mould_id"]); // keeps the one that was worn
    // A new look.
    if (question["mould_id"].empty() && !user.user_base["mould_id"].AsText().empty()) {
        // The worn look is put away under its old id before NewId takes its place. If 1001 is worn
        // and no id comes along, the map gets 1001 and the saved look becomes 1001-look1.
        Json looks = user.kept["looks"].IsNull() ? Json::Object() : user.kept["looks"];
        user.kept.Set("looks", looks.Set(WornId(user), user.user_mould));
        user.user_base.Set("mould_id", NewId(user));
    }
    user.user_mould = look;
    // Writes down the user's own id where none was set. The next save without an id then sees that
    // a look exists, and makes a new one instead of replacing it.
    user.user_base.Set("mould_id", WornId(user));
    return Json::Object({{"mould_id", WornId(user)}, {"mould_data", Told(look, question)}});
}

// -- Several looks to choose from --------------------------------------------------------------------------------

static Json Card(const Account& user, const std::string& id, const Json& look, bool isWorn) {
    // All cards show the user's avatar as their picture, since looks have none of their own.
    return Json::Object({{"mould_id", id},
                         {"mould_gender", look["mould_gender"].AsText()},
                         {"mould_icon", user.user_base["avatar"]},
                         {"mould_status", isWorn ? "1" : "0"},
                         {"mould_name", ""}});
}

// The worn look comes first and must be added by hand, as it isn't in the map.
static Json Looks(const Question& question) {
    const Account& user = *question.account;
    Json cards = Json::Array({Card(user, WornId(user), user.user_mould, true)});
    for (const auto& [id, look] : user.kept["looks"].Members())
        cards.Append(Card(user, std::string(id), look, false));
    return Json::Object({{"mould_list", cards}});
}

// One that the client brings along becomes another look of the user's.
static Json Copy(const Question& question) {
    // The copy is only kept, not put on; for that the client has to ask Use with the new id.
    Json look = BroughtLook(question["mould_id"]);
    if (look.IsNull())
        return Refuse("404", "There is no such look");
    Account& user = *question.account;
    std::string id = NewId(user);
    Json looks = user.kept["looks"].IsNull() ? Json::Object() : user.kept["looks"];
    user.kept.Set("looks", looks.Set(id, look));
    return Json::Object({{"mould_data", Card(user, id, look, false)}});
}

static Json Use(const Question& question) {
    Account& user = *question.account;
    // PutOn doesn't find the look that is worn already, so its id is compared as well: to use it
    // again counts as done.
    KeepWorn(user);
    return PutOn(user, question["mould_id"]) || question["mould_id"] == WornId(user)
               ? Json::Object()
               : Refuse("404", "There is no such look");
}

// Only kept looks can be found, which is why the worn one can't be deleted.
static Json Delete(const Question& question) {
    return TakeLook(*question.account, question["mould_id"]).IsNull()
               ? Refuse("404", "There is no such look, or it is worn")
               : Json::Object();
}

static Json Current(const Question& question) {
    const Account& user = *question.account;
    Json worn = Told(user.user_mould, question);
    return Json::Object(
        {{"mould_current", Json::Object({{"mould_id", WornId(user)}, {"mould_data", worn}})}});
}

// What they are made of is asked for one by one.
static Json Suits(const Question& question) {
    Json list = Json::Array();
    for (const Json& suit : question.account->kept["suits"].Items()) {
        Json told = Json::Object();
        for (const char* field : {"mould_id", "mould_name", "mould_gender", "mould_icon"})
            told.Set(field, suit[field]);
        list.Append(told.Set("mould_status", "0"));
    }
    return Json::Object({{"suit_list", list}});
}

static Json DeleteSuit(const Question& question) {
    Json left = Json::Array();
    for (const Json& suit : question.account->kept["suits"].Items())
        if (suit["mould_id"].AsText() != question["mould_id"])
            left.Append(suit);
    // The same size means that no suit had this id, so there is nothing to store.
    if (left.Size() == question.account->kept["suits"].Size())
        return Refuse("404", "There is no such suit");
    question.account->kept.Set("suits", left);
    return Json::Object();
}

// What stands behind somebody on their pages, and their pose.
static Json SetModelling(const Question& question) {
    for (const char* field : {"modelling", "modelling_3d"})
        question.account->kept.Set(field, question[field]);
    return Json::Object();
}

// The ready-made looks, of one gender or for people who live in scenes.
static Json ReadyMade() {
    // Read at each call. If the file is missing or can't be parsed, the result is null.
    auto text = engine::Files::Read(engine::Files::ContentFolder() + "/DataTable/mouldSystem.json");
    return text ? Json::Parse(*text).value_or(Json()) : Json();
}
static Json ListReadyMade(const std::function<bool(const Json& look)>& wanted) {
    Json list = Json::Array();
    for (const Json& look : ReadyMade().Items())
        if (wanted(look))
            list.Append(Json::Object({{"mould_id", look["mould_id"]},
                                      {"mould_name", ""},
                                      {"mould_gender", look["mould_data"]["mould_gender"].AsText()},
                                      {"mould_icon", look["mould_icon"]},
                                      {"mould_status", "0"}}));
    return list;
}
static Json SystemLooks(const Question& question) {
    return Json::Object({{"mould_list", ListReadyMade([&](const Json& look) {
                              return look["mould_data"]["mould_gender"].AsText() ==
                                     question["gender"];
                          })}});
}
// Names them by their place, Look 1, Look 2 and so on, and adds .png to the icon, which
// SystemLooks tells without it.
static Json LooksForScenes(const Question&) {
    Json looks = ListReadyMade([](const Json&) { return true; });
    Json named = Json::Array();
    for (Json look : looks.Items())
        named.Append(look.Set("mould_name", Format("Look {0}", named.Size() + 1))
                         .Set("mould_icon", look["mould_icon"].AsText() + ".png"));
    return Json::Object({{"mould", named}});
}

// The ids of looks and suits begin with that of whom they belong to.
static Json Data(const Question& question) {
    // Ready-made looks are tried first, as their ids needn't begin with a user's.
    const std::string id = question["mould_id"];
    for (const Json& look : ReadyMade().Items())
        if (look["mould_id"].AsText() == id)
            return Json::Object({{"mould_data", look["mould_data"]}});
    // 1001-look2 and 1001-3 both lead to 1001. An id without a dash is taken whole, which fits the
    // first look, as it has the user's id.
    auto owner = Accounts::ById(id.substr(0, id.find('-')));
    if (!owner)
        return Refuse("404", "There is no such look");
    for (const Json& suit : owner->kept["suits"].Items())
        if (suit["mould_id"].AsText() == id)
            return Json::Object({{"mould_data", Told(suit["mould_data"], question)}});
    // The worn look isn't in the map, so an id that isn't found there gets what the owner wears.
    const Json& look = owner->kept["looks"][id];
    return Json::Object({{"mould_data", Told(look.IsNull() ? owner->user_mould : look, question)}});
}

// What avatars can do, one kind at a time.
static Json Actions(const Question& question) {
    Json chosen = Json::Array();
    Json all = Answers::Read("user/actionlist").value();
    for (const Json& action : all["action_list"].Items())
        if (action["action_type_id"].AsText() == question["action_type_id"])
            chosen.Append(action);
    return Json::Object({{"action_list", chosen}});
}

const Answers::List lookAnswers = {
    {"user/mouldSave", &Save},
    {"user/mouldSystem", &SystemLooks},
    {"scene/sceneElementMould", &LooksForScenes},
    {"user/mouldSystemCopy", &Copy},
    {"user/mouldUser", &Looks},
    {"user/mouldUse", &Use},
    {"user/mouldDelete", &Delete},
    {"user/mouldUserCurrent", &Current},
    {"user/mouldData", &Data},
    {"user/actionlist", &Actions},
    {"user/mouldSuitCustom", &Suits},
    {"user/mouldSuitCustomDelete", &DeleteSuit},
    {"user/userModellingSet", &SetModelling},
};
