// RefreshSceneSliderUi: the buttons over a room. Features show, hide and take over what they need by events
// of MessageTypes; what is tapped here leaves as an event or opens a page. ActionWheel and ExitPanel stand
// on nodes of their own.
#pragma once

#include "core/events/Watcher.h"
#include "engine/controls/Button.h"
#include "player/hud/MoveHandle.h"

class ActionWheel;
class ExitPanel;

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
    void VehicleEnter(bool hasLeft) { Show(_movehandle, hasLeft); }
    void HideUI();

    void SetHandleState(bool takesTouches); // of the joystick
    void setPartItemShow(bool show);        // all of it
    const Ref<MoveHandle>& Stick() const { return _movehandle; }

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
    using Button = Ref<engine::Button>;

    template <class T>
    static void Show(const Ref<T>& part, bool show) {
        if (part)
            part->ThisNode().SetActive(show);
    }
    void Listen(bool on);
    bool IsGuided() const; // says so too

    void OnRoomJoined();
    void ShowGuideButton();
    void ShowActions(bool show);
    void SaveActions(bool show);
    void ShowBack(bool show) { Show(backBtn, show); }
    void ShowSettings(bool show) { Show(AlotButton, show); }
    void ShowMoving(ShowGameViewBtnType type, bool show);

    void JumpEnterHandle(const Ref<Node>&);
    void JumpExitHandle(const Ref<Node>&);

    void BackHome(const Callback<>& action);
    void BtnShow(bool records, const Callback<>& action);
    void BackBtnFun();

    Ref<MoveHandle> _movehandle;
    Button backBtn, guideBtn, yusheBtn, jumpBtn, recorabtn, AlotButton, xuanZhuan, channelBtn;
    Ref<ActionWheel> btn_ActionWheel;
    Ref<ExitPanel> UIBack;

    bool showguidebtn = false;  // the scene has guides
    bool yusheorigstate = true; // of yusheBtn, while something hides it
    bool isTakenOver_ = false;  // backBtn is another feature's
    Callback<> mBtnShowAction;
    std::vector<Ref<Node>> hidden_; // by setPartItemShow
};
