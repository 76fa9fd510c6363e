// A server that is away for less than a second, as in a lift or while it starts anew.
#include "net/http/WebManager.h"
#include "tests/net/Api.h"

class ShortOutageTest : public Api {};

TEST_F(ShortOutageTest, APageLoadsWhenTheServerIsBack) {
    // Three kinds of trouble: a connection that ends without an answer, a body of 1 byte where 9
    // were promised, and an error from a gateway.
    for (const char* trouble : {TestServer::HangUp, "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n{",
                                "HTTP/1.1 502 Bad Gateway\r\nContent-Length: 0\r\n\r\n"}) {
        AllowErrors("room/roomList");
        using Time = std::chrono::steady_clock;
        // The server gives the trouble to every question until this moment, so the page arrives
        // only if somebody asks again later.
        const auto end = Time::now() + std::chrono::milliseconds(700);
        TestServer server([&](const TestServer::Question&) {
            return Time::now() < end ? trouble : TestServer::Ok(R"({"code": "0"})");
        });
        *PROTOCOLS::URL = server.Address("/api/");
        bool isThere = false;
        WebManager::GetInstance()->HttpPostRequest_Send("room/roomList", {},
                                                        [&](const Json&) { isThere = true; }, {});
        // Also ends when nothing is under way any more, so giving up shows at once.
        Await([&] { return isThere || !IsBusy(); });
        EXPECT_TRUE(isThere) << "it has given up: " << trouble;
    }
}
