// PetView: the user's pet at home: the paw over it and the card that it opens. UIPetController opens it.
#pragma once

#include "inventory/pets/PetActionData.h"
#include "ui/mvc/BaseView.h"

class PetInterBtn;

class PetView final : public brask::uikit::BaseView {
    DESCRIBED(PetView)
    PetView() : BaseView({.mPrefabPath = "Pet/UIPet", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void OnActive() override;

    void ShowActionTypeList();
    void ShowActionList(EnumPetActionType type);
    void RefreshPetAttribute();
    void ShowBottom(bool show);
    void ShowPointer(bool show); // the area in which a finger moves the hands

private:
    Ref<Node> mPointer, mBottom, mActionTypeContent, mActionContent, mActionCell, mActionTypeCell;
    Ref<PetInterBtn> mPetInterBtn;
};
