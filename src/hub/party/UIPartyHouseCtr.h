// UIPartyHouseCtr: the sheet that shows who waits for a microphone in a party.
//
//   UIPartyHouseCtr::Model()->infoMgr.AddOrUpdateInfo(person);
//   Watcher::Dispatch(PartyHouseUI::RefeshAllPlayer);
#pragma once

#include "hub/party/MaiXuInfoMgr.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseView.h"

// Holds the queue apart from the sheet, so a person can be added whether or not the sheet is open.
class UIPartyHouseModel final : public brask::uikit::BaseModel {
    DESCRIBED(UIPartyHouseModel)

    MaiXuInfoMgr infoMgr;
};

class UIPartyHouseView final : public brask::uikit::BaseView {
    DESCRIBED(UIPartyHouseView)
    UIPartyHouseView()
        : BaseView({.mPrefabPath = "PartyView/CreatePartyView", .mRootNodeLayer = UILayer::Popup}) {
    }
};

class UIPartyHouseCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIPartyHouseCtr)

    static Ref<UIPartyHouseCtr> GetInstance() { return instance; }
    static Ref<UIPartyHouseModel> Model();

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    // Set by Init; GetInstance and Model rely on it.
    static inline Ref<UIPartyHouseCtr> instance;
    // Passed to UIManager for opening and closing alike; the queue isn't kept here but in the
    // model.
    Ref<UIPartyHouseView> uIPartyHouseView;
};
