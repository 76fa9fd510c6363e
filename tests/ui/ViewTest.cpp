// The life of views and their stack. The pages of these tests are views of the scripts, which bring
// their own ids.
#include "tests/ui/UiRoots.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/HotUpdateScripts.h"
#include "ui/stack/UIManager.h"

using namespace brask::uikit;
using brask::events::GameCustomEvent;

namespace {

// Writes down what happens to each page.
class PageView final : public BaseView {
    DESCRIBED(PageView)
    void ParseViewCfgData() override {
        // Path and covers are taken from the statics when a view parses its config, so a test sets
        // them before the push they are meant for and may change them for the next one.
        mViewCfgData.mPrefabPath = path;
        mViewCfgData.mCovers = covers;
    }
    void OnInit() override { Note("init"); }
    void OnCreate() override {
        BaseView::OnCreate();
        Note("create");
    }
    // The note comes before the throw, so the story shows that a failing view got this far.
    void OnActive() override {
        Note("active");
        if (failing == "active")
            throw Error("no friends");
    }
    void OnShowData(const Any& data) override { Note("\"" + data.As<std::string>() + "\""); }
    void OnDeactive() override { Note("deactive"); }
    void OnDestroy() override {
        // The frame has to be there still when a view hears of its end. If it went first, the
        // story would read differently and the comparison would fail.
        Note(mFrameObj ? "destroy" : "destroy too late");
        if (failing == "destroy")
            throw Error("no farewell");
    }
    void OnFocus() override { Note("focus"); }
    void OnLostFocus() override { Note("lost"); }

    // The name follows the word directly, so B's activation reads "activeB ". Push gives the name
    // only after PushView has returned, so the notes of the opening itself carry none.
    void Note(std::string_view what) { story += std::string(what) + name + " "; }
    // These outlive the views and the tests, which is why the constructor of ViewTest sets them
    // back.
    static inline std::string path, story, failing;
    static inline Covers covers = Covers::Nothing;
    std::string name; // "" until the test names it
};
DESCRIBE(PageView, BaseView)

class Scripts final : public IScriptDomain {
public:
    static constexpr int Page = 10001;
    Ref<Object> CreateObject(const std::string& className) override {
        return className == "PageView" ? Create<PageView>() : Ref<PageView>();
    }
    // Translates both ways between class name and id. Any method but NameToValue is taken for the
    // way back, from id to name. What is unknown gives -1 or an empty name.
    Any CallStatic(const std::string&, const std::string& method, const Any& argument) override {
        if (method == "NameToValue")
            return argument.As<std::string>() == "PageView" ? Page : -1;
        return argument.As<int>() == Page ? "PageView" : "";
    }
    void AddToNode(const Ref<Node>&, const std::string&) override {}
};

class ViewTest : public UiRoots {
protected:
    ViewTest() {
        // The member scripts is already constructed when this body runs, so its address may be
        // handed out here. It lives as long as the test's fixture.
        HotUpdateScripts::Start(&scripts);
        PageView::path = "Load/UILoadMask";
        PageView::story.clear();
        PageView::failing.clear();
        PageView::covers = Covers::Nothing;
    }
    // Opens a page through the manager and names it afterwards. The result is null if no page came
    // of it, and what a view throws while it opens passes through to the caller.
    static Ref<PageView> Push(const std::string& name) {
        auto view = UIManager::Inst()->PushView(Scripts::Page).As<PageView>();
        if (view)
            view->name = name;
        return view;
    }
    // Takes the story and leaves it empty, so a comparison sees only what happened since the last
    // call. Tests also call it just to drop the notes of their preparations.
    static std::string Story() { return std::exchange(PageView::story, {}); }
    static EmvcView& Stack() { return *Emvc::Inst()->ViewMgr(); }
    Scripts scripts;
};

} // namespace

TEST_F(ViewTest, OpensAndCloses) {
    auto view = Push("");
    EXPECT_EQ(Story(), "init create active ");
    // The page stands in a holder named after its class, and the template's own node, UILoadMask,
    // is the frame.
    auto page = At("UGUI/UGUIRoot/PageView/UILoadMask");
    EXPECT_EQ(page, view->Frame());
    EXPECT_EQ(view->IntViewId(), Scripts::Page);
    EXPECT_TRUE(Stack().IsShowView(Scripts::Page));

    // The listeners hear of the end before the view's own OnDestroy, hence "told destroy ".
    view->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                            Listener([] { PageView::story += "told "; }));
    UIManager::Inst()->CloseView(view);
    EXPECT_EQ(Story(), "told destroy ");
    EXPECT_FALSE(view) << "at once, for whoever opens it again in this frame";
    // The reference is null as soon as the view is closed, but its nodes go only with the next
    // frames. So the page is looked at after some time has run.
    Run(0.02);
    EXPECT_FALSE(page);
    EXPECT_EQ(At("UGUI/UGUIRoot")->ChildCount(), 0);
    EXPECT_FALSE(Stack().CheckViewExist(Scripts::Page));
}

TEST_F(ViewTest, ATemplateThatIsMissingLeavesNothingBehind) {
    // The loader puts "UI/" before the path, as the expected error shows. The push reports it as
    // an error and gives null instead of throwing.
    PageView::path = "No/Such";
    ExpectError("资源加载 错误:UI/No/Such");
    auto view = Push("");
    Run(0.02);
    EXPECT_FALSE(view);
    EXPECT_EQ(At("UGUI/UGUIRoot")->ChildCount(), 0);
    EXPECT_EQ(Stack().GetCurrentViewId(), -1);
    EXPECT_FALSE(UIManager::Inst()->PushView(10002)) << "the scripts don't know it";
}

TEST_F(ViewTest, AClosedViewHearsNothingMore) {
    auto view = Push("");
    std::string heard;
    // This handler goes through the view, which is gone by the time of the broadcast. It is bound
    // to the view and so has to end with it, while the listener without an owner stays.
    view->BindMsg(7, Listener{view, [&] { heard += view->Frame()->Name(); }});
    Emvc::Inst()->EventBus()->AddListener(7, Listener([&] { heard += "others"; }));
    Stack().PopAllView(true);
    Emvc::Inst()->EventBus()->Broadcast(7);
    EXPECT_EQ(heard, "others");
}

TEST_F(ViewTest, AViewThatFailsLeavesNoPageBehind) {
    auto below = Push("A");
    // B throws in OnActive, inside PushView, so the stack has to take it off again before the
    // error reaches the test. A is then the current view once more.
    PageView::failing = "active";
    EXPECT_THROW(Push("B"), Error);
    EXPECT_EQ(Stack().GetCurrentView(), below);
    PageView::failing = "destroy";
    // An error in OnDestroy is reported and doesn't come out of CloseView. The page has to go all
    // the same, or a node would stay below UGUIRoot.
    ExpectError("no farewell");
    Stack().CloseView(below);
    Run(0.02);
    EXPECT_EQ(At("UGUI/UGUIRoot")->ChildCount(), 0);
}

TEST_F(ViewTest, APageThatIsPushedGetsItsData) {
    auto view = Push("");
    // Popping keeps the view alive, so the same object can be pushed again. The first push hands
    // over the data and then activates. The second finds the view on top already: it loses the
    // focus and gets the new data, but isn't activated anew.
    Stack().PopView(view);
    Story();
    Stack().PushView(view, "rose");
    Stack().PushView(view, "tulip");
    EXPECT_EQ(Story(), "\"rose\" active lost \"tulip\" ");
}

TEST_F(ViewTest, TheFocusGoesToTheTop) {
    auto a = Push("A"), b = Push("B");
    Story();
    // Without an argument the top is popped. B stops before A gets the focus.
    Stack().PopView(); // B has the focus
    EXPECT_EQ(Story(), "deactiveB focusA ");
    EXPECT_TRUE(Stack().CheckViewExist(Scripts::Page)) << "a popped view still counts";
    Stack().CloseView(b);
    EXPECT_EQ(Story(), "") << "a popped one is not closed this way";
    Stack().PushView(b);
    EXPECT_EQ(Story(), "lostA activeB ");
    // A lies below B here. Closing it still tells B of the focus, although B was on top before.
    Stack().CloseView(a);
    EXPECT_EQ(Story(), "destroyA focusB ");
    Stack().PopView(b);
    // The stack is empty by now, so this pop has nothing to do and must add nothing to the story.
    Stack().PopView();
    EXPECT_EQ(Story(), "deactiveB ");
    EXPECT_EQ(Stack().GetCurrentViewId(), -1);
}

TEST_F(ViewTest, AllCanHideAndEnd) {
    auto a = Push("A"), b = Push("B");
    Story();
    // Both calls go from the bottom to the top, so A comes before B each time.
    Stack().HideAllView();
    Stack().ShowAllView();
    EXPECT_EQ(Story(), "deactiveA deactiveB activeA activeB ");
    // A is off the stack but alive. PopAllView(true) has to end it too, which is why the story
    // below begins with "destroyA".
    Stack().PopView(a);
    Story();
    // Controllers close their view when they hear of its end.
    b->ListenerViewEvent(EnumViewEvent::OnViewDestroy, Listener([b] { Stack().CloseView(b); }));
    Stack().PopAllView(true);
    EXPECT_EQ(Story(), "destroyA destroyB ");
    EXPECT_FALSE(Stack().IsShowView(Scripts::Page));
    EXPECT_EQ(Stack().GetCurrentViewId(), -1);
    Run(0.02);
    Stack().ShowAllView();
    EXPECT_TRUE(Push("C"));
}

TEST_F(ViewTest, WhoNeedsRoomGivesBackWhatShowed) {
    auto a = Push("A"), b = Push("B");
    HiddenPages first, second;
    // Two hold the pages away at the same time. The pages come back only when the last one lets
    // go, so the first Show changes nothing.
    first.Hide();
    second.Hide();
    EXPECT_FALSE(a->IsShow() || b->IsShow());
    auto c = Push("C"); // opened meanwhile
    Story();
    first.Show();
    EXPECT_EQ(Story(), "");
    // B is hidden by its own owner while it is held away, and this has to outlast the second Show:
    // only A becomes active again.
    b->Hide();
    second.Show();
    EXPECT_EQ(Story(), "activeA ");
    EXPECT_TRUE(a->IsShow() && !b->IsShow() && c->IsShow());
    EXPECT_EQ(a->ParentHolder()->SiblingIndex(), 0) << "it lies where it lay";

    // An explicit Show beats the hold. A second Hide by the same holder has to take the page away
    // again, and the views that end meanwhile must not be woken by the last Show.
    first.Hide();
    a->Show(); // its owner opens it again
    EXPECT_TRUE(a->IsShow());
    first.Hide();
    Stack().PopAllView(true);
    Story();
    first.Show();
    EXPECT_EQ(Story(), "") << "what ends doesn't flare up";
}

TEST_F(ViewTest, APageKeepsOthersAwayWhileItShows) {
    auto below = Push("A");
    PageView::covers = Covers::Pages;
    auto shop = Push("S");
    EXPECT_FALSE(below->IsShow());
    // Only S is to cover pages. It has read its config by now, so O gets the plain value.
    PageView::covers = Covers::Nothing;
    auto over = Push("O");
    shop->Hide();
    EXPECT_TRUE(below->IsShow());
    shop->Show();
    EXPECT_FALSE(below->IsShow());
    // A is opened although S still covers pages. It shows nevertheless and moves to the end of the
    // three holders, which is index 2.
    UIManager::Open(below, Scripts::Page);
    EXPECT_TRUE(below->IsShow());
    EXPECT_EQ(below->ParentHolder()->SiblingIndex(), 2) << "in front";
    UIManager::Close(shop);
    EXPECT_FALSE(shop);
    EXPECT_TRUE(over->IsShow()) << "it had to make room, too";
}

TEST_F(ViewTest, ChildrenFollowTheirParent) {
    auto parent = Push("P");
    auto manager = UIManager::Inst();
    auto child = manager->CreateAndAddChildView(Scripts::Page, parent).As<PageView>();
    child->name = "c";
    auto other = manager->CreateAndAddChildView(Scripts::Page, parent).As<PageView>();
    other->name = "o";
    EXPECT_TRUE(child->Frame()->IsUnder(*parent->ParentHolder()));
    EXPECT_FALSE(child->IsUICreated());

    // The parent's list still has an entry for this child, and hiding, showing and closing the
    // parent must pass over it: no "o" turns up below. Parents stop and start before their
    // children, but are destroyed after them.
    other->Close(); // closed by itself; the parent still lists it
    Run(0.02);
    Story();
    parent->Hide();
    parent->Show();
    EXPECT_EQ(Story(), "deactiveP deactivec activeP activec ");
    parent->Close();
    EXPECT_EQ(Story(), "destroyc destroyP ");
}
