// What the avatar editor offers: clothes by where they are worn, and parts of faces and bodies. What can be bought stands in
// goods.yaml, the rest in faces.yaml.
#include "engine/data/Yaml.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"

// Answers the avatar editor: which tabs of clothes there are, what hangs in each, and which parts
// a face can have. Kinds and Elements filter the goods through the same IsOffered, so the tabs and
// their contents agree. LookAt notes in the account which pieces were looked at, and IsNew reads
// that for the marks in both lists. Faces joins the parts from faces.yaml with the hair that the
// user owns.
constexpr const char *Clothes = "4", *Studios = "36";

// -- Clothes -------------------------------------------------------------------------------------------------------

// Who makes their first look has no money yet: simple things are a present.
static bool IsPresent(const Goods& goods, const Question& question) {
    // The price is counted in coins: 100 coins and 11 diamonds make 100 + 220 = 320 and are still
    // a present, 12 diamonds make 340 and are not.
    constexpr int dear = 320, coins = 20; // for a diamond
    return question["source"] == "1" && goods.coins + goods.diamonds * coins <= dear;
}

static bool IsOffered(const Goods& goods, const Question& question) {
    const int gender = engine::ToInt(question["gender"]);
    const bool isMine = CountOwned(*question.account, goods.id) > 0;
    // Gender 0 on either side fits everybody. With source "1" only owned pieces and presents pass.
    // What the user owns stays offered even when sold out or painted by someone; other pieces need
    // a Left() other than 0 and no painter.
    return goods.kind == Goods::Cloth &&
           (goods.gender == 0 || gender == 0 || goods.gender == gender) &&
           (question["source"] != "1" || isMine || IsPresent(goods, question)) &&
           (isMine || (goods.Left() != 0 && goods.painterId.empty()));
}

// Theirs, and not yet looked at here.
static bool IsNew(const Goods& goods, const Account& user) {
    return user.kept["bought"][goods.id].AsInt() > 0 &&
           user.kept["seen_clothes"][goods.id].IsNull();
}

static Json Kinds(const Question& question) {
    Json kinds = Json::Array();
    std::map<int, int> fresh;
    std::vector<const Goods*> first; // of each kind
    for (const Goods& goods : Goods::All()) {
        if (!IsOffered(goods, question))
            continue;
        constexpr int tops = 2; // what people change most
        // `fresh` also tells which slots have been met, so this test must come before the line
        // below creates the entry. Slots met in the order 5, 2, 5, 8 give the tabs 2, 5, 8.
        if (!fresh.contains(goods.slot))
            first.insert(goods.slot == tops ? first.begin() : first.end(), &goods);
        // Adds 1 or 0; even adding 0 creates the entry that marks the slot as met.
        fresh[goods.slot] += IsNew(goods, *question.account);
    }
    // The first offered piece of a slot lends the tab its name, except for sandals.
    for (const Goods* goods : first) {
        constexpr int sandals = 50;
        kinds.Append(Json::Object(
            {{"element_type_id", Clothes},
             {"element_sub_type_id", ToText(goods->slot)},
             {"element_sub_type_icon", ""},
             {"element_sub_type_name", goods->slot == sandals ? "Light shoes" : goods->tabName},
             {"new_num", fresh[goods->slot]},
             {"childrens", Json::Array()}}));
    }
    return Json::Object({{"element_types", kinds}});
}

// What they have painted comes first, then what else they own.
static int Nearness(const Goods& goods, const Account& user) {
    // Gives 2, 1 or 0. IsOffered lets painted pieces through only if owned, so among those offered
    // the user's own paintings have 2 and their other pieces 1.
    return int(CountOwned(user, goods.id) > 0) + int(goods.painterId == user.Id());
}

static Json Studio(const std::string& name) {
    // Backdrops are not goods: they count as owned by everybody and have no goods id.
    Json studio =
        Json::Object({{"element_id", "backdrop_" + name}, {"haved", 1}, {"goods_id", ""}});
    std::string title = name;
    // Needs a name that is not empty. "party" gets the title "Party", while icon and prefab keep
    // the small letter.
    title[0] = char(std::toupper(title[0]));
    return studio.Set("element_name", title)
        .Set("model_name", title)
        .Set("model_icon", "backdrops/backdrop_" + name + ".png")
        .Set("model_prefab", "backdrop_" + name);
}

static Json Elements(const Question& question) {
    Json rows = Json::Array();
    // These come from a fixed list, so they are answered before any goods are searched.
    if (question["type_sub_id"] == Studios) {
        for (const char* name : {"blossom", "moonlight", "party", "rainbow", "seaside", "sunrise"})
            rows.Append(Studio(name));
        return Json::Object({{"element", Page(question, rows, "element_list")}});
    }
    const Account& user = *question.account;
    std::vector<const Goods*> offered;
    for (const Goods& goods : Goods::All())
        if (ToText(goods.slot) == question["type_sub_id"] && IsOffered(goods, question))
            offered.push_back(&goods);
    for (const Goods* goods :
         GreatestFirst(offered, [&](const Goods* one) { return Nearness(*one, user); })) {
        Json row = AboutRack(*goods, user);
        row.Set("isnew", int(IsNew(*goods, user)));
        // Only this answer shows a present as owned; nothing is written to the account here.
        if (IsPresent(*goods, question))
            row.Set("haved", 1);
        rows.Append(row);
    }
    return Json::Object({{"element", Page(question, rows, "element_list")}});
}

static Json LookAt(const Question& question) {
    // Unknown ids are refused first, so "seen_clothes" gathers only ids of goods.
    if (!Goods::Find(question["element_id"]))
        return Refuse("404", "There is no such piece");
    Json& kept = question.account->kept;
    // The first look finds no object yet and starts an empty one.
    Json seen = kept["seen_clothes"].IsObject() ? kept["seen_clothes"] : Json::Object();
    kept.Set("seen_clothes", seen.Set(question["element_id"], 1));
    return Json::Object();
}

// -- Faces and bodies ------------------------------------------------------------------------------------------------

static const engine::Yaml& FaceFile() {
    // Read once, at the first use; later changes to the file show only after a restart.
    static const engine::Yaml file = Answers::File("faces.yaml");
    return file;
}

static Json Face(const std::string& kind, int number, const std::string& name,
                 const engine::Yaml& about, const char* whose) {
    // Only parts with "hair" get a prefab, made of the kind, a colon and that text; for others it
    // is empty.
    const std::string hair = about["hair"].AsText();
    return Json::Object({{"face_id", Format("{0}-{1}", kind, number)},
                         {"face_name", name},
                         {"face_icon", Format("faces/{0}/{1}-{2}.webp", whose, kind, number)},
                         {"face_prefab", hair.empty() ? "" : kind + ":" + hair},
                         {"face_color", about["colours"].AsText()},
                         {"face_mapping", about["pictures"].AsText()},
                         {"face_blendshape", about["shapes"].AsText()},
                         {"face_type_id", kind}});
}

static Json Faces(const Question& question) {
    constexpr const char* hair = "1";
    const std::string kind = question["face_type_id"];
    const char* whose = question["gender"] == "1" ? "him" : "her";
    if (!FaceFile().Has(kind))
        return Refuse("404", "There is no such part");
    Json faces = Json::Array();
    int number = 0;
    for (const auto& [name, about] : FaceFile()[kind].Members()) {
        // Counted before the filter, so a part has the same number whoever asks. If the second of
        // three is for "him", "her" list has 1 and 3. The number goes into the id and the icon's
        // path, so a part added ahead of others shifts theirs.
        ++number;
        if (!about.Has("for") || about["for"].AsText() == whose)
            faces.Append(Face(kind, number, name, about, whose));
    }
    // Bought face goods join only the list of hair, and only when owned. Gender is compared as 1
    // against anything else, the same split that chose `whose`.
    for (const Goods& goods : Goods::All())
        if (kind == hair && goods.kind == Goods::Face &&
            CountOwned(*question.account, goods.id) > 0 &&
            (goods.gender == 1) == (question["gender"] == "1"))
            faces.Append(AboutGoods(goods, *question.account)["face"]);
    return Json::Object({{"face_list", faces}});
}

const Answers::List wardrobeAnswers = {
    {"user/mouldElementTypes", &Kinds},
    {"user/mouldElementList", &Elements},
    {"user/mouldElementClick", &LookAt},
    {"user/mouldFace", &Faces},
};
