// RoleCreateView: the steps of character creation. One sheet below the person shows what each of them asks.
#pragma once

#include "engine/scene/Tween.h"
#include "proto/records/SceneRoleSelectType.h"
#include "ui/mvc/BaseView.h"
#include "ui/widgets/SingleTaps.h"

namespace engine {
class Button;
class Image;
class InputField;
class Label;
class Picture;
class Toggle;
} // namespace engine
class RoleCreateTags;
class SystemMouldController;
class TimePicker;

class RoleCreateView final : public brask::uikit::BaseView {
    DESCRIBED(RoleCreateView)
    RoleCreateView()
        : BaseView({.mPrefabPath = "RoleCreate/UIRoleCreate", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;

    void Step1(); // gender
    void Step2(); // look, and the terms
    void Step3(); // birthday
    void Step4(); // name and picture
    void Step6(); // interests

    // On a stage, these follow its steps; see SceneRoleSceneCont.
    void BackBtn_RoleCreateFun(SceneRoleSelectType type);
    void Enter_InitPoint();
    void Enter_SelectGender();
    void Enter_InitData();
    void Enter_SelectRole();
    void BackBtnFun();

    void OpenSystemMouldList();
    void OpenErrorPop(const std::string& msg); // goes by itself
    void TellRefusal(const Json& reply);
    void AskNameAgain(const Json& reply); // which the server refuses, as one that somebody has
    void OpenEndPop(const Callback<>& toHomeCb, const Callback<>& toFaceCb);
    void CloseEndPop();

private:
    // What the sheet shows besides its title and button. Back leads to the step before; none: nowhere.
    struct Step {
        const char* funnel;
        const char* title;
        const char* more;
        const char* next;
        std::vector<Ref<Node>> parts;
        Callback<> onNext, onBack;
    };
    void Enter(const Step& step);
    Callback<> Leave(); // for who has a character; none otherwise
    void FindParts();
    void TakeBirth();
    void TakeGender(const Ref<engine::Toggle>& toggle, int gender);
    void Agree(bool agrees);
    void Rename(const std::string& name);
    void Propose(); // a name
    void SelectProposal();
    void PickPicture();
    void TakePicture(const std::string& path);
    void SendPicture(const Result<engine::Image>& picture);

    Ref<Node> mBottom; // the sheet with the looks above it
    Ref<engine::Label> mTitle1, mMore;
    Ref<engine::Button> mBackBtn, mNextBtn;
    Ref<Node> mSystemMould, mRandomNameRect, mGender, mTimePickerRect, mTagsRect, mPrivatePolicy;
    Ref<SystemMouldController> mSystemMouldController;
    Ref<engine::Picture> mRandomNameAvatar;
    Ref<engine::InputField> mRandomNameInput;
    std::string proposal_;
    Ref<engine::Toggle> mRandomNameFemale, mRandomNameMale, mPrivate_Agree;
    Ref<TimePicker> mTimePicker;
    Ref<RoleCreateTags> mTags;
    Ref<Node> mErrorPop, mEndPop;
    engine::Tween errorPopTween;
    Callback<> next_, back_;
    SingleTaps taps_;
};
