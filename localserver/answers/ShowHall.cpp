// The hall where shows of posts are played: which there are, and who comes to see one. Some were always there:
// see `posts` in world.yaml.
#include "engine/data/Yaml.h"
#include "engine/files/Content.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/World.h"

#include <cstdlib>

using engine::Yaml;

// -- Shows that were always there --------------------------------------------------------------------------------

// What a ready-made move does, as shows have it: 60 ticks a second, where moves have 30.
static std::string ClipOf(const std::string& move) {
    // A missing move ends the whole answer: the failure, from reading or from parsing, is thrown
    // as an Error, so no show goes out with a clip left out.
    auto text = engine::Content::Read("json/moves/" + move + ".json");
    auto bones = text ? Json::Parse(*text) : engine::Failure(text.error());
    if (!bones)
        throw Error(bones.error());
    std::string data;
    int last = 0;
    for (const Json& bone : bones->Items()) {
        data += bone["key"].AsText() + "]";
        // A bone's value is JSON kept as text inside the JSON, so it has to be parsed a second
        // time.
        for (const Json& key : Json::Parse(bone["value"].AsText()).value().Items()) {
            last = std::max(last, 2 * key["time"].AsInt());
            data += ToText(2 * key["time"].AsInt());
            // Each key becomes its tick, three places and four parts of the turn, closed by "]". A
            // key at time 15 gives "30^x^y^z^x^y^z^w]", and the order of the axes here is the
            // order in the text.
            for (auto [part, axes] : {std::pair("pos", "xyz"), std::pair("ro", "xyzw")})
                for (const char* axis = axes; *axis; ++axis)
                    data += "^" + ToText(key[part][std::string(1, *axis)].AsFloat());
            data += "]";
        }
        data += "&";
    }
    // The last tick of all bones stands twice at the front: if it is 30, the clip begins with
    // "30|30|0|2|1||" and ends with "#".
    return Format("{0}|{0}|0|2|1||{1}#", last, data);
}

static Json Perform(const Yaml& about) {
    constexpr const char* Nothing = "[]";
    std::string poses;
    Json looks = Json::Object();
    for (const auto& [name, moves] : about["cast"].Members()) {
        // Performers are counted from 0 here but from 1 in the looks: the first has "0@" and "P1".
        // Both numbers come from the size of `looks`, so this line has to run before the look is
        // added.
        poses += ToText(looks.Size()) + "@";
        for (const Yaml& move : moves.Items())
            poses += ClipOf(move.AsText());
        poses += "0|0|0|2|1||#%"; // no move was made by hand
        looks.Set("P" + ToText(looks.Size() + 1), Accounts::ByName(name)->user_mould["mould_wear"]);
    }
    // The looks go out as JSON written into a text, and so do the empty lists, which are the text
    // "[]" and not arrays.
    return Json::Object({{"show_json", poses},
                         {"mould", looks.Write()},
                         {"scene", Nothing},
                         {"camera", Nothing},
                         {"music", Nothing},
                         {"extend", Nothing},
                         {"frame", ""}});
}

// Puts the show together anew at each call, from the first post that names this id. Without one it
// returns null, which Data in Shows.cpp turns into its refusal.
Json BroughtShow(const std::string& showId) {
    for (const Yaml& about : WorldFile()["posts"].Items())
        if (about.Has("show") && about["show"].AsText() == showId)
            return Perform(about).Set("show_id", showId);
    return {};
}

// -- The hall ----------------------------------------------------------------------------------------------------

static Json Shows(const Question& question) {
    // Posts are filtered before Page gets their number, so that an index stands for a show this
    // account may see.
    std::vector<Shared<Post>> shows;
    for (const auto& post : World::Get().posts)
        if (!post->show_id.empty() && post->IsFor(question.account->Id()))
            shows.push_back(post);
    return Json::Object({{"post_list", Page(question, int(shows.size()), [&](int i) {
                              return AboutPost(*shows[i], question.account);
                          })}});
}

static Json Hall(const Question& question) {
    for (const auto& room : World::Get().rooms)
        if (room->Is(MSceneType::DDT))
            return Json::Object({{"room_data", AboutRoom(*room, question.account)}});
    return Refuse("404", "There is no hall for shows");
}

// Those who like it come, and say what others write.
static Json Audience(const Question& question) {
    // A post that isn't meant for the one who asks is refused in the same words as one that
    // doesn't exist.
    auto post = World::FindPost(question["post_id"]);
    if (!post || !post->IsFor(question.account->Id()))
        return Refuse("404", "No such post");
    constexpr std::size_t Seats = 6;
    Json looks = Json::Array(), fans = Json::Array();
    for (const Text& id : post->likers) {
        // Likers without an account are left out of both lists, and so take no seat. Of eight that
        // are found, six lend their looks and all eight are in the star list.
        auto fan = Accounts::ById(id);
        if (!fan)
            continue;
        if (looks.Size() < Seats)
            looks.Append(fan->user_mould);
        fans.Append(Accounts::About(*fan, question.account));
    }
    return Json::Object(
        {{"mould_list", looks}, {"comment_list", post->comments}, {"star_list", fans}});
}

const Answers::List showHallAnswers = {
    {"circle/circleShow", &Shows},
    {"circle/circlePostShowRoom", &Hall},
    {"show/showSceneCreate", &Hall}, // every show has the same house
    {"circle/circlePostShowData", &Audience},
};
