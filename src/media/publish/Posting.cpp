/*
 * Sends a file to the album, then posts it by the id it got there. Both steps pass their refusals
 * through Telling, which shows a message where one is due and then runs the caller's failed.
 */
#include "media/publish/Posting.h"

#include "config/account/MainAccountData.h"
#include "engine/web/WebForm.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/UniversalHnit.h"

// What is wrong with their words, and that no answer came, the user has read already. All other refusals are told here.
static Callback<Json> Telling(const Callback<>& failed) {
    return [=](const Json& refusal) {
        if (!refusal.IsNull() && refusal["code"].AsText() != "999985")
            Toast("发布失败，内容都还在，再试一次吧");
        failed();
    };
}

void Posting::Upload(const engine::WebForm& file, const Callback<std::string>& done,
                     const Callback<>& failed) {
    auto uploaded = [=](const Json& reply) {
        // An answer without an id is of no use for Publish, so it counts as a refusal.
        const std::string id = reply["upload_info"]["album_id"].AsText();
        id.empty() ? Telling(failed)(reply) : done(id);
    };
    engine::WebForm form;
    form.Add("token", MainAccountData::Instance()->token).Append(file);
    WebManager::GetInstance()->HttpPostRequest_SendByte(PROTOCOLS::uploadAlbum, form,
                                                        Callback<Json>(uploaded), Telling(failed));
}

void Posting::Publish(const std::string& albumId, const SharedCall::Form& about,
                      const Callback<Json>& done, const Callback<>& failed) {
    SharedCall::Form form = about;
    // The caller must have put "content" in the form, since at needs it to be there.
    form["content"] = engine::Trim(about.at("content")); // many end it with an empty line
    form["album_id"] = albumId;
    form["extend"] = form["notice_uids"] = "";
    auto posted = [=](const Json& post) {
        for (const char* deed : {TaskFunID::PubDongTai, TaskFunID::AchievementPubDongTai})
            Deeds::Tell(deed);
        // Listeners hear of the post before the caller's done runs, which may close the page.
        Watcher::Dispatch(Posted);
        done(post);
    };
    SharedCall::Ask(PROTOCOLS::circlePublish, form, Callback<Json>(posted), Telling(failed));
}
