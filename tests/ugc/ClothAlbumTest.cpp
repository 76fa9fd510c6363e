// The photos from which one chooses a pattern for clothes.
#include "engine/controls/Toggle.h"
#include "engine/image/Image.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"

using brask::uikit::Emvc;

class ClothAlbumTest : public Api {};

TEST_F(ClothAlbumTest, APhotoThatComesLateCanBeChosen) {
    AllowErrors("404");
    Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::UICreateClothProxy,
                                            "UICreateClothProxy");
    // The album names its photo without a host, so this makes the app fetch it from the same
    // server that gives the answers below.
    MainAccountData::Instance()->cdn_url = engine::Replace(*PROTOCOLS::URL, "/api/", "");
    // They are used in this order: the album's list, a failure for its photo, and then a real
    // picture of 8 by 4 pixels.
    answers = {R"({"code": "0", "album": {"total": 1, "list": [
                   {"album_id": "1", "album_url_show": "rose.png"}]}})",
               "HTTP/1.1 404 Not Found\r\ncontent-length: 0\r\n\r\n", *engine::Image(8, 4).ToPng()};
    brask::uikit::UIManager::Inst()->PushView(EnumUIView::UIEditAlbumView);
    AwaitAnswers();
    auto photo = Node::FindInWorld("albumCell(Clone)")->Get<engine::Toggle>();
    EXPECT_FALSE(photo->IsInteractable());
    // This gives the app time to ask for the photo again after the failure; only then does the
    // third answer arrive.
    Run(32, 0.1);
    AwaitAnswers();
    Await([&] { return photo->IsInteractable(); });
}
