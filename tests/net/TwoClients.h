// TwoClients: the fixture of tests with two real clients at one server, as ./play and ./play --second run them:
// each a process of its own, which signs in and enters the same room.
#pragma once

#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "config/AppSettings.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"

#include <cstdio>
#include <filesystem>

class TwoClients : public NetworkTest {
protected:
    // Runs the disabled test of that name in another process; pclose() tells how it went. It finds the
    // server's address in SECOND_CLIENT_SERVER.
    static std::FILE* StartSecond(const LocalServer& server, const std::string& test) {
        std::string program = std::filesystem::read_symlink("/proc/self/exe");
        std::string second =
            "SECOND_CLIENT_SERVER=" + server.Web() + " '" + program +
            "' --gtest_also_run_disabled_tests --gtest_filter=" + test +
            " --gtest_brief=1 >&2"; // its failures only: tools/run-tests reads along
        return ::popen(second.c_str(), "r");
    }

    void EnterRoom(const std::string& web, const std::string& device,
                   const std::string& room = "moon-garden") {
        MainAccountData::Instance() = nullptr;
        AppSettings::Set("gateways", web + "/config/launch");
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = device;
        bool isSignedIn = false;
        SignIn::GetInstance()->MainLogin(
            [&] { SignIn::GetInstance()->Login([&] { isSignedIn = true; }, data, {}); }, {});
        Await([&] { return isSignedIn; });
        network->ConnectServer([room] {
            auto record = Create<RoomData>();
            record->room_id = record->scene_id = room;
            RoomSync::GetInstance()->RoomJoin(record, room, MSceneType::NOR, true);
        });
        Await([] { return RoomSync::GetInstance()->IsInRoom(); });
    }
};
