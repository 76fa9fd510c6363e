// The create hub: its tabs, scenes for sale, and the user's own.
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/web/WebRequest.h"
#include "social/centre/sections/OwnScenes.h"
#include "tests/net/Api.h"
#include "ugc/SceneLikes.h"
#include "ugc/create/UgcCreateController.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/create/UgcGrid.h"
#include "ui/dialogs/PromptForm.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/HiddenPages.h"

using brask::uikit::Emvc;

namespace {

// Drives the create hub through events and taps, with scripted answers in place of a server.
// Opening a tab sends an event and waits until nothing is under way; after that a test looks at
// the nodes below the form and counts the questions that were asked. The answers and the questions
// are shared state: a test replaces the answers before the step that needs them, and clears the
// questions where only later ones should count.
class CreateHubTest : public Api {
protected:
    CreateHubTest() {
        for (auto id :
             {EnumUIController::UgcCreateController, EnumUIController::SceneDetailsController,
              EnumUIController::PromptController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        for (auto id : {EnumgGameProxy::UgcCreateProxy, EnumgGameProxy::UICreateClothProxy})
            Emvc::Inst()->ProxyMgr()->RegistAndInit(id, EnumName(id));
        answers = {reply};
    }
    // An answer to all that is asked.
    static constexpr const char* reply =
        R"({"code": "0", "scene_list": {"pageMax": 1, "list": [
             {"goods_id": "9", "goods_name": "Lake", "zan_num": 3, "buy_num": 4,
              "scene_id": "80", "scene_name": "My lake", "scene_status": "0", "scene_home": "0"}]},
            "element_list": {"list": [{"element_id": "tee", "element_jb": "30", "element_zs": "0"}]},
            "goods_info": {"goods_id": "9", "goods_jb": "20", "scene": {"room_id": "8"}},
            "room_data": {"room_id": "8", "scene_id": "80"},
            "ugc_times_now": 3, "ugc_times_max": 5,
            "scene_info": {"scene_id": "80"}, "room": {}, "room_list": [],
            "comment": {"total": 0, "list": []}, "scene": {"scene_id": "80"}})";

    // The tab travels as an int in the event. On return its answers have come, so callers can look
    // at the page right away.
    static void Open(UgcTab tab) {
        Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(tab));
        AwaitAnswers();
    }
    // No request under way isn't enough, as the page may still be busy with what came. The short
    // run after that gives the nodes time to follow.
    static void AwaitAnswers() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !IsBusy(); });
        Run(0.1);
    }
    // Paths begin at the form's own node, so the hub must be open: instanceview is null once it
    // has closed.
    static Ref<Node> At(const std::string& path) {
        return UgcCreateForm::instanceview->ThisNode().Find(path);
    }
    // Counts the questions since they were last cleared. The path is compared by its end, while
    // the second text may stand anywhere in the body.
    int Asked(std::string_view path, std::string_view with = "") const {
        return int(std::ranges::count_if(questions, [&](const auto& question) {
            return question.path.ends_with(path) && question.body.contains(with);
        }));
    }
    // Names each active page, so a comparison with "Scenes " proves both that this tab is open and
    // that no other is.
    static std::string OpenTabs() {
        std::string open;
        for (Node* tab : At("Pages")->Children())
            if (tab->IsActive())
                open += tab->Name() + " ";
        return open;
    }
};

} // namespace

TEST_F(CreateHubTest, OneTabIsOpenAtATime) {
    Open(UgcTab::Scenes);
    EXPECT_EQ(OpenTabs(), "Scenes ");
    Tap(At("Kinds/Viewport/Content/Clothing"));
    EXPECT_EQ(OpenTabs(), "Clothing ");
    // Neither number stands for a tab, and the one that is open must stay.
    for (int nonsense : {-7, 99}) {
        UgcCreateForm::instanceview->InitIndex(nonsense);
        EXPECT_EQ(OpenTabs(), "Clothing ");
    }
    // The event without a tab leads to Hot, whatever was open before.
    SendMessage(GameCustomEvent::OPEN_GUCCREATE_VIEW);
    EXPECT_EQ(OpenTabs(), "Hot ");
}

TEST_F(CreateHubTest, WhatWasRefusedComesWhileItsTabIsOpen) {
    AllowErrors("code:7");
    // In the first round the user leaves for Videos before the list is asked for again, and no
    // question may follow; in the second they stay, and exactly one does.
    for (const bool stays : {false, true}) {
        answers = {R"({"code": "7"})"};
        Open(UgcTab::Scenes);
        answers = {reply};
        if (!stays)
            UgcCreateForm::instanceview->InitIndex(int(UgcTab::Videos));
        AwaitAnswers();
        // The refused question and those of the Videos tab are forgotten here, so that only a
        // repeated one counts.
        questions.clear();
        // The page has two seconds to ask again by itself, with answers slowed to half a second.
        // Waiting for such an answer must not block the user.
        delay = std::chrono::milliseconds(500);
        Run(2);
        EXPECT_FALSE(IsBusy()) << "they can go elsewhere meanwhile";
        AwaitAnswers();
        delay = {};
        EXPECT_EQ(Asked("sceneUgcSystem"), int(stays));
    }
    // The last round stayed on the tab, so the repeated question must also have filled the list.
    EXPECT_TRUE(At("Pages/Scenes/Grid/List/Viewport/Content/item(Clone)"));
}

TEST_F(CreateHubTest, ItIsAsItWasOnceThePageInFrontCloses) {
    for (bool hasDrafts : {false, true}) {
        Open(UgcTab::Scenes);
        if (hasDrafts)
            UgcCreateForm::instanceview->ShowDrafts();
        HiddenPages inFront;
        inFront.Hide();
        EXPECT_FALSE(At("Pages")->IsActive());
        // Show must bring back just what Hide found open: one tab rather than all of them, and the
        // drafts only if they were in front.
        inFront.Show();
        EXPECT_EQ(OpenTabs(), "Scenes ");
        EXPECT_EQ(At("Drafts")->IsActive(), hasDrafts);
    }
}

TEST_F(CreateHubTest, OnlyItsOwnButtonTellsWhoOpenedIt) {
    int closed = 0;
    // Closing by message leaves the count at 0, and the button then raises it to 1. The third
    // round sets no callback, so the count stays at 1 only if the earlier one went with its form.
    for (bool byButton : {false, true, true}) {
        Open(UgcTab::Hot);
        if (!closed)
            UgcCreateForm::instanceview->SetCloseCallBack([&] { ++closed; });
        if (byButton)
            Tap(At("Top/Actions/Close"));
        else
            SendMessage(GameCustomEvent::CLOSE_GUCCREATE_VIEW);
        // The form takes a moment to close, and instanceview is null only after that.
        Run(0.3);
        EXPECT_FALSE(UgcCreateForm::instanceview);
        EXPECT_EQ(closed, int(byButton));
    }
}

TEST_F(CreateHubTest, AWorkOpensItsPageWhoseButtonAsksForThePrice) {
    Open(UgcTab::Scenes);
    // The second event comes before anything is awaited, so it meets the first one's question
    // still under way.
    for (int i = 0; i < 2; ++i) // asked twice, opened once
        Watcher::Dispatch(MoxEventType::EnterUGC, "9");
    AwaitAnswers();
    ASSERT_TRUE(Node::FindInWorld("UISceneDetail0"));
    EXPECT_EQ(Asked("roomScene"), 1);
    // This button only brings up the question with the price. The purchase is asked for once the
    // user confirms.
    Tap("joinBtn");
    Run(0.5);
    EXPECT_EQ(Asked("shopGoodsBuy"), 0);
    // The purchase gets a refusal, after which the page of the work must still be there.
    answers = {R"({"code": "7"})"};
    questions.clear();
    AllowErrors("code:7");
    Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    AwaitAnswers();
    EXPECT_TRUE(Node::FindInWorld("UISceneDetail0")); // the user can try again
}

TEST_F(CreateHubTest, AHeartStaysWhenItsRowComesBack) {
    Open(UgcTab::Scenes);
    auto list = At("Pages/Scenes/Grid/List");
    const std::string like = "Viewport/Content/item(Clone)/1/Counts/Like";
    Tap(list->Find(like));
    // Refreshing fills the rows again from the data, so the heart stays only if the like was noted
    // outside the row's own toggle.
    list->Get<engine::ListView>()->Refresh();
    Run(0.1);
    EXPECT_TRUE(list->Find(like)->Get<engine::Toggle>()->IsOn());
    EXPECT_EQ(Asked("shopGoodsInfo"), 0); // the work itself wasn't tapped
}

TEST_F(CreateHubTest, LikesGivenOnAScenesPageCountInAllLists) {
    // The reply gives the scene 3 likes: the first round adds one, which makes 4, and the second
    // takes it back to 3. The last argument of the second event is 1 for the former and 2 for the
    // latter.
    for (int likes : {4, 3}) {
        Open(UgcTab::Scenes);
        Watcher::Dispatch(SceneLikes::refresh_main_dianzan, "80", likes);
        Watcher::Dispatch(SceneLikes::dianzan_or_Undianzan, "80", likes == 4 ? 1 : 2);
        Run(0.1);
        // Takes the first cell found at or below the node, which will do because the reply gives
        // the same scene to each list.
        auto shown = [](const char* tab) {
            return At(tab)
                ->GetBelow<UgcCell>()
                ->ThisNode()
                .FindDeep("Likes")
                ->Get<engine::Label>()
                ->Text();
        };
        EXPECT_EQ(shown("Pages/Scenes/Grid/List/Viewport/Content/item(Clone)"), ToText(likes));
        // Hot is opened only after the events, so its cells must show the new count though no
        // event reaches them while they are in sight.
        Open(UgcTab::Hot);
        EXPECT_EQ(shown("Pages/Hot"), ToText(likes));
    }
}

TEST_F(CreateHubTest, AWorkWithoutARoomIsNotForSale) {
    Open(UgcTab::Scenes);
    questions.clear();
    // The goods come without a room_id. The user gets a prompt, and the question about the goods
    // stays the only one, as there is no room to ask about.
    answers = {R"({"code": "0", "goods_info": {"goods_id": "9", "scene": {}}})"};
    Watcher::Dispatch(MoxEventType::EnterUGC, "9");
    Await([] { return bool(Node::FindBehaviour<PromptForm>()); });
    EXPECT_EQ(questions.size(), 1u);
}

TEST_F(CreateHubTest, EachListOfOwnScenesIsFetchedOnce) {
    Open(UgcTab::Scenes);
    Tap(At("Pages/Scenes/CaogaoBtn/Button"));
    AwaitAnswers();
    // Published is shown twice, and the second time must come from what was fetched before.
    for (const char* which : {"Published", "Unpublished", "Published"}) {
        Tap(At("Drafts/Which/" + std::string(which)));
        AwaitAnswers();
    }
    EXPECT_EQ(Asked("sceneUgcUserList", "source=0"), 1);
    EXPECT_EQ(Asked("sceneUgcUserList", "source=1"), 1);
    // This event makes the list with source=1 stale, so its count goes from 1 to 2.
    Watcher::Dispatch(MoxEventType::RefreshDraftItem);
    AwaitAnswers();
    EXPECT_EQ(Asked("sceneUgcUserList", "source=1"), 2);
}

TEST_F(CreateHubTest, EachListOfOwnScenesBeginsAtItsTop) {
    Open(UgcTab::Scenes);
    Json scenes = Json::Array();
    // Twenty rows are enough for the first to be out of sight once the list has moved to the one
    // at 5.
    for (int id = 1; id <= 20; ++id)
        scenes.Append(Json::Object({{"scene_id", ToText(id)}}));
    answers = {
        Json::Object({{"code", "0"}, {"scene_list", Json::Object({{"list", scenes}})}}).Write()};
    UgcCreateForm::instanceview->ShowDrafts();
    AwaitAnswers();
    auto list = At("Drafts/List")->Get<engine::ListView>();
    // The last tap returns to a list already fetched, so going to the top can't depend on an
    // answer coming in.
    for (const char* which : {"Published", "Unpublished", "Published"}) {
        list->MoveTo(5);
        // Without this check the one below would also pass for a list that had never moved.
        EXPECT_FALSE(list->IsInSight(0));
        Tap(At("Drafts/Which/" + std::string(which)));
        AwaitAnswers();
        EXPECT_TRUE(list->IsInSight(0)) << which;
    }
}

TEST_F(CreateHubTest, WhatWasPublishedShowsInFrontOfTheFirstTab) {
    Open(UgcTab::Clothing);
    // Called from Clothing, this goes to the first tab and puts the user's own scenes in front,
    // with Published chosen.
    UgcCreateForm::instanceview->ShowReleSceneView();
    AwaitAnswers();
    EXPECT_EQ(OpenTabs(), "Hot ");
    EXPECT_TRUE(At("Drafts")->IsActive());
    EXPECT_TRUE(At("Drafts/Which/Published")->Get<engine::Toggle>()->IsOn());
    // Opening the hub at a tab takes the own scenes away again, even though the form is the same
    // one.
    Open(UgcTab::Clothing);
    EXPECT_FALSE(At("Drafts")->IsActive());
}

TEST_F(CreateHubTest, WhoComesBackFromAnEditorIsWhereTheyWere) {
    // With this listener, opening the home also opens the hub without a tab, which by itself leads
    // to Hot. Coming back must end at Scenes all the same.
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_HOME_VIEW,
                                          Callback<Any>([](const Any&) { // as the hub's bar does
                                              SendMessage(GameCustomEvent::OPEN_GUCCREATE_VIEW);
                                          }));
    for (const char* list : {"", "Unpublished", "Published"})
        // The page stays below, as it does below the user's home.
        for (bool staysBelow : {false, true}) {
            const bool isAtOwnScenes = *list;
            Open(UgcTab::Scenes);
            if (isAtOwnScenes) {
                UgcCreateForm::instanceview->ShowDrafts();
                Tap(At("Drafts/Which/" + std::string(list)));
            }
            // When the form is closed, the place to return to has to outlive it. When it stays,
            // the same form must be put right.
            if (!staysBelow)
                SendMessage(GameCustomEvent::CLOSE_GUCCREATE_VIEW);
            Run(0.1);
            UgcCreateController::ComeBack();
            AwaitAnswers();
            EXPECT_EQ(OpenTabs(), "Scenes ");
            // The next check looks for a toggle within the drafts, so the test stops here if they
            // aren't as expected.
            ASSERT_EQ(At("Drafts")->IsActive(), isAtOwnScenes);
            if (isAtOwnScenes)
                EXPECT_TRUE(At("Drafts/Which/" + std::string(list))->Get<engine::Toggle>()->IsOn());
        }
}

TEST_F(CreateHubTest, ARefusedNameKeepsTheOldOneAndWhatWasTyped) {
    Open(UgcTab::Scenes);
    UgcCreateForm::instanceview->ShowDrafts();
    AwaitAnswers();
    const std::string cell = "Drafts/List/Viewport/Content/item(Clone)/1/",
                      naming = "Drafts/Menu/Sheet/Box/Content/Naming/";
    Tap(At(cell + "Door/Menu"));
    // The sheet needs this time to come up before its entries can be tapped.
    Run(0.5);
    Tap(At("Drafts/Menu/Sheet/Box/Content/Menu/Rename"));
    auto name = At(naming + "Input")->Get<engine::InputField>();
    // A name of nothing but a space is turned down on the spot: a prompt comes and no question
    // goes out.
    name->SetText(" ");
    questions.clear();
    Tap(At(naming + "Save"));
    Await([] { return bool(Node::FindBehaviour<PromptForm>()); });
    EXPECT_EQ(questions.size(), 0u);

    name->SetText("Sea");
    // The answers are used in turn, so the first Save is refused and the second accepted.
    answers = {R"({"code": "7"})", R"({"code": "0"})"};
    ExpectError("Http request complete error");
    Tap(At(naming + "Save"));
    AwaitAnswers();
    // After the refusal the row still says "My lake" while the field holds "Sea", so the user can
    // save again without typing. Only success changes the row and closes the menu.
    EXPECT_EQ(At(cell + "Name")->Get<engine::Label>()->Text(), "My lake");
    EXPECT_EQ(name->Text(), "Sea");
    Tap(At(naming + "Save"));
    AwaitAnswers();
    EXPECT_EQ(At(cell + "Name")->Get<engine::Label>()->Text(), "Sea");
    EXPECT_FALSE(At("Drafts/Menu")->IsActive());
}

TEST_F(CreateHubTest, WhatChangesAfterTheListCameAnewShowsThere) {
    Open(UgcTab::Scenes);
    UgcCreateForm::instanceview->ShowDrafts();
    AwaitAnswers();
    // This object shares nothing with the row but its scene_id, so the row must be found by id and
    // not by comparing references.
    auto scene = Create<SceneListData>(); // a record from the list before
    scene->scene_id = "80";
    scene->scene_name = "Sea";
    Watcher::Dispatch(OwnScenes::changed, scene);
    Run(0.1);
    EXPECT_EQ(At("Drafts/List/Viewport/Content/item(Clone)/1/Name")->Get<engine::Label>()->Text(),
              "Sea");
}

// Another phone may have opened the scene to all: a tap on "Open to all" would then close it.
TEST_F(CreateHubTest, TheOpenMenuOfASceneSaysWhatATapDoesNow) {
    Open(UgcTab::Scenes);
    UgcCreateForm::instanceview->ShowDrafts();
    AwaitAnswers();
    Tap(At("Drafts/List/Viewport/Content/item(Clone)/1/Door/Menu"));
    // The menu stays open throughout, and its entry must offer the opposite of each status as it
    // arrives: a public scene can be made private, and the other way round.
    for (auto [status, text] :
         {std::pair(OwnScenes::Public, "Only for me"), {OwnScenes::Private, "Open to all"}}) {
        auto change = Create<SceneListData>();
        change->scene_id = "80";
        change->scene_status = ToText(int(status));
        Watcher::Dispatch(OwnScenes::changed, change);
        EXPECT_EQ(At("Drafts/Menu/Sheet/Box/Content/Menu/Public")
                      ->GetBelow<engine::Label>(Inactive::Include)
                      ->Text(),
                  text);
    }
}

TEST_F(CreateHubTest, ModelsOpenInTheirBuilder) {
    int built = 0;
    // Counts how often the builder is asked to open. The taps below bring it to 1, 2 and 3.
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::Open_RTCBuildProView,
                                          brask::uikit::Listener([&built] { ++built; }));
    Open(UgcTab::Models);
    const std::string cells = "Pages/Models/Models/List/Viewport/Content/item(Clone)/";
    Tap(At(cells + "1")); // the cell for a new one
    EXPECT_EQ(built, 1);
    // An existing model has its data fetched before the builder opens, so the answer must hold
    // element_data by the time of the tap.
    answers = {R"({"code": "0", "element_data": {"element_id": "tee"}})"};
    Tap(At(cells + "2"));
    AwaitAnswers();
    EXPECT_EQ(built, 2);
    // Hot needs the full reply to fill its rows; the answer for a single model returns just before
    // the tap.
    answers = {reply};
    Open(UgcTab::Hot);
    answers = {R"({"code": "0", "element_data": {"element_id": "tee"}})"};
    auto model = At("Pages/Hot/Viewport/Content/ModelRow/Viewport/Content/Row3/Model(Clone)");
    // The row of models may lie below the edge of the page, and a tap needs its target in sight.
    At("Pages/Hot")->Get<engine::ScrollView>()->ScrollTo(*model);
    Run(0.1);
    Tap(model);
    AwaitAnswers();
    EXPECT_EQ(built, 3);
    Open(UgcTab::Models);

    answers = {R"({"code": "0", "element_list": {"list": [{"element_id": "1", "element_name": "A"},
                                                          {"element_id": "2", "element_name": "B"}]}})"};
    Tap(At("Pages/Models/caogaoBtn/Button"));
    AwaitAnswers();
    const std::string own = "Pages/Models/Own/List/Viewport/Content/item(Clone)/";
    // The refused deletion comes first and must leave A in the first row. The accepted one then
    // removes A, and B moves up into its place.
    for (bool worked : {false, true}) {
        answers = {worked ? R"({"code": "0"})" : R"({"code": "7"})"};
        AllowErrors("Http request complete error");
        Tap(At(own + "1/Cell/Delete"));
        // Deleting asks for confirmation first, and that prompt needs a moment before its button
        // can be tapped.
        Run(0.5);
        Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
        AwaitAnswers();
        EXPECT_EQ(At(own + "1/Name")->Get<engine::Label>()->Text(), worked ? "B" : "A");
    }
}
