// The page with clothes to paint on: it shows the kind whose tab is marked, and all clothes of it.
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "tests/net/Api.h"
#include "ugc/cloth/UICreateCharacterElementListPanel.h"
#include "ugc/cloth/UICreateCharacterElementTypePanel.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

namespace {

class ClothTypesTest : public Api {
protected:
    ClothTypesTest() {
        Emvc::Inst()->ModelMgr()->RegisterModel(EnumGameModel::UICreateClothDataModel,
                                                Create<UICreateClothDataModel>());
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::UICreateClothProxy,
                                                "UICreateClothProxy");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UICreateClothController,
                                                     "UICreateClothController");
    }
    // Makes a page of clothes with consecutive ids: Clothes(50, 20) holds 50 to 69. A total of 0
    // is left out, as from a server that doesn't say how many there are.
    static std::string Clothes(int from, int count, int total = 0) {
        Json rows = Json::Array();
        for (int i = from; i < from + count; ++i)
            rows.Append(Json::Object({{"element_id", ToText(i)}}));
        Json page = Json::Object({{"list", rows}});
        if (total > 0)
            page.Set("total", total);
        return Json::Object({{"code", "0"}, {"element_list", page}}).Write();
    }
    // The pause at the end lets the page show what the last answer brought.
    static void Settle() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !IsBusy(); });
        Run(0.5);
    }
    static Ref<Node> Tab(int number) { // the first tab is the template
        // The last panel is taken, should there be more than one.
        auto panel = Node::FindBehaviours<UICreateCharacterElementTypePanel>().back();
        return panel->ThisNode()
            .GetBelow<engine::Toggle>(Inactive::Include)
            ->ThisNode()
            .Parent()
            ->Child(number);
    }
    // Gives the marked tabs as ids of their kinds: tab 1 is "2" and tab 2 is "3", as in the types
    // below. Two marked at once would give "23" and none an empty text, so a wrong marking never
    // equals a single id.
    static std::string Marked() {
        std::string marked;
        for (int tab : {1, 2})
            if (Tab(tab)->Get<engine::Toggle>()->IsOn())
                marked += ToText(tab + 1);
        return marked;
    }
    // For a body with page=2, Field("page") gives "2". A missing field gives "-", which differs
    // from one that was sent empty. At least one question must have been asked.
    std::string Field(const std::string& name) const { // a field of the last question
        for (const std::string& field : engine::Split(questions.back().body, "&"))
            if (field.starts_with(name + "="))
                return field.substr(name.size() + 1);
        return "-";
    }
    // Hats come first but get no tab, so the first tab is Tops. Only Tops has a kind below it,
    // which makes Trousers the case without one.
    const std::string types = R"({"code": "0", "element_sub_types": [
        {"element_type_id": "4", "element_sub_type_id": "9", "element_sub_type_name": "Hats"},
        {"element_type_id": "4", "element_sub_type_id": "2", "element_sub_type_name": "Tops", "childrens": [{"element_third_type_id": "21"}]},
        {"element_type_id": "4", "element_sub_type_id": "3", "element_sub_type_name": "Trousers"}]})";
};

} // namespace

TEST_F(ClothTypesTest, TheMarkedTabIsTheOneThatShows) {
    answers = {types, Clothes(0, 0)};
    SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
    Settle();
    EXPECT_EQ(Marked(), "2");
    EXPECT_EQ(Field("element_sub_type_id"), "2") << "nobody can paint on hats";
    Tap(Tab(2));
    Settle();
    EXPECT_EQ(Marked(), "3");
    EXPECT_EQ(Field("element_sub_type_id"), "3") << "it has no kinds of its own";
    Tap("UGUI/UGUIRoot/UICreateToSelectClothView/Create_SelectCloth/top/Back");
    // Whichever tab the page opens with this time, the mark and the question must agree.
    SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
    Settle();
    EXPECT_EQ(Marked(), Field("element_sub_type_id")) << "the second time";
}

TEST_F(ClothTypesTest, TheRestComesAsOneScrolls) {
    // One full page, a refusal, and then the remaining 20.
    answers = {types, Clothes(0, 50), R"({"code": "7"})", Clothes(50, 20)};
    AllowErrors("code:7");
    SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
    Settle();
    auto panel = Node::FindBehaviour<UICreateCharacterElementListPanel>();
    auto list = panel->Get<engine::ScrollView>();
    // The sample from which the rows are made is a child as well, so it is taken off.
    auto count = [&] { return list->content->ChildCount() - 1; };
    EXPECT_EQ(count(), 50);
    // One for the types and one for the first page.
    EXPECT_EQ(questions.size(), 2u);
    for (int expected : {50, 70, 70}) { // the first time it is refused
        // Going to the top first makes the next move a real scroll to the end, even if the list
        // already stands there.
        list->SetOffset({});
        Run(0.1);
        list->SetOffset(list->Room());
        Run(0.1);
        Settle();
        EXPECT_EQ(count(), expected);
    }
    // Two more than before: the refused one and its repetition. The third scroll asks nothing, as
    // the last page was short.
    EXPECT_EQ(questions.size(), 4u);
    // The refused page was asked for again, not skipped; otherwise this would be 3 and its clothes
    // would be absent.
    EXPECT_EQ(Field("page"), "2");
}

TEST_F(ClothTypesTest, AServerMayGiveFewerThanOneAsksFor) {
    // A page of 20 would look like the last one, but the total of 30 tells that 10 are still to
    // come.
    answers = {types, Clothes(0, 20, 30), Clothes(20, 10, 30)};
    SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
    Settle();
    auto list = Node::FindBehaviour<UICreateCharacterElementListPanel>()->Get<engine::ScrollView>();
    list->SetOffset(list->Room());
    Run(0.1);
    Settle();
    EXPECT_EQ(list->content->ChildCount(), 31) << "with the sample";
}

TEST_F(ClothTypesTest, NoTabShowsTheClothesOfAnother) {
    // The second tab is refused, so nothing arrives that could replace the five clothes of the
    // first.
    answers = {types, Clothes(0, 5), R"({"code": "7"})"};
    AllowErrors("code:7");
    SendMessage(GameCustomEvent::OPEN_CREATE_SELECTCLOTH_VIEW);
    Settle();
    Tap(Tab(2));
    Settle();
    auto list = Node::FindBehaviour<UICreateCharacterElementListPanel>()->Get<engine::ScrollView>();
    EXPECT_EQ(list->content->ChildCount(), 1) << "the sample";
    // Three questions are needed: the types, the first tab and the second. The limit leaves room
    // for a few more but not for endless repetition.
    EXPECT_LT(questions.size(), 6u) << "it asks again and again";
}
