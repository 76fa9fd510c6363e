// NoticesController: the base of the lists behind the inbox's rows. Each has a page, a model that keeps what has come,
// and a proxy that asks for more; MyMessNotices.h has them all.
//
//   SendMessage(GameCustomEvent::OPEN_MyMessFenSi_VIEW);
#pragma once

#include "social/notices/NoticeData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"

class NoticesDataModel : public brask::uikit::BaseModel {
    DESCRIBED(NoticesDataModel)

    Map<int, NoticePages> pages; // by kind, where one page has several lists
};

class NoticesProxy : public brask::uikit::BaseProxy {
    DESCRIBED(NoticesProxy)
    NoticesProxy() = default;
    NoticesProxy(const char* path, const char* list) : path_(path), list_(list) {}

    // `done` gets {list, total}.
    virtual void AskPage(int kind, int page, int rows, const Callback<Json>& done,
                         const Callback<Json>& failed);

protected:
    const char *path_ = "", *list_ = ""; // where to ask, and where it stands in the reply
};

class NoticesView : public brask::uikit::BaseView {
    DESCRIBED(NoticesView)
    using Event = brask::events::GameCustomEvent;
    NoticesView() = default;
    NoticesView(const char* page, Event closes)
        : BaseView({.mPrefabPath = page,
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}),
          closes_(closes) {}

    void OnCreate() override;
    virtual void OnHide() { SendMessage(closes_); } // the way back was tapped

private:
    Event closes_{};
};

class NoticesController : public brask::uikit::BaseController {
    DESCRIBED(NoticesController)

    const NoticePages& PagesOf(int kind);
    // `done` hears that rows came, or false.
    void RefreshNextPage(int kind, const Callback<bool>& done);
    void Renew(int kind, const Callback<bool>& done); // what is new since it was last open
    void OpenHomePage(const std::string& userId);     // over this page, which comes back then

protected:
    using Event = brask::events::GameCustomEvent;
    void Bind(EnumUIView page, Event opens, Event closes, EnumGameModel model,
              EnumgGameProxy proxy);
    virtual void OnOpenView();
    virtual void OnClosed();    // the user has seen it
    virtual void OnChanged() {} // there are other rows, or they are no longer the same
    void OnCloseView();
    void RenewPage(); // if it is open
    // The user has changed something. Rows that are on their way may be from before that, and are asked for again.
    void Outdate() { ++changes_; }

    Ref<NoticesDataModel> mDataModel;
    Ref<NoticesProxy> mProxy;
    Ref<NoticesView> mView;

private:
    void Ask(int kind, int page,
             const std::function<void(const List<Shared<NoticeData>>&, int)>& came,
             const Callback<bool>& done);
    void OnFollowed(const std::string& whom, const int& follow);
    void OnEnd();

    EnumUIView page_{};
    int changes_ = 0, renewals_ = 0;
    Map<int, int> renewed_; // by kind, the last one that has come
};
