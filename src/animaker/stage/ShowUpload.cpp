/*
 * Posts a show's files in a routine of up to three attempts, and its texts as one request; the
 * account's token goes in front of the fields both times. Send only starts the routine, so results
 * come later through the callbacks. Stop makes the routine's `isWanted` false, and it then ends
 * without calling either of them.
 */
#include "animaker/stage/ShowUpload.h"

#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"
#include "hub/HomeController.h"
#include "hub/HomeTab.h"
#include "net/http/WebManager.h"
#include "social/feed/CircleData.h"
#include "social/feed/DongTaiNewController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(ShowUpload, Behaviour)

static engine::WebForm WithToken(const engine::WebForm& fields) {
    engine::WebForm form;
    form.Add("token", MainAccountData::Instance()->token).Append(fields);
    return form;
}

void ShowUpload::Send(const engine::WebForm& files, const Callback<Json>& done,
                      const Callback<>& failed) {
    StartRoutine(SendFiles(WithToken(files), done, failed));
}

// A successful transfer isn't enough: each file part must have a non-empty name in the reply.
// Parts that aren't files, like the token, are passed over.
static bool HasAll(const Json& names, const engine::WebForm& files) {
    return std::ranges::all_of(files.Fields(), [&](const auto& field) {
        return !field->isFile || !names[field->name].AsText().empty();
    });
}

// The form and the callbacks are taken by value because the routine outlives the call that started
// it.
Routine ShowUpload::SendFiles(engine::WebForm files, Callback<Json> done, Callback<> failed) {
    constexpr int Most = 3;
    constexpr float Silence = 15;
    const auto isWanted = files_.StillWanted();
    for (int attempt = 1; attempt <= Most; ++attempt) {
        auto request =
            engine::WebRequest::Post(PROTOCOLS::GetURL(attempt > 1) + PROTOCOLS::uploadShow, files);
        request->silence = Silence;
        request->maxSize = engine::WebRequest::LongestText;
        request->mayRepeat = true;
        request->Send();
        while (!request->IsDone()) {
            progress(request->UploadProgress());
            co_await NextFrame();
            if (!isWanted())
                co_return request->Abort();
        }
        // A body that isn't JSON becomes an empty value, so it counts as a failed attempt.
        const Json reply = Json::Parse(request->Body()).value_or(Json());
        if (request->Succeeded() && HasAll(reply["upload_info"], files)) {
            done(reply["upload_info"]);
            co_return;
        }
        Log::Error("the show's files didn't arrive: " +
                   (request->Succeeded() ? reply.Write() : request->Error()));
        // The pause grows with the attempts, 1 second and then 2. After the third there is none,
        // so the failure is told at once.
        if (attempt < Most)
            co_await RealSeconds(attempt);
        // Stop may have come during the pause; this also keeps `failed` from being called then.
        if (!isWanted())
            co_return;
    }
    failed();
}

void ShowUpload::Save(const std::string& image, const engine::WebForm& others,
                      const Callback<Json>& done, const Callback<std::string>& failed) {
    engine::WebForm show = WithToken(others);
    show.Add("image", image);
    // Without any answer the show may have been saved all the same, so the user is told to look
    // before trying again.
    auto refused = [failed](const Json& refusal) {
        failed(refusal.IsNull() ? "没有收到回应,请先查看是否已成功" : "保存失败，请再试一次");
    };
    WebManager::GetInstance()->HttpPostRequest_SendByte(PROTOCOLS::showSave, show, done,
                                                        {this, refused}, Asking::Quiet);
}

void ShowUpload::SeePosts() {
    HomeController::ShowTab(HomeTab::dongtai);
    SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::My);
    SendMessage(GameCustomEvent::Home_Show_Last); // the tabs would lie over the feed
    Watcher::Dispatch(DongTaiNewController::doangtaitotopfreshpost); // it may be open since before
}
