// Shows that people make: the texts that say what happens in them, their film among its maker's, and the moves in them.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

#include <ranges>

// Keeps the shows that accounts make and gives them back. Save copies these fields from the
// question into a show, puts it under its id in the maker's kept "shows", and has KeepFilm add its
// film to the same account's "album". Data reads one show back and turns to BroughtShow when the
// maker has none by that id, while Moves gathers the files of the asker's own shows. All of it
// lives in the account's `kept`, whose parts are copied, changed and set again.
static constexpr const char* Fields[] = {"image",  "show_json", "show_file", "music",
                                         "mould",  "scene",     "extend",    "video",
                                         "camera", "wav",       "frame"};

// The film comes into the album, in place of an earlier one of the same show.
static std::string KeepFilm(Account& maker, const Json& show) {
    const std::string id = World::Get().NewId();
    Json album = Json::Array();
    for (const Json& entry : maker.kept["album"].Items())
        if (entry["show_id"] != show["show_id"])
            album.Append(entry);
    // The new entry goes to the end with a new album id, so saving a show again also changes the
    // album_id that Save returns.
    album.Append(Json::Object({{"album_id", id},
                               {"show_id", show["show_id"]},
                               {"album_url_show", show["image"]},
                               {"album_url", show["video"]},
                               {"create_time", ToText(Now())},
                               {"type", 2}}));
    maker.kept.Set("album", album);
    return id;
}

static Json Save(const Question& question) {
    Account& user = *question.account;
    std::string id = question["show_id"];
    // An empty id means a new show. Any other must already be among the asker's own, and this is
    // settled before anything is written.
    if (!id.empty() && !user.kept["shows"].Has(id))
        return Refuse("404", "This show isn't yours to change");
    if (question["show_json"].empty() || question["image"].empty())
        return Refuse("400", "Something of the show is missing");
    if (id.empty())
        id = World::Get().NewId();
    // The show is built from the question alone, so saving again carries over no field of the
    // earlier one.
    Json show = Json::Object({{"show_id", id}, {"time", ToText(Now())}});
    for (const char* field : Fields)
        show.Set(field, question[field]);
    // Before the first save there is no object here to add to.
    Json shows = user.kept["shows"].IsObject() ? user.kept["shows"] : Json::Object();
    user.kept.Set("shows", shows.Set(id, show));
    return Json::Object({{"show_id", id}, {"album_id", KeepFilm(user, show)}});
}

static Json Data(const Question& question) {
    auto maker = Whose(question);
    Json show = maker ? maker->kept["shows"][question["show_id"]] : Json();
    if (show.IsNull())
        show = BroughtShow(question["show_id"]);
    if (show.IsNull())
        return Refuse("404", "There is no such show");
    return Json::Object({{"show", show.Set("master", maker == question.account ? "1" : "0")}});
}

// For others of their avatars, the newest first.
static Json Moves(const Question& question) {
    Json files = Json::Array();
    std::vector<Json> shows;
    // They are copied into a vector so that they can be walked from the back.
    for (const auto& [id, show] : question.account->kept["shows"].Members())
        shows.push_back(show);
    for (const Json& show : shows | std::views::reverse)
        files.Append(show["show_file"]);
    return Json::Object({{"file_list", files}});
}

const Answers::List showAnswers = {
    {"show/showSave/", &Save},
    {"show/showData/", &Data},
    {"show/showFileList", &Moves},
};
