// NetworkController: the client's way to the game server. It connects and logs in, sends what
// features ask for, and hands each message that comes to the command of its id.
//
//   NetworkController::GetInstance()->RoomGiftsSendRequestFun(gift, sender);
//
// Not in use yet: OffCommad.
#pragma once

#include "core/Singleton.h"
#include "core/events/Watcher.h"
#include "net/socket/ICommads.h"
#include "server/commands/AvatarMessages.h"
#include "server/commands/GameMessages.h"
#include "server/commands/RoomEvents.h"
#include "server/commands/RoomRequests.h"
#include "server/commands/ShooterEvents.h"

class Networker;

class NetworkController final : public Singleton<NetworkController>,
                                public AvatarMessages,
                                public RoomRequests,
                                public RoomEvents,
                                public ShooterEvents,
                                public GameMessages {
    DESCRIBED(NetworkController)

    // -- The link ------------------------------------------------------------------------------------
    // `callback` hears of the login. Until then, and until CloseServer, another attempt is ignored.
    void ConnectServer(const Callback<>& callback);
    void CloseServer();
    void ConnectAnew(); // whoever waits for the login still does
    void Login();       // the server has answered
    void LoginOk();
    void StartHeart();
    void RepeatingCheckHart(); // the server's heart beats
    const Ref<Networker>& m_networker() const { return networker; }

    // -- Commands ------------------------------------------------------------------------------------
    void Init();
    // For scripts. A message that has its command already keeps it.
    void RegisterCommand(std::uint16_t code, const Shared<ICommads>& command);
    void OffCommad(const std::string& name); // "SocketEvent_132"

    // How the last login presented the user.
    Protos::Nested<Protos::UserDataBase> userData;

    void Created() override;

private:
    Routine IEAwaitLogin();

    Routine awaitsLogin_;
    bool isConnecting_ = false;
    Callback<> logincallback;
    Map<std::string, Shared<ICommads>> commadDic;
    Ref<Networker> networker;
};
