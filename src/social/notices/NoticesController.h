// NoticesController: the base of the lists behind the inbox's rows. Each has a page, a model that keeps what has come,
// and a proxy that asks for more; MyMessNotices.h has them all.
//
//   SendMessage(GameCustomEvent::OPEN_MyMessFenSi_VIEW);
#pragma once

#include "net/http/UntilThere.h"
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

    Pages::List PageOf(int kind, int page, int rows = NoticePages::Rows) const;

protected:
    virtual Pages::List ListOf(int) const { return {path_, {}, list_}; }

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
    // What is new since it was last open. `done` hears when it is there.
    void Renew(UntilThere& first, int kind, const Callback<>& done);
    void OpenHomePage(const std::string& userId); // over this page, which comes back then

protected:
    using Event = brask::events::GameCustomEvent;
    void Bind(EnumUIView page, Event opens, Event closes, EnumGameModel model,
              EnumgGameProxy proxy);
    virtual void OnOpenView();
    virtual void OnClosed();    // the user has seen it
    virtual void OnChanged() {} // there are other rows, or they are no longer the same
    void OnCloseView();
    void RenewPage(); // if it is open
    virtual Shared<NoticeData> Read(const Json& row) const {
        return engine::FromJson<NoticeData>(row);
    }

    Ref<NoticesDataModel> mDataModel;
    Ref<NoticesProxy> mProxy;
    Ref<NoticesView> mView;

private:
    using Add = std::function<void(const List<Shared<NoticeData>>&, int total)>;
    bool Take(const Json& list, const Add& add); // false: it is none
    void OnFollowed(const std::string& whom, const int& follow);
    void OnEnd();

    EnumUIView page_{};
};
