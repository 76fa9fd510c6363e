/*
 * Uploads a picture or film to the album so that equal files sent at the same time share one
 * request and one answer. Send derives a mark from the content and lists the caller under it; only
 * the first caller starts the order, the others just wait. The order posts a form whose file names
 * carry a fresh GUID, and an album entry is recognised by that GUID. Whichever way the answer
 * comes, the list under the mark is removed and each caller in it is told.
 */
#include "server/calls/AlbumUpload.h"

#include "config/account/MainAccountData.h"
#include "engine/data/Checksum.h"
#include "engine/data/Cipher.h"
#include "engine/scene/Frame.h"
#include "engine/web/WebForm.h"
#include "net/http/Order.h"

#include <map>

using engine::WebForm;

// Gives the first field of that name, or an empty view if there is none. The view points into the
// form, so it is valid only as long as the form is; Send copies the type for that reason.
static std::string_view ValueOf(const WebForm& form, std::string_view name) {
    for (const auto& field : form.Fields())
        if (field->name == name)
            return field->value;
    return "";
}

// The server may put something before a file's name, or behind it.
static WebForm Named(const WebForm& files, const std::string& guid) {
    WebForm named;
    named.Add("token", MainAccountData::Instance()->token);
    // File names get the GUID in front, so "a.png" becomes the GUID followed by "-a.png". Other
    // fields are taken over unchanged.
    for (const auto& field : files.Fields())
        if (field->isFile)
            named.AddFile(field->name, field->value, guid + "-" + field->fileName,
                          field->contentType);
        else
            named.Add(field->name, field->value);
    return named;
}

namespace {
struct Asker {
    Callback<Json> done, failed;
};
} // namespace
// Of each file on its way, by its mark: a photo may be published while it is still being shared.
static PerWorld<std::map<std::string, std::vector<Asker>>> askers;

void AlbumUpload::Send(const WebForm& files, const Callback<Json>& done,
                       const Callback<Json>& failed, Asking how) {
    // The mark joins the checksum of the image with the byte count of the video. A picture without
    // a "video" field ends in 0, and a film with the same cover but 5000 bytes of video ends in
    // 5000, so the two are kept apart.
    const std::string guid = engine::NewGuid(), type(ValueOf(files, "type")),
                      mark = Format("album {0} {1}", engine::Checksum(ValueOf(files, "image")),
                                    ValueOf(files, "video").size());
    auto& waiting = (*askers)[mark];
    waiting.push_back({done, failed});
    // A request for this content is already on its way. The caller was added above and hears its
    // result, while its own form, GUID and "how" go unused.
    if (waiting.size() > 1)
        return;
    auto tell = [mark](Callback<Json> Asker::* answer, const Json& reply) {
        // The list is taken out of the map before anybody is called. A callback that sends the
        // same file again therefore starts a new request instead of joining a finished one. Each
        // call is guarded, so an exception in one doesn't keep the answer from the rest.
        const auto told = askers->extract(mark); // whoever hears of it may send it again
        for (const Asker& asker : told.mapped())
            engine::Guarded("who sent a photo", [&] { (asker.*answer)(reply); });
    };
    // The form is built once, when the lambda is made. However often the order calls it, the file
    // has the same GUID, which isIt depends on.
    auto request = [=, form = Named(files, guid)](const Callback<Json>& granted,
                                                  const Callback<Json>& refused) {
        WebManager::GetInstance()->HttpPostRequest_SendByte(PROTOCOLS::uploadAlbum, form, granted,
                                                            refused, how | Asking::Unseen);
    };
    auto isIt = [guid](const Json& entry) {
        return entry["album_url_show"].AsText().contains(guid);
    };
    // A reply with "album_id" at its top is an entry of the album list. It is reshaped into
    // "upload_info", so that callers read both kinds alike. "video" is filled only for type "2"
    // and is empty text for a picture.
    auto stored = [=](const Json& reply) {
        if (!reply.Has("album_id"))
            return tell(&Asker::done, reply);
        const Json info = Json::Object({{"album_id", reply["album_id"]},
                                        {"image", reply["album_url_show"]},
                                        {"video", type == "2" ? reply["album_url"] : Json("")}});
        tell(&Asker::done, Json::Object({{"upload_info", info}}));
    };
    Order::Send(request,
                Order::In(mark,
                          {PROTOCOLS::albumalbumList,
                           {{"type", type}, {"page", 1}, {"pageSize", 100}},
                           "album.list"},
                          isIt),
                Callback<Json>(stored),
                Callback<Json>([=](const Json& refusal) { tell(&Asker::failed, refusal); }));
}
