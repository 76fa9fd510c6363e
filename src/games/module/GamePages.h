// GamePageView, GamePageController: the page of a game: a MoxForm on the top node of its template, and the messages that
// open and close it:
//
//   class DANOverView final : public GamePageView {
//       DESCRIBED(DANOverView)
//       DANOverView() : GamePageView("DANOverView") {}
//   };
//   DANOverController::DANOverController()
//       : GamePageController({EnumUIView::DANOverView, GameCustomEvent::OPEN_DANOVER_VIEW,
//                             GameCustomEvent::CLOSE_DANOVER_VIEW}) {}
#pragma once

#include "proto/records/MSceneType.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumUIView.h"

class MoxForm;

class GamePageView : public brask::uikit::BaseView {
    DESCRIBED(GamePageView)
    // The page below PersonCenter. With a type of room the room's own page makes way for it.
    explicit GamePageView(const char* page, MSceneType room = MSceneType::DEF)
        : page_(page), room_(room) {}

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    const char* page_;
    MSceneType room_;
    Ref<MoxForm> mview;
};

class GamePageController : public brask::uikit::BaseController {
    DESCRIBED(GamePageController)
    enum Closing { Ends, Hides };
    struct Page {
        EnumUIView view;
        brask::events::GameCustomEvent open, close;
        Closing closing = Ends;
    };
    explicit GamePageController(const Page& page) : page_(page) {}

    void Init() override;

private:
    void Open();
    void Close();

    Page page_;
};
