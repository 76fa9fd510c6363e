// Links that people paste for a room's screen.
#include "components/screens/panel/FilmLink.h"

#include "components/screens/ScreenVideoSelect.h"
#include "tests/Await.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

using Kind = FilmLink::Kind;

namespace {

// Checks how links are sorted into film files, pages with a film, broken ones and malformed ones,
// and how a film's name is made from its address. A local server picks its reply by words in the
// path, so the links in the tests decide what it sends.
class FilmLinkTest : public World {
protected:
    // Turns the callback into a return value by waiting for it. No answer at all reads as
    // `Malformed`.
    static Kind Check(const std::string& link) {
        std::optional<Kind> found;
        FilmLink::Check(link, [&](Kind kind) { found = kind; });
        Await([&] { return found.has_value(); });
        return found.value_or(Kind::Malformed);
    }

    TestServer server_{[](const TestServer::Question& question) -> std::string {
        const std::string tag =
            R"(<meta property="og:video" content="https://films.example/1.mp4">)";
        if (question.path.contains("gone"))
            return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
        if (question.path.contains("endless")) // only its first bytes ever come
            return "HTTP/1.1 200 OK\r\nContent-Length: 999999999\r\n\r\nfilm";
        // Only "watch" gets the tag that makes a page count as one with a film.
        return TestServer::Ok(question.path.contains("watch") ? tag : "nothing to see");
    }};
};

} // namespace

TEST_F(FilmLinkTest, KnowsFilmsFromOtherThings) {
    // "/train.mp4" is a `File` although its body is plain text: the ending and a good status
    // suffice. Capitals and a query don't matter to the ending.
    const std::pair<const char*, Kind> links[] = {
        {"/train.mp4", Kind::File},     {"/Train.MOV?size=2", Kind::File},
        {"/endless.mp4", Kind::File},   {"/gone.mp4", Kind::Broken},
        {"/watch?id=3", Kind::Page},    {"/about.html", Kind::Broken},
        {"/train.mkv", Kind::Malformed}};
    for (auto [path, kind] : links)
        EXPECT_EQ(Check(server_.Address(path)), kind) << path;
}

TEST_F(FilmLinkTest, RefusesWhatIsNoAddress) {
    for (const std::string& link :
         {std::string("a train"), std::string("ftp://films.example/1.mp4"),
          std::string("file:///etc/hostname.mp4"), std::string("https://.mp4"),
          std::string("https://a..b/1.mp4"), std::string("https://films.example:x/1.mp4"),
          "https://films.example/" + std::string(1 << 20, 'a') + ".mp4"})
        EXPECT_EQ(Check(link), Kind::Malformed) << link.substr(0, 40);
}

TEST(FilmName, IsThatOfItsFile) {
    // The query goes first, or its "/" and "." would be taken for the path's. Dashes become
    // spaces, and each undecodable byte becomes one replacement character.
    const std::pair<const char*, const char*> names[] = {
        {"https://films.example/slow-train.mp4?size=a/b.c", "Slow train"},
        {"https://films.example/%E5%B0%8F%E7%8C%AB.mp4", "小猫"}, // as browsers copy it
        {"https://films.example/%C4%E3.mp4", "\uFFFD\uFFFD"}};    // in another encoding than UTF-8
    for (auto [address, name] : names)
        EXPECT_EQ(AnimatorEditor::ScreenVideoSelect::NameOf(address), name);
}
