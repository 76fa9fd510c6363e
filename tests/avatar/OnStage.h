// OnStage: somebody who has signed in at a local server, and the avatar editor's stage.
#pragma once

#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "avatar/CustomManager.h"
#include "config/AppSettings.h"
#include "engine/templates/Template.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"

class OnStage : public NetworkTest {
protected:
    OnStage() {
        // Put up before signing in, together with the address of the gateways, which MainLogin
        // needs to reach the local server.
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        bool isThere = false;
        SignIn::GetInstance()->MainLogin([&] { isThere = true; }, {});
        Await([&] { return isThere; });
        SignIn("one");
    }
    // The manager is shared by the whole process, so its avatar has to be released or the next
    // test would find it.
    ~OnStage() override { Manager().Release(); }
    // Has the same name as the class it calls. Before :: a function's name is passed over, so
    // SignIn::GetInstance still finds the class.
    static void SignIn(const char* who) {
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = who;
        bool isIn = false;
        SignIn::GetInstance()->Login([&] { isIn = true; }, data, {});
        Await([&] { return isIn; });
    }
    static CustomManager& Manager() { return *CustomManager::Instance(); }
    static void Open() {
        bool isThere = false;
        Manager().CreateCustomPlayer(false, [&] { isThere = true; }, {});
        Await([&] { return isThere; });
    }

    LocalServer local;
};
