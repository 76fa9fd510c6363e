// UIPartyNewCtr: the hall of parties, and the way from there into one.
//
//   SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class RoomData;

class UIPartyNewView final : public brask::uikit::BaseView {
    DESCRIBED(UIPartyNewView)
    UIPartyNewView()
        : BaseView({.mPrefabPath = "Party/PartyView", .mRootNodeLayer = UILayer::Popup}) {}
};

class UIPartyNewCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIPartyNewCtr)

    static Ref<UIPartyNewCtr> GetInstance() { return instance; }
    // Closes what is open about parties and goes there, if the user may.
    static void EnterToRoom(const Shared<RoomData>& room);

    void Init() override;
    bool IsOpen() const { return bool(uIPartyNewView); }

private:
    void OnOpenView();
    void OnCloseView();

    static inline Ref<UIPartyNewCtr> instance;
    Ref<UIPartyNewView> uIPartyNewView;
};
