/*
 * Fills the world with what its file tells: people with their looks and homes, then rooms, posts
 * and bottles. People and rooms that exist already are skipped one by one, whereas posts and
 * bottles go only into a world that has none of them. Looks are put together here too, for
 * residents and for those brought from the content's table. A person's position in the file
 * decides their id, birthday and clothes, so moving an entry changes all of these.
 */
#include "localserver/Beginning.h"

#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/ContentFiles.h"
#include "localserver/Crowd.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

#include <chrono>
#include <map>

using engine::Yaml;

// Made at the first call and kept until the program ends, so references and pointers into it, like
// those that LookNumber collects, stay valid.
const Yaml& WorldFile() {
    static const Yaml file = Answers::File("world.yaml");
    return file;
}

static int Number(const Yaml& yaml) { return engine::ToInt(yaml.AsText()); }

// -- Looks -------------------------------------------------------------------------------------------

// Where avatars wear what.
static const std::pair<const char*, int> slots[] = {{"dress", 1}, {"top", 2},   {"bottom", 3},
                                                    {"shoes", 5}, {"hat", 9},   {"glasses", 10},
                                                    {"back", 17}, {"flats", 50}};

// Most pieces of the catalogue have the name of their model here, so a look, or a part of it, that tells only of models
// will do.
Json WornElements(const Json& wear) {
    Json worn = Json::Array();
    // One piece for each id, and in the order of the ids. The second list is read later, so where
    // both name a piece for id 2, the one from "clothElementSave" is worn.
    std::map<int, Json> slots;
    for (const char* list : {"clothSave", "clothElementSave"})
        for (const Json& piece : wear[list].Items())
            slots[piece["id"].AsInt()] = piece;
    for (const auto& [slot, element] : slots) {
        Json entry = Json::Object({{"element_third_type_id", element["id"].AsText()},
                                   {"element_gender", wear["gender"].AsText()}});
        // The model's name stands in for all three until the catalogue knows better. Then prefab
        // and name are overwritten, while element_id keeps the value from the look.
        for (const char* name : {"element_id", "model_name", "model_prefab"})
            entry.Set(name, element["strValue"]);
        if (const Goods* piece = Goods::Find(element["strValue"].AsText()))
            entry.Set("model_prefab", piece->model)
                .Set("model_name", piece->name)
                .Set("model_mapping", piece->mapping);
        worn.Append(entry);
    }
    return worn;
}

static Json Dye(int part, const std::string& hex) {
    auto colour = engine::Colour::Parse(hex).value();
    return Json::Object(
        {{"id", part},
         {"color", Json::Object({{"x", colour.r}, {"y", colour.g}, {"z", colour.b}, {"w", 1}})}});
}

// Joins a look with a head, and the head wins: a hat named there replaces the look's hat. A slot
// that neither of them names is left out.
static Json ToMould(const Yaml& look, const Yaml& head) {
    Json models = Json::Array();
    for (const auto& [name, slot] : slots)
        if (const Yaml& owner = head.Has(name) ? head : look; owner.Has(name))
            models.Append(Json::Object({{"id", slot}, {"strValue", owner[name].AsText()}}));
    const Yaml& hair = head.Has("hair") ? head : look;
    // Both lists get the same models, which WornElements merges again by id, so nothing is worn
    // twice.
    Json wear = Json::Object({{"clothSave", models},
                              {"clothElementSave", models},
                              {"hairSave", hair["hair"].AsText()},
                              {"gender", Number(look["gender"])}});
    constexpr int hairs = 1, brows = 5, skin = 13;
    // Colours come only with a head that tells its skin, and such a head needs a "colour" as well.
    // Brows without a colour of their own take that of the hair.
    if (head.Has("skin"))
        wear.Set("colorSave",
                 Json::Array({Dye(hairs, head["colour"].AsText()),
                              Dye(brows, head[head.Has("brows") ? "brows" : "colour"].AsText()),
                              Dye(skin, head["skin"].AsText())}));
    // mould_wear goes out as JSON inside a text, while element_data is made from the object
    // itself.
    return Json::Object({{"mould_face", ""},
                         {"mould_body", ""},
                         {"mould_wear", wear.Write()},
                         {"mould_gender", Number(look["gender"])},
                         {"element_data", WornElements(wear)}});
}

// Clothes go round, hair and skin are those of the person's picture.
static Json LookNumber(int number, int gender, const Yaml& head) {
    std::vector<const Yaml*> fitting;
    for (const Yaml& look : WorldFile()["looks"].Items())
        if (Number(look["gender"]) == gender)
            fitting.push_back(&look);
    // The remainder walks round the looks of that gender: with 5 of them, number 7 gets the one at
    // index 2. The file must have at least one look for each gender in use, or there is nothing to
    // divide by.
    return ToMould(*fitting.at(number % fitting.size()), head);
}

// Looks up one look by its id in the content's table. A table that can't be read or parsed throws,
// while an unknown id gives an empty Json, so callers can tell the two apart.
Json BroughtLook(const std::string& mould_id) {
    auto text = engine::Files::Read(engine::Files::ContentFolder() + "/DataTable/mouldSystem.json");
    auto looks = text ? Json::Parse(*text) : engine::Failure(text.error());
    if (!looks)
        throw Error(looks.error());
    for (const Json& look : looks->Items())
        if (look["mould_id"].AsText() == mould_id) {
            Json mould = look["mould_data"];
            // Must happen before the next line, which turns mould_wear from an object into text;
            // WornElements needs the object.
            mould.Set("element_data", WornElements(mould["mould_wear"]));
            mould.Set("mould_wear", mould["mould_wear"].Write());
            return mould;
        }
    return {};
}

// -- People, rooms, posts ----------------------------------------------------------------------------

// From 15 to 21: about as old as most who come.
static std::string BirthOf(int number) {
    using namespace std::chrono;
    const int thisYear = int(year_month_day(floor<days>(system_clock::now())).year());
    // Months run from 1 to 9 and days from 10 to 19, so the digits written into the format always
    // make two places. Number 7 is born 17 years before this year, on 08-17.
    return Format("{0}-0{1}-1{2}", thisYear - 16 - number % 6, 1 + number % 9, number % 10);
}

static void AddPeople(World& world) {
    const auto& people = WorldFile()["people"].Members();
    int count = int(people.size());
    // Goes round at the end of the list: with 80 people, number 79 is "180" and number 80 is "101"
    // again. The follows below count on that.
    auto id = [&](int number) { return ToText(101 + number % count); };
    for (int i = 0; i < count; ++i) {
        const auto& [name, about] = people[i];
        // Lets a world that was filled before take in people added at the end of the file, without
        // touching those it has.
        if (Accounts::ById(id(i)))
            continue;
        auto person = Create<Account>();
        person->user_base = Answers::Read("user/login").value()["user_base"];
        // The numbers spread people out by position. Number 7 gets level 1 + 63 % 60 = 4 and the
        // tags 4, 8 and 12; head 7 becomes "heads/07.png".
        person->user_base.Set("user_id", id(i))
            .Set("nickname", name)
            .Set("avatar", Format("heads/{0}{1}.png", Number(about["head"]) < 10 ? "0" : "",
                                  about["head"].AsText()))
            .Set("gender", about["gender"].AsText())
            .Set("city", about["city"].AsText())
            .Set("gps", about["at"].AsText())
            .Set("voice", about["voice"].AsText())
            .Set("vip_level", Number(about["vip"]))
            .Set("user_level", 1 + 9 * i % 60)
            .Set("birth", BirthOf(i))
            .Set("tags", Format("{0},{1},{2}", 1 + i % 4, 5 + i % 4, 9 + i % 4)); // in their order
        // Reads the birthday set just above, so it can't join that chain.
        person->user_base.Set("age", ToText(AgeOf(person->user_base["birth"].AsText())));
        // The first was here just now, and everybody after that 700 seconds earlier than the one
        // before.
        person->kept.Set("last_time", Now() - 700 * i);
        person->user_mould =
            LookNumber(i, Number(about["gender"]), WorldFile()["heads"][about["head"].AsText()]);
        WishForSomething(*person, name == "Zola" ? 20 : 2 + i % 5); // more than a page
        // These are ids, so it doesn't matter that some of the people aren't made yet. The last
        // step leads to the person before: in a list of 80, number 0 follows 102, 103, 108, 114
        // and 180.
        for (int step : {1, 2, 7, 13, count - 1})                   // each neighbour follows back
            person->follows.push_back(id(i + step));
        world.people.push_back(person);
        GiveHome(world, *person);
    }
}

static std::string HomeNameOf(const std::string& nickname) { return nickname + "'s home"; }

// Serves residents and newcomers alike. The owner needs an id and a nickname by now, as the room's
// ids, picture and name come from them; id 101 gets the picture at 101 % 3 = 2, the bedroom. It
// doesn't look for a home that is there already, so it is to be called once for each owner.
void GiveHome(World& world, const Account& owner) {
    static const char* const pictures[] = {"home-living", "home-garden", "home-bedroom"};
    auto home = Create<Room>();
    home->room_id = "home-" + owner.Id();
    home->scene_id = "homescene-" + owner.Id(); // what hangs there is theirs alone
    home->room_icon = Format("rooms/{0}.webp", pictures[engine::ToInt(owner.Id()) % 3]);
    home->user_id = owner.Id();
    home->is_home = 1;
    home->scene_hp = "Neighbourhood"; // the land around it; see Homes.cpp
    home->scene_hp_type = 2;
    home->room_name = HomeNameOf(owner.user_base["nickname"].AsText());
    world.rooms.push_back(home);
}

// To be called when the account has its new nickname already, with the old one passed in. The
// owner must have a home.
void RenameHome(const Account& owner, const std::string& oldNickname) {
    // A reference, so that the assignment below reaches the room itself.
    std::string& name = World::FindRoom("home-" + owner.Id())->room_name;
    if (name == HomeNameOf(oldNickname)) // otherwise the owner chose the name
        name = HomeNameOf(owner.user_base["nickname"].AsText());
}

// `number` is how many comments there are so far, so the first one on post 12 gets the id "12-1".
// Whoever said it must be among the people, by nickname.
static Json CommentOf(const Yaml& said, const std::string& about, std::size_t number) {
    return Json::Object({{"comment_id", Format("{0}-{1}", about, number + 1)},
                         {"user_id", Accounts::ByName(said["by"].AsText())->Id()},
                         {"content", said["text"].AsText()},
                         {"votes", Json::Object()},
                         {"create_time", Now() - 3600 * Number(said["hours"])},
                         {"replys_num", 0}});
}

static void AddRooms(World& world) {
    for (const auto& [id, about] : WorldFile()["rooms"].Members()) {
        if (World::FindRoom(id))
            continue;
        auto room = Create<Room>();
        room->room_id = room->scene_id = id;
        room->room_name = about["name"].AsText();
        room->room_icon = ContentFiles::PictureOf(about.Has("picture") ? about["picture"].AsText()
                                                                       : "rooms/" + id);
        room->room_desc = about["about"].AsText();
        auto owner = Accounts::ByName(about["owner"].AsText());
        room->user_id = owner->Id();
        // Those whom the owner follows like the room; posts get their likers from their author in
        // the same way.
        room->likers = owner->follows;
        room->visit_num = Number(about["visits"]);
        room->room_category = Number(about["category"]);
        for (const Yaml& said : about["comments"].Items())
            room->comments.Append(CommentOf(said, id, room->comments.Size()));
        // The file has the type by its name in the enum, and a name that the enum lacks isn't
        // passed over: value() needs a result.
        if (about.Has("type"))
            room->room_type = int(engine::ParseEnum<MSceneType>(about["type"].AsText()).value());
        room->scene_hp = about["bundle"].AsText();
        constexpr int withLightMaps = 1, without = 2;
        // Only the presence of "baked" counts, not what it says, and without a bundle the type
        // keeps its default.
        if (about.Has("bundle"))
            room->scene_hp_type = about.Has("baked") ? withLightMaps : without;
        if (about.Has("limit"))
            room->people_num_limit = Number(about["limit"]);
        room->vip_limit = Number(about["vip"]);
        room->tl_need = Number(about["stamina"]);
        room->room_topic_id = Number(about["topic"]);
        if (about.Has("hot"))
            room->room_recommend = 2;
        world.rooms.push_back(room);
    }
}

// So that there is always more to find.
static void AddPostsOfCrowd(World& world) {
    // Needs at least one post in the world, because the time of each new one is taken from the
    // last.
    const Yaml& crowd = WorldFile()["crowd"];
    auto one = [](const Yaml& list, int number) {
        return list.Items()[std::size_t(number) % list.Items().size()].AsText();
    };
    for (int i = 0; i < Number(crowd["size"]); ++i) {
        auto post = Create<Post>();
        post->post_id = ToText(world.posts.size() + 1);
        post->user_id = Crowd::FanNumber(i);
        // Texts advance by 7/3 and pictures by 1, so the same pairs don't come back at every
        // round: i = 0, 1, 2, 3 takes texts 0, 2, 4, 7, each wrapped to the length of the list.
        post->content = one(crowd["says"], i * 7 / 3);
        post->album_url = one(crowd["shows"], i);
        // Twenty minutes older than the post before it, so the crowd's posts reach further and
        // further back.
        post->create_time = world.posts.back()->create_time - 1200;
        world.posts.push_back(post);
    }
}

static void AddPosts(World& world) {
    // Ids are counted from the number of posts, so file entries can't be matched with posts that
    // exist; it is all or nothing.
    if (!world.posts.empty())
        return;
    for (const Yaml& about : WorldFile()["posts"].Items()) {
        auto post = Create<Post>();
        auto author = Accounts::ByName(about["by"].AsText());
        post->post_id = ToText(world.posts.size() + 1);
        post->user_id = author->Id();
        post->content = about["text"].AsText();
        post->album_url = about["picture"].AsText();
        if (about.Has("film")) {
            post->type = Post::Film;
            // With a film the two fields change roles: album_url gets the film, and the picture
            // that was there moves to album_url_show.
            post->album_url_show = std::exchange(post->album_url, about["film"].AsText());
        }
        // Comes after the film, so an entry with both ends up as a show. Its pictures are joined
        // with a comma after each, the last included: "a,b,".
        if (about.Has("show")) { // see answers/ShowHall.cpp
            post->type = Post::Show;
            post->show_id = about["show"].AsText();
            post->album_wav = about["sound"].AsText();
            for (const Yaml& picture : about["pictures"].Items())
                post->img_extra = std::string(post->img_extra) + picture.AsText() + ",";
        }
        for (const Yaml& said : about["comments"].Items())
            post->comments.Append(CommentOf(said, post->post_id, post->comments.Size()));
        post->room_id = about["room"].AsText();
        for (const Yaml& goods : about["goods"].Items())
            post->goods.push_back(goods.AsText());
        post->rank = Number(about["rank"]);
        post->create_time = Now() - 3600 * Number(about["hours"]);
        post->likers = author->follows;
        world.posts.push_back(post);
    }
    // Has to stay behind the loop, whose last post is where the crowd's times begin.
    AddPostsOfCrowd(world);
}

static void AddBottles(World& world) {
    if (world.bottles.Size() > 0)
        return;
    for (const Yaml& about : WorldFile()["bottles"].Items())
        world.bottles.Append(
            Json::Object({{"bottle_id", Format("bottle-{0}", world.bottles.Size() + 1)},
                          {"user_id", Accounts::ByName(about["by"].AsText())->Id()},
                          {"icon", about["picture"].AsText()},
                          {"content", about["text"].AsText()}}));
}

void FillWorld(World& world) {
    // The order matters: rooms, posts and bottles find their owners and authors by nickname and
    // use the account at once, so the people must be there first.
    AddPeople(world);
    AddRooms(world);
    AddPosts(world);
    AddBottles(world);
}
