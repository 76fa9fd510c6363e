/*
 * Draws four avatars off screen and writes PNG pictures of them for somebody to look at; apart
 * from the expected errors, nothing is compared. Each avatar is made from a JSON look by
 * CustomManager, with a local server as the source of content, so the account and its address have
 * to be set first. One camera then takes them all: at once after they were made, after a short
 * run, and at three forced detail levels. At the end ScreenShootManager takes a part of the same
 * view.
 */
#include "engine/Classes.h"
#include "avatar/Classes.h"
#include "avatar/CustomManager.h"
#include "avatar/ScreenShootManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/PreloadRoleModel.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DetailLevels.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/TextureImage.h"
#include "engine/files/Files.h"
#include "engine/templates/Template.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"

using namespace VantaClient;

class Helper19Scratch : public World {
protected:
    LocalServer server;
};

TEST_F(Helper19Scratch, Draws) {
    engine::RegisterClasses();
    RegisterAvatarClasses();
    (void)engine::Graphics::Start({.kind = engine::Graphics::Kind::OffScreen, .width = 1400, .height = 800, .title = ""});
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = server.Web();
    (void)engine::BuildScene("Cutout");
    // The last look names a garment that doesn't exist, to show what an avatar looks like when a
    // piece can't be had.
    const char* looks[] = {
        R"({"clothSave": [{"id": 2, "strValue": "fe_top006"}, {"id": 3, "strValue": "fe_btm008"}, {"id": 5, "strValue": "fe_sh004"}], "hairSave": "fe_toufa10"})",
        R"({"clothSave": [{"id": 1, "strValue": "fe_dr023"}, {"id": 9, "strValue": "hat001"}], "hairSave": "fe_toufa27", "colorSave":[{"id":13,"color":{"x":0.35,"y":0.18,"z":0.1,"w":1}}]})",
        R"({"hairSave": "fe_toufa06"})",
        R"({"clothSave": [{"id": 2, "strValue": "no_such"}, {"id": 50, "strValue": "sh006"}]})"};
    std::vector<Ref<Node>> people;
    // The same error is expected twice, so it is announced twice before the avatars are made.
    ExpectError("no_such");
    ExpectError("no_such");
    for (int i = 0; i < 4; ++i) {
        // The callback has to come before CreatePlayer returns, as the next lines already use
        // people.back().
        CustomManager::Instance()->CreatePlayer(
            ToText(i), i == 2 ? 1 : 2, [&](const Ref<Node>& one) { people.push_back(one); }, looks[i],
            {.combine = true, .clotheffect = false});
        // Centres the row on x = 0: the four stand at -1.35, -0.45, 0.45 and 1.35.
        people.back()->SetPosition({(i - 1.5f) * 0.9f, 0, 0});
        people.back()->SetAngles({0, 180, 0});
    }
    auto node = Create<Node>("Camera");
    auto camera = node->Add<engine::Camera>();
    node->SetTag("MainCamera");
    camera->clear = engine::CameraClear::Colour;
    camera->colour = {0.6f, 0.65f, 0.75f, 1};
    camera->target = Create<engine::RenderTexture>(1400, 800);
    node->SetPosition({0, 0.9f, -8});
    auto shoot = [&](const std::string& name) {
        Run(0.1);
        camera->Render();
        (void)engine::Files::Write("/tmp/helper19/" + name + ".png",
                                   *engine::ReadImage(*camera->target).ToPng());
    };
    camera->fieldOfView = 20;
    for (auto& one : people)
        one->SetAngles({0, 180, 0});
    // Rendered with no Run before it, so this shows the avatars as they are before time has
    // passed. The shoot helper would let 0.1 seconds go by first.
    camera->Render();
    (void)engine::Files::Write("/tmp/helper19/placeholder.png",
                               *engine::ReadImage(*camera->target).ToPng());
    shoot("far0");
    // Waits half a second by the clock, so that pieces still on their way can arrive before the
    // detail levels are compared.
    Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
    for (int level : {0, 1, 2}) {
        for (auto& one : people)
            one->GetBelow<engine::DetailLevels>()->Force(level);
        shoot("level" + ToText(level));
    }
    bool isShot = false;
    ScreenShootManager::GetInstance()->StartScreenShoot1(
        "head", {500, 400, 400, 500}, [&](const std::string&, const Ref<engine::Texture>& photo) {
            isShot = true;
            (void)engine::Files::Write("/tmp/helper19/shot.png",
                                       *engine::ReadImage(*photo).ToPng());
        }, camera, 2);
    // The callback writes to the local isShot, so the test may not end before it has run.
    Await([&] { return isShot; });
}
