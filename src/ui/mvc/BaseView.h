// BaseView: the base of every view, which owns one page of UI. UIManager loads the page's template
// (the frame) and hangs it under the view's holder.
//
//   ShopView() : BaseView({.mPrefabPath = "Shop/UIShop", .mCovers = Covers::Pages}) {}
//
// Not in use yet: UnBindAllMsg, UnListenerViewEvent, RemoveChild.
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/IView.h"
#include "ui/mvc/ViewCfgTemplate.h"
#include "ui/stack/HiddenPages.h"

namespace brask::uikit {

ENUM(EnumViewEvent, OnViewInit, OnViewCreate, OnViewShow, OnViewClose, OnViewFocus, OnViewLostFocus,
     OnViewDestroy)

class BaseView : public Object, public IView {
    DESCRIBED(BaseView)

    BaseView() = default;
    explicit BaseView(ViewCfgTemplate page) : mViewCfgData(std::move(page)) {}
    // For views of the hot-update scripts, which call Init themselves.
    explicit BaseView(std::string viewName) : mViewName(std::move(viewName)), isScript_(true) {}

    // On Watcher: a view's page has come, and goes.
    static constexpr Event<Ref<Node>> PageOpens{"PageOpens"}, PageCloses{"PageCloses"};

    // -- Hooks; overrides call the base's first ----------------------------------------------------
    void Init() override;
    void OnCreate() override; // the frame is there
    void OnInit() override {}
    void OnActive() override {}
    // Another page covered it or kept it away, and has gone: what the user was doing there stays.
    virtual void OnUncovered() { OnActive(); }
    void OnDeactive() override {}
    void OnDestroy() override {}
    void OnFocus() override {}
    void OnLostFocus() override {}
    // The data of Show, when there is any: before OnActive, and again when it is already open.
    virtual void OnShowData(const Any&) {}
    void Release() override;

    void Show(const Any& data = {}) final;
    void Hide() final;
    void Close() final; // references to the view are empty at once; its nodes go soon

    Ref<Node> ParentHolder() const final { return mParentHolder; }
    bool IsShow() const final { return mIsShowed && keepers_.empty(); }
    std::string ViewName() const final { return mViewName; }
    int IntViewId() const final { return mIntViewId; }
    bool IsUICreated() const final { return mIsUICreated; }
    ViewCfgTemplate& ViewCfgData() final { return mViewCfgData; }
    Ref<Node> Frame() const final { return mFrameObj; }

    Ref<IModel> GetModel(EnumId modelId) final;
    Ref<IProxy> GetProxy(EnumId proxyId) final;
    void SendMessage(EnumId msgId) final;
    void SendMessage(EnumId msgId, const Any& msgData) final;
    void BindMsg(EnumId msgId, const Listener& listener) final;
    void BindMsg(EnumId msgId, const DataListener& listener) final;
    void UnBindMsg(EnumId msgId) final; // with the listeners of everybody else
    void UnBindMsg(EnumId msgId, const Listener& listener) final;
    void UnBindMsg(EnumId msgId, const DataListener& listener) final;
    void UnBindAllMsg() final;
    void ListenerViewEvent(EnumId msgId, const Listener& listener) final;
    void ListenerViewEvent(EnumId msgId, const DataListener& listener) final;
    void UnListenerViewEvent(EnumId msgId, const Listener& listener) final;
    void UnListenerViewEvent(EnumId msgId, const DataListener& listener) final;
    void AddChildView(const Ref<IView>& view) final;
    void RemoveChild(const Ref<IView>& view) final;
    void PopView(const Ref<IView>& view) final;

    // -- For UIManager -------------------------------------------------------------------------------
    void SetUIFrame(const Ref<Node>& frame);
    void SetUIFrame(const Ref<Node>& frame, bool deActiveFirst); // of a child view
    void SetFrameParentNode(const Ref<Node>& parentNode);
    // Hides what mCovers says. Called before the template loads, since both pages may want the one stage.
    void MakeRoom();

    // -- For HiddenPages -----------------------------------------------------------------------------
    bool KeepAway(const HiddenPages& by); // false if it is hidden anyway, or the holder's own
    void LetBack(const HiddenPages& by);

protected:
    virtual void ParseViewCfgData() {} // for what is known only at run time
    virtual void OnCreateComplete();
    virtual void InitUserGuideConfig();
    virtual void InitUserGuideConfigOn();
    virtual void InitUserGuideConfigOff();

    Ref<Node> GetParentHolder(int layer);
    void OnViewEvent(EnumId msgId);
    void OnViewEvent(EnumId msgId, const Any& data);
    void Constructed() override;

    std::string mViewName;
    bool mIsShowed = false; // what its owner wants; HiddenPages may keep it away
    bool mIsUICreated = false;
    int mIntViewId = -1;
    std::vector<Ref<IView>> mListChildView;
    ViewCfgTemplate mViewCfgData;
    Ref<Node> mFrameObj;
    Ref<Node> mParentHolder;
    Ref<UEventDispatcher> mEventDispatcher;
    BoundMessages mBindMsgList;
    double mUIStartTime = 0;
    static const std::vector<std::string> mtUserGuideIgnore;

private:
    std::string GuideKey() const; // "" when the view takes no part in the newbie guide
    void ForgetBindings();
    void Tell(const std::function<void()>& hook);
    void TellAnalytics(bool entering);
    void Appear(const Any& data, void (BaseView::*hook)());
    void Vanish();
    bool isScript_ = false;
    bool isClosing_ = false;
    bool hasAppeared_ = false;
    std::vector<const HiddenPages*> keepers_;
    HiddenPages below_;
};

} // namespace brask::uikit
