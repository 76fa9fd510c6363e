#include "animaker/stage/ShowUpload.h"

#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"
#include "hub/HomeTab.h"
#include "social/feed/CircleData.h"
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

static bool HasAll(const Json& names, const engine::WebForm& files) {
    return std::ranges::all_of(files.Fields(), [&](const auto& field) {
        return !field->isFile || !names[field->name].AsText().empty();
    });
}

Routine ShowUpload::SendFiles(engine::WebForm files, Callback<Json> done, Callback<> failed) {
    constexpr int Most = 3;
    constexpr float Silence = 15;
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
        }
        const Json reply = Json::Parse(request->Body()).value_or(Json());
        if (request->Succeeded() && HasAll(reply["upload_info"], files)) {
            done(reply["upload_info"]);
            co_return;
        }
        Log::Error("the show's files didn't arrive: " +
                   (request->Succeeded() ? reply.Write() : request->Error()));
        if (attempt < Most)
            co_await RealSeconds(attempt);
    }
    failed();
}

void ShowUpload::Save(const std::string& image, const engine::WebForm& others,
                      const Callback<Json>& done, const Callback<>& failed) {
    if (unsure_ == image)
        return LookForIt(image, done, failed);
    auto refused = [=, this](const Json& refusal) {
        if (refusal.IsNull())
            LookForIt(image, done, failed);
        else
            failed();
    };
    engine::WebForm show = WithToken(others);
    WebManager::GetInstance()->HttpPostRequest_SendByte(
        PROTOCOLS::showSave, show.Add("image", image), done, {this, refused},
        Asking::Quiet | Asking::Unseen);
}

// An answer was lost: the show may be there, and must not come twice.
void ShowUpload::LookForIt(const std::string& image, const Callback<Json>& done,
                           const Callback<>& failed) {
    unsure_ = image;
    auto look = [=, this](const Json& reply) {
        unsure_.clear();
        for (const Json& show : reply["show_list"].Items())
            if (show["album_url_show"].AsText().ends_with(image))
                return done(show);
        failed();
    };
    SharedCall::Ask(PROTOCOLS::user_userShow, {{"uid", OwnId()}}, Callback<Json>(this, look),
                    {this, [failed](const Json&) { failed(); }}, Asking::Quiet);
}

void ShowUpload::SeePosts() {
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::dongtai);
    SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::My);
    SendMessage(GameCustomEvent::Home_Show_Last); // the tabs lie over the feed
}
