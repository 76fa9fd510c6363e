// The feed of films against the local server.
#include "config/account/MainAccountData.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "social/clips/VideoDyController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::uikit::Emvc;

namespace {

class FilmFeedTest : public UiRoots {
protected:
    FilmFeedTest() {
        *PROTOCOLS::URL = server_.Api();
        ann = Create<Guest>(server_.Api(), "Ann");
        Await([&] { return !ann->id.empty(); });
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = ann->token;
        MainAccountData::Instance()->userBase->user_id = ann->id;
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        auto controllers = Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::DongTaiNewController, "DongTaiNewController");
        controllers->RegistAndInit(EnumUIController::VideoDyController, "VideoDyController");
    }
    void Open() {
        SendMessage(GameCustomEvent::OpenVideoDyView);
        page = Node::FindInWorld("UIVideoDy");
        list = page->Find("contentlist")->Get<engine::ListView>();
    }

    LocalServer server_;
    Ref<Guest> ann;
    Ref<Node> page;
    Ref<engine::ListView> list;
};

} // namespace

TEST_F(FilmFeedTest, AsksAgainForARefusedPage) {
    ExpectError("error code:500");
    MakeTrouble("circle/circleRecommend", "refuse=500");
    Open();
    auto again = page->Find("Failed/Again");
    Await([&] { return again->IsActive(); });
    MakeTrouble("circle/circleRecommend", "");
    Run(0.1);
    Tap(again);
    Await([&] { return list->Count() > 2; });
    EXPECT_FALSE(again->IsActive());
}

TEST_F(FilmFeedTest, ARefusedCommentStaysInItsField) {
    Open();
    Await([&] { return list->Count() > 2 && list->Row(0); });
    Run(0.1);
    Tap(list->Row(0)->ThisNode().Find("Side/Comments/Button"));
    auto say = page->Find("pinlunPlane/Say");
    auto field = say->Find("Bar/Words/Field")->Get<engine::InputField>();
    ExpectError("error code:500");
    MakeTrouble("circle/circlePostComment", "refuse=500");
    field->SetText("Encore!");
    Run(0.1);
    Tap(say->Find("Bar/Send"));
    Await([] { return bool(Node::FindInWorld("UniversalHnit")); });
    EXPECT_EQ(field->Text(), "Encore!");
    MakeTrouble("circle/circlePostComment", "");
    Run(0.1);
    Tap(say->Find("Bar/Send"));
    auto said = page->Find("pinlunPlane/Box/List")->Get<engine::ListView>();
    Await([&] { // where there was only the row that says how the list is
        auto row = said->Row(0);
        return row && row->ThisNode().Find("Texts/content");
    });
    EXPECT_EQ(field->Text(), "");
    EXPECT_EQ(said->Row(0)->ThisNode().Find("Texts/content")->Get<engine::Label>()->Text(),
              "Encore!");
    EXPECT_EQ(list->Row(0)->ThisNode().Find("Side/Comments/Count")->Get<engine::Label>()->Text(),
              "1");
}
