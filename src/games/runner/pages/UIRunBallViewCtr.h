// UIRunBallViewCtr: the way to the songs that one can hop to: it opens their room and lets the user choose.
//
//   SendMessage(GameCustomEvent::Open_RunBallStart, roomData);    // from outside
//   SendMessage(GameCustomEvent::Open_RunBallStartWithoutData);   // back from a song, in the same room
#pragma once

#include "room/Whereabouts.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIRunBallStrartView final : public brask::uikit::BaseView {
    DESCRIBED(UIRunBallStrartView)
    UIRunBallStrartView() : BaseView({.mPrefabPath = "MusicGame/RunBallView"}) {}
};

class UIRunBallViewCtr final : public brask::uikit::BaseController, public Whereabouts {
    DESCRIBED(UIRunBallViewCtr)

    static Ref<UIRunBallViewCtr> Instance() { return instance; }
    void Init() override;
    static void Register(); // for whoever enters such a room

    void CloseView(); // the songs, whose room stays
    void BackToHub();
    bool IsOpen() const; // true in a game, too
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;

private:
    void OpenRoom(const Any& roomData);
    void OpenView();
    void OnLost(); // the room can't be had
    void ShowHub();
    void ShowPages();

    static inline Ref<UIRunBallViewCtr> instance;
    Ref<UIRunBallStrartView> uIRunBallStrartView;
};
