/*
 * Finds the film that a web page names in its head and plays it. Play() gives the address of a
 * media file straight to videoPlayer; for other pages it sends a request, and OnPage() reads the
 * answer. asking_ holds the request that still matters, and isPaused_ remembers a pause made
 * before the film is known. LoadTitle() and FindFilm() use the same reading without a player.
 */
#include "media/OnlineVideoPlayer.h"

#include "engine/video/VideoPlayer.h"
#include "engine/web/WebRequest.h"

#include <algorithm>

DESCRIBE(OnlineVideoPlayer, Behaviour)

using engine::WebRequest;

static bool IsAddress(const std::string& text) {
    return text.starts_with("https://") || text.starts_with("http://");
}

// Of a film or a song itself, instead of a page about it.
static bool IsFile(const std::string& address) {
    std::string path = address.substr(0, address.find_first_of("?#"));
    return std::ranges::any_of(
        std::initializer_list<const char*>{".mp3", ".mp4", ".m4a", ".ogg", ".m3u8"},
        [&](const char* end) { return path.ends_with(end); });
}

static std::string Plain(std::string text) {
    // "&amp;" has to be last: "&amp;lt;" stands for the text "&lt;", and would end as "<" if it
    // were replaced first.
    const std::pair<std::string_view, std::string_view> signs[] = {
        {"&quot;", "\""}, {"&#39;", "'"}, {"&lt;", "<"}, {"&gt;", ">"}, {"&amp;", "&"}};
    // Goes on behind the replaced sign, so that a new "&" isn't read a second time.
    for (auto [written, meant] : signs)
        for (auto at = text.find(written); at != std::string::npos;
             at = text.find(written, at + meant.size()))
            text.replace(at, written.size(), meant);
    return text;
}

// <meta property="og:title" content="A slow train">, in either order.
static std::string Meta(const std::string& page, const std::string& property) {
    // The quotes belong to the search, so "og:video" doesn't match "og:video:url". From there it
    // looks back to "<" and on to ">", which makes the order of the attributes unimportant.
    auto named = page.find("\"" + property + "\"");
    auto start = named == std::string::npos ? named : page.rfind('<', named);
    auto end = named == std::string::npos ? named : page.find('>', named);
    if (start == std::string::npos || end == std::string::npos)
        return "";
    std::string tag = page.substr(start, end - start);
    auto content = tag.find("content=\"");
    if (content == std::string::npos)
        return "";
    // The length of content=" with its quote.
    content += 9;
    return Plain(tag.substr(content, tag.find('"', content) - content));
}

static std::string Title(const std::string& page) {
    if (std::string title = Meta(page, "og:title"); !title.empty())
        return title;
    auto start = page.find("<title>"), end = page.find("</title>");
    if (start == std::string::npos || end == std::string::npos || end < start)
        return "";
    return Plain(page.substr(start + 7, end - start - 7));
}

static Shared<WebRequest> Page(const std::string& address) {
    auto request = WebRequest::Get(IsAddress(address) ? address : "");
    request->timeout = 15;
    request->maxSize = 4 << 20;
    return request;
}

void OnlineVideoPlayer::LoadTitle(const std::string& page, const Callback<std::string>& done) {
    Page(page)->Send([done](const Shared<WebRequest>& request) {
        done(request->Succeeded() ? Title(request->Body()) : "");
    });
}

static std::string FilmOn(const WebRequest& page) {
    if (page.Succeeded())
        for (const char* property : {"og:video:secure_url", "og:video:url", "og:video"})
            if (std::string film = Meta(page.Body(), property); IsAddress(film))
                return film;
    return "";
}

void OnlineVideoPlayer::FindFilm(const std::string& page, const Callback<std::string>& done) {
    Page(page)->Send([done](const Shared<WebRequest>& request) { done(FilmOn(*request)); });
}

void OnlineVideoPlayer::Play(const std::string& page) {
    // Also aborts a request for an earlier page and forgets a pause.
    Stop();
    if (IsAddress(page) && IsFile(page)) {
        videoPlayer->SetAddress(page);
        return videoPlayer->Play();
    }
    videoPlayer->SetAddress(""); // Resume() mustn't go on with the film before
    asking_ = Page(page);
    asking_->Send({this, &OnlineVideoPlayer::OnPage});
}

void OnlineVideoPlayer::OnPage(const Shared<WebRequest>& request) {
    // An answer to any request but the latest is dropped, so an earlier page can't replace the
    // film.
    if (request != asking_ || !videoPlayer)
        return;
    asking_ = nullptr;
    const std::string film = FilmOn(*request);
    if (film.empty()) {
        int status = request->Status();
        // Status 0 or 500 and above counts as no answer and gets the NoAnswer prefix. A 404 passes
        // on the request's own error.
        bool isSilent = !request->Address().empty() && (status == 0 || status >= 500);
        return failed(request->Succeeded() ? "there is no film on that page"
                      : isSilent ? std::string(engine::VideoReader::NoAnswer) + request->Error()
                                 : request->Error());
    }
    videoPlayer->SetAddress(film);
    // After a Pause() during the request the film is only set, and Resume() starts it.
    if (!isPaused_)
        videoPlayer->Play();
}

void OnlineVideoPlayer::Stop() {
    if (asking_)
        std::exchange(asking_, nullptr)->Abort();
    isPaused_ = false;
    if (videoPlayer)
        videoPlayer->Stop();
}

void OnlineVideoPlayer::Pause() {
    isPaused_ = true;
    if (videoPlayer)
        videoPlayer->Pause();
}
void OnlineVideoPlayer::Resume() {
    isPaused_ = false;
    if (videoPlayer)
        videoPlayer->Play();
}

void OnlineVideoPlayer::SkipToPercent(float part) {
    // 0.25 of a film of 120 seconds leads to second 30; parts outside 0 to 1 go to its start or
    // end.
    if (videoPlayer)
        videoPlayer->SetTime(videoPlayer->Info().length * std::clamp(part, 0.f, 1.f));
}
