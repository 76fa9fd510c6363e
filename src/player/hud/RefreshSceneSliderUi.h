// RefreshSceneSliderUi: the buttons over a room. Whoever needs some of them away holds a RoomButtons. What is tapped here
// leaves as an event of MessageTypes or opens a page. ActivityButtons, VehicleButtons and GuideHead, on the same node,
// have those of their matters; ActionWheel, PropBtnView and ExitPanel stand on nodes of their own.
#pragma once

#include "core/events/Watcher.h"
#include "player/hud/MoveHandle.h"
#include "ui/stack/RoomButtons.h"

class ExitPanel;
class PropBtnView;

ENUM(ShowGameViewBtnType, moveAndjump)

class RefreshSceneSliderUi final : public Behaviour {
    DESCRIBED(RefreshSceneSliderUi)

    // Another feature's own way out of here, in place of leaving for the hub, and whether one can record.
    static constexpr Event<bool, Callback<>> RefreshSceneBtnShow{"RefreshSceneBtnShow"};
    static constexpr Event<bool> AlotButtonShow{"AlotButtonShow"};

    // -- For the view ------------------------------------------------------------------------------------
    void ShowLrs(bool isShown);
    void ShowLrsStartGame(bool walks);
    void MoveYaoGan() { _movehandle->SetLrsPos(); }
    void VehicleEnter(bool hasLeft) { drives_.HoldIf(!hasLeft, RoomButtons::Stick); }
    void UpdateSceneTask();
    void HideUI();
    void KeepWayOut(bool keeps); // while all other buttons are hidden

    void setPartItemShow(bool show); // all of it, and the bag
    const Ref<MoveHandle>& Stick() const { return _movehandle; }
    void BackHome(const Callback<>& action); // to the hub, without a question

    // -- For the template ----------------------------------------------------------------------------------
    void Leave();
    void AlotButtonOnClick();
    void OpenActions();
    void OpenGuide();
    void OpenChannel();
    void Record();
    void Turn();

protected:
    void Created() override;
    void Destroyed() override;

private:
    void Listen(bool on);

    void OnRoomJoined();
    void ShowButtons();
    void ShowLinks(); // to what this room has

    // -- For features that only say "off" and "on" -----------------------------------------------------------
    void ShowActions(bool show) { actions_.HoldIf(!show, RoomButtons::Moves); }
    void SaveActions(bool show) { plays_.HoldIf(!show, RoomButtons::Moves); }
    void ShowBack(bool show) { back_.HoldIf(!show, RoomButtons::Out); }
    void ShowSettings(bool show) { settings_.HoldIf(!show, RoomButtons::Settings); }
    void ShowMoving(ShowGameViewBtnType type, bool show);

    void BtnShow(bool records, const Callback<>& action);
    void BackBtnFun();

    Ref<MoveHandle> _movehandle;
    Ref<Node> backBtn, guideBtn, yusheBtn, btn_ActionWheel, jumpBtn, recorabtn, AlotButton,
        xuanZhuan, channelBtn;
    Ref<ExitPanel> UIBack;
    Ref<PropBtnView> prop;

    RoomButtons actions_, plays_, back_, settings_, moving_;
    RoomButtons seated_, drives_, other_, all_; // `other_`: a feature that has taken backBtn over

    bool showguidebtn = false; // the scene has guides
    bool isJoined_ = false;
    std::optional<Callback<>> mBtnShowAction; // once another feature has taken backBtn over
    std::vector<Ref<Node>> hidden_;           // by setPartItemShow
};
