// NetworkTest: the fixture of tests with the client's own link to a game server.
#pragma once

#include "account/link/ReconnectController.h"
#include "config/account/MainAccountData.h"
#include "core/timers/TimeManager.h"
#include "net/socket/Networker.h"
#include "server/NetworkController.h"
#include "tests/net/GameServer.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

class NetworkTest : public UiRoots {
protected:
    NetworkTest() {
        auto timers = Create<Node>("Timers");
        timers->Persist();
        timers->Add<brask::TimeManager>();
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::ReconnectController, "ReconnectController");
        network->Init();
        *Networker::address = server->Address();
        MainAccountData::Instance() = Create<MainAccountData>();
        auto& account = *MainAccountData::Instance();
        account.token = "secret";
        account.userBase->user_id = self;
        account.userBase->nickname = "An\rna";
        account.userBase->avatar = "anna.png";
    }

    void Run(double seconds) {
        for (long left = std::lround(seconds / 0.02); left > 0; --left) {
            if (server)
                server->Update();
            engine::RunFrame(0.02);
        }
    }
    // The phone sleeps for `seconds`, and is sent `info` when `after` of them are over.
    void SleepThrough(const Network::MessageInfo& info, double after, double seconds) {
        server->SendAll(info);
        server->Update(after);
        engine::RunFrame(seconds);
    }
    void Connect() {
        network->ConnectServer({});
        Run(0.2);
        server->received.clear();
    }

    // What the client has sent under that id since it connected.
    template <class M>
    std::vector<M> Asked(Network::Opcode id) const {
        std::vector<M> asked;
        for (const auto& info : server->received)
            if (info.Opcode == int(id))
                asked.push_back(*M::Parse(info.Message));
        return asked;
    }

    static constexpr const char* self = "7001"; // the user
    std::unique_ptr<GameServer> server = std::make_unique<GameServer>();
    Ref<NetworkController> network = NetworkController::GetInstance();
};
