// Juno gives Milo a rose: both see it fly, with a banner, and he is happy. Then she gives him something that fills the
// screen of both, and from his card coins, which he takes once.
#include "commerce/gifts/GifPrefab.h"
#include "commerce/gifts/UIGifPrefab.h"
#include "commerce/gifts/UIGiftSendCtr.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Toggle.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "proto/records/MasterData.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

// Sends three gifts from the first player to the second and checks them on both screens: one that
// flies with a banner, one that fills the screen, and coins that change both purses. TourRose runs
// the three parts in turn, and each of them ends with a Meet, so that nobody starts on the next
// gift alone. She does the giving through the views, whose long node paths are put together from
// the constants here.
static const std::string catalogue = "UGUI/UILayerPop/UIGIftView/GiftView/Card/";
static const std::string asks = "UGUI/UILayerPop/GiftSendWishView/UIGiftSend/Sheet/Box/Content/";
static const std::string money =
    "UGUI/UILayerPop/GiftSendDetailView/UIGiftSendDetail/Sheet/Box/Content/";

// A hidden one counts as gone, so the same test serves for the beginning of an effect and,
// negated, for its end.
template <class T>
static bool IsThere() {
    auto all = Node::FindBehaviours<T>();
    return std::ranges::any_of(all, [](const auto& one) { return one->ThisNode().IsActive(); });
}

static bool IsActive(const std::string& node) {
    auto found = Node::FindInWorld(node);
    return found && found->IsActive();
}

// The receiver's record is made by hand, with just an id and a name. The wait for a cell at the
// end matters to Choose, which picks one by its place.
static void OpenGifts(Tour& tour, Two& two) {
    auto milo = Create<MasterData>();
    milo->user_id = two.Other()->AiUserId;
    milo->nickname = "Milo";
    CustomUtils::SendGift(milo, ESendGiftType::All, "GiftView");
    tour.Arrive(catalogue + "Gifts/Viewport/Content/Cells/gift(Clone)");
    two.Live(1);
}

// Of the gifts, from the first; a long list is scrolled there.
static void Choose(Tour& tour, int which) {
    auto cells = Node::FindInWorld(catalogue + "Gifts/Viewport/Content/Cells");
    // The toggle is set directly, so the cell needn't be in view. Counting starts at 0: 16 is the
    // seventeenth cell, and the list must be that long.
    cells->Child(which)->Get<engine::Toggle>()->SetOn(true);
    tour.Wait(0.1);
}

static void Rose(Tour& tour, Two& two) {
    if (two.isFirst) {
        OpenGifts(tour, two);
        tour.Snap("gifts");
    }
    // He has to be here before she gives, or the short flight could be over when he begins to
    // look.
    two.Meet("before the rose");
    if (two.isFirst)
        tour.Tap(catalogue + "Foot/Give");
    two.Expect("a rose", [] { return IsThere<GifPrefab>(); });
    two.Live(0.3);
    tour.Snap("flies");
    two.Expect("a banner", [] { return IsThere<GiftSendView>(); });
    two.Expect("he is happy", [&] {
        // Both look at the same person, who is the other one for her and the own player for him.
        // The cast brings the two kinds of Ref to one type.
        Ref<RoleBase> milo = two.isFirst ? Ref<RoleBase>(two.Other()) : OwnPlayer();
        return milo->curClipname == "hurray";
    });
    two.Live(0.3);
    tour.Snap("happy");
    // Flight and banner must both be gone, so that neither is left over when the whale comes.
    two.Expect("it is over", [] { return !IsThere<GifPrefab>() && !IsThere<GiftSendView>(); });
    two.Meet("a rose");
}

static void Whale(Tour& tour, Two& two) {
    if (two.isFirst) {
        OpenGifts(tour, two);
        Choose(tour, 16);
    }
    two.Meet("before the whale");
    if (two.isFirst)
        tour.Tap(catalogue + "Foot/Give");
    two.Expect("a whale on the whole screen", [] { return IsThere<UIGifPrefab>(); });
    two.Live(1.8);
    tour.Snap("whale");
    two.Expect("it is gone", [] { return !IsThere<UIGifPrefab>(); }, 20);
    two.Meet("a whale");
}

static void Coins(Tour& tour, Two& two) {
    const auto& purse = *MainAccountData::Instance()->userBase;
    // A copy, while purse refers to the account itself and shows each change. If both begin with
    // 500, she has to come to 400 and he to 600.
    const int before = purse.jb;
    if (two.isFirst) {
        SendMessage(GameCustomEvent::OPEN_OTHER_CARDVIEW, two.Other()->AiUserId);
        two.Live(1);
        tour.Snap("card");
        tour.Tap("btn_gift");
        two.Live(1.5);
        tour.Tap(asks + "btn_sendGold");
        two.Live(1);
        tour.Tap(money + "Amounts/2");
        tour.Tap(money + "Send");
        two.Live(0.5);
        tour.Snap("coins");
        tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
        two.Expect("she has paid", [&] { return purse.jb == before - 100; });
        SendMessage(GameCustomEvent::ON_GIFTSEND_CLOSE);
        two.Live(0.5);
        tour.Tap("UGUI/UILayerPop/GiftSendWishView/UIGiftSend/Sheet/Behind");
        two.Expect("the room's buttons again", [] { return IsActive("btn_showkuang"); });
        two.Live(1);
        tour.Snap("in-the-room-again");
    }
    // The coins are paid by now, so he doesn't look for them too early.
    two.Meet("coins");
    if (!two.isFirst) {
        two.Live(1);
        tour.Tap("btn_showkuang");
        two.Live(1);
        tour.Snap("coins-came");
        tour.Tap("btn_get");
        two.Expect("he has them", [&] { return purse.jb == before + 100; });
        // With the button gone he can't take them a second time.
        two.Expect("once", [] { return !IsActive("btn_get"); });
        two.Live(1);
        tour.Snap("taken");
    }
    two.Meet("the end");
}

void TourRose(Tour& tour) {
    Two two(tour, "playground");
    two.isFirst ? StandAt({-1.5f, 0, 4}, 0) : StandAt({1.5f, 0, 4}, 0);
    two.Live(1);
    two.Meet("side by side");
    Rose(tour, two);
    Whale(tour, two);
    Coins(tour, two);
}
