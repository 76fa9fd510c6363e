// The page around the user's avatar: what they made, and the panel that fingers pull.
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "hub/HomeTab.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/centre/works/PersonCenterForm.h"
#include "social/centre/works/PulledPanel.h"
#include "social/centre/works/showroleview.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/compact/FanAndFollowView.h"
#include "tests/net/Api.h"
#include "ugc/saved/SaveSceneBuildItem.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

namespace {

class OwnWorksTest : public Api {
protected:
    void Open() {
        page = engine::BuildTemplate("UI/PersonCenter/PersonCenterView", At("UGUI/UILayerPop"));
        Settle();
    }
    // Each round runs before it waits, because a request that has not begun yet would look like
    // none under way. The last run gives the final answer time to be laid out.
    void Settle() {
        for (double seconds : {0.1, 0.3}) { // a list asks for more once it has laid out the first
            Run(seconds);
            Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        }
        Run(0.3);
    }
    // What the cells say, from the first.
    std::string Listed() const {
        // Cells are sorted by height, highest first, since the order of the children need not be
        // the order on the screen. Switched-off cells and labels and empty texts are left out, and
        // each text ends with a bar, as in "Lake|Hill|".
        std::string listed;
        auto rows = page->Find("inforpan/Works/List/Viewport/Content")->Children();
        std::ranges::sort(rows, std::greater(), [](Node* row) { return row->Position().y; });
        for (Node* row : rows)
            if (row->IsActive())
                for (const auto& text : row->GetAllBelow<engine::Label>())
                    if (text->ThisNode().IsActive() && !text->Text().empty())
                        listed += text->Text() + "|";
        return listed;
    }

    Ref<Node> page;
};

// A show has no name here; its cell reads its create_time, "May".
constexpr const char *Refused = R"({"code": "7"})",
                     *Shows =
                         R"({"code": "0", "show_list": [{"show_id": "5", "create_time": "May"}]})";

// The total says two but the list holds one, so the page has to ask for a second part.
std::string Scenes(const char* name) {
    return R"({"code": "0", "scene_list": {"total": 2, "list": [{"scene_status": "4", "scene_id": ")" +
           std::string(name) + R"(", "scene_name": ")" + name + R"("}]}})";
}

} // namespace

TEST_F(OwnWorksTest, GoOnAfterARefusedPageAndEndWithAWayToMakeMore) {
    // Lake is one of two, the second part is refused, and the retry brings Hill. Only when two of
    // two are there does the cell for making a new room appear.
    answers = {Scenes("Lake"), Refused, Scenes("Hill")};
    ExpectError("Http request complete error");
    Open();
    EXPECT_EQ(Listed(), "Lake|That didn't load. Tap to try again.|");
    // Asks again for the part that was refused; Lake must neither vanish nor come twice.
    page->GetBelow<showroleview>()->Load();
    Settle();
    EXPECT_EQ(Listed(), "Lake|Hill|New room|");
}

TEST_F(OwnWorksTest, WhoChangesAnOldSceneFindsThemselvesWhereTheyWere) {
    Json list = Json::Array();
    for (int id = 1; id <= 40; ++id)
        list.Append(Json::Object({{"scene_id", ToText(id)},
                                  {"scene_name", "Scene " + ToText(id)},
                                  {"scene_sort", "0"},
                                  {"scene_status", "3"}}));
    // All forty scenes come in one answer, so no later loading can shift the list while its
    // position is compared.
    answers = {
        Json::Object({{"code", "0"}, {"scene_list", Json::Object({{"total", 40}, {"list", list}})}})
            .Write()};
    Open();
    auto scroll = page->Find("inforpan/Works/List")->Get<engine::ScrollView>();
    scroll->SetOffset(scroll->Room());
    // The position is read only after a moment, when the list has settled at its end, so that the
    // comparison below sees nothing but the effect of the change.
    Run(0.1);
    const Vector2 place = scroll->Offset();
    auto change = Create<SceneListData>();
    change->scene_id = "10";
    change->scene_name = "Quiet lake";
    Watcher::Dispatch(OwnScenes::changed, change);
    Settle();
    EXPECT_EQ(scroll->Offset(), place);
    EXPECT_TRUE(Listed().contains("Quiet lake")) << Listed();
    // With scene_sort at "1" the scene goes to the front, and its cell says "Open" before the
    // name. The list is scrolled back to its top before it is read.
    change->scene_sort = "1";
    Watcher::Dispatch(OwnScenes::changed, change);
    scroll->SetOffset({});
    Run(0.1);
    EXPECT_TRUE(Listed().starts_with("Open|Quiet lake|")) << Listed();
}

TEST_F(OwnWorksTest, AnswersForAnotherKindAreDropped) {
    answers = {Scenes("Lake"), Shows};
    holds = true;
    // Open() can't be used here: it would wait for an answer that is being held back.
    page = engine::BuildTemplate("UI/PersonCenter/PersonCenterView", At("UGUI/UILayerPop"));
    Await([this] { return questions.size() == 1; });
    // Switching the kind while the scenes are still awaited leaves two questions open. Both
    // answers are then let go, and Lake must not turn up among the shows.
    page->FindDeep("Shows")->Get<engine::Toggle>()->SetOn(true);
    Await([this] { return questions.size() == 2; });
    holds = false;
    Settle();
    EXPECT_EQ(Listed(), "May|New film|");
}

TEST_F(OwnWorksTest, ThePanelIsPulledUpAndBackAndLeavesFromWhereItRests) {
    Open();
    auto panel = page->GetBelow<PulledPanel>();
    int left = 0;
    panel->left = [&] { ++left; };
    // The upper edge of the panel, which the tests compare with its place at rest.
    auto top = [&] { return panel->ThisNode().Rectangle().OffsetMax().y; };
    const float rest = top();
    // Each pull starts where the one before ended, and left is the count so far. Pulling up by 200
    // is too little and the panel falls back; 300 takes it up to 560. The first pull down by 400
    // only brings it back to rest, and the second, which starts from rest, leaves the page.
    const struct {
        float pull, place;
        int left;
    } steps[] = {{200, 0, 0}, {-300, 0, 0}, {300, 560, 0}, {-400, 0, 0}, {-400, 0, 1}};
    for (const auto& [pull, place, isLeft] : steps) {
        EXPECT_TRUE(engine::Touch::Drag(page->Find("inforpan/Who/Name"), Vector2{0, pull}));
        Run(1);
        EXPECT_NEAR(top() - rest, place, 0.5f) << pull;
        EXPECT_EQ(left, isLeft) << pull;
    }
    EXPECT_TRUE(engine::Touch::Drag(page->Find("inforpan/Who/Name"), Vector2{0, -400}));
    // The page is switched off while the panel is still on its way. That must neither count as
    // leaving once more nor keep the panel from its resting place when the page returns.
    page->SetActive(false); // somebody opens another page
    page->SetActive(true);
    Run(1);
    EXPECT_EQ(left, 1);
    EXPECT_NEAR(top(), rest, 0.5f);
}

TEST_F(OwnWorksTest, ThePanelNeverRestsHalfWay) {
    Open();
    auto panel = page->GetBelow<PulledPanel>();
    auto top = [&] { return panel->ThisNode().Rectangle().OffsetMax().y; };
    const float rest = top();
    auto name = page->Find("inforpan/Who/Name");
    // Worked out once, before anything moves, so both fingers touch the same pixel even if the
    // first has already shifted the panel.
    const Vector2 from = engine::Canvas::ToPixel(*name, name->Rectangle().Area().Centre());
    for (int finger : {1, 2}) {
        engine::Touch::Down(from, finger);
        engine::Touch::Move(from + Vector2{0, 60}, finger);
        Run(0.1);
    }
    // The fingers are lifted one after the other, with a second between them. Whichever of them
    // the panel followed, it has to be back at rest after the last one.
    for (int finger : {1, 2}) {
        engine::Touch::Up(finger);
        Run(1);
    }
    EXPECT_NEAR(top(), rest, 0.5f);
}

TEST_F(OwnWorksTest, WhoFollowsMeanwhileIsCounted) {
    Open();
    page->Get<PersonCenterForm>()->OpenForm();
    // The new count is set before the dispatch, which makes the page ask for it.
    answers = {R"({"code": "0", "user_info": {"fans_num": 4}})"};
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("9"));
    Settle();
    EXPECT_EQ(page->Find("inforpan/Who/Fans/Count")->Get<engine::Label>()->Text(), "4");
}

TEST_F(OwnWorksTest, AnOlderCountOfFansDoesntComeLast) {
    auto count = [](const char* fans) {
        return R"({"code": "0", "friend": {"list": []}, "user_info": {"user_id": "9", "fans_num": )" +
               std::string(fans) + "}}";
    };
    answers = {count("3"), count("4")};
    // Only the first count, 3, is slow. The delay is lifted once its question has arrived, so the
    // 4 asked for after the new fan overtakes it, and the title must keep the 4 when the 3 comes
    // in.
    delay = std::chrono::milliseconds(300);
    page = engine::BuildTemplate("UI/FriendsHomePage/FanAndFollow", At("UGUI/UILayerPop"));
    page->Get<FanAndFollowView>()->SetBtn(true, "9");
    Await([this] { return !questions.empty(); });
    delay = {};
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("5"));
    Settle();
    EXPECT_TRUE(page->Find("Title")->Get<engine::Label>()->Text().ends_with("(4)"));
}

TEST_F(OwnWorksTest, WhoseMoveDoesNotComeReadsSo) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    // The move is listed, but its file can't be loaded, so the failure shows only when the user
    // wants to see the move.
    answers = {R"({"code": "0", "action_list": [{"action_id": "3", "action_file": "lost"}]})"};
    Open();
    page->FindDeep("Actions")->Get<engine::Toggle>()->SetOn(true);
    Settle();
    page->GetBelow<SaveSceneBuildItem>()->OnEnterScene();
    Run(0.1);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "This didn't load");
}

// Who comes back from the outfit is in the hub's tab where things are made.
TEST_F(OwnWorksTest, TheHubsBarFollowsWhoMakesAnOutfit) {
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    // Empty until the event comes, so a missing broadcast can't be mistaken for one of the tabs.
    std::optional<HomeTab> tab;
    bus->AddListener(GameCustomEvent::Home_Show_Tab,
                     {[&](const Any& now) { tab = now.As<HomeTab>(); }});
    // Takes the event that opens the outfit without opening anything, as only the hub's tab
    // matters here.
    bus->AddListener(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW, {[] {}});
    answers = {R"({"code": "0", "cloth_list": []})"};
    Open();
    page->FindDeep("Clothes")->Get<engine::Toggle>()->SetOn(true);
    Settle();
    page->GetBelow<showroleview>()->Make();
    EXPECT_EQ(tab, HomeTab::buildcenter);
}
