// GameServer: the least that a client needs to take for its game server. It logs users in, answers
// heartbeats, and passes on to all others what one of them shares.
#pragma once

#include "engine/net/KcpServer.h"
#include "net/socket/MessageCoding.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"

class GameServer {
public:
    using MessageInfo = Network::MessageInfo;
    using Opcode = Network::Opcode;

    // Port 0 lets the system choose one.
    explicit GameServer(int port = 0)
        : server_(std::move(*engine::UdpSocket::Open(
              *engine::UdpAddress::Parse("127.0.0.1:" + std::to_string(port))))) {
        server_.received = [this](auto& client, std::string_view message) {
            std::string bytes(message);
            while (auto info = *Network::MessageCoding::DecodeforProto(bytes))
                Read(client, *info);
        };
    }

    bool answersHeartbeats = true, answersLogins = true;
    // How far its clock is ahead of the client's; 0: it tells no time.
    double ahead = 0;
    std::int32_t loginCode = 0;        // 0: they are let in
    std::string loginMessage;          // why they aren't
    std::vector<MessageInfo> received; // all but connections and heartbeats
    int heartbeats = 0, connections = 0;

    std::string Address() const { return server_.Address().ToText(); }
    int Port() const { return server_.Address().Port(); }
    // `later`: as if so many seconds had passed while the client sleeps.
    void Update(double later = 0) {
        server_.Update(std::uint32_t((Clock::SinceStart() + later) * 1000));
    }

    // To everybody, or to all but one.
    void SendAll(const MessageInfo& info, const engine::KcpServer::Client* but = nullptr) {
        for (auto* client : clients_)
            if (client != but)
                client->Send(Network::MessageCoding::EncodeforProto(info));
    }
    void SendRaw(const std::string& message) {
        for (auto* client : clients_)
            client->Send(message);
    }

private:
    using Client = engine::KcpServer::Client;

    void Read(Client& client, const MessageInfo& info) {
        auto answer = [&](const MessageInfo& reply) {
            client.Send(Network::MessageCoding::EncodeforProto(reply));
        };
        switch (Opcode(info.Opcode)) {
        case Opcode::SYN:
            ++connections;
            clients_.push_back(&client);
            return answer(MessageInfo(Opcode::SYN));
        case Opcode::HeartbeatRequest:
            ++heartbeats;
            if (answersHeartbeats) {
                Protos::HeartbeatResponse response;
                response.NowTime = ahead != 0 ? std::uint64_t(Clock::SinceStart() + ahead) : 0;
                answer({Opcode::HeartbeatResponse, response});
            }
            return;
        case Opcode::LoginRequest: {
            Protos::LoginResponse response;
            response.Result.Make().Code = loginCode;
            response.Result->Msg = loginMessage;
            if (answersLogins)
                answer({Opcode::LoginResponse, response});
            break;
        }
        case Opcode::SyncRequest: {
            Protos::SyncPush push;
            push.UserState = Protos::SyncRequest::Parse(info.Message)->UserState;
            SendAll({Opcode::SyncPush, push}, &client);
            break;
        }
        default: break;
        }
        received.push_back(info);
    }

    engine::KcpServer server_;
    std::vector<Client*> clients_;
};
