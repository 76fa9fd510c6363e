// UIDDTCtr: leads into the hall where shows of posts are played:
//
//   SendMessage(GameCustomEvent::OPEN_DDTC, post); // with that one first
//
// Without a post the page alone opens, and UIDDTCtr::DDTEnterDDTFun leads in.
#pragma once

#include "core/events/Watcher.h"
#include "room/Whereabouts.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/stack/HiddenPages.h"

class CircleData;
class DongTaiPTK;
class RoomData;

class UIDDTView final : public brask::uikit::BaseView {
    DESCRIBED(UIDDTView)
    UIDDTView() : BaseView({.mPrefabPath = "Dongdedongtai/DongDTai"}) {}

    Ref<DongTaiPTK> dongTaiPTK;

    void OnCreate() override;
    void CloseView();
};

class UIDDTCtr final : public brask::uikit::BaseController, public Whereabouts {
    DESCRIBED(UIDDTCtr)

    static constexpr Event<Shared<CircleData>> DDTEnter{"DDTENTETDATA"}; // in, with that one first
    static constexpr Event<> DDTEnterScene{"DDTENTETDATAScene"}; // the hall stands around the user
    static constexpr Event<> DDTEnterDDTFun{"DDTEnterDDTFun"};   // in
    static constexpr Event<> DDTCloseFun{"DDTCLOSEFUN"};         // out of the hall

    void Init() override;
    static void Register(); // for whoever comes from elsewhere than a post

    static Ref<UIDDTCtr> Instance() { return instance; }
    const Ref<UIDDTView>& View() const { return uIDDTView; } // none while it is closed

    // The pages from which the user came make room for the hall, and come back when it is left, or the studio to which
    // it led.
    void HidePages();
    void ShowPages() { pages_.Show(); }
    static void BackToPages();
    static bool LeadsBack(); // whether the user is in one of these places, or on the way there
    void Leave(const Callback<>& left) override;

private:
    void OnOpenView(const Any& post);
    void EnterRoom(const Shared<RoomData>& room);
    static void ComeIn(const Shared<RoomData>& room);

    static inline Ref<UIDDTCtr> instance;
    Ref<UIDDTView> uIDDTView;
    HiddenPages pages_;
};
