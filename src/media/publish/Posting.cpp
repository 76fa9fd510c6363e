#include "media/publish/Posting.h"

#include "config/account/MainAccountData.h"
#include "engine/data/Checksum.h"
#include "engine/web/WebForm.h"
#include "net/http/Order.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/UniversalHnit.h"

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
    constexpr int few = 5;
    auto find = [sent = Clock::SinceStart()](const Json& reply) {
        for (const Json& entry : reply["album"]["list"].Items()) {
            const int age = reply["t"].AsInt() - entry["create_time"].AsInt();
            if (std::abs(age) <= Clock::SinceStart() - sent + 1 &&
                !known->contains(entry["album_id"].AsText()))
                return entry;
        }
        return Json::Object();
    };
    return Order::In("album " + ToText(engine::Checksum(ValueOf(file, "image"))),
                     PROTOCOLS::albumalbumList,
                     {{"type", ValueOf(file, "type")}, {"page", 1}, {"pageSize", few}}, find);
}

// What is wrong with their words, and that nobody knows, they have read already.
static Callback<Json> Telling(const Callback<>& failed) {
    return [=](const Json& refusal) {
        if (!refusal.IsNull() && refusal["code"].AsText() != "999985")
            Toast("发布失败，内容都还在，再试一次吧");
        failed();
    };
}

void Posting::Upload(const engine::WebForm& file, const Callback<std::string>& done,
                     const Callback<>& failed) {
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
            return Telling(failed)(reply);
        known->insert(id);
        done(id);
    };
    Order::Send(request, InAlbum(file), Callback<Json>(uploaded), Telling(failed));
}

void Posting::Publish(const std::string& albumId, const SharedCall::Form& about,
                      const Callback<Json>& done, const Callback<>& failed) {
    SharedCall::Form form = about;
    form["album_id"] = albumId;
    form["extend"] = form["notice_uids"] = "";
    auto posted = [=](const Json& post) {
        for (const char* deed : {TaskFunID::PubDongTai, TaskFunID::AchievementPubDongTai})
            Deeds::Tell(deed);
        done(post);
    };
    auto isIt = [albumId](const Json& post) { return post["album_id"].AsText() == albumId; };
    Order::Send(PROTOCOLS::circlePublish, form,
                Order::In("post " + albumId, PROTOCOLS::circlecircleMine, {{"page", 1}},
                          "post_list.list", isIt),
                Callback<Json>(posted), Telling(failed));
}
