// Juno gives Mia a rose that she has, then coins, from their chat. Mia gives her some back.
#include "commerce/gifts/UIGiftCtr.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/UIChatShow.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static const std::string catalogue = "UGUI/UILayerPop/UIGIftView/GiftView/";
static const std::string asks = "UGUI/UILayerPop/GiftSendWishView/UIGiftSend/Sheet/Box/Content/";
static const std::string money =
    "UGUI/UILayerPop/GiftSendDetailView/UIGiftSendDetail/Sheet/Box/Content/";

// The button has to be there already, so callers arrive at it first.
static bool CanGive(const std::string& button) {
    return Node::FindInWorld(button)->Get<engine::Button>()->IsInteractable();
}

// Goes through the lines of all chats found and adds one for each line whose sub_type is that of
// coins. TourGifts expects one after a rose and coins, so the rose must not count here.
static int CountGifts() {
    int count = 0;
    for (const auto& chat : Node::FindBehaviours<UIChatShow>())
        for (const auto& line : chat->Lines())
            count += line->message->sub_type == int(ChatType::zengSong_jb);
    return count;
}

// With two thumbs; and the answer is lost.
static void TakeCoins(Tour& tour, const Guest& guest) {
    const int before = MainAccountData::Instance()->userBase->jb;
    // Asks the server to lose one answer to the call that takes the present. The address is that
    // of the call with /trouble/ in place of /api/. It has to be done before the button is
    // clicked, hence SendAndWait.
    engine::WebRequest::Make("POST",
                             engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") +
                                 PROTOCOLS::message_messagePrivateObtain,
                             "lose=1&times=1", "application/x-www-form-urlencoded")
        ->SendAndWait();
    guest.Ask(PROTOCOLS::sendGiftsWishMoney,
              {{"uid", OwnId()}, {"type", "1"}, {"count", "30"}, {"message", "For you"}});
    // Looks the button up anew at each call and gives null both when it is missing and when it is
    // hidden, so one function serves to wait for its coming and for its going.
    auto get = [] {
        auto button = Node::FindInWorld("btn_get");
        return button && button->IsActive() ? button : nullptr;
    };
    tour.Until([&] { return bool(get()); }, "hers don't come", 30);
    // No wait lies between the clicks, so the second comes before the first can have been
    // answered.
    for (int i = 0; i < 2; ++i)
        get()->Get<engine::Button>()->Click();
    tour.Until([&] { return !get(); }, "they can be taken for ever", 30);
    // The sum is compared exactly: from 500 coins the wait ends at 530, while 560, the present
    // taken twice, would not do.
    tour.Until([&] { return MainAccountData::Instance()->userBase->jb == before + 30; },
               "thirty coins didn't come once");
    tour.Arrive("UICommonGet");
    tour.Picture("taken");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Vanish("UICommonGet");
}

void TourGifts(Tour& tour) {
    SignInAsJuno(tour);
    // A reference to the live account, so purse.jb follows each change. What is to be compared
    // later has to be copied into an int, as before is below.
    const auto& purse = *MainAccountData::Instance()->userBase;

    auto guest = Create<Guest>(*PROTOCOLS::URL, "Mia");
    MakingFriendProxy::ConcernFriend(guest->id, MakingFriendProxy::None);
    ChatController::Open(guest->id, ChatDataModel::FromFriends, "");
    tour.Arrive("GiftButton");
    tour.Tap("GiftButton");
    tour.Arrive(asks + "btn_sendGift");
    tour.Tap(asks + "btn_sendGift");
    tour.Arrive(catalogue + "Card/Gifts/Viewport/Content/Cells/gift(Clone)");
    tour.Picture("gifts");
    tour.Tap(catalogue + "Card/Foot/Give"); // a rose that she has
    // The catalogue's view going away is the sign that the rose was sent.
    tour.Until([] { return !UIGiftCtr::Instance()->uIGIftView; }, "nothing was given");

    tour.Tap("GiftButton");
    tour.Arrive(asks + "btn_sendGold");
    tour.Picture("what");
    tour.Tap(asks + "btn_sendGold");
    tour.Arrive(money + "Send");
    tour.Wait(0.5);
    // Send is tried in two states that must keep it off: without a number, and with more than she
    // owns. The amount picked afterwards has to switch it on again.
    tour.Expect(!CanGive(money + "Send"), "nobody knows how many yet");
    tour.Tap(money + "Number");
    tour.Type("99999999");
    tour.Expect(!CanGive(money + "Send"), "she hasn't got so many");
    tour.Picture("too-many");
    tour.Tap(money + "Amounts/2");
    tour.Picture("coins");
    // Read before Send is tapped, since the answer changes purse.jb. The amount picked above is
    // 100, so 500 coins have to become 400.
    const int before = purse.jb;
    tour.Tap(money + "Send");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Until([&] { return purse.jb == before - 100; }, "the coins are still hers");
    SendMessage(GameCustomEvent::ON_GIFTSEND_CLOSE);
    SendMessage(GameCustomEvent::ON_SENDGIFT_CLOSE);
    tour.Picture("in-the-chat");
    // Exactly one line is expected, so a present shown once on sending and again when the server
    // reports it would fail.
    tour.Expect(CountGifts() == 1, "the chat doesn't have them once");
    // Runs before the chat is left, because Mia's coins are taken from it.
    TakeCoins(tour, *guest);
    tour.Tap("UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/Top/Back");
}
