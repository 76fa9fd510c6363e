// What slides below the header of pages about people: the order of what comes, long lists, and one's own rooms.
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/web/WebRequest.h"
#include "net/http/WebManager.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/homepage/sections/RoomsSection.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "tests/TemplateText.h"
#include "tests/net/Api.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;
using Label = HomePageInfoLableType;

namespace {

// Shows the sections of a person's page below a head and feeds them from a server of its own,
// which picks its answer by the path, so that requests may come in any order. A test sets texts
// with Answer, opens the page with OpenPage and lets Await or AwaitAnswers run until what it needs
// has come. The test and the server's handler share byPath_ and asked_ under mutex_, and open_
// counts the questions still unanswered.
class SectionsTest : public Api {
protected:
    // server_ is a member and so stands already; its address must be in place before a page asks
    // for something.
    SectionsTest() { *PROTOCOLS::URL = server_.Address("/api/"); }

    // sections is the template put below the head. ShowFor makes the page that of user 9 and
    // starts the asking, so the answers for what shows first must be set before.
    void OpenPage(const std::string& sections) {
        page = BuildText(R"(
ScrollView:
/Viewport:
  /Content:
    at: top
    size: [fill, fit]
    column:
    /Head: {height: 900}
    /Sections: {use: )" + sections +
                             "}",
                         At("UGUI/UILayerSys"));
        auto person = Create<JsonUserInfoData>();
        person->age = 30;
        sections_ = page->GetBelow<UIFriendsHomePage_ShowList>();
        sections_->ShowFor("9", person);
    }
    // The sections in sight, from the top.
    std::string Shown() const {
        std::string shown;
        // A blank follows each name, as in "About Waiting "; a hidden section counts as none.
        for (Node* section : sections_->ThisNode().Children())
            if (section->IsActive() && section->Name() != "Meadow")
                shown += section->Name() + " ";
        return shown;
    }
    // Counts the questions whose path, "?" and body hold the text, so "public=0" works as well as
    // a path. Nothing is taken out of asked_, so a loop compares with a count from before.
    int Asked(std::string_view path) {
        std::lock_guard lock(mutex_);
        return int(std::ranges::count_if(asked_, [&](auto& one) { return one.contains(path); }));
    }
    // Also reaches a question that is waiting, since the handler looks the text up again after
    // each sleep.
    void Answer(const std::string& path, const std::string& answer) {
        std::lock_guard lock(mutex_);
        byPath_[path] = answer;
    }
    // total is told apart from count: People(0, 20, 60) is the first 20 of 60, with ids 0 to 19.
    static std::string People(int first, int count, int total) {
        Json rows = Json::Array();
        for (int i = first; i < first + count; ++i)
            rows.Append(Json::Object({{"user_id", ToText(i)}, {"nickname", "Fan"}}));
        return Json::Object(
                   {{"code", "0"}, {"friend", Json::Object({{"total", total}, {"list", rows}})}})
            .Write();
    }
    // open_ falls before the client has read the answer, so its own requests must have ended too;
    // the frames after that build the rows. While a question is held back by an empty text this
    // can't come to its end, so let it go first.
    void AwaitAnswers() {
        Await([&] { return open_ == 0 && !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.3);
    }

    Ref<Node> page;
    Ref<UIFriendsHomePage_ShowList> sections_;

private:
    std::mutex mutex_;
    std::vector<std::string> asked_;
    std::atomic<int> open_ = 0;
    std::map<std::string, std::string> byPath_{
        // "": the answer is late, until the test gives another one.
        {"userGoods", R"({"code": "0", "goods_list": {"list": []}})"},
        {"userRecommendList", R"({"code": "0", "user_list": []})"}};
    // It stands after the members its handler uses, so it is built last and destroyed first. Moved
    // above them, it could run the handler while they don't exist.
    TestServer server_{[this](const TestServer::Question& question) {
        ++open_;
        std::unique_lock lock(mutex_);
        asked_.push_back(question.path + "?" + question.body);
        auto answer = [&] {
            // The first key that the path contains wins, in the order of the alphabet; a path
            // without a key is simply agreed to.
            for (const auto& [path, text] : byPath_)
                if (question.path.contains(path))
                    return text;
            return std::string(R"({"code": "0"})");
        };
        // The lock must be let go for the sleep, or Answer could not get in to end the wait. It is
        // held again from the last look until the return, so the text can't turn empty in between.
        while (answer().empty()) {
            lock.unlock();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            lock.lock();
        }
        --open_;
        return TestServer::Ok(answer());
    }};
};

const char* goods =
    R"({"code": "0", "goods_list": {"list": [{"goods_id": "1", "goods_jb": "5"}]}})";
const char* people = R"({"code": "0", "user_list": [{"user_id": "1", "nickname": "Mia"}]})";
const char* refused = R"({"code": "7"})";

} // namespace

// What comes later never pushes down what shows.
TEST_F(SectionsTest, WhatComesFirstWaitsForWhatStandsAboveIt) {
    AllowErrors("code:7");
    Answer("userRecommendList", people);
    // The people are there at once and only the shop is held back, so Recommend could show but
    // must wait. Then the shop sells something, refuses or is empty; only the first gives it a
    // section.
    for (auto [shop, shown] :
         {std::pair(goods, "About CreatorShop Recommend "),
          {refused, "About Recommend "},
          {R"({"code": "0", "goods_list": {"list": []}})", "About Recommend "}}) {
        Answer("userGoods", "");
        OpenPage("UI/FriendsHomePage/Sections");
        Run(0.3);
        EXPECT_EQ(Shown(), "About Waiting ");
        Answer("userGoods", shop);
        Await([&] { return !Shown().contains("Waiting"); });
        EXPECT_EQ(Shown(), shown);
        // Else the next round would find this page's nodes too.
        DestroyNow(page);
    }
}

// A section that is left out has no button to try again, so it is asked for again by itself.
TEST_F(SectionsTest, WhatWasRefusedComesByItselfLater) {
    AllowErrors("code:7");
    Answer("userGoods", refused);
    Answer("userRecommendList", refused);
    OpenPage("UI/FriendsHomePage/Sections");
    Await([&] { return !Shown().contains("Waiting"); });
    EXPECT_EQ(Shown(), "About ");
    Answer("userGoods", goods);
    Answer("userRecommendList", people);
    // Both must be asked for again within these 5.1 seconds; AwaitAnswers then sees the new
    // requests through.
    Run(5.1);
    AwaitAnswers();
    EXPECT_EQ(Shown(), "About CreatorShop Recommend ");
}

// The user buys it on its own page, which lies over this one.
TEST_F(SectionsTest, WhatWasBoughtHasNoPriceAnyMore) {
    Answer("userGoods", goods);
    Answer("userRecommendList", people);
    OpenPage("UI/FriendsHomePage/Sections");
    Ref<Node> price;
    Await([&] { return bool(price = Node::FindInWorld("Price")); });
    EXPECT_TRUE(price->IsActive());
    Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"1"});
    EXPECT_FALSE(price->IsActive());
    // The page is that of user 9, so the user now looks at their own shop, where the price shows
    // again.
    MainAccountData::Instance()->userBase->user_id = "9"; // who sells it has it anyway
    Watcher::Dispatch(ShopModel::OwnsMore);
    EXPECT_TRUE(price->IsActive());
}

// The user becomes a VIP, and then a friend gives them the thing.
TEST_F(SectionsTest, GoodsShowWhatBecameOfThemMeanwhile) {
    Answer("userGoods", goods);
    AllowErrors("code:7");
    Answer("shopGoodsCart", refused); // refused the first time
    OpenPage("UI/FriendsHomePage/Sections");
    // TextAt runs only once there is a Price, as && stops before it otherwise.
    auto costs = [](const char* price) {
        return [=] { return Node::FindInWorld("Price") && TextAt("Amount") == price; };
    };
    Await(costs("5"));
    Watcher::Dispatch(ShopModel::PricesChanged);
    Await([&] { return Asked("shopGoodsCart") == 1; });
    // The page must have read the refusal before the answer changes, or it would have no reason to
    // ask again.
    AwaitAnswers();
    Answer("shopGoodsCart", R"({"code": "0", "goods_list": [
        {"goods_id": "1", "goods_jb": "90", "goods_zs": "4"}]})"); // the shop asks for diamonds then
    Run(1);
    // The 4 is goods_zs; goods_jb would read 90.
    Await(costs("4"));
    auto given = Create<GoodBase>();
    given->goods_id = "1";
    given->haved = 1;
    // No frame runs before the check, so the price must go at once, found by goods_id.
    ShopModel::Instance()->TakeOwned({given});
    EXPECT_FALSE(Node::FindInWorld("Price"));
}

TEST_F(SectionsTest, WhoIsFollowedHasOneFanMore) {
    Answer("userRecommendList",
           R"({"code": "0", "user_list": [{"user_id": "1", "gender": 1, "follow_count": 1}]})");
    OpenPage("UI/FriendsHomePage/Sections");
    Await([&] { return Shown().contains("Recommend"); });
    auto says = [this](const char* text) {
        return std::ranges::any_of(page->GetAllBelow<engine::Label>(),
                                   [=](const auto& label) { return label->Text() == text; });
    };
    EXPECT_TRUE(says("1 fan") && says("♂"));
    // Following twice counts once: 1 fan becomes 2, stays 2, and goes back to 1 when the follow
    // ends.
    for (auto [follow, fans] : {std::pair{1, "2 fans"}, {1, "2 fans"}, {0, "1 fan"}}) {
        Watcher::Dispatch(MessageTypes::friendFollow, std::string("1"), follow);
        EXPECT_TRUE(says(fans));
    }
}

TEST_F(SectionsTest, ALateAnswerStaysOutOfTheNextTab) {
    Answer("userGoods", "");
    Answer("userRecommendList", people);
    Answer("friendFansList", People(0, 3, 3));
    OpenPage("UI/FriendsHomePage/Sections");
    // The tab changes while the shop's answer is held; only then is it let go, and neither shop
    // nor people may join the fans.
    sections_->LableTypeClickFun(Label::Fans);
    Answer("userGoods", goods);
    AwaitAnswers();
    EXPECT_EQ(Shown(), "Fan ");
}

TEST_F(SectionsTest, FansComeAsOneScrollsAndARefusedPageCanBeAskedForAgain) {
    AllowErrors("code:7");
    Answer("friendFansList", People(0, 20, 60));
    OpenPage("UI/FriendsHomePage/Sections");
    sections_->LableTypeClickFun(Label::Fans);
    auto list = page->GetBelow<engine::ListView>();
    Await([&] { return list->Count() == 21; });
    Run(0.5);
    EXPECT_EQ(Asked("friendFansList"), 1) << "its end is far out of sight";

    Answer("friendFansList", refused);
    // 0 is the lower end, where the row that asks for more comes into sight.
    auto toEnd = [&] { list->Scroll()->SetVerticalPosition(0); };
    toEnd();
    Await([&] { return Asked("friendFansList") == 2 && Node::FindInWorld("Failed"); });
    Run(0.5);
    EXPECT_EQ(Asked("friendFansList"), 2) << "nobody asked for it again";
    // Some people come again, since others left the list.
    Answer("friendFansList", People(15, 20, 35));
    // This page has ids 15 to 34, of which 15 to 19 are there already: 20 + 15 makes 35. That is
    // the total, so no row is left to ask for more.
    Tap("Failed");
    Await([&] {
        toEnd();
        return list->Count() == 35;
    });
}

TEST_F(SectionsTest, AnOwnRoomGoesOnceTheServerHasAgreed) {
    AllowErrors("code:7");
    // This client doesn't know the second one's status.
    const std::string left = R"(
        {"scene_id": "1", "scene_name": "Home", "scene_home": "1", "scene_status": "3", "scene_sort": "0"},
        {"scene_id": "2", "scene_name": "Pier", "scene_status": "9", "scene_sort": "0"})";
    auto answer = [&](int total, const std::string& scenes) {
        Answer("userScene", R"({"code": "0", "scene_list": {"total": )" + ToText(total) +
                                R"(, "list": [)" + scenes + "]}}");
    };
    answer(3, left + R"(,
        {"scene_id": "3", "scene_name": "Cinema", "scene_status": "0", "scene_sort": "0"})");
    OpenPage("UI/MyCenter/Sections");
    sections_->LableTypeClickFun(Label::Scenario);
    auto names = [&] {
        std::string names;
        // Two cells stand in a row; one that is missing or hidden is passed over.
        for (const auto& row : page->GetBelow<engine::ListView>()->Rows())
            for (const auto& cell : {"1/Name", "2/Name"})
                if (auto name = row->ThisNode().Find(cell); name && name->IsActive())
                    names += name->Get<engine::Label>()->Text() + " ";
        return names;
    };
    Await([&] { return !names().empty(); });
    EXPECT_EQ(names(), "Home Pier Cinema ");

    // Holds just the id, so the row must be found by it and not by the object.
    Shared<SceneListData> cinema = Create<SceneListData>();
    cinema->scene_id = "3";
    Answer("sceneMineDelete", refused);
    for (bool agrees : {false, true}) {
        OwnScenes::Delete(cinema);
        Run(0.5);
        // 0 before the first yes, and still the 1 of the first round before the second.
        EXPECT_EQ(Asked("sceneMineDelete"), int(agrees)) << "nobody said yes";
        Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
        // A refusal changes nothing in the list, so the toast is what tells that it has come.
        Await([&] {
            return agrees ? names() == "Home Pier " : bool(Node::FindBehaviour<UniversalHnit>());
        });
        EXPECT_EQ(names(), agrees ? "Home Pier " : "Home Pier Cinema ");
        Answer("sceneMineDelete", R"({"code": "0"})");
        answer(2, left); // the list is asked for once more
    }
    AwaitAnswers();
    EXPECT_EQ(names(), "Home Pier ");

    // Scene 1 comes without its name this time, yet its row must go on reading Home, while Pier,
    // whose data are refused, goes.
    answer(1, R"({"scene_id": "1"})");
    Answer("sceneMineData", refused); // another phone has deleted it
    auto pier = Create<SceneListData>();
    pier->scene_id = "2";
    OwnScenes::Edit(pier);
    Await([&] { return names() == "Home "; });
}

TEST_F(SectionsTest, ARoomThatWasClosedMeanwhileGoesFromTheList) {
    AllowErrors("code:7");
    const std::string pier = R"({"scene_id": "1", "room_id": "81", "scene_name": "Pier"})",
                      beach = R"({"scene_id": "2", "room_id": "82", "scene_name": "Beach"})";
    auto answer = [&](int total, const std::string& rooms) {
        Answer("userScene", R"({"code": "0", "scene_list": {"total": )" + ToText(total) +
                                R"(, "list": [)" + rooms + "]}}");
    };
    Answer("roomData", refused);
    // roomData is refused in both rounds, so only the list can tell: without room 81 it leaves one
    // cell, unchanged it leaves both.
    for (bool isGone : {true, false}) { // otherwise the room is full, for instance
        answer(2, pier + "," + beach);
        OpenPage("UI/FriendsHomePage/Sections");
        sections_->LableTypeClickFun(Label::Scenario);
        Await([&] { return Node::FindBehaviours<RoomCell>().size() == 2; });
        if (isGone)
            answer(1, beach);
        // Asked still counts the questions of this opening and of the round before.
        const int before = Asked("userScene");
        Node::FindBehaviour<RoomCell>()->Enter();
        Await([&] { return Asked("userScene") > before; });
        AwaitAnswers();
        EXPECT_EQ(Node::FindBehaviours<RoomCell>().size(), isGone ? 1 : 2);
        DestroyNow(page);
    }
}

// The list may come anew before the server has agreed. A scene that is open to others has a room by then.
TEST_F(SectionsTest, AnOpenedSceneCanBeEnteredAtOnce) {
    // roomData has no text here and gets a bare agreement without room_data; that the room was
    // asked for is enough.
    AllowErrors("room_data");
    auto scenes = [](const char* status, const char* room) {
        Json scene = Json::Object({{"scene_id", "2"}, {"scene_name", "Pier"}});
        scene.Set("scene_sort", "0").Set("scene_status", status).Set("room_id", room);
        Json list = Json::Object({{"total", 1}, {"list", Json::Array({scene})}});
        return Json::Object({{"code", "0"}, {"scene_list", list}}).Write();
    };
    Answer("userScene", scenes("2", ""));
    OpenPage("UI/MyCenter/Sections");
    sections_->LableTypeClickFun(Label::Scenario);
    Await([&] { return bool(Node::FindInWorld("Mark")); });
    // An object of its own, not the list's: it must receive room 80, but its old name may not
    // replace Pier in the cell.
    Shared<SceneListData> before = Create<SceneListData>();
    before->scene_id = "2";
    before->scene_name = "Beach"; // the scene was renamed since
    before->scene_status = "2";
    Answer("userScene", scenes("3", "80"));
    // Kept as it reads now, so the test needn't know the words for open and closed.
    const std::string closed = TextAt("Mark");
    OwnScenes::SetPublic(before, true);
    EXPECT_TRUE(IsBusy()) << "whoever publishes it now would close it again";
    Await([&] { return TextAt("Mark") != closed && before->room_id == "80"; });
    EXPECT_EQ(At("Mark")->Parent()->Parent()->FindDeep("Name")->Get<engine::Label>()->Text(),
              "Pier");
    AwaitAnswers();
    // The head takes 900 in height, so the cell is scrolled up before it is tapped.
    page->GetBelow<engine::ListView>()->Scroll()->SetVerticalPosition(0);
    Run(0.1);
    Tap(At("Mark")->Parent());
    Await([&] { return Asked("room_id=80") > 0; });

    before->scene_status = "1"; // somebody was still checking the scene, and has agreed by now
    before->room_id = "";
    // The object has no room now, so Enter must learn of 81 from the server before it can ask for
    // the room.
    Answer("userScene", scenes("3", "81"));
    OwnScenes::Enter(before);
    Await([&] { return Asked("room_id=81") > 0; });
}

TEST_F(SectionsTest, AScenePublishedFromADialogThatIsGoneShowsIt) {
    for (auto id : {EnumUIController::UIMyCenterSceneAboutCtr, EnumUIController::UIExportSceneCtr,
                    EnumUIController::SceneDetailsController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    Answer("sceneTypesAndStyles", R"({"code": "0", "style": [], "types": [
        {"scene_type_id": "4", "scene_sub_type_id": "5", "scene_sub_type_name": "Show"}]})");
    // Held back so that the dialog can be closed before the answer comes.
    Answer("sceneMineOpen", "");
    Answer("userScene", R"({"code": "0", "scene_list": {"list": []}})");
    Answer("sceneCommentList", R"({"code": "0", "comment": {"list": []}})");
    Shared<SceneListData> pier = Create<SceneListData>();
    pier->scene_id = "2";
    pier->scene_name = "Pier";
    pier->scene_desc = "By the sea";
    pier->scene_status = "0";
    SendMessage(GameCustomEvent::OPEN_UIMYCENTERSCENEABOUT_VIEW, pier);
    Run(0.5);
    EXPECT_FALSE(Node::FindInWorld("Said")) << "nobody was there to say something";
    Tap(At("MyCenterSceneAbout")->FindDeep("Publish"));
    Await([&] { return Asked("sceneTypesAndStyles") > 0; });
    // The dialog must have its types first: the scene gets type 4 from there.
    AwaitAnswers();
    Tap(At("ExportSceneView")->FindDeep("Publish"));
    Await([&] { return Asked("sceneMineOpen") == 1; });
    SendMessage(GameCustomEvent::CLOSE_UIEXPORTSCENE_VIEW);
    Run(0.1);
    EXPECT_EQ(pier->scene_status, "0");
    Answer("sceneMineOpen", R"({"code": "0"})");
    Await([&] { return pier->scene_status == "1"; });
    EXPECT_EQ(pier->scene_type_id, "4");
    EXPECT_EQ(At("MyCenterSceneAbout")->FindDeep("Mark")->GetBelow<engine::Label>()->Text(),
              "Being checked");

    pier->scene_status = "3";
    SendMessage(GameCustomEvent::OPEN_UIMYCENTERSCENEABOUT_VIEW, pier);
    Run(0.5);
    Tap("Said");
    // With the "?" the path must end in this name.
    Await([&] { return Asked("sceneCommentList?") == 1; });
    // The page under the scene's dialog closes, and the dialog must go with it.
    SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, false); // a banner led away
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("MyCenterSceneAbout"));
}

TEST_F(SectionsTest, APrivateSceneStaysPrivateUnderAnotherName) {
    for (auto id : {EnumUIController::UIMyCenterSceneAboutCtr, EnumUIController::UIExportSceneCtr})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // Refused once, and replaced only after the dialog has read the refusal.
    Answer("sceneTypesAndStyles", R"({"code": "7"})");
    ExpectError("code:7");
    Answer("sceneMineOpen", R"({"code": "0"})");
    Answer("userScene", R"({"code": "0", "scene_list": {"list": []}})");
    Shared<SceneListData> pier = Create<SceneListData>();
    pier->scene_id = "2";
    pier->scene_name = "Pier";
    pier->scene_desc = "By the sea";
    pier->scene_status = "2";
    SendMessage(GameCustomEvent::OPEN_UIMYCENTERSCENEABOUT_VIEW, pier);
    Run(0.5);
    Tap(At("MyCenterSceneAbout")->FindDeep("Publish"));
    Await([&] { return Asked("sceneTypesAndStyles") > 0; });
    AwaitAnswers();
    Answer("sceneTypesAndStyles", R"({"code": "0", "style": [], "types": [
        {"scene_type_id": "4", "scene_sub_type_id": "5", "scene_sub_type_name": "Show"}]})");
    Await([&] { return Asked("sceneTypesAndStyles") > 1; }); // asked again by itself
    AwaitAnswers();
    auto name = At("ExportSceneView")->FindDeep("Name")->Get<engine::InputField>();
    // Blanks alone must send nothing, and " Jetty" goes out without its blank.
    for (const char* text : {"  ", " Jetty"}) { // the first one is no name
        name->SetText(text);
        Tap(At("ExportSceneView")->FindDeep("Publish"));
        Run(0.1);
    }
    // Both taps are done by now, so one question means that the blanks sent none.
    Await([&] { return Asked("public=0") == 1; });
    EXPECT_EQ(Asked("scene_name=Jetty&"), 1);
    AwaitAnswers();

    // It is opened to everybody, and the answer comes when the dialog shows again.
    SendMessage(GameCustomEvent::OPEN_UIEXPORTSCENE_VIEW, std::string("2"));
    AwaitAnswers();
    // Another object with the same id tells the dialog that scene 2 is public now, so what it
    // sends must change from public=0 to public=1.
    auto opened = Create<SceneListData>();
    opened->scene_id = "2";
    opened->scene_status = "3";
    Watcher::Dispatch(OwnScenes::changed, opened);
    Tap(At("ExportSceneView")->FindDeep("Publish"));
    Await([&] { return Asked("public=1") == 1; });
}

TEST_F(SectionsTest, ThereAreMoreToLikeThanFit) {
    // come counts the people sent, first is the id of the first, and the others have 21, 22 and
    // 23. With 4 and "1" one is too many for the three rows; with 3 and "9" the page's own user is
    // dropped and 2 remain.
    struct {
        int come;
        const char* first;
        int shown;
    } cases[] = {{4, "1", 3}, {4, "9", 3}, {3, "9", 2}, {2, "1", 2}, {0, "", 0}};
    for (const auto& [come, first, shown] : cases) {
        Json people = Json::Array();
        for (int i = 0; i < come; ++i)
            people.Append(Json::Object({{"user_id", i ? ToText(20 + i) : first}}));
        Answer("userRecommendList", Json::Object({{"code", "0"}, {"user_list", people}}).Write());
        const int before = Asked("userRecommendList");
        OpenPage("UI/FriendsHomePage/Sections"); // the page of user 9, who isn't among them
        Await([&] { return Asked("userRecommendList") > before; });
        AwaitAnswers();
        // With nobody in it the section may be missing or hidden; both count as 0 rows.
        auto section = sections_->ThisNode().Find("Recommend");
        int rows = 0;
        if (section && section->IsActive())
            for (Node* row : section->Find("Rows")->Children())
                rows += row->IsActive();
        EXPECT_EQ(rows, shown);
        // All is there just when three rows show; a missing section reads as false.
        EXPECT_EQ(shown == 3, section && section->Find("Title/All")->IsActive());
        DestroyNow(page);
    }
}

TEST_F(SectionsTest, ARefusedLikeIsTakenBack) {
    AllowErrors("code:7");
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DongTaiNewController,
                                                 "DongTaiNewController");
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DongTaiController,
                                                 "DongTaiController");
    Answer("userCircle", R"({"code": "0", "post_list": {"total": 1, "list": [
        {"post_id": "1", "star_num": 4, "master": {"user_id": "9", "nickname": "Mia"}}]}})");
    // Held, so that the 5 can be seen before the server has spoken.
    Answer("circlePostStar", "");
    OpenPage("UI/FriendsHomePage/Sections");
    sections_->LableTypeClickFun(Label::Dynamic);
    auto likes = [&] {
        auto row = page->GetBelow<engine::ListView>()->Row(0);
        // Row and count may not be built yet; the empty text then makes Await go on.
        auto count = row ? row->ThisNode().Find("Actions/Like/Count") : nullptr;
        return count ? count->Get<engine::Label>()->Text() : "";
    };
    Await([&] { return likes() == "4"; });
    page->GetBelow<engine::ListView>()->Scroll()->SetVerticalPosition(0);
    Run(0.1);
    Tap("Like");
    EXPECT_EQ(likes(), "5") << "at once";
    // Lets the held question go with a refusal: 5 goes back to 4 and the full heart is hidden.
    Answer("circlePostStar", refused);
    Await([&] { return likes() == "4"; });
    EXPECT_FALSE(page->FindDeep("FullHeart")->IsActive());
}

// The scenes behind it have moved up to the page that came already.
TEST_F(SectionsTest, NoSceneIsSkippedWhenOneGoesOrIsUnpinnedBeforeTheNextPage) {
    auto scenes = [](int last, int without) {
        Json list = Json::Array();
        // Ids run from 1 to last, leaving out without; 0 leaves out none. total stays 25, so there
        // is more to come after either answer.
        for (int id = 1; id <= last; ++id)
            if (id != without)
                list.Append(Json::Object({{"scene_id", ToText(id)},
                                          {"scene_name", "S" + ToText(id)},
                                          {"scene_status", "0"},
                                          {"scene_sort", "0"}}));
        Json page = Json::Object({{"total", 25}, {"list", list}});
        return Json::Object({{"code", "0"}, {"scene_list", page}}).Write();
    };
    for (const auto& event : {OwnScenes::deleted, OwnScenes::changed}) {
        Answer("userScene", scenes(20, 0));
        OpenPage("UI/MyCenter/Sections");
        sections_->LableTypeClickFun(Label::Scenario);
        auto list = page->GetBelow<engine::ListView>();
        Await([&] { return list->Count() == 11; }); // two in a row, and the one that asks for more
        Run(0.5);
        // The & keeps page=10 and the like from counting.
        const int before = Asked("page=1&");

        auto third = Create<SceneListData>();
        third->scene_id = "3";
        third->scene_sort = "0";
        // Without 3 the first 20 are 1, 2 and 4 to 21, so S21 now stands on page 1. Asking only
        // for page 2 would skip it, hence page 1 must be asked for once more.
        Answer("userScene", scenes(21, 3));
        Watcher::Dispatch(event, third);
        auto comesAtTheEnd = [&](const auto& done) { // further down the more rows are built
            Await([&] {
                list->Scroll()->SetVerticalPosition(0);
                return done();
            });
        };
        comesAtTheEnd([&] { return Asked("page=1&") == before + 1; });
        auto says = [](const Ref<engine::Label>& label) { return label->Text() == "S21"; };
        comesAtTheEnd(
            [&] { return std::ranges::any_of(page->GetAllBelow<engine::Label>(), says); });
        DestroyNow(page);
    }
}
