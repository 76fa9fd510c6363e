// SignedIn: the fixture of tests that go through the whole client, beside a server of their own. Juno is in the hub.
#pragma once

#include "account/LoginInData.h"
#include "account/link/ReconnectController.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tour/Guest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

// Brings the client from the preload scene into the hub before a test's body begins, and offers
// steps to go on from there. Start points the client at the server, waits for the login screen,
// creates the guest and saves their clothes, and only then broadcasts the login. The helpers that
// change rooms or the link return once the client shows the new state, so a test can check it
// right away. The server is a member and thus exists before the constructor's body calls Start.
class SignedIn : protected OwnData, public World {
protected:
    explicit SignedIn(std::string clothes = "{}") : clothes_(std::move(clothes)) { Start(); }
    void Start() {
        engine::Device::Pretend().language = "en";
        AppSettings::Set("gateways", server->Web() + "/config/launch");
        engine::LoadScene("preload");
        AwaitNode("phoneInput");
        auto self = Create<Guest>(*PROTOCOLS::URL, "Juno");
        self->Ask("user/mouldSave", {{"mould_gender", "2"}, {"mould_wear", clothes_}});
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "guest Juno";
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
            brask::events::GameCustomEvent::StartLogin, data);
        AwaitNode("UIHome11");
    }

    // As when the phone ends the app: nobody is told.
    void KillAndStart() {
        // Only the client's side goes: the server and the data folder stay, so the new start meets
        // what the last one left there. The classes are registered again before Start loads a
        // scene.
        engine::DestroyEverything();
        RegisterClasses();
        Start();
    }

    using Where = std::source_location;
    // The default argument is evaluated at the caller, and each helper passes it on, so a timeout
    // is reported at the test's own line.
    static void Await(const std::function<bool()>& done, Where where = Where::current()) {
        ::Await(done, 8, where); // faster, the link would break by the least pause of the server
    }
    static void AwaitNode(const char* path, Where where = Where::current()) {
        Await([=] { return bool(Node::FindInWorld(path)); }, where);
    }
    static void AwaitRoom(const std::string& id, Where where = Where::current()) {
        Await(
            [=] {
                // The id is compared as well, since IsInRoom alone would also be satisfied by a
                // room entered earlier.
                auto sync = RoomSync::GetInstance();
                return sync->IsInRoom() && std::string(sync->curroomid) == id;
            },
            where);
    }
    static Shared<RoomData> Room(const std::string& id, const std::string& scene = "",
                                 MSceneType type = MSceneType::NOR) {
        auto room = Create<RoomData>();
        // Room and scene share one id here, which is also what AwaitRoom compares with.
        room->room_id = room->scene_id = id;
        room->room_type = int(type);
        room->scene_hp = scene;
        return room;
    }
    static void Enter(const std::string& id, const std::string& scene = "",
                      MSceneType type = MSceneType::NOR, Where where = Where::current()) {
        HomeController::GetInstance()->JumpToRefreshScene(Room(id, scene, type));
        AwaitRoom(id, where);
    }

    // Returns only when the client has noticed the break and is reconnecting, not as soon as the
    // server is told.
    void CutLink() {
        server->Make("rooms/" + OwnId(), "break=1");
        Await([] { return ReconnectController::GetInstance()->InReconnect(); });
    }
    // The empty text takes the trouble away again, and the wait lasts until the client has
    // finished reconnecting.
    void MendLink() {
        server->Make("rooms/" + OwnId(), "");
        Await([] { return !ReconnectController::GetInstance()->InReconnect(); });
    }

    std::unique_ptr<LocalServer> server = std::make_unique<LocalServer>();

private:
    std::string clothes_;
};
