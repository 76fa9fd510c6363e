// NPCGuideSendGiftController: buttons over those who help the newbie guide: one gives them something, the other one
// strokes the pet.
//
//   auto offer = Create<NPCGuideSendGiftClass>();
//   offer->role = *NPCGuideSendGiftTrigger::mNpcguiderole;
//   SendMessage(GameCustomEvent::OPEN_NPCGuideSendGift_VIEW, offer);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

ENUM(NPCGuideSendGiftType, SendGiftButton, PetMoxButton, end)

class NPCGuideSendGiftClass final : public Record {
    DESCRIBED(NPCGuideSendGiftClass)
    Ref<Node> role; // over whom the button is
    Text userid;    // whose card it opens
    NPCGuideSendGiftType type = NPCGuideSendGiftType::SendGiftButton;
};

class UINPCGuideSendGift_Button final : public Behaviour {
    DESCRIBED(UINPCGuideSendGift_Button)
    void OnShow(const NPCGuideSendGiftClass& offer);
    void Btn_ClickBtn();

protected:
    void LateFrame() override;

private:
    void Stroke();

    Ref<Node> mFollow;
    Text muserId;
    NPCGuideSendGiftType mType = NPCGuideSendGiftType::end;
};

class UINPCGuideSendGift final : public Behaviour {
    DESCRIBED(UINPCGuideSendGift)
    void OnShowData(const NPCGuideSendGiftClass& offer, bool isEnter);
    Ref<Node> GiftButton; // the buttons are copies of it

protected:
    void Created() override;

private:
    void InitNewbieGuideConfig(); // offers the button to the guide

    Map<Ref<Node>, Ref<Node>> mSendGiftDic; // the buttons, by whom they are over
    Ref<Node> mShowItem;                    // the one to which the guide points
};

class NPCGuideSendGiftView final : public brask::uikit::BaseView {
    DESCRIBED(NPCGuideSendGiftView)
    NPCGuideSendGiftView()
        : BaseView({.mPrefabPath = "NPCGuideSendGift/UINPCGuideSendGift",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
    void ShowAllData(const NPCGuideSendGiftClass& offer, bool isEnter);
};

// Kept for scripts, which find them by their ids.
class NPCGuideSendGiftDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(NPCGuideSendGiftDataModel)
};
class NPCGuideSendGiftProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(NPCGuideSendGiftProxy)
};

class NPCGuideSendGiftController final : public brask::uikit::BaseController {
    DESCRIBED(NPCGuideSendGiftController)
    void Init() override;

private:
    void OnOpenView(const Any& offer);
    void OnCloseView();
    void NPCGuideSendGiftEnter(const Ref<Node>& zone, const std::string& userId);
    void NPCGuideSendGiftExit(const Ref<Node>& zone);

    Ref<NPCGuideSendGiftView> mView;
    bool mTQvTriggerEventIsEnter = false; // somebody was met a moment ago
};
