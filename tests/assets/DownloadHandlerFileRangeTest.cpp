/*
 * Downloads one text from a test server that misbehaves on request, first through
 * DownloadHandlerFileRange alone and then through DownloadUtility. What a request asks for follows
 * from what is already on disk, so each step starts from the file the last one left or from a part
 * written by hand. The server chooses its answer by the shared word in way, which has to be set
 * before a request goes out.
 */
#include "assets/download/DownloadHandlerFileRange.h"

#include "assets/download/DownloadUtility.h"
#include "tests/Await.h"
#include "tests/FullDisk.h"
#include "tests/TemporaryFolder.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

using engine::Files;
using engine::WebRequest;

// A film of a million bytes over servers of every kind.
TEST_F(World, BrokenDownloadsGoOn) {
    std::string film;
    // Running numbers, "0 1 2 ...", let a piece that is lost, doubled or misplaced show up in the
    // comparison.
    for (int i = 0; film.size() < 1'000'000; ++i)
        film += ToText(i) + " ";
    std::string way;
    std::string range;
    TestServer server([&](const TestServer::Question& question) {
        range = question.headers.at("range");
        // Cuts off "bytes=" and the closing "-": "bytes=1000-" has 11 letters, so 4 are taken from
        // index 6 on, which gives 1000.
        std::size_t start = std::size_t(engine::ToInt(range.substr(6, range.size() - 7)));
        std::string left = film.substr(std::min(start, film.size()));
        if (way == "knows no ranges")
            return TestServer::Ok(film);
        if (start >= film.size())
            return std::string(
                "HTTP/1.1 416 Range Not Satisfiable\r\ncontent-length: 4\r\n\r\nnone");
        std::string head =
            Format("HTTP/1.1 206 Partial Content\r\ncontent-range: bytes "
                   "{0}-{1}/{2}\r\ncontent-length: {3}",
                   film.size() - left.size(), film.size() - 1, film.size(), left.size());
        // The head promises all that is left even when half of it follows, so the client can tell
        // that the body was cut.
        return head + "\r\n\r\n" + (way == "breaks off" ? left.substr(0, left.size() / 2) : left);
    });
    TemporaryFolder folder;
    std::string path = folder / "films/one.mp4";
    auto load = [&](const char* how) {
        way = how;
        auto request = WebRequest::Get(server.Address("/one.mp4"));
        auto file = Create<DownloadHandlerFileRange>(path, *request);
        request->receiver = file;
        std::optional<float> first;
        file->DownloadedSizeUpdateEvent.Add([&](long long) {
            if (!first)
                first = file->DownloadProgress();
        });
        request->Send();
        Await([&] { return request->IsDone(); });
        EXPECT_EQ(file->FileSize() > 0, first.has_value());
        return request->Succeeded();
    };
    EXPECT_FALSE(load("breaks off"));
    long long half = Files::Size(path);
    EXPECT_GT(half, 0);
    EXPECT_LT(half, (long long)film.size());
    EXPECT_TRUE(load("goes on"));
    EXPECT_EQ(range, Format("bytes={0}-", half));
    EXPECT_EQ(Files::Read(path), film);
    // The file is whole by now, so the range starts at its very end and the server answers 416.
    // The request fails but has to leave the file alone.
    EXPECT_FALSE(load("has no more"));
    EXPECT_EQ(Files::Read(path), film);

    ASSERT_TRUE(Files::Write(path, film.substr(0, 1000)));
    // A plain 200 brings the film from its start, so it must replace the 1000 bytes on disk and
    // not follow them.
    EXPECT_TRUE(load("knows no ranges"));
    EXPECT_EQ(Files::Read(path), film);

    std::string heard;
    auto told = Create<DownloadCallBack>();
    auto tell = [&](const char* what) {
        return [&heard, what](const std::string&, const std::string&, long long size) {
            heard += Format("{0} {1} ", what, size);
        };
    };
    told->Start = tell("starts");
    told->Success = tell("ends");
    told->Failure = [&](const std::string&, const std::string&, const std::string&) {
        heard += "fails ";
    };
    ASSERT_TRUE(Files::Write(path, film.substr(0, 1000)));
    for (const char* how : {"goes on", "has no more"}) {
        way = how;
        DownloadUtility::Instance()->Download(path, server.Address("/one.mp4"), told);
        std::string before = heard;
        // In the second round "ends" is already there from the first, so only the growth of heard
        // shows that a new answer came.
        Await([&] { return heard.contains("ends") && heard.size() > before.size(); });
    }
    EXPECT_EQ(heard, Format("starts 1000 ends {0} fails ", film.size()));

    heard = "";
    ASSERT_TRUE(Files::Write(path, film.substr(0, 1000)));
    way = "goes on";
    for (int who = 0; who < 2; ++who)
        DownloadUtility::Instance()->Download(path, server.Address("/one.mp4"), told);
    // Two downloads to one path both report, and both starts come before the first end.
    const std::string both = Format("starts 1000 starts 1000 ends {0} ends {0} ", film.size());
    Await([&] { return heard.size() >= both.size(); });
    EXPECT_EQ(heard, both);
    EXPECT_EQ(Files::Read(path), film);

    heard = "";
    ASSERT_TRUE(Files::Write(path, film.substr(0, film.size() - 20)));
    // 20 bytes are still to come and the limit lies 10 short of the whole film, so the download
    // has to report a failure and no end.
    FullDisk disk(film.size() - 10);
    DownloadUtility::Instance()->Download(path, server.Address("/one.mp4"), told);
    Await([&] { return heard.contains("ends") || heard.contains("fails"); });
    EXPECT_EQ(heard, Format("starts {0} fails ", film.size() - 20));
}
