/*
 * Keeps the link to the game server, from connecting through the login to the heartbeat, and ties
 * each incoming message id to a command. ConnectServer starts an attempt and stores who waits for
 * it, Login sends the account with its look and starts a timer, and LoginOk stops the timer and
 * tells the waiter. The flag isConnecting_, the stored callback and the timer are shared by these
 * methods, so a change to one of them has to be checked in the others.
 */
#include "server/NetworkController.h"

#include "avatar/record/ElementModule.h"
#include "config/account/MainAccountData.h"
#include "engine/scene/Frame.h"
#include "net/socket/NetCheck.h"
#include "net/socket/NetDispatcher.h"
#include "net/socket/Networker.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "server/commands/CommadTable.h"

DESCRIBE(NetworkController, Singleton<NetworkController>)

using VantaClient::ElementModule;

// The link methods use networker without checking it, so it has to be added here before the first
// of them is called.
void NetworkController::Created() {
    Singleton::Created();
    ThisNode().Add<NetCheck>();
    networker = ThisNode().Add<Networker>();
}

// -- Commands ----------------------------------------------------------------------------------------

void NetworkController::Init() {
    for (const CommadRow& row : CommadTable())
        RegisterCommand(std::uint16_t(row.id), row.Make());
}

void NetworkController::RegisterCommand(std::uint16_t code, const Shared<ICommads>& command) {
    // The id becomes an event name, which is the key both in the map and at the dispatcher.
    // emplace leaves an existing entry alone, and only a new one is subscribed, so a message never
    // runs two commands registered here. The map's share keeps the command alive while the
    // dispatcher calls it.
    std::string name = SocketEvent::NameOf(code);
    if (commadDic.emplace(name, command).second)
        NetDispatcher::On<Any>(name, {command.Get(), &ICommads::Execute});
}

void NetworkController::OffCommad(const std::string& name) {
    if (auto* command = commadDic.Get(name)) {
        NetDispatcher::Off<Any>(name, {command->Get(), &ICommads::Execute});
        commadDic.erase(name);
    }
}

// -- The link ----------------------------------------------------------------------------------------

void NetworkController::ConnectServer(const Callback<>& callback) {
    // The flag is raised before anything else, and its old value tells whether an attempt was
    // already running. Even then a new callback is taken if the stored one is no longer alive, so
    // a page that opens during an attempt can still hear of the login.
    const bool isUnderWay = std::exchange(isConnecting_, true);
    if (!logincallback.IsAlive()) // when a link comes back by itself, there is no new callback
        logincallback = callback;
    if (isUnderWay)
        return;
    networker->ConnectServer();
}

// Whoever waited for the login is dropped without being told. Clearing the flag matters as well,
// since ConnectServer would otherwise ignore the next attempt.
void NetworkController::CloseServer() {
    StopRoutine(awaitsLogin_);
    isConnecting_ = false;
    logincallback = nullptr;
    networker->CloseServer();
}

// Unlike ConnectServer this goes ahead even while an attempt is under way. The old timer has to
// stop first, or it could report the new link as lost.
void NetworkController::ConnectAnew() {
    StopRoutine(awaitsLogin_);
    isConnecting_ = true;
    networker->ConnectServer();
}

void NetworkController::LoginOk() {
    StopRoutine(awaitsLogin_);
    isConnecting_ = false;
    // The member is emptied before the callback runs, so a callback that connects again can store
    // a new one without it being wiped afterwards.
    std::exchange(logincallback, nullptr)();
}

void NetworkController::StartHeart() { networker->StartHeartTime(); }
void NetworkController::RepeatingCheckHart() { networker->HeartResponse(); }

// How the others in a room see the user.
static Protos::UserInfoExt PresentUser(const Protos::UserDataBase& user) {
    Protos::UserInfoExt ext;
    ext.Values["userData"] = user.Serialize();
    const auto& look = *MainAccountData::Instance()->userMould;
    if (look.mould_wear.empty())
        return ext;
    engine::Guarded("the look of the account", [&] { // with a damaged one the user comes in bare
        Protos::UserMould mould;
        mould.MouldWear = AvatarMessages::StringToVirtual(look.mould_wear);
        mould.MouldGerden = look.mould_gender;
        mould.ElementData = AvatarMessages::_ToVirtualCloth(look.element_data);
        // Stored as the last step: if a conversion above throws, no half-filled look is sent.
        ext.Values["UserMould"] = mould.Serialize();
    });
    return ext;
}

// Makes the account's look the current one, for all that works with the avatar.
static void TakeOverAvatar() {
    const auto& look = *MainAccountData::Instance()->userMould;
    if (look.mould_wear.empty())
        return;
    // The look goes through JSON to turn the account's record into the type that WearNow takes.
    ElementModule::WearNow(ElementModule::Instance()->CurMouldId,
                           engine::FromJson<VantaClient::UserMouldCustomData>(engine::ToJson(look)),
                           ElementModule::Others::HearFromLogin);
}

// Until the login is answered there is no heartbeat, so this notices a server that is gone.
Routine NetworkController::IEAwaitLogin() {
    co_await RealSeconds(Networker::ReconnectTime);
    Log::Warning("the game server doesn't answer the login");
    Watcher::Dispatch(Networker::LinkLost);
}

void NetworkController::Login() {
    // A second login restarts the wait, so the earlier timer can't cut off the newer attempt.
    StopRoutine(awaitsLogin_);
    awaitsLogin_ = StartRoutine(IEAwaitLogin());
    const auto& account = *MainAccountData::Instance();
    userData = Profile();
    TakeOverAvatar();

    Protos::LoginRequest request;
    request.UserId = account.userBase->user_id;
    request.Token = account.token;
    request.UserInfo.Make().UserId = request.UserId;
    Protos::UserInfoExt shown = PresentUser(*userData);
    // These come after the user's own entries, so a state with the key "userData" or "UserMould"
    // would replace what PresentUser wrote.
    for (const auto& [key, value] : states_)
        shown.Values[key] = value;
    request.UserInfo->Ext = shown.Serialize();
    Network::MessageInfo info(Network::Opcode::LoginRequest, request);
    // The size is that of the packed message: 2560 bytes are logged as 2.5KB.
    Log::Info(
        Format("用户登录请求 :{0}KB", engine::ToFixed(double(info.Message.size()) / 1024, 1)));
    networker->Send(info);
}
