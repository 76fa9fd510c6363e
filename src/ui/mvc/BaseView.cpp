/*
 * Carries a view through its whole life. Init settles the id and builds a holder node, SetUIFrame
 * hangs the loaded frame under that holder while it is switched off, and Show switches it on. A
 * page is meant to be visible only while mIsShowed is true and keepers_ is empty: Show, Hide and
 * Close change the first, KeepAway and LetBack the second. The holder's own switch records whether
 * the page has appeared, so Appear and Vanish test it before they run hooks or pass the change on
 * to child views. Close and Release both end in DestroyNow.
 */
#include "ui/mvc/BaseView.h"

#include "core/events/MessageTypes.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Rectangle.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/HotUpdateScripts.h"
#include "ui/mvc/NewbieGuideConfig.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/ModifyTextBlur.h"

#include <algorithm>

namespace brask::uikit {

DESCRIBE(BaseView, Object)

// Templates that take no part in the newbie guide.
const std::vector<std::string> BaseView::mtUserGuideIgnore = {
    "UIBag3",         "SceneHomeView",       "UILoad",
    "UILoadMask",     "UILoadScenePag",      "FingerGuider",
    "UIRefreshScene", "UIBeginnerTask",      "UINPCGuideSendGift",
    "UIBag",          "UICommodityShowcase", "GiftView"};

// Empties the strings only; flags such as mIsChildView and the mCovers setting keep their values.
void ViewCfgTemplate::Release() {
    mPrefabPath.clear();
    mRootNodeLayer.clear();
    strCameraLayer.clear();
    mCanvasSortLayer.clear();
}

void BaseView::Constructed() {
    if (!isScript_)
        Init();
}

void BaseView::Init() {
    if (mViewName.empty())
        mViewName = GetType().Name();
    // A plain BaseView keeps the id -1. A name that EnumUIView doesn't know gets its id from the
    // scripts.
    if (mViewName != BaseView::StaticType().Name()) {
        auto id = ParseEnum<EnumUIView>(mViewName);
        mIntViewId = id ? int(*id) : HotUpdateScripts::ViewIdOf(mViewName);
    }
    // Comes before the holder is made, so that an override can still change mIsChildView and
    // mRootNodeLayer. A child view gets no holder, and mParentHolder stays null.
    ParseViewCfgData();
    if (!mViewCfgData.mIsChildView) {
        mParentHolder = GetParentHolder(-1);
        mParentHolder->SetParent(UIManager::Inst()->FindRootCanvasNode(mViewCfgData.mRootNodeLayer),
                                 Keep::LocalPlace);
    }
    OnInit();
}

Ref<Node> BaseView::GetParentHolder(int layer) {
    auto holder = Create<Node>(mViewName);
    holder->AddRectangle().Stretch();
    // Init passes -1, which like 0 falls below 1 and selects the UI2D layer.
    holder->SetLayer(layer < 1 ? UILayerNameDefine::INT_UI2D : layer);
    return holder;
}

// -- The frame ---------------------------------------------------------------------------------------

// A view may close itself in any of its hooks.
using engine::KeepMemory;

void BaseView::SetUIFrame(const Ref<Node>& frame) {
    if (!frame)
        return;
    KeepMemory keep;
    SetUIFrame(frame, true);
    OnCreateComplete();
}

// Unlike the overload above, this one doesn't lead to OnCreate; SetFrameParentNode can do that
// afterwards.
void BaseView::SetUIFrame(const Ref<Node>& frame, bool deActiveFirst) {
    mFrameObj = frame;
    if (!frame || !deActiveFirst)
        return;
    if (mParentHolder) {
        // The holder goes off before the frame is hung under it, so the page can't show through it
        // before Appear switches it on.
        mParentHolder->SetActive(false);
        frame->SetParent(mParentHolder, Keep::LocalPlace);
    } else {
        frame->SetActive(false);
    }
}

// Goes straight to OnCreate and skips OnCreateComplete, so mIsUICreated is not set here;
// EmvcView::PushView ignores a view while that flag is false.
void BaseView::SetFrameParentNode(const Ref<Node>& parentNode) {
    if (!parentNode)
        return;
    if (mFrameObj)
        mFrameObj->SetParent(parentNode, Keep::LocalPlace);
    OnCreate();
}

void BaseView::OnCreateComplete() {
    // Set before OnCreate runs, so that a hook which pushes this view isn't turned away by
    // PushView.
    mIsUICreated = true;
    UIManager::Inst()->SetLayerName(mFrameObj, mViewCfgData.strCameraLayer);
    if (mParentHolder)
        mFrameObj->SetParent(mParentHolder, Keep::LocalPlace);
    ModifyTextBlur::AddModifyText(mFrameObj);
    OnCreate();
}

void BaseView::OnCreate() {
    if (mViewName.empty())
        return;
    InitUserGuideConfig();
    InitUserGuideConfigOn();
    Watcher::Dispatch(PageOpens, mFrameObj);
    TellAnalytics(true);
}

void BaseView::TellAnalytics(bool entering) {
    if (!mFrameObj)
        return;
    // Each entry restarts the clock, and leaving measures from the latest one. A page created at
    // 10 s, shown at 12 s and hidden at 20 s reports 8 s.
    float duration = entering ? 0 : float(Clock::SinceStart() - mUIStartTime);
    if (entering)
        mUIStartTime = Clock::SinceStart();
    PalluPlatformSDK::GetInstance()->TaEvent_View(mFrameObj->Name(), entering, duration);
}

// -- Showing and closing -----------------------------------------------------------------------------

void BaseView::Show(const Any& data) {
    KeepMemory keep;
    mIsShowed = true;
    // An explicit Show overrules every page that kept this one away. Their later LetBack finds no
    // entry and does nothing.
    keepers_.clear();
    // The first Show doesn't make room, since UIManager has MakeRoom called before the template
    // loads. Nor does a Show on an open page.
    if (hasAppeared_ && mParentHolder && !mParentHolder->IsSwitchedOn())
        MakeRoom();
    Appear(data, &BaseView::OnActive);
}

// Shared by Show, which passes OnActive, and LetBack, which passes OnUncovered. On a page that is
// already on, or has no holder, only the analytics and OnShowData run; the hook and the children
// are skipped.
void BaseView::Appear(const Any& data, void (BaseView::*hook)()) {
    hasAppeared_ = true;
    TellAnalytics(true);
    bool appears = mParentHolder && !mParentHolder->IsSwitchedOn();
    if (appears)
        mParentHolder->SetActive(true);
    if (data)
        OnShowData(data);
    if (!appears)
        return;
    (this->*hook)();
    // Walks a copy, because a child's hooks may add or remove children. The children are shown
    // without the data.
    for (const auto& child : std::vector(mListChildView))
        if (child)
            child->Show();
}

// Runs a hook that hears of the end. Whatever fails in it, the page closes.
void BaseView::Tell(const std::function<void()>& hook) {
    engine::Guarded("closing " + mViewName, hook);
}

void BaseView::Hide() {
    KeepMemory keep;
    // Cleared first, so that a later LetBack removes its keeper but leaves the page hidden.
    mIsShowed = false;
    Vanish();
    below_.Show();
}

// Leaves mIsShowed alone, so KeepAway can use it for a page that its owner still wants. The test
// of the holder's switch gives OnDeactive once for each appearance.
void BaseView::Vanish() {
    TellAnalytics(false);
    if (!mParentHolder || !mParentHolder->IsSwitchedOn())
        return;
    mParentHolder->SetActive(false);
    Tell([this] { OnDeactive(); });
    for (const auto& child : std::vector(mListChildView))
        if (child)
            child->Hide();
}

void BaseView::MakeRoom() {
    if (mViewCfgData.mCovers == Covers::Pages)
        below_.Hide({EnumUIView::HomeView});
}

bool BaseView::KeepAway(const HiddenPages& by) {
    if (!mIsShowed || &by == &below_ || std::ranges::count(keepers_, &by) > 0)
        return false;
    KeepMemory keep;
    // Added before Vanish, so IsShow is already false when OnDeactive runs.
    keepers_.push_back(&by);
    // Only the first keeper hides the page. With keepers A and B, A hides it, B is merely noted,
    // and the page returns when both have let it back, in whichever order.
    if (keepers_.size() == 1)
        Vanish();
    return true;
}

void BaseView::LetBack(const HiddenPages& by) {
    if (!std::erase(keepers_, &by) || !keepers_.empty() || !mIsShowed)
        return;
    KeepMemory keep;
    const int place = mParentHolder ? mParentHolder->SiblingIndex() : 0;
    Appear({}, &BaseView::OnUncovered);
    if (mParentHolder) // back to its place: some pages come to the front when they show
        mParentHolder->SetSiblingIndex(place);
}

void BaseView::Close() {
    if (std::exchange(isClosing_, true)) // what hears of the end may close the view, too
        return;
    KeepMemory keep;
    mIsShowed = false;
    // Sent while the children, the private bus and the frame still stand, so listeners can use
    // them. Close itself calls no OnDeactive; what must be undone at the end belongs in OnDestroy.
    Tell([this] { OnViewEvent(EnumViewEvent::OnViewDestroy); });
    // The list is emptied before the children close, so a child that removes itself from its
    // parent can't disturb the loop.
    for (const auto& child : std::exchange(mListChildView, {}))
        if (child)
            child->Close();
    Tell([this] { OnDestroy(); });
    below_.Show();
    ForgetBindings();
    Destroy(mParentHolder);
    if (mFrameObj) {
        // This and PageCloses need the living frame, so they come before it is destroyed and
        // mFrameObj is cleared.
        Tell([this] { InitUserGuideConfigOff(); });
        Watcher::Dispatch(PageCloses, mFrameObj);
        TellAnalytics(false);
        Destroy(mFrameObj);
    }
    mParentHolder = nullptr;
    mFrameObj = nullptr;
    DestroyNow(this);
}

// The short way out: the children are dropped without being closed, and neither OnDestroy nor
// PageCloses is heard.
void BaseView::Release() {
    KeepMemory keep;
    mListChildView.clear();
    below_.Show();
    ForgetBindings();
    Destroy(mParentHolder);
    Destroy(mFrameObj);
    mParentHolder = nullptr;
    mFrameObj = nullptr;
    DestroyNow(this);
}

void BaseView::ForgetBindings() {
    mBindMsgList.Forget(); // bound messages stay bound unless OnDestroy unbinds them
    if (mEventDispatcher)
        mEventDispatcher->Cleanup();
    Destroy(mEventDispatcher);
    mEventDispatcher = nullptr;
}

// -- Messages ----------------------------------------------------------------------------------------

Ref<IModel> BaseView::GetModel(EnumId modelId) {
    return Emvc::Inst()->ModelMgr()->GetModel(modelId);
}
Ref<IProxy> BaseView::GetProxy(EnumId proxyId) {
    return Emvc::Inst()->ProxyMgr()->GetProxy(proxyId);
}
void BaseView::SendMessage(EnumId msgId) { Emvc::Inst()->EventBus()->Broadcast(msgId); }
void BaseView::SendMessage(EnumId msgId, const Any& msgData) {
    Emvc::Inst()->EventBus()->Broadcast(msgId, msgData);
}
void BaseView::BindMsg(EnumId msgId, const Listener& listener) {
    mBindMsgList.Bind(msgId, listener);
}
void BaseView::BindMsg(EnumId msgId, const DataListener& listener) {
    mBindMsgList.Bind(msgId, listener);
}
void BaseView::UnBindMsg(EnumId msgId) { mBindMsgList.UnBind(msgId); }
// Goes through Emvc's static helper, which does nothing once the registry or its bus has gone, so
// it can still be called late in the shutdown.
void BaseView::UnBindMsg(EnumId msgId, const Listener& listener) {
    Emvc::RemoveListener(msgId, listener);
}
void BaseView::UnBindMsg(EnumId msgId, const DataListener& listener) {
    Emvc::RemoveListener(msgId, listener);
}
void BaseView::UnBindAllMsg() { mBindMsgList.UnBindAll(); }

// The private bus stands from its first use until the view closes.
static UEventDispatcher& Private(Ref<UEventDispatcher>& bus) {
    if (!bus)
        bus = Create<UEventDispatcher>();
    return *bus;
}

void BaseView::ListenerViewEvent(EnumId msgId, const Listener& listener) {
    Private(mEventDispatcher).AddListener(msgId, listener);
}
void BaseView::ListenerViewEvent(EnumId msgId, const DataListener& listener) {
    Private(mEventDispatcher).AddListener(msgId, listener);
}
void BaseView::UnListenerViewEvent(EnumId msgId, const Listener& listener) {
    Private(mEventDispatcher).RemoveListener(msgId, listener);
}
void BaseView::UnListenerViewEvent(EnumId msgId, const DataListener& listener) {
    Private(mEventDispatcher).RemoveListener(msgId, listener);
}
void BaseView::OnViewEvent(EnumId msgId) { Private(mEventDispatcher).Broadcast(msgId); }
void BaseView::OnViewEvent(EnumId msgId, const Any& data) {
    // An empty Any goes out as a message without data, through the other Broadcast.
    if (data)
        Private(mEventDispatcher).Broadcast(msgId, data);
    else
        Private(mEventDispatcher).Broadcast(msgId);
}

void BaseView::AddChildView(const Ref<IView>& view) {
    // Each child stands in the list once, so it gets one Show, Hide or Close from its parent.
    if (std::find(mListChildView.begin(), mListChildView.end(), view) == mListChildView.end())
        mListChildView.push_back(view);
}
void BaseView::RemoveChild(const Ref<IView>& view) { std::erase(mListChildView, view); }
void BaseView::PopView(const Ref<IView>& view) { Emvc::Inst()->ViewMgr()->PopView(view); }

// -- The newbie guide --------------------------------------------------------------------------------

std::string BaseView::GuideKey() const {
    if (!mFrameObj)
        return {};
    // Cuts the name at the first bracket: "UIShop(Clone)" gives "UIShop". Without a bracket, find
    // returns npos and the whole name stays.
    std::string key = mFrameObj->Name().substr(0, mFrameObj->Name().find('('));
    bool ignored = std::find(mtUserGuideIgnore.begin(), mtUserGuideIgnore.end(), key) !=
                   mtUserGuideIgnore.end();
    return ignored ? std::string() : key;
}

// Called once from OnCreate, and again whenever InitNewbieGuideConfig is dispatched.
void BaseView::InitUserGuideConfig() {
    std::string key = GuideKey();
    if (key.empty())
        return;
    auto config = Create<NewbieGuideConfig>();
    config->mguide_trigge_pos = key;
    config->mView = mFrameObj;
    SendMessage(events::GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
}

void BaseView::InitUserGuideConfigOn() {
    if (!GuideKey().empty())
        Watcher::On(MessageTypes::InitNewbieGuideConfig, {this, &BaseView::InitUserGuideConfig});
}

// Must run while mFrameObj is set: without a frame GuideKey is empty, and the listener would stay
// on Watcher.
void BaseView::InitUserGuideConfigOff() {
    if (!GuideKey().empty())
        Watcher::Off(MessageTypes::InitNewbieGuideConfig, {this, &BaseView::InitUserGuideConfig});
}

} // namespace brask::uikit
