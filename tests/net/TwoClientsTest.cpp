// Two real clients at one server, as ./play and ./play --second run them: each a process of its own, which
// signs in, enters the same room and talks until it has heard the other.
#include "tests/net/TwoClients.h"
#include "net/socket/NetDispatcher.h"
#include "proto/clients.pb.h"
#include "proto/sync.pb.h"

using Network::Opcode;

namespace {

class TwoClientsTest : public TwoClients {
protected:
    TwoClientsTest() { NetDispatcher::On<Any>(SocketEvent::NameOf(Opcode::SyncPush), pushed_); }

    void Say(const std::string& text) {
        Protos::UserChat line;
        line.Userid = line.Usermouldid = MainAccountData::Instance()->userBase->user_id;
        line.Content = text;
        network->SyncPushChatContent(line);
    }
    // What this one says may come before the other is there.
    void TalkUntil(const std::function<bool()>& done, const std::string& text) {
        double next = 0;
        Await([&] {
            if (Clock::SinceStart() > next) {
                Say(text);
                next = Clock::SinceStart() + 0.2;
            }
            return done();
        });
    }

    std::string heard;

private:
    void OnPush(const Any& body) {
        auto push = Protos::SyncPush::Parse(body.As<std::string>());
        if (auto line = push->UserState->Values.find("ChatContent");
            line != push->UserState->Values.end())
            heard = Protos::UserChat::Parse(line->second)->Content;
    }
    Callback<Any> pushed_ = [this](const Any& body) { OnPush(body); };
};

} // namespace

TEST_F(TwoClientsTest, EachHearsTheOther) {
    LocalServer server;
    EnterRoom(server.Web(), "first");
    std::FILE* process = StartSecond(server, "TwoClientsTest.DISABLED_TheSecond");
    TalkUntil([&] { return heard == "I am the second"; }, "I am the first");
    TalkUntil([&, end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; },
              "I am the first");
    EXPECT_EQ(::pclose(process), 0) << "it heard nothing";
}

// Runs inside the other client.
TEST_F(TwoClientsTest, DISABLED_TheSecond) {
    const char* server = std::getenv("SECOND_CLIENT_SERVER");
    ASSERT_TRUE(server);
    EnterRoom(server, "second");
    TalkUntil([&] { return heard == "I am the first"; }, "I am the second");
    Say("I am the second");
    ::Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
}
