// People in a room of the local server, over a bad network.
#include "engine/web/WebRequest.h"
#include "net/socket/MessageInfo.h"
#include "net/socket/Session.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/msg.pb.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/net/BadNetwork.h"

using Network::ErrorCode;
using Network::MessageInfo;
using Network::Opcode;

namespace {

// Goes into the room "garden" as soon as there is a server.
class Guest final : public Object {
    DESCRIBED(Guest)
    Guest(const Json& login)
        : id(login["user_base"]["user_id"].AsText()), token(login["token"].AsText()) {}

    void Connect(const std::string& address) {
        session = Create<Network::Session>(address, Callback<>{this, &Guest::Login},
                                           Callback<ErrorCode>{},
                                           Callback<MessageInfo>{this, &Guest::Read});
    }
    void Login() {
        Protos::LoginRequest request;
        request.UserId = id;
        request.Token = token;
        session->Send({Opcode::LoginRequest, request});
    }
    void Read(const MessageInfo& info) {
        switch (Opcode(info.Opcode)) {
        case Opcode::LoginResponse: {
            refused = bool(Protos::LoginResponse::Parse(info.Message)->Result);
            Protos::RoomJoinRequest request;
            request.RoomId = "garden";
            session->Send({Opcode::RoomJoinRequest, request});
            break;
        }
        case Opcode::RoomJoinResponse:
            for (const auto& user : Protos::RoomJoinResponse::Parse(info.Message)->RoomInfo->Users)
                heard += "with " + user.UserInfo->UserId + " ";
            isIn = true;
            break;
        case Opcode::RoomJoinPush:
            heard += "welcome " +
                     Protos::RoomJoinPush::Parse(info.Message)->UserInfo->UserInfo->UserId + " ";
            break;
        case Opcode::RoomLeavePush:
            heard += "bye " + Protos::RoomLeavePush::Parse(info.Message)->UserId + " ";
            break;
        case Opcode::SyncPush:
            for (const auto& [key, value] :
                 Protos::SyncPush::Parse(info.Message)->UserState->Values)
                heard += key + "=" + value + " ";
            break;
        case Opcode::SetUserPush: {
            auto ext = Protos::SetUserPush::Parse(info.Message)->UserInfo->Ext;
            for (const auto& [key, value] : Protos::UserInfoExt::Parse(ext)->Values)
                heard += key + ":" + value + " ";
            break;
        }
        case Opcode::MsgPush: {
            auto push = *Protos::MsgPush::Parse(info.Message);
            heard += push.Msg->Sender->UserId + " says " + push.Msg->Content + " ";
            break;
        }
        default: break;
        }
    }
    void Move(const std::string& place) {
        Protos::SyncRequest request;
        request.UserState.Make().Values["at"] = place;
        session->Send({Opcode::SyncRequest, request});
    }

    std::string id, token, heard;
    bool isIn = false, refused = false;
    Ref<Network::Session> session;
};
DESCRIBE(Guest, Object)

class RoomsTest : protected OwnData, public World {
protected:
    void Start(std::vector<std::string> options = {}) {
        options.insert(options.end(), {"--keep", data / "accounts.json"});
        server.emplace(options);
    }
    Json SignIn(const std::string& device) {
        auto request =
            engine::WebRequest::Post(server->Web() + "/api/user/login",
                                     engine::WebForm().Add("login_type", 6).Add("token", device));
        request->SendAndWait();
        return Json::Parse(request->Body()).value_or(Json());
    }
    // The server is a process of its own, so time is real.
    void Await(const std::function<bool()>& done) {
        ::Await([&] {
            if (network)
                network->Update(std::uint32_t(Clock::SinceStart() * 1000));
            return done();
        });
    }

    std::optional<LocalServer> server;
    std::optional<BadNetwork> network;
};

} // namespace

TEST_F(RoomsTest, PeopleMeetThroughLossAndARestart) {
    Start();
    Json first = SignIn("first");
    auto ann = Create<Guest>(first);
    auto ben = Create<Guest>(SignIn("second"));
    std::string rooms = first["app_setting"]["tcp_server_host"].AsText();
    network.emplace(*engine::UdpAddress::Parse(rooms), Faults{.loss = 0.1, .disorder = 10});
    std::string address = network->Address().ToText();

    ann->Connect(address);
    Await([&] { return ann->isIn; });
    ben->Connect(address);
    Await([&] { return ben->isIn && ann->heard.contains("welcome"); });
    EXPECT_EQ(ann->heard, "with 1001 welcome 1002 ");
    EXPECT_EQ(ben->heard, "with 1001 with 1002 ");

    ben->heard.clear();
    std::string steps;
    for (int step = 0; step < 40; ++step) {
        ann->Move(ToText(step));
        steps += "at=" + ToText(step) + " ";
    }
    Await([&] { return ben->heard.size() >= steps.size(); });
    EXPECT_EQ(ben->heard, steps);

    std::string port = server->Web().substr(server->Web().rfind(':') + 1);
    server.reset();
    Start({"--port", port, "--rooms", rooms.substr(rooms.rfind(':') + 1)});
    for (const auto& guest : {ann, ben}) {
        guest->isIn = false;
        guest->heard.clear();
        guest->Connect(address);
        Await([&] { return guest->isIn; });
    }
    ben->Move("home");
    Await([&] { return ann->heard.ends_with("at=home "); });
}

TEST_F(RoomsTest, EverybodyHearsWhatIsForThem) {
    Start();
    Json login = SignIn("first");
    auto ann = Create<Guest>(login);
    auto ben = Create<Guest>(SignIn("second"));
    std::string rooms = login["app_setting"]["tcp_server_host"].AsText();
    ann->Connect(rooms);
    ben->Connect(rooms);
    Await([&] { return ann->isIn && ben->isIn; });
    ben->heard.clear();

    Protos::UserInfoExt ext;
    ext.Values["mood"] = "happy";
    Protos::SetUserRequest state;
    state.UserInfo.Make().Ext = ext.Serialize();
    ann->session->Send({Opcode::SetUserRequest, state});
    Protos::ChatRequest line;
    line.Content = "Hello";
    ann->session->Send({Opcode::ChatRequest, line});
    ann->session->Send(MessageInfo(Opcode::RoomLeaveRequest));
    Await([&] { return ben->heard.contains("bye"); });
    EXPECT_EQ(ben->heard, "mood:happy 1001 says Hello bye 1001 ");

    auto liar =
        Create<Guest>(Json::Object({{"token", ann->token}, {"user_base", login["user_base"]}}));
    liar->id = "1002";
    liar->Connect(rooms);
    Await([&] { return liar->refused; });
    Run(0.1);
    EXPECT_FALSE(liar->isIn);
}
