/*
 * Puts a picture wall into a bare scene and reads back which texture it shows. Textures either lie
 * in the resource manager under the name that a segment's pathUrl gives, or come from a small web
 * server started by the test. The wall gets its settings as JSON, and what it shows is read from
 * "_BaseMap" on the material of its child "pm". Pictures change while Run or Await lets time pass,
 * so the order of adding, running and looking matters.
 */
#include "assets/cache/ResourceManager.h"
#include "components/boards/pictures/PictureWallBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "scene/document/BuildsData.h"
#include "tests/net/Api.h"

namespace {

class PictureWallTest : public Api {
protected:
    static Ref<engine::Texture> Add(const std::string& name, int width = 4, int height = 4) {
        auto picture =
            Create<engine::Texture>(engine::TextureInfo{.width = width, .height = height});
        ResourceManager::GetInstance()->AddTexture(name, picture, DownType::Texture);
        return picture;
    }
    // The settings are the inside of a JSON object without braces. They follow a comma, so an
    // empty string would give broken JSON. The child "pm" has its material before SetInfo sets the
    // wall up.
    static Ref<PictureWallBinderComponent> Wall(const std::string& settings) {
        auto node = Create<Node>("wall");
        Create<Node>("pm", node)
            ->Add<engine::MeshRenderer>()
            ->SetMaterials({Create<engine::Material>("surface")});
        auto record = Create<BuildsData>();
        record->guid = "wall";
        record->objcomponents = {R"({"componentkey": "PictureCollectSave", )" + settings + "}"};
        node->Add<SceneElement>()->SetInfo(record, nullptr, false, true);
        return node->Get<PictureWallBinderComponent>();
    }
    static Ref<engine::Texture> Shown(const Ref<PictureWallBinderComponent>& wall) {
        return wall->ThisNode().Find("pm")->Get<engine::MeshRenderer>()->GetMaterial()->GetTexture(
            "_BaseMap");
    }
};

} // namespace

TEST_F(PictureWallTest, ShowsOnePictureAfterTheOther) {
    auto first = Add("1"), second = Add("2");
    auto wall = Wall(R"("pictureSegments": [{"pathUrl": "1"}, null, {"pathUrl": "2"}])");
    std::string order;
    for (int i = 0; i < 16; ++i) { // 0.1 s each; the last one stays twice as long
        Run(0.025, 0.025);
        order += Shown(wall) == first ? "1" : Shown(wall) == second ? "2" : "-";
    }
    // Five looks at the first and nine at the second make fourteen; the fifteenth is left open,
    // and by the sixteenth the first must be back.
    EXPECT_TRUE(order.starts_with("11111222222222")) << order;
    EXPECT_EQ(order.back(), '1') << order;
}

TEST_F(PictureWallTest, ShowsASinglePictureAndPassesOverAMissingOne) {
    auto only = Add("only");
    auto single = Wall(R"("pictureSegments": [{"pathUrl": "only"}])");
    for (bool on : {true, false, true}) { // switched by the developers' panel
        SceneElement::ComponentClose(ComponentClass::PictureCollectSave, on);
        // One comparison covers both ways: the picture must be there when on is true and must be
        // gone when it is false.
        EXPECT_EQ(Shown(single) == only, on);
    }
    auto wall = Wall(R"("pictureSegments": [{"pathUrl": "only"}, {"pathUrl": "missing"}])");
    Run(0.5);
    EXPECT_EQ(Shown(wall), only);
    // Settings of the wrong kind must leave a white texture, not a null one.
    EXPECT_EQ(Shown(Wall(R"("pictureSegments": "nonsense")")), engine::Texture::White());
}

// The server that others ask may get the picture later than they see it hung up.
TEST_F(PictureWallTest, WhatTheServerLacksAtFirstComesLater) {
    AllowErrors("404");
    std::atomic<int> asked = 0;
    TestServer content([&](const TestServer::Question&) {
        return ++asked == 1 ? "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n"
                            : TestServer::Ok(*engine::Image(4, 1).ToPng());
    });
    MainAccountData::Instance()->cdn_url = content.Address("");
    auto wall = Wall(R"("pictureSegments": [{"pathUrl": "rose"}])");
    // The size of 4 by 1 tells the served picture from anything shown before it, and the null
    // check comes first because there may be no texture yet.
    Await([&] { return Shown(wall) && Shown(wall)->Size() == Vector2(4, 1); }, 30);
}

TEST_F(PictureWallTest, AnEmptyWallDoesNotWaitForTheNextTurn) {
    auto wall =
        Wall(R"("intervaltime": 12, "pictureSegments": [{"pathUrl": "1"}, {"pathUrl": "2"}])");
    Run(0.2);
    auto second = Add("2");
    Run(0.2);
    // Only 0.4 s of the 12 have passed, so the second picture can't have come by waiting for its
    // turn.
    EXPECT_EQ(Shown(wall), second);
    Add("1");
    Run(0.2);
    EXPECT_EQ(Shown(wall), second); // now it has its time
}

TEST_F(PictureWallTest, CutsTheMiddleOut) {
    auto wall = Wall(R"("widthAspect": 16, "HeightAspect": 9)");
    EXPECT_EQ(wall->ScreenPictrueAspect(Add("wide", 192, 108))->Size(), Vector2(192, 108));
    // The width limits this one: 108 * 9 / 16 is 60.75, cut down to 60. In the next the height
    // does: 90 * 16 / 9 is 160.
    EXPECT_EQ(wall->ScreenPictrueAspect(Add("square", 108, 108))->Size(), Vector2(108, 60));
    EXPECT_EQ(wall->ScreenPictrueAspect(Add("long", 320, 90))->Size(), Vector2(160, 90));
}
