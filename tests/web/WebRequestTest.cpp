/*
 * Checks WebRequest against a TestServer in the same process: what it sends, which errors it
 * reports, whom it calls back and how a download goes on. Most servers here echo the question, so
 * a test reads from the answer what was really sent. Answers reach the test through the main
 * thread, so after Send it has to drain that thread, by Await or DrainUntil, before it looks at a
 * result.
 */
#include "engine/web/WebRequest.h"
#include "engine/base/Create.h"
#include "engine/base/MainThread.h"
#include "engine/base/Text.h"
#include "engine/base/Type.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/Frame.h"
#include "engine/web/OwnServers.h"
#include "tests/TemporaryFolder.h"
#include "tests/web/TestServer.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

using Question = TestServer::Question;

// Keeps running the main thread's work until the request is done; simply blocking here would hold
// up that work.
void Await(const Shared<WebRequest>& request) {
    EXPECT_TRUE(MainThread::DrainUntil([&] { return request->IsDone(); }));
}

struct Asker : Object {
    int answers = 0;
    void OnAnswer(Shared<WebRequest>) { ++answers; }
};

class Waiter : public Behaviour {
    DESCRIBED(Waiter)
    std::string answer;
    // Takes the address by value: the routine goes on after its caller's temporary string is gone.
    Routine Ask(std::string address) {
        auto request = WebRequest::Get(address);
        co_await request->Send();
        answer = request->Body();
    }
};
DESCRIBE(Waiter, Behaviour, FIELDS(answer))

// Appends to what it has, as a download that goes on does.
struct Collector : WebReceiver {
    std::string bytes;
    long long length = 0;
    // With npos as `stopAt`, OnData never asks for an end.
    std::size_t largest = 0, stopAt = std::string::npos;
    bool isComplete = false;

    void OnLength(long long size) override { length = size; }
    // Keeps the block before it decides, so `bytes` can end up longer than `stopAt`. Returning
    // false ends the transfer.
    bool OnData(std::string_view block) override {
        largest = std::max(largest, block.size());
        bytes += block;
        return bytes.size() < stopAt;
    }
    void OnComplete() override { isComplete = true; }
};

} // namespace

TEST(WebRequestTest, AsksAndSendsForms) {
    TestServer server([](const Question& question) {
        // Echoes method, path, one header and body. The header's name is asked for in lower case,
        // as TestServer stores it.
        return TestServer::Ok(question.method + " " + question.path + " " +
                                  question.headers.at("x-version") + " " + question.body,
                              "X-Reply: yes\r\n");
    });
    // The blank and the Chinese character have to be escaped, but the "%20" that is already there
    // must not become "%2520".
    auto get = WebRequest::Get(server.Address("/a b/\u4f60.png?id=1%202"));
    get->SetHeader("X-Version", "7");
    auto post = WebRequest::Post(server.Address("/login"),
                                 WebForm().Add("name", "Lin & Co").Add("type", 2).Add("empty", ""));
    post->SetHeader("X-Version", "7");
    int calls = 0;
    // Counts only if the callback gets the very request that was sent.
    get->Send([&](const Shared<WebRequest>& request) { calls += request == get; });
    post->Send();
    Await(get);
    Await(post);
    EXPECT_EQ(get->Body(), "GET /a%20b/%E4%BD%A0.png?id=1%202 7 ");
    EXPECT_EQ(get->Header("x-reply"), "yes");
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(post->Body(), "POST /login 7 name=Lin%20%26%20Co&type=2&empty=");
    EXPECT_TRUE(post->Succeeded());
    EXPECT_EQ(post->Progress(), 1);
    // A line break in the value would start a second header, "Y: 2", so it is refused.
    EXPECT_THROW(post->SetHeader("X", "1\r\nY: 2"), Error);
}

TEST(WebRequestTest, SendsFilesAndRawBodies) {
    TestServer server([](const Question& question) {
        return TestServer::Ok(question.method + " " + question.headers.at("content-type") + "\n" +
                              question.body);
    });
    // The length is given because the bytes begin with a zero, at which a plain C string would
    // end.
    std::string picture("\0\xff\r\n", 4);
    auto upload = WebRequest::Post(
        server.Address("/upload"),
        WebForm().Add("token", "t").AddFile("image", picture, "pic.jpg", "image/jpg"));
    upload->SendAndWait();
    // The request chooses the boundary, so the test compares just what comes before it.
    EXPECT_TRUE(upload->Body().starts_with("POST multipart/form-data; boundary="));
    auto token = upload->Body().find("name=\"token\"\r\n\r\nt\r\n");
    auto file = upload->Body().find("name=\"image\"; filename=\"pic.jpg\"\r\n"
                                    "Content-Type: image/jpg\r\n\r\n" +
                                    picture + "\r\n--");
    EXPECT_NE(file, std::string::npos) << upload->Body();
    // Fields keep the order in which they were added. A missing token fails here, too, because
    // npos is larger than any position.
    EXPECT_LT(token, file);

    TemporaryFolder folder;
    const std::string path = folder.Path() + "/film";
    ASSERT_TRUE(Files::Write(path, picture));
    // The same bytes, this time read from a path, must give the same kind of part.
    auto large = WebRequest::Post(server.Address("/upload"),
                                  WebForm().AddFileAt("video", path, "pic.mp4", "video/mp4"));
    large->SendAndWait();
    EXPECT_TRUE(large->Body().contains("name=\"video\"; filename=\"pic.mp4\"\r\n"
                                       "Content-Type: video/mp4\r\n\r\n" +
                                       picture + "\r\n--"))
        << large->Body();

    auto raw = WebRequest::Make("PUT", server.Address("/"), "{\"a\":1}", "application/json");
    raw->SendAndWait();
    EXPECT_EQ(raw->Body(), "PUT application/json\n{\"a\":1}");
}

// Runs one request against each kind of failure and compares error and status. The status is that
// of the last answer that came, so a failed redirect keeps its 302, and a request without an
// answer has 0.
TEST(WebRequestTest, TellsWhatWentWrong) {
    TestServer server([](const Question& question) {
        if (question.path == "/missing")
            return std::string("HTTP/1.1 404 Not Found\r\nContent-Length: 2\r\n\r\nno");
        // Points to itself, so the request follows it until the limit for redirects is reached.
        if (question.path == "/moved")
            return std::string(
                "HTTP/1.1 302 Found\r\nLocation: /moved\r\nContent-Length: 0\r\n\r\n");
        if (question.path == "/local")
            return std::string("HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\n\r\n");
        if (question.path == "/cut")
            return std::string("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
        // States no length, so its size shows only while it arrives; "/large" announces 200000
        // bytes beforehand. Both exceed the maxSize of 100000.
        if (question.path == "/endless")
            return "HTTP/1.1 200 OK\r\n\r\n" + std::string(200'000, 'x');
        if (question.path == "/large")
            return TestServer::Ok(std::string(200'000, 'x'));
        return std::string(); // never answers
    });
    std::string closed = "http://127.0.0.1:1/";
    // Puts the address on the list, so that the error comes from the failed connection and not
    // from the rule about the open internet.
    OwnServers::Add(closed);
    struct Case {
        std::string address;
        const char* error;
        int status;
    };
    for (const auto& [address, error, status] : std::initializer_list<Case>{
             {server.Address("/missing"), "HTTP/1.1 404 Not Found", 404},
             {server.Address("/moved"), "Number of redirects hit maximum amount", 302},
             {server.Address("/local"), "Unsupported protocol", 302},
             {server.Address("/cut"), "Transferred a partial file", 200},
             {server.Address("/endless"), "the answer is too large", 200},
             {server.Address("/large"), "the answer is too large", 200},
             {server.Address("/slow"), "Timeout was reached", 0},
             {"file:///etc/passwd", "Unsupported protocol", 0},
             {closed, "Couldn't connect to server", 0},
         }) {
        auto request = WebRequest::Get(address);
        // The server never answers "/slow", so a short limit keeps the test quick; the others get
        // 20 seconds, so that they fail for their own reason.
        request->timeout = address.ends_with("/slow") ? 0.1f : 20;
        request->maxSize = 100'000;
        bool isCalled = false;
        request->Send([&](const Shared<WebRequest>&) { isCalled = true; });
        Await(request);
        // The callback has to come after a failure as well, or callers would wait forever.
        EXPECT_TRUE(isCalled);
        EXPECT_FALSE(request->Succeeded());
        EXPECT_EQ(request->Error(), error);
        EXPECT_EQ(request->Status(), status) << address;
    }
    OwnServers::Remove(closed);
}

TEST(WebRequestTest, CallsNobodyWhoIsGoneOrGaveUp) {
    TestServer server([](const Question& question) {
        return question.path == "/never" ? std::string() : TestServer::Ok("");
    });
    auto patient = Create<Asker>();
    auto gone = Create<Asker>();
    auto answered = WebRequest::Get(server.Address("/"));
    auto unheard = WebRequest::Get(server.Address("/"));
    auto aborted = WebRequest::Get(server.Address("/never"));
    answered->Send({patient.Get(), &Asker::OnAnswer});
    unheard->Send({gone.Get(), &Asker::OnAnswer});
    aborted->Send({patient.Get(), &Asker::OnAnswer});
    // Happens before the main thread is drained, so the answer arrives when its receiver no longer
    // exists. The request must still finish without calling it.
    DestroyNow(gone.Get());
    aborted->Abort();
    // Abort takes effect at once, without draining.
    EXPECT_TRUE(aborted->IsDone());
    EXPECT_EQ(aborted->Error(), "aborted");
    Await(answered);
    Await(unheard);
    // One call, from `answered`; the aborted request had the same receiver and must not add a
    // second.
    EXPECT_EQ(patient->answers, 1);
}

TEST(WebRequestTest, ARoutineWaitsForTheAnswer) {
    TestServer server([](const Question&) { return TestServer::Ok("hello"); });
    auto waiter = Create<Node>("Waiter")->Add<Waiter>();
    waiter->StartRoutine(waiter->Ask(server.Address("/")));
    // Send doesn't wait: the routine has stopped at co_await, and the test goes on.
    EXPECT_EQ(waiter->answer, "");
    EXPECT_TRUE(MainThread::DrainUntil([&] {
        // The routine needs frames to go on, so draining alone isn't enough here.
        RunFrame(0.001);
        return !waiter->answer.empty();
    }));
    EXPECT_EQ(waiter->answer, "hello");
    DestroyNow(&waiter->ThisNode());
}

TEST(WebRequestTest, GoesOnWithAHalfDownload) {
    std::string file;
    // Consecutive numbers instead of one repeated letter, so that a piece that is missing or
    // joined at the wrong place shows in the comparison.
    for (int i = 0; file.size() < 5'000'000; ++i)
        file += std::to_string(i);
    TestServer server([&](const Question& question) {
        // Cuts "bytes=" off and removes the dash: "bytes=2000000-" gives 2000000, and the answer
        // holds the rest of the file from there.
        std::size_t start = ToInt(Replace(question.headers.at("range").substr(6), "-", ""));
        return "HTTP/1.1 206 Partial Content\r\nContent-Length: " +
               std::to_string(file.size() - start) + "\r\n\r\n" + file.substr(start);
    });
    auto collector = Create<Collector>();
    auto ask = [&] {
        auto request = WebRequest::Get(server.Address("/film"));
        // Asks for what follows the bytes collected so far; the first time that is the whole file,
        // from 0.
        request->SetHeader("Range", "bytes=" + std::to_string(collector->bytes.size()) + "-");
        request->receiver = collector;
        request->Send();
        Await(request);
        return request;
    };
    collector->stopAt = 2'000'000;
    EXPECT_EQ(ask()->Error(), "the receiver ended the transfer");
    EXPECT_FALSE(collector->isComplete);
    // May be more than 2000000, as the last block is kept whole. The second request starts from
    // this count.
    std::size_t had = collector->bytes.size();
    EXPECT_LT(had, file.size());

    collector->stopAt = std::string::npos;
    EXPECT_TRUE(ask()->Succeeded());
    // The length told to the receiver is that of the remaining part, not of the whole file.
    EXPECT_EQ(collector->length, static_cast<long long>(file.size() - had));
    EXPECT_TRUE(collector->isComplete);
    EXPECT_TRUE(collector->bytes == file);
    // No block may be larger than 1 MiB, 1048576 bytes, however large the file is.
    EXPECT_LE(collector->largest, 1u << 20);
}
