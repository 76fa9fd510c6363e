// FormView, PageController: a page that is a MoxForm on the top node of its template, and the messages that open and
// close a page:
//
//   class MessageView final : public FormView {
//       DESCRIBED(MessageView)
//       MessageView() : FormView({.mPrefabPath = "PersonCenter/Message", .mRootNodeLayer = UILayer::Popup}) {}
//   };
//   MessageController::MessageController()
//       : PageController({EnumUIView::MessageView, GameCustomEvent::OPEN_MESSAGE_VIEW,
//                         GameCustomEvent::CLOSE_MESSAGE_VIEW}) {}
#pragma once

#include "proto/records/MSceneType.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumUIView.h"

class MoxForm;

class FormView : public brask::uikit::BaseView {
    DESCRIBED(FormView)
    // With a type of room it tells that this game has come.
    explicit FormView(brask::uikit::ViewCfgTemplate page, MSceneType room = MSceneType::DEF)
        : BaseView(std::move(page)), room_(room) {}

    void OnCreate() override;
    void OnActive() override;
    void OnUncovered() override {} // the form is as it was left
    void OnDestroy() override;

private:
    Ref<MoxForm> mview;
    MSceneType room_;
};

class PageController : public brask::uikit::BaseController {
    DESCRIBED(PageController)
    enum Closing { Ends, Hides };
    struct Page {
        EnumUIView view;
        brask::events::GameCustomEvent open, close;
        Closing closing = Ends;
    };
    explicit PageController(const Page& page) : page_(page) {}

    void Init() override;

protected:
    void Open();
    void Close();

private:
    Page page_;
    Ref<brask::uikit::BaseView> view_;
};
