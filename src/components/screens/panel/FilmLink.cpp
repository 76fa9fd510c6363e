/*
 * Sorts a link in steps, the cheap ones first. IsAddress tests its form and Ending gives its kind,
 * both without the network; then Check asks the server for a file, or OnlineVideoPlayer for the
 * film in a page. The answer comes through `done`, at once for a malformed link.
 */
#include "components/screens/panel/FilmLink.h"

#include "engine/web/WebRequest.h"
#include "media/OnlineVideoPlayer.h"

#include <algorithm>

using engine::WebRequest;

static constexpr std::size_t longest = 2048;

static bool IsLetter(char c) { // of any language
    // The cast is needed, as isalnum mustn't get a negative char. The last test lets the bytes of
    // UTF-8 letters pass one by one.
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-' || (c & 0x80);
}

// host.name, host.name:8080
static bool IsHost(std::string_view host) {
    if (auto colon = host.find(':'); colon != host.npos) {
        auto port = host.substr(colon + 1);
        if (port.empty() || port.size() > 5 || port.find_first_not_of("0123456789") != port.npos)
            return false;
        host = host.substr(0, colon);
    }
    // isEmpty means no letter since the last dot. So "a..b" and "a.b." fail, and "localhost" does
    // for having no dot.
    bool hasDot = false, isEmpty = true;
    for (char c : host) {
        if (c == '.' ? isEmpty : !IsLetter(c))
            return false;
        hasDot |= c == '.';
        isEmpty = c == '.';
    }
    return hasDot && !isEmpty;
}

bool FilmLink::IsAddress(std::string_view text) {
    auto start = text.starts_with("https://") ? 8u : text.starts_with("http://") ? 7u : 0u;
    if (start == 0 || text.size() > longest)
        return false;
    text.remove_prefix(start);
    // Without a slash all the rest is the host, so "a.b?x" fails in IsHost.
    auto slash = std::min(text.find('/'), text.size());
    return IsHost(text.substr(0, slash)) && std::ranges::all_of(text.substr(slash), [](char c) {
               return IsLetter(c) || std::string_view(" ./?%&=").contains(c);
           });
}

// With the dot, in small letters; "" without one.
static std::string Ending(std::string_view address) {
    // The query goes first, as it may hold dots and slashes itself: "/a/Film.MP4?x=b.c" gives
    // ".mp4".
    address = address.substr(0, address.find('?'));
    auto name = address.substr(address.rfind('/') + 1);
    auto dot = name.rfind('.');
    std::string ending(dot == name.npos ? "" : name.substr(dot));
    std::ranges::transform(ending, ending.begin(), [](unsigned char c) { return std::tolower(c); });
    return ending;
}

static bool IsOneOf(const std::string& ending, std::initializer_list<std::string_view> endings) {
    return std::ranges::find(endings, ending) != endings.end();
}

bool FilmLink::IsFile(std::string_view address) {
    return IsOneOf(Ending(address), {".m4v", ".mp4", ".avi", ".mov", ".ogv"});
}
static bool IsPage(std::string_view address) {
    return IsOneOf(Ending(address), {"", ".html", ".htm", ".php"});
}

namespace {

// Ends the answer where the film begins.
class OnlyTheHead final : public engine::WebReceiver {
public:
    void OnLength(long long) override {}
    bool OnData(std::string_view) override { return false; }
    void OnComplete() override {}
};

} // namespace

void FilmLink::Check(const std::string& link, const Callback<Kind>& done) {
    if (!IsAddress(link) || !(IsFile(link) || IsPage(link)))
        return done(Kind::Malformed);
    if (!IsFile(link))
        return OnlineVideoPlayer::FindFilm(link, [done](const std::string& film) {
            done(film.empty() ? Kind::Broken : Kind::Page);
        });
    // IsAddress lets spaces through, but a request can't carry them as they are.
    auto request = WebRequest::Get(engine::Replace(link, " ", "%20"));
    request->timeout = 15;
    // One byte is enough to learn the status. A server may ignore the range and send everything;
    // OnlyTheHead then breaks it off.
    request->SetHeader("Range", "bytes=0-0");
    request->receiver = Create<OnlyTheHead>();
    request->Send([done](const Shared<WebRequest>& answer) {
        // Both 200 and 206, the answer to a range, count as a file.
        done(answer->Status() / 100 == 2 ? Kind::File : Kind::Broken);
    });
}
