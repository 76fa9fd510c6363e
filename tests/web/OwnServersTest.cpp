// Addresses that peers name: a face, a film, a page. Each device in the room asks them.
#include "engine/web/OwnServers.h"
#include "engine/web/WebRequest.h"
#include "tests/web/TestServer.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>

using engine::OwnServers;
using engine::WebRequest;

// Tries to reach a server on this machine in three ways: by its number, by a name that resolves to
// it, and by a redirect from a server that may be asked. Each must fail with the same error, and
// the counter shows that no question got through.
TEST(OwnServersTest, NothingAtHomeIsAsked) {
    std::atomic<int> asked = 0;
    TestServer home([&](const auto&) { return ++asked, TestServer::Ok("the router's settings"); });
    TestServer known([&](const TestServer::Question&) {
        return "HTTP/1.1 302 Found\r\nLocation: " + home.Address("/") +
               "\r\nContent-Length: 0\r\n\r\n";
    });
    auto error = [](const std::string& address) {
        auto request = WebRequest::Get(address);
        request->timeout = 20;
        request->SendAndWait();
        return request->Error();
    };
    std::string byName = home.Address("/");
    byName.replace(7, 9, "localhost");
    // The constructor of TestServer has added this address. `known` stays on the list, so that its
    // redirect is really followed.
    OwnServers::Remove(home.Address(""));
    for (const std::string& address : {home.Address("/"), byName, known.Address("/")})
        EXPECT_EQ(error(address), "Couldn't connect to server: it isn't in the open internet")
            << address;
    EXPECT_EQ(asked, 0);
}

TEST(OwnServersTest, KnowsWhatIsOpen) {
    struct {
        const char* place;
        bool isOpen;
    } cases[] = {
        {"8.8.8.8", true},
        {"172.32.0.1", true},
        {"192.169.0.1", true},
        {"223.255.0.1", true},
        {"127.0.0.2", false},
        {"0.0.0.0", false},
        {"10.1.2.3", false},
        {"172.16.0.1", false},
        {"172.31.255.255", false},
        {"192.168.1.1", false},
        {"169.254.169.254", false},
        {"100.64.0.1", false},
        {"255.255.255.255", false},
        {"2606:4700::1111", true},
        {"64:ff9b::808:808", true},
        {"::1", false},
        {"::", false},
        {"::ffff:127.0.0.1", false},
        {"fe80::1", false},
        {"fd00::1", false},
        {"64:ff9b::c0a8:101", false},
        {"2002:7f00:1::", false},
        {"ff02::1", false},
    };
    for (const auto& [place, isOpen] : cases) {
        sockaddr_in6 late{};
        sockaddr_in old{};
        // inet_pton gives 1 only for text that fits the family, so whatever isn't IPv4 must parse
        // as IPv6.
        bool isOld = ::inet_pton(AF_INET, place, &old.sin_addr) == 1;
        old.sin_family = AF_INET;
        late.sin6_family = AF_INET6;
        if (!isOld)
            ASSERT_EQ(::inet_pton(AF_INET6, place, &late.sin6_addr), 1) << place;
        auto* any = isOld ? reinterpret_cast<sockaddr*>(&old) : reinterpret_cast<sockaddr*>(&late);
        // This host was never added, so the address alone decides.
        EXPECT_EQ(OwnServers::MayAsk("http://somewhere/", *any), isOpen) << place;
    }
}
