// Uploads, and the album of each user, which shows them.
#include "localserver/Uploads.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

#include <ranges>

// Keeps each uploaded file and answers with what Uploads::Keep returned, under the name of the
// part it came in. UploadIntoAlbum goes through Upload as well, then appends an entry to "album"
// in the account's kept data. ListAlbum walks that list backwards, so its order depends on entries
// being added at the end.
static Json Upload(const Question& question) {
    Json stored = Json::Object();
    for (const auto& [part, file] : question.files)
        stored.Set(part, Uploads::Keep(file.name, file.bytes));
    return Json::Object({{"upload_info", stored}});
}

static Json UploadIntoAlbum(const Question& question) {
    Json reply = Upload(question);
    const Json& stored = reply["upload_info"];
    const std::string id = World::Get().NewId(); // by which it can be posted
    Json& kept = question.account->kept;
    Json album = kept["album"];
    // A film is shown by the picture sent along as "image"; without a "video" part both fields
    // hold the picture.
    album.Append(Json::Object({{"album_id", id},
                               {"album_url_show", stored["image"]},
                               {"album_url", stored[stored.Has("video") ? "video" : "image"]},
                               {"create_time", ToText(Now())},
                               {"type", question["type"]}}));
    kept.Set("album", album);
    // `stored` refers into `reply`, so a copy of it takes the new id and then replaces the
    // original.
    return reply.Set("upload_info", Json(stored).Set("album_id", id));
}

// The newest first. "type" is 1 for pictures and 2 for films.
static Json ListAlbum(const Question& question) {
    Json rows = Json::Array();
    for (const Json& entry : question.account->kept["album"].Items() | std::views::reverse)
        if (entry["type"].AsText() == question["type"])
            rows.Append(entry);
    return Json::Object({{"album", Page(question, rows)}});
}

const Answers::List uploadAnswers = {
    {"upload/uploadAlbum", &UploadIntoAlbum}, {"upload/uploadScene/", &Upload},
    {"upload/uploadElement", &Upload},        {"upload/uploadAvatar", &Upload},
    {"upload/uploadMould", &Upload},          {"upload/uploadShow/", &Upload},
    {"upload/uploadVoice", &Upload},          {"album/albumList", &ListAlbum},
};
