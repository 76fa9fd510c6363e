// UIPetController: opens the page of the user's pet at home, and shows there what happens with it.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/stack/HiddenPages.h"

class PetView;

class UIPetController final : public brask::uikit::BaseController {
    DESCRIBED(UIPetController)
    void Init() override;

private:
    void OnOpenPetView();
    void SwitchPetActionType(const Any& tab);
    void SwitchPetInterActive(const Any& on);
    void RefreshPetAttribute();
    void OnChangeUIState();
    void ShowPointer();
    void OnViewDestroy();
    void ShowRoom(bool show); // its buttons, which would lie under the card

    Ref<PetView> mView;
    HiddenPages room_;
    bool isRoomShown_ = true;
};
