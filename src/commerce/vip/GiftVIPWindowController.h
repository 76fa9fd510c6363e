// GiftVIPWindowController: VIP time for a friend. It opens by its message, with the packs to choose from.
//
//   SendMessage(GameCustomEvent::GiftVIPWindowView_Open, payment->payment_vip);
#pragma once

#include "commerce/payment/ChargeOrder.h"
#include "commerce/payment/PaymentStruct.h"
#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class MasterData;
namespace engine {
class Button;
class InputField;
class Label;
} // namespace engine

class GiftVIPWindowView final : public brask::uikit::BaseView {
    DESCRIBED(GiftVIPWindowView)
    GiftVIPWindowView()
        : BaseView({.mPrefabPath = "VIP/VipGift/GiftVIPView", .mRootNodeLayer = UILayer::System}) {}
};

// The friend and the pack can be chosen in either order, and each choice refreshes the button. An
// outcome belongs to the friend for whom the order was sent, not to whoever is chosen when it
// comes.
class GiftVIPWindow final : public Behaviour {
    DESCRIBED(GiftVIPWindow)
    using Pack = Shared<PaymentStruct::MoneyTable>;

    void SetData(const Shared<PaymentStruct::PaymentVIP>& vip);
    // Somebody who shows already is updated in place, anybody else is added in front.
    void SendSelectFriend(const Shared<MasterData>& person); // none: nobody
    void OpenFriends();                                      // all of them
    void PresentVip();
    void Close();

protected:
    void Created() override;

private:
    void OnFriends(const List<Shared<MasterData>>& friends);
    // Gives back `person` itself if they aren't in the list.
    Shared<MasterData> RecordOf(const Shared<MasterData>& person) const;
    // `before` must be a copy, not the record in `person`, or no change would ever be seen.
    // `pause` is the wait before the next try and doubles up to a limit.
    void AwaitVip(const Shared<MasterData>& person, const Shared<MasterData>& before,
                  float pause = 5);
    void RefreshFriend();
    void MoneyTableSet(const Pack& pack);
    void OnPaid(ChargeOrder::Outcome outcome, const Shared<MasterData>& person);

    Ref<Node> m_friendsParent, m_toggleGrops;
    Ref<engine::Button> m_Presentbut;
    Ref<engine::InputField> m_messageInput;
    // Up to four from the server's answer, and in front of them a friend who was picked elsewhere.
    List<Shared<MasterData>> friends_; // those who show
    UntilThere asked_{this};
    // Null while nobody is chosen. Otherwise SendSelectFriend sees to it that this is also in
    // friends_, as the same object.
    Shared<MasterData> masterFriendSelect;
    // Null until a pack is chosen; it stays when another friend is picked or a gift is paid.
    Pack currentClickChargeData;
    Shared<PaymentStruct::PaymentVIP> vip_;
};

class GiftVIPAvaterItem final : public Behaviour {
    DESCRIBED(GiftVIPAvaterItem)

    void SetData(const Shared<MasterData>& person, bool isChosen);
    void Choose();

private:
    Ref<engine::Label> Name;
    Ref<Node> Chosen;
    Shared<MasterData> thidata;
};

class GiftVIPWindowController final : public brask::uikit::BaseController {
    DESCRIBED(GiftVIPWindowController)

    static Ref<GiftVIPWindowController> Instance() { return instance; }
    void Init() override;

private:
    // `vip` should hold a Shared<PaymentVIP>; with anything else the window gets no packs.
    void Open(const Any& vip);
    void Close();

    Ref<GiftVIPWindowView> view;
    // Empty until Init has run.
    static inline Ref<GiftVIPWindowController> instance;
};
