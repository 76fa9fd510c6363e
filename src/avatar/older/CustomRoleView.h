// CustomRoleView: the page of the older avatar editor. Its sheet can be dragged up and down. New users go through it step by
// step: on the stage where characters are made they choose clothes and a face and look at the whole; elsewhere face,
// body and clothes.
#pragma once

#include "avatar/editor/UICharacterView.h"
#include "avatar/record/MouldReplies.h"
#include "engine/scene/Tween.h"
#include "ui/widgets/SingleTaps.h"

class UGUIDargEvent;

class CustomRoleView final : public UICharacterView {
    DESCRIBED(CustomRoleView)

    void ParseViewCfgData() override;
    void OnCreate() override;
    void OnActive() override;
    void OnDeactive() override;

    void FromRoleCreateInit(); // the first step

    // How high the sheet is: 0 low, 1 as usual, 2 high.
    void BottomMoveTo(int position, float seconds);

    void OpenElementList(const List<Element>& elements, int page) override;
    void CloseElementList() override;
    void RefreshElementTypeRedpoint() override;

protected:
    void Begin() override;
    void OnClickBack() override;
    void OnClickConfirm() override;
    void OnNobody() override;

private:
    void Drag(float way);
    void DragEnd();
    void ShowThirdKinds(const Kind& kind);
    void ShowNewThirds();
    void SwitchClothElement(const Kind& kind, const std::string& third_id);

    // CustomRoleSteps.cpp
    struct Step {
        const char* title;
        std::vector<Page> pages; // none: only the avatar shows
        const char* next;
        Callback<> onNext, onBack;
    };
    void Enter(const Step& step);
    void Outfit();
    void Step1(); // body
    void Step2(); // face, or clothes
    void Complete();
    void ShowConfirm();
    void SaveAndLeave();
    void BackBtn_RoleCreateFun(const Any& step);
    void ShowPanel(bool isShown);

    Ref<Node> bottom, foot; // the sheet, and the buttons below it
    int CurBottomPos = 1;
    engine::Tween slide_, later_;
    Callback<> next_, back_;
    std::vector<std::pair<Ref<Node>, Shared<VantaClient::UserElementThirdTypeData>>> thirds_;
    SingleTaps taps_;
    bool hasArrived_ = false; // the avatar, where it is dressed
};
