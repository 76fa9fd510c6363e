#include "server/calls/AlbumUpload.h"

#include "config/account/MainAccountData.h"
#include "engine/data/Checksum.h"
#include "engine/data/Cipher.h"
#include "engine/web/WebForm.h"
#include "net/http/Order.h"

using engine::WebForm;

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
    for (const auto& field : files.Fields())
        if (field->isFile)
            named.AddFile(field->name, field->value, guid + "-" + field->fileName,
                          field->contentType);
        else
            named.Add(field->name, field->value);
    return named;
}

void AlbumUpload::Send(const WebForm& files, const Callback<Json>& done,
                       const Callback<Json>& failed, Asking how) {
    const std::string guid = engine::NewGuid(), type(ValueOf(files, "type")),
                      mark = Format("album {0} {1}", engine::Checksum(ValueOf(files, "image")),
                                    ValueOf(files, "video").size());
    auto request = [=, form = Named(files, guid)](const Callback<Json>& granted,
                                                  const Callback<Json>& refused) {
        WebManager::GetInstance()->HttpPostRequest_SendByte(PROTOCOLS::uploadAlbum, form, granted,
                                                            refused, how | Asking::Unseen);
    };
    auto isIt = [guid](const Json& entry) {
        return entry["album_url_show"].AsText().contains(guid);
    };
    auto stored = [=](const Json& reply) {
        if (!reply.Has("album_id"))
            return done(reply);
        const Json info = Json::Object({{"album_id", reply["album_id"]},
                                        {"image", reply["album_url_show"]},
                                        {"video", type == "2" ? reply["album_url"] : Json("")}});
        done(Json::Object({{"upload_info", info}}));
    };
    Order::Send(request,
                Order::In(mark,
                          {PROTOCOLS::albumalbumList,
                           {{"type", type}, {"page", 1}, {"pageSize", 100}},
                           "album.list"},
                          isIt),
                Callback<Json>(stored), failed);
}
