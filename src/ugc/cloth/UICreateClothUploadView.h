// UICreateClothUploadView: what becomes of a garment that is painted: one's own, or for sale, for how much and how many.
#pragma once

#include "ui/mvc/BaseView.h"

class ClothUploadTempleData;
class ElementUgcTypesResponse;
class UIUploadPopView;
namespace engine {
class Button;
class DropDown;
class InputField;
class Toggle;
} // namespace engine

class UICreateClothUploadView final : public brask::uikit::BaseView {
    DESCRIBED(UICreateClothUploadView)
    UICreateClothUploadView() : BaseView({.mPrefabPath = "Create/Create_UpladCloth"}) {}

    void OnCreate() override;
    void OnActive() override;
    void SetBusy(bool busy); // it is on its way to the server

private:
    void Begin();
    void InitSellType();
    void RenderDropdown(const Shared<ElementUgcTypesResponse>& clothdata);
    void SelectSellUpload(const bool& isOn);
    void OnStyleChange(const Any& data);
    void Confirm();
    void BackToEditClothView();

    Ref<engine::Toggle> mSelfToggle, mSellToggle;
    Ref<engine::InputField> mLimitInput;
    Ref<engine::DropDown> mSellTypeDropdown;
    Ref<engine::Button> mConfirmBtn;
    Ref<UIUploadPopView> mUploadPop;
    Ref<Node> sale_;
    Shared<ClothUploadTempleData> tempData;
    bool isBusy_ = false;
};
