// RefreshSceneSliderUi: the buttons over a room. Features show, hide and take over what they need by events
// of MessageTypes; what is tapped here leaves as an event or opens a page. ActivityButtons, VehicleButtons and
// GuideHead, on the same node, have those of their matters; ActionWheel, PropBtnView and ExitPanel stand on
// nodes of their own.
#pragma once

#include "core/events/Watcher.h"
#include "player/hud/MoveHandle.h"

class ExitPanel;
class PropBtnView;

ENUM(ShowGameViewBtnType, moveAndjump)

class RefreshSceneSliderUi final : public Behaviour {
    DESCRIBED(RefreshSceneSliderUi)

    // Another feature's own way out of here, in place of leaving for the hub, and whether one can record.
    static constexpr Event<bool, Callback<>> RefreshSceneBtnShow{"RefreshSceneBtnShow"};
    static constexpr Event<bool> AlotButtonShow{"AlotButtonShow"};

    // -- For the view ------------------------------------------------------------------------------------
    void ShowGameEntry(int roomType); // the buttons that a game leaves
    void ShowLrs(bool isShown);
    void ShowLrsStartGame(bool walks);
    void MoveYaoGan() { _movehandle->SetLrsPos(); }
    void VehicleEnter(bool hasLeft) { _movehandle->ThisNode().SetActive(hasLeft); }
    void UpdateSceneTask();
    void HideUI();
    void KeepWayOut(bool keeps); // while all other buttons are hidden

    void SetHandleState(bool takesTouches); // of the joystick
    void setPartItemShow(bool show);        // all of it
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
    void ShowLinks(); // to what this room has
    void ShowActions(bool show);
    void SaveActions(bool show);
    void ShowBack(bool show) { backBtn->SetActive(show); }
    void ShowSettings(bool show) { AlotButton->SetActive(show); }
    void ShowMoving(ShowGameViewBtnType type, bool show);

    void BtnShow(bool records, const Callback<>& action);
    void BackBtnFun();

    Ref<MoveHandle> _movehandle;
    Ref<Node> backBtn, guideBtn, yusheBtn, btn_ActionWheel, jumpBtn, recorabtn, AlotButton,
        xuanZhuan, channelBtn;
    Ref<ExitPanel> UIBack;
    Ref<PropBtnView> prop;

    bool showguidebtn = false;     // the scene has guides
    bool areActionsWanted_ = true, areActionsTaken_ = false; // by something that plays
    bool isJoined_ = false;
    bool isTakenOver_ = false; // backBtn is another feature's
    Callback<> mBtnShowAction;
    std::vector<Ref<Node>> hidden_; // by setPartItemShow
};
