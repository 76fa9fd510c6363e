// Two real clients in one room: the second one comes late, sees the toy gun of the first, and how it is put away although
// the link of the first has just broken.
#include "app/Classes.h"
#include "core/module/MoxEventType.h"
#include "engine/templates/Template.h"
#include "net/socket/NetDispatcher.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/guns/TPSWeaponConfig.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/sync.pb.h"
#include "tests/net/TwoClients.h"

using DANGame::TPSWeaponConfig;

namespace {

// Lets this client and a second one in a process of its own watch each other through one server.
// Pushes from the room arrive in OnPush, which keeps the newest chat text in heard, and both sides
// use such texts as signals to go on in step.
class TwoWithDartsTest : public TwoClients {
protected:
    TwoWithDartsTest() {
        RegisterClasses();
        // Members are initialised before the constructor's body runs, so pushed_ is ready although
        // it is declared last.
        NetDispatcher::On<Any>(SocketEvent::NameOf(Network::Opcode::SyncPush), pushed_);
    }
    // Says it again and again, since the other one may not be there, or not yet back.
    void SayUntil(const std::function<bool()>& done, const std::string& text) {
        // With 0 the text goes out on the first check, then about every 0.3 seconds. It is spoken
        // before done is asked, so it is said even if done holds from the start.
        double next = 0;
        Await([&] {
            if (Clock::SinceStart() > next) {
                Say(text);
                next = Clock::SinceStart() + 0.3;
            }
            return done();
        });
    }
    void Say(const std::string& text) {
        Protos::UserChat line;
        line.Userid = line.Usermouldid = MainAccountData::Instance()->userBase->user_id;
        line.Content = text;
        network->SyncPushChatContent(line);
    }
    // The last text stays here until another one replaces it.
    std::string heard;

private:
    void OnPush(const Any& body) {
        auto push = Protos::SyncPush::Parse(body.As<std::string>());
        // Pushes without a chat text leave heard as it was.
        if (auto* line = push->UserState->Values.Get("ChatContent"))
            heard = Protos::UserChat::Parse(*line)->Content;
    }
    Callback<Any> pushed_ = [this](const Any& body) { OnPush(body); };
};

} // namespace

TEST_F(TwoWithDartsTest, TheOneWhoComesLateSeesItComeAndGo) {
    LocalServer server;
    EnterRoom(server.Web(), "first");
    auto node = Create<Node>("Player");
    engine::BuildTemplate("Charactor/Man", node);
    auto user = node->Add<Player>();
    PlayerController::GetInstance()->SetRole(user);
    // begin() of an empty table must not be dereferenced, so the weapons have to be loaded first.
    Await([] { return !TPSWeaponConfig::danweaponconfig->empty(); });
    user->PlayTPS(Create<Node>("blaster"), TPSWeaponConfig::danweaponconfig->begin()->second);

    // The gun is already in the hand when the second client starts, so that one has to learn of it
    // on arrival.
    std::FILE* second = StartSecond(server, "TwoWithDartsTest.DISABLED_TheSecond");
    Await([&] { return heard == "I see it"; });
    // Ordered before ExitTPS, so that putting the gun away meets the break.
    server.Make("rooms/" + user->keyvalue, "break=1&times=1");
    user->ExitTPS();
    Await([&] { return heard == "It is gone"; });
    // Nobody answers "Thanks", so it is repeated for a fixed two seconds, about seven times.
    SayUntil([end = Clock::SinceStart() + 2] { return Clock::SinceStart() > end; }, "Thanks");
    // pclose waits for the other process and gives its exit status, which is 0 only if the test in
    // there passed.
    EXPECT_EQ(::pclose(second), 0);
}

// Runs inside the other client.
TEST_F(TwoWithDartsTest, DISABLED_TheSecond) {
    const char* server = std::getenv("SECOND_CLIENT_SERVER");
    ASSERT_TRUE(server);
    EnterRoom(server, "second");
    auto isArmed = [] {
        // The list may hold empty entries, hence the check of ai before it is asked for a weapon.
        for (const auto& [id, ai] : AiController::GetInstance()->All())
            if (ai && ai->CurGetTPS())
                return true;
        return false;
    };
    Await(isArmed);
    // Once is enough here, because the first client's link is broken only after it has heard this.
    Say("I see it");
    Await([&] { return !isArmed(); });
    SayUntil([&] { return heard == "Thanks"; }, "It is gone");
}
