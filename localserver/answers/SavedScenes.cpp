// What people build, as their client saved it: their home, and scenes that they took over or began themselves.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/Manners.h"
#include "localserver/SceneDocuments.h"
#include "localserver/UserScenes.h"
#include "localserver/World.h"

#include <algorithm>
#include <set>

// -- Documents -----------------------------------------------------------------------------------------------------

// What somebody sent, in the document that others get.
static void Fill(Json& document, const Json& saved, const Account& owner) {
    // Nothing saved, or a scene that can't be parsed, leaves the document as it was. Callers may
    // therefore fill a ready document without checking first.
    auto scene = Json::Parse(saved["scene_data"].AsText());
    if (saved.IsNull() || !scene)
        return;
    Json elements = document["element_data"]; // keeps those that are no furniture
    // The list grows while it is searched, so repeated ids are added once. With "a" in the
    // document and "a,b,b" saved, only one "b" comes in, if it is furniture.
    for (const std::string& id : engine::Split(saved["element_ids"].AsText(), ","))
        if (IsFurniture(id) && std::ranges::none_of(elements.Items(), [&](const Json& element) {
                return element["element_id"].AsText() == id;
            }))
            elements.Append(ElementOf(id, owner));
    // The scene is replaced as a whole, while the elements are only added to: one that is no
    // longer placed stays in the list.
    document.Set("scene_data", *scene).Set("element_data", elements);
}

// The reference points into the owner's `kept`. Use it before `kept` is changed, and don't hold on
// to it.
const Json& SavedBy(const Account& owner, const std::string& sceneId) {
    return owner.kept["saved"][sceneId];
}
void ShowSaved(Json& document, const Account& owner, const std::string& sceneId) {
    Fill(document, SavedBy(owner, sceneId), owner);
}

// A floor in the meadows, with the place where people come in; in metres.
static Json Empty(int across, int deep, const Account& maker) {
    constexpr const char *floor = "honey_floor", *land = "Neighbourhood";
    constexpr int side = 3, withoutLightMaps = 2;
    // An empty scene is the land's own document with floor tiles added to its first part, so all
    // else that the land's document brings stays.
    Json document = SceneDocuments::InBundle(land, "").value(), data = document["scene_data"];
    Json things = data["mbuilds"][0], elements = document["element_data"];
    // Puts the row of tiles around 0. For a size of 10, (10 - 1) / 3 is 3 in whole numbers, so the
    // row reaches over 9 metres, and the four tiles stand at -4.5, -1.5, 1.5 and 4.5.
    auto place = [](int i, int size) { return ToText(side * i - (size - 1) / side * side / 2.f); };
    // Sizes are rounded up to whole tiles: 10 metres get four tiles, that is 12 metres.
    for (int x = 0; x * side < across; ++x)
        for (int z = 0; z * side < deep; ++z)
            things.Append(Json::Object({{"id", floor},
                                        {"guid", Format("floor-{0}-{1}", x, z)},
                                        {"pos", place(x, across) + ",0," + place(z, deep)},
                                        {"erot", "0,0,0"},
                                        {"sca", "1,1,1"}}));
    // Only the first part is kept, now with the tiles; any others the land had are dropped.
    data.Set("mbuilds", Json::Array({things}));
    return document.Set("scene_hp", land)
        .Set("scene_hp_type", withoutLightMaps)
        .Set("scene_data", data)
        .Set("element_data", elements.Append(ElementOf(floor, maker)));
}

static Json Begin(const Question& question) {
    constexpr int largest = 60;
    int across = engine::ToInt(question["scene_x"]), deep = engine::ToInt(question["scene_y"]);
    // The smaller side must be at least 1 and the larger at most 60, so both are checked with one
    // comparison each.
    if (question["scene_name"].empty() || std::min(across, deep) < 1 ||
        std::max(across, deep) > largest)
        return Refuse("400", "A scene needs a name and a size");
    Account& user = *question.account;
    Json about = Json::Object({{"scene_name", question["scene_name"]},
                               {"scene_icon", "scenes/hall.webp"},
                               {"scene_type_id", question["type_id"]},
                               {"scene_sub_type_id", question["type_sub_id"]}});
    return Json::Object({{"scene_id", UserScenes::Add(user, about, Empty(across, deep, user))}});
}

// The scene alone, for those who pack it or go on building.
static Json Read(const Question& question) {
    const std::string id = question["scene_id"];
    const Account& user = *question.account;
    auto found = UserScenes::RoomFor(user, id);
    // An unknown scene and a document that can't be made both end as a failure, so the one check
    // below serves for both. Past it, `found` is sure to be set.
    auto document = found ? DocumentOf(*found) : engine::Failure("No such scene");
    if (!document)
        return Refuse("404", document.error());
    document->Set("scene_id", id)
        .Set("scene_id_origin", UserScenes::Find(user, id)["scene_id_origin"].AsText());
    document->Set("my_scene", int(found->user_id == user.Id()));
    // The ready answer with types and styles is the base of the reply, so who goes on building
    // gets those choices along with the scene.
    Json reply = Answers::Read("scene/sceneTypesAndStyles").value();
    return reply.Set("scene", *document);
}

// How its surfaces look, as their editor wrote it.
static Json ReadSurfaces(const Question& question) {
    const Json& document = UserScenes::Document(question["scene_id"]);
    return Json::Object({{"scene_shard", document["scene_shard"].AsText()}});
}

// -- Saving --------------------------------------------------------------------------------------------------------

bool IsSceneOf(const std::string& sceneId, const Account& user) {
    // True for scenes the user has taken over or begun, and also for the scene of a room they own,
    // such as their home.
    auto room = World::RoomOfScene(sceneId);
    return !UserScenes::Find(user, sceneId).IsNull() || (room && room->user_id == user.Id());
}

// Areas of a home: "7,8,3", or one with its scene and turn, "12#305#90". Never both.
static void NoteMerged(Account& owner, const std::string& areas) {
    // Areas are only added, so those noted earlier stay. "7,8,3" notes three of them; "12#305#90"
    // is cut at the first "#" and notes 12.
    Json merged = owner.kept["merged"];
    for (const std::string& area : engine::Split(engine::Split(areas, "#")[0], ","))
        if (!area.empty())
            merged.Set(area, 1);
    owner.kept.Set("merged", merged);
}

static void SaveHome(Account& user, const Question& question, Room& home) {
    // Starts from what was saved before and replaces just the fields that were sent, so a client
    // that leaves one out doesn't lose it.
    Json all = user.kept["saved"], saved = all[home.scene_id];
    for (const auto& [name, value] : question.form)
        if (name != "token")
            saved.Set(name, value);
    // `saved` and `all` are worked on apart from the account; without both of these steps the
    // change would be lost.
    all.Set(home.scene_id, saved);
    user.kept.Set("saved", all);
    NoteMerged(user, question["area_merge"]);
    NoteHomeGuide(user, question["family_guide"]);
    if (!question["auto_open"].empty()) { // published; else clients name it themselves
        home.room_name = question["scene_name"];
        home.room_desc = question["scene_desc"];
        // Saving can open a home, but no value sent here shuts it again.
        if (question["auto_open"] == "1")
            home.is_shut = 0;
    }
    if (!question["scene_icon"].empty())
        home.room_icon = question["scene_icon"];
}

// "is_open" 1 publishes it, with "public" 0 for themselves alone; without "public" it stays as it is. Without "is_open" a
// draft stays a draft.
static void SaveScene(Account& user, const Question& question, Json about) {
    using namespace UserScenes;
    const bool publishes = question["is_open"] == "1";
    const std::string id = question["scene_id"];
    Json document = Document(id);
    // The sent fields are put into the form that Fill expects of something saved, so both kinds of
    // scenes are filled by the same rules.
    Fill(document,
         Json::Object(
             {{"scene_data", question["scene_data"]}, {"element_ids", question["element_ids"]}}),
         user);
    if (question.form.contains("scene_shard"))
        document.Set("scene_shard", question["scene_shard"]);
    SetDocument(id, document);
    // An empty field means "leave it as it is" here, unlike those for publishing below.
    for (const char* field : {"scene_name", "scene_icon", "auto_open"})
        if (!question[field].empty())
            about.Set(field, question[field]);
    // Type and subtype go together: a new type takes the subtype that was sent, even an empty one,
    // so that none is left over from the old type.
    if (!question["type_id"].empty())
        about.Set("scene_type_id", question["type_id"])
            .Set("scene_sub_type_id", question["type_sub_id"]);
    if (publishes) {
        // An empty one takes it away.
        for (const char* field : {"scene_desc", "scene_banner", "scene_show"})
            about.Set(field, question[field]);
        // Without "public", a private scene stays private, and a scene with any other status, a
        // draft too, becomes public.
        const bool isPrivate =
            question["public"].empty() ? StatusOf(about) == Private : question["public"] == "0";
        about.Set("scene_status", ToText(int(isPrivate ? Private : Public)));
    }
    Change(user, about);
}

// -- What it costs -----------------------------------------------------------------------------------------------------

namespace {
// What MissingOf has found and what it costs. Preview shows it and Pay charges it, so the price
// shown and the price paid come from the same count.
struct Missing {
    std::vector<Json> pieces; // as the catalogue has them
    long long coins = 0, diamonds = 0;
};
} // namespace

// Surfaces go by the names of the pieces that have them.
static std::vector<std::string> SurfacesOf(const Json& scene) {
    // "mbuilds" is a list of floors, each a list of things, and one thing can name several
    // materials, parted by commas. The same surface may come up many times; MissingOf sorts that
    // out.
    std::vector<std::string> pieces;
    for (const Json& floor : scene["mbuilds"].Items())
        for (const Json& thing : floor.Items())
            for (const std::string& material : engine::Split(thing["material"].AsText(), ","))
                pieces.push_back(CoveredWith(material));
    return pieces;
}

// A scene as it is saved.
static std::vector<std::string> PiecesOf(const std::string& things, const std::string& scene) {
    std::vector<std::string> pieces = engine::Split(things, ",");
    // A scene that can't be parsed adds no surfaces, and the placed things still count.
    if (auto read = Json::Parse(scene))
        for (const std::string& surface : SurfacesOf(*read))
            pieces.push_back(surface);
    return pieces;
}

// What somebody uses and doesn't own, unless it came with the place or was saved there before.
static Missing MissingOf(const Account& user, const std::string& sceneId,
                         const std::vector<std::string>& pieces) {
    // First gathers all that needs no payment, then goes through the pieces and keeps those that
    // are neither there nor owned. Both references point into kept data, so nothing may be saved
    // while this runs.
    const Json &before = SavedBy(user, sceneId), &document = UserScenes::Document(sceneId);
    std::set<std::string> there;
    if (sceneId == HomeSceneOf(user))
        there = PiecesOfHome(user);
    for (const std::string& id :
         PiecesOf(before["element_ids"].AsText(), before["scene_data"].AsText()))
        there.insert(id);
    for (const Json& element : document["element_data"].Items())
        there.insert(element["element_id"].AsText());
    for (const std::string& surface : SurfacesOf(document["scene_data"]))
        there.insert(surface);
    Missing missing;
    for (const std::string& id : pieces) {
        // The insert does two jobs: it passes over what is already there, and it remembers each
        // new piece, so that one used five times is counted and paid for once.
        if (!IsFurniture(id) || !there.insert(id).second)
            continue;
        const Json piece = ElementOf(id, user);
        // One owned piece is enough, however often it is placed.
        if (piece["haved"].AsInt() > 0)
            continue;
        missing.coins += piece["element_jb"].AsInt();
        missing.diamonds += piece["element_zs"].AsInt();
        missing.pieces.push_back(piece);
    }
    return missing;
}

// Trying is free; who keeps it pays. A refusal, or null.
static Json Pay(Account& user, const Missing& missing, Json& reply) {
    Json paid = Json::Object();
    // When Take refuses, `paid` holds the refusal and goes straight to the client. Nothing has
    // been handed over by then.
    if (!user.Take(paid, missing.coins, missing.diamonds))
        return paid;
    // Comes after the payment, so that nobody gets goods they couldn't pay for. Pieces that aren't
    // among the goods are passed over.
    for (const Json& piece : missing.pieces)
        if (const Goods* goods = Goods::Find(piece["element_id"].AsText()))
            HandOver(user, *goods, 1, reply);
    // Added up, not overwritten: if opening an area left 100 in the reply and the pieces took 40,
    // clients are told 140. A sum of 0 sets nothing.
    for (const char* money : {"cjb", "czs"}) // an area may have cost something, too
        if (const long long sum = reply[money].AsInt() + paid[money].AsInt())
            reply.Set(money, sum);
    return {};
}

static Json Preview(const Question& question) {
    const auto find = [&](const std::vector<std::string>& pieces) {
        return MissingOf(*question.account, question["scene_id"], pieces);
    };
    // Things and surfaces have rows of the same shape, and `kind` makes the names: "element" gives
    // "element_id" and "element_jb", "mapping" gives "mapping_id" and "mapping_jb".
    const auto rows = [](const Missing& missing, const std::string& kind, const char* icon) {
        Json list = Json::Array();
        for (const Json& piece : missing.pieces)
            list.Append(Json::Object({{kind + "_id", piece["element_id"]},
                                      {icon, piece["model_icon"]},
                                      {kind + "_jb", piece["element_jb"]},
                                      {kind + "_zs", piece["element_zs"]}}));
        return list;
    };
    const auto placed = engine::Split(question["element_ids"], ",");
    auto covers = engine::Split(question["mapping_ids"], ",");
    // Without this, a piece that is both placed and used as a surface would be charged in both
    // sums, as each is found by a call of its own.
    for (const std::string& id : placed) // who has the piece has its surface
        std::erase(covers, id);
    // While a furnishing is being shown, surfaces cost nothing. Save leaves them out under the
    // same condition, and the two must stay alike, or the preview would name another price.
    const Missing things = find(placed),
                  surfaces = IsShownFurnishing(*question.account) ? Missing() : find(covers);
    return Json::Object(
        {{"save_preview",
          Json::Object({{"use_jb", ToText(things.coins + surfaces.coins)},
                        {"use_zs", ToText(things.diamonds + surfaces.diamonds)},
                        {"use_money", "0"},
                        {"buy_element_list", rows(things, "element", "model_icon")},
                        {"buy_mapping_list", rows(surfaces, "mapping", "mapping_icon")}})}});
}

// Goes in a fixed order: check, open new areas, pay, save. Each step can refuse, and the scene is
// written only when all have passed.
static Json Save(const Question& question) {
    Account& user = *question.account;
    const std::string id = question["scene_id"];
    auto home = World::FindRoom("home-" + user.Id());
    bool isHome = home->scene_id == id;
    Json about = UserScenes::Find(user, id);
    if (!isHome && about.IsNull())
        return Refuse("403", "This scene isn't yours");
    // Checked before any payment, because Fill would silently keep the old scene after the money
    // was gone.
    if (!Json::Parse(question["scene_data"]))
        return Refuse("400", "The scene can't be read");
    Json reply = Json::Object();
    // Only a list such as "7,8,3" leaves open which area is new; "12#305#90" names a single one.
    const bool isList = question["area_merge"].contains(',');
    if (isHome && isList && question["family_guide"].empty() && Manners::AreStrange())
        return Refuse("400", "Which area is new?");
    if (!isHome && question["is_open"] == "1" && question["scene_name"].empty())
        return Refuse("400", "It needs a name");
    // Both are kept from before the first payment. Opening areas may take money, and a refusal for
    // the pieces has to undo that as well.
    const Json kept = user.kept, purse = user.user_base;
    if (isHome)
        reply = OpenNewAreas(user, question["area_merge"]);
    // A "code" in the reply marks a refusal, which goes back as it is.
    if (reply.Has("code"))
        return reply;
    const auto pieces =
        PiecesOf(question["element_ids"], IsShownFurnishing(user) ? "" : question["scene_data"]);
    // Must come before saving. MissingOf lets pieces pass that were saved there before, so once
    // the scene was saved, all of its new pieces would count as there and cost nothing.
    if (Json refusal = Pay(user, MissingOf(user, id, pieces), reply); !refusal.IsNull()) {
        user.kept = kept; // what was paid for areas comes back, too
        user.user_base = purse;
        return refusal;
    }
    if (isHome)
        SaveHome(user, question, *home);
    else
        SaveScene(user, question, about);
    // A home has a room id apart from its scene id; for other scenes the scene id serves as both.
    // The fields are added to the reply, which may already tell of money and goods.
    return reply.Set("save_return", Json::Object({{"scene_id", id},
                                                  {"room_id", isHome ? home->room_id : id},
                                                  {"scene_home", ToText(int(isHome))}}));
}

const Answers::List savedSceneAnswers = {
    {"scene/sceneMineCreate", &Begin},         {"scene/sceneMineData", &Read},
    {"scene/sceneMineShard", &ReadSurfaces},   {"scene/sceneMineSave", &Save},
    {"scene/sceneMineSavePreview/", &Preview},
};
