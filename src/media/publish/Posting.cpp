#include "media/publish/Posting.h"

#include "config/account/MainAccountData.h"
#include "engine/data/Checksum.h"
#include "engine/web/WebForm.h"
#include "net/http/Order.h"
#include "tasks/TaskFunModel.h"

#include <set>

static std::string ValueOf(const engine::WebForm& form, std::string_view name) {
    for (const auto& field : form.Fields())
        if (field->name == name)
            return field->value;
    return "";
}

static PerWorld<std::set<std::string>> known; // ids in the album that belong to other pictures

// What came into the album since it was sent, by the server's own clock. Nobody else fills it.
static Order::Trace InAlbum(const engine::WebForm& file) {
    auto look = [type = ValueOf(file, "type"),
                 sent = Clock::SinceStart()](const Callback<Json>& found) {
        auto search = [=](const Json& reply) {
            const Json& newest = reply["album"]["list"][0];
            const int age = reply["t"].AsInt() - newest["create_time"].AsInt();
            const bool isNew = age <= Clock::SinceStart() - sent + 1 &&
                               !known->contains(newest["album_id"].AsText());
            found(isNew ? newest : Json::Object());
        };
        SharedCall::Ask(PROTOCOLS::albumalbumList, {{"type", type}, {"page", 1}, {"pageSize", 1}},
                        Callback<Json>(search), Callback<Json>([=](const Json&) { found(Json()); }),
                        Asking::Quiet);
    };
    return {"album " + ToText(engine::Checksum(ValueOf(file, "image"))), look};
}

void Posting::Upload(const engine::WebForm& file, const Callback<std::string>& done,
                     const Callback<Json>& failed) {
    engine::WebForm form;
    form.Add("token", MainAccountData::Instance()->token).Append(file);
    auto request = [=](const Callback<Json>& granted, const Callback<Json>& refused) {
        WebManager::GetInstance()->HttpPostRequest_SendByte(PROTOCOLS::uploadAlbum, form, granted,
                                                            refused, Asking::Unseen);
    };
    auto uploaded = [=](const Json& reply) {
        const Json& entry = reply.Has("upload_info") ? reply["upload_info"] : reply;
        const std::string id = entry["album_id"].AsText();
        if (id.empty())
            return failed(reply);
        known->insert(id);
        done(id);
    };
    Order::Send(request, InAlbum(file), Callback<Json>(uploaded), failed);
}

void Posting::Publish(const std::string& albumId, const SharedCall::Form& about,
                      const Callback<Json>& done, const Callback<Json>& failed) {
    SharedCall::Form form = about;
    form["album_id"] = albumId;
    form["extend"] = form["notice_uids"] = "";
    auto posted = [=](const Json& post) {
        for (const char* deed : {TaskFunID::PubDongTai, TaskFunID::AchievementPubDongTai})
            TaskFunModel::Count(deed);
        done(post);
    };
    auto isIt = [albumId](const Json& post) { return post["album_id"].AsText() == albumId; };
    Order::Send(PROTOCOLS::circlePublish, form,
                Order::In("post " + albumId, PROTOCOLS::circlecircleMine, {{"page", 1}},
                          "post_list.list", isIt),
                Callback<Json>(posted), failed);
}
