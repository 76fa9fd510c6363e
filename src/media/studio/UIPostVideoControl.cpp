/*
 * Opens the form that turns a saved show into a post, and leads from there back to the caller.
 * Load stores the callbacks and the album's id in the controller that Init has registered, so Init
 * must have run before. A message with the cover then makes OnOpenView push the view and give the
 * form its controller. Posting or going back closes the view before a stored callback runs; the
 * second controller first asks whether a film is wanted.
 */
#include "media/studio/UIPostVideoControl.h"

#include "hub/HomeController.h"
#include "hub/HomeTab.h"
#include "media/studio/PostVideo.h"
#include "social/centre/MyCenterView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(UIPostVideoControl, brask::uikit::BaseController)
DESCRIBE(UIPostVideoControl2, UIPostVideoControl)
DESCRIBE(UIPostView, brask::uikit::BaseView)
DESCRIBE(UIPostView2, UIPostView)

using brask::uikit::UIManager;

// -- Opening -------------------------------------------------------------------------------------------------------

void UIPostVideoControl::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_POSTVIDEO_VIEW,
            {this, [this](const Any& cover) { OnOpenView(EnumUIView::UIPostView, cover); }});
}
void UIPostVideoControl2::Init() {
    BaseController::Init();
    instance2 = this;
    BindMsg(GameCustomEvent::OPEN_POSTVIDEO_VIEW2,
            {this, [this](const Any& cover) { OnOpenView(EnumUIView::UIPostView2, cover); }});
}

void UIPostVideoControl::Load(const Callback<>& out, const Callback<>& in, const Callback<>& back,
                              const std::string& album_id, const std::string& cover) {
    instance->Open(out, in, back, album_id, cover, GameCustomEvent::OPEN_POSTVIDEO_VIEW);
}
void UIPostVideoControl2::Load(const Callback<>& out, const Callback<>& in, const Callback<>& back,
                               const std::string& album_id, const std::string& cover,
                               const Callback<std::string>& returnAction) {
    instance2->returnAction = returnAction;
    instance2->Open(out, in, back, album_id, cover, GameCustomEvent::OPEN_POSTVIDEO_VIEW2);
}

void UIPostVideoControl::Open(const Callback<>& out, const Callback<>& in, const Callback<>& back,
                              const std::string& album_id_, const std::string& cover,
                              EnumId message) {
    // Callers may leave callbacks empty, as the header's example does, so calling an empty one has
    // to be harmless.
    in();
    // All this is stored before the message goes out, because the form it opens can ask for
    // AlbumId().
    album_id = album_id_;
    outAction = out;
    backAction = back;
    SendMessage(message, cover);
}

void UIPostVideoControl::OnOpenView(EnumId view, const Any& cover) {
    // A form that is still open goes first; otherwise its reference would be overwritten and Close
    // could no longer reach it.
    Close();
    uIpostView = UIManager::Inst()->PushView(view);
    uIpostView.As<UIPostView>()->Frame()->Get<PostVideo>()->ViewOnLoadFun(this,
                                                                          cover.As<std::string>());
}

// -- Called away ---------------------------------------------------------------------------------------------------

Ref<Whereabouts> UIPostView::Current() {
    auto views = brask::uikit::Emvc::Inst()->ViewMgr();
    auto form = views->GetView(EnumUIView::UIPostView);
    return (form ? form : views->GetView(EnumUIView::UIPostView2)).As<Whereabouts>();
}

void UIPostView::Ask(const Callback<>& agreed) { Frame()->Get<PostVideo>()->Ask(agreed); }
void UIPostView::Leave(const Callback<>& left) {
    Close();
    left();
}

// -- Leaving -------------------------------------------------------------------------------------------------------

void UIPostVideoControl::Close() { UIManager::Close(uIpostView); }
// The callback is taken out before it runs. It can therefore open the form again, and the new
// callbacks it stores aren't wiped afterwards.
void UIPostVideoControl::OutFun() { std::exchange(outAction, {})(); }

void UIPostVideoControl::BackFun() {
    Close();
    std::exchange(backAction, {})();
}

void UIPostVideoControl::OnPosted(const std::string&) {
    Close();
    OutFun();
}

void UIPostVideoControl2::OnPosted(const std::string& postId) {
    // The form stays open under the question, so both answers close it. Agreeing hands the post's
    // id to returnAction and leaves outAction uncalled; declining does the reverse.
    auto film = [this, postId] {
        Close();
        returnAction(postId);
    };
    auto leave = [this] {
        Close();
        OutFun();
        HomeController::ShowTab(HomeTab::my);
        // The page is looked for after its tab was shown. If there is none, just the tab changes.
        if (auto page = Node::FindBehaviour<MyCenterView>())
            page->ChangeLable(HomePageInfoLableType::Dynamic);
    };
    CustomUtils::Alert("是否录制视频", "录制视频可能消耗很多时间", {this, film}, {this, leave},
                       "确定", "取消");
}
