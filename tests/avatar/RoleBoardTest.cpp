// The boards with looks on the stage where characters are made.
#include "avatar/create/stage/SceneRolePaiZi.h"
#include "config/account/MainAccountData.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"
#include "tests/web/TestServer.h"

namespace {

class RoleBoardTest : protected OwnData, public Screen {};

} // namespace

TEST_F(RoleBoardTest, ThePictureThatCameAlongShowsUntilTheServersIsThere) {
    // Shared between the test and the server's handler, which runs while the test waits. They are
    // declared before the server so that they outlive it.
    std::atomic<bool> isAsked = false, mayAnswer = false;
    TestServer server([&](const TestServer::Question&) {
        // Notes that the question has come, then holds the answer back until the test allows it.
        // This makes the time before the server's picture as long as the test needs.
        for (isAsked = true; !mayAnswer;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(*engine::Image(4, 1).ToPng());
    });
    MainAccountData::Instance() = Create<MainAccountData>();
    // Has to be set before InitCont, which starts the request for the picture.
    MainAccountData::Instance()->cdn_url = server.Address("");
    auto board = engine::BuildTemplate("Model/role_board", top);
    auto look = Create<VantaClient::UserMouldImageData>();
    look->mould_icon = "woman1";
    board->GetBelow<SceneRolePaiZi>()->InitCont(SceneRoleSelectType::SelectRole, look, {});
    auto picture = board->FindDeep("mMeshRender")->Get<engine::Picture>();
    // Once the server has been asked, the picture that came along has to be showing already.
    Await([&] { return bool(isAsked); });
    const auto cameAlong = engine::FindAsset<engine::Texture>("DefendHeadIcon/woman1").value();
    EXPECT_EQ(picture->Texture(), cameAlong);
    mayAnswer = true;
    Await([&] { return picture->Texture() != cameAlong; });
    // The server's picture is 4 wide and 1 high, so its width tells it apart.
    EXPECT_EQ(picture->Texture()->Width(), 4);
    AwaitWrites();
}
