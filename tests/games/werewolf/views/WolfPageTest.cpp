// The page over the fire, as the game's controllers drive it and as a finger uses it.
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/controls/TimeRing.h"
#include "engine/input/Pointers.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Rectangle.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSUserItem.h"
#include "games/werewolf/views/LRSView.h"
#include "games/werewolf/views/LRSuserplane.h"
#include "player/PlayerController.h"
#include "proto/werewolf.pb.h"
#include "tests/player/OwnAvatar.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/widgets/BackKey.h"

using M = LRSmessages;

namespace {

// Opens the page through its controller and seats three people: own at 5, b at 1 and c at 7. Tests
// then dispatch the game's messages or call the page's views, and read the result from its nodes
// by path.
class WolfPageTest : public UiRoots {
protected:
    WolfPageTest() {
        HoldSideways();
        AllowErrors("ai  not   exist"); // only the page is there
        MainAccountData::Instance() = Create<MainAccountData>();
        // The account is filled before anybody sits down, so that the user called "own" can be
        // known as the one who holds this phone.
        MainAccountData::Instance()->userBase->user_id = "own";
        MainAccountData::Instance()->userBase->nickname = "Juno";
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::LRSController,
                                                                   "LRSController");
        LRSController::GetInstance()->OnOpenView();
        Run(0.1);
        own = Sit("own", 5);
        b = Sit("b", 1);
        c = Sit("c", 7);
    }

    // Stores the user and tells the page with LRSreadyok; the same message with false empties the
    // seat again. The user returned is the shared one, so a test may change it and dispatch it
    // anew.
    static Shared<LRSUser> Sit(const std::string& id, int sit) {
        auto user = LRSDataCtr::Instance()->SetData(id, sit);
        Watcher::Dispatch(M::LRSreadyok, user, true);
        Run(0.04);
        return user;
    }
    // Appends instead of assigning, so a choice told twice would show as "cc". The string is
    // captured by reference and has to outlive the offer.
    static void Offer(const List<std::string>& among, std::string& hit) {
        PlayerChoice::Instance()->Begin({among, [&hit](const std::string& whom) { hit += whom; }});
    }
    static Ref<LRSView> Page() { return LRSController::View(); }
    // Throws with the path instead of returning null, so a renamed node is named in the failure
    // and doesn't crash the test.
    static Ref<Node> Part(const std::string& path) {
        auto part = Page()->Frame()->Find(path);
        if (!part)
            throw Error("there is no " + path);
        return part;
    }
    static bool Shows(const std::string& path) { return Part(path)->IsActive(); }
    static std::string Text(const std::string& path) {
        return Part(path)->GetBelow<engine::Label>()->Text();
    }
    // Seats 1 to 6 are on the left and the others on the right: 7 gives "userPlane/Right/Seat7".
    static std::string Seat(int sit) { // and what is in it
        return Format("userPlane/{0}/Seat{1}", sit < 7 ? "Left" : "Right", sit);
    }

    Shared<LRSUser> own, b, c;
};

} // namespace

TEST_F(WolfPageTest, SeatsShowWhatOneKnows) {
    struct {
        std::function<void(bool)> say;
        const char* part;
    } marks[] = {
        {[](bool on) { Watcher::Dispatch(M::LRSwolfkilltip, on, on ? 7 : -1); }, "/wolfkilltip"},
        {[](bool on) { Watcher::Dispatch(M::LRSjingzhanghandtip, on ? 7 : -1); },
         "/jingzhanghandtip"},
        {[](bool on) { Watcher::Dispatch(M::LRSshowjingzhangidentityicon, 7, on); },
         "/jingzhangtip"},
        {[](bool on) { Watcher::Dispatch(M::LRSfayantip, on, 7); }, "/Ring/yuyintip"},
        {[](bool on) { Watcher::Dispatch(M::LRSshowcheckidentity, 7, on ? 3 : 0); },
         "/Known/guess"},
        {[](bool on) { Watcher::Dispatch(M::LRSshowdeadtip, on, 7, 2); }, "/deadtip"},
        {[](bool on) {
             Watcher::Dispatch(M::LRScloseallReadygou, on, on ? 7 : -1, SelectGouGouType::duyao);
         },
         "/duyao"},
    };
    // Seat 1 is looked at too, as a mark that lit up at every seat would otherwise pass. To take a
    // mark away, some messages name the seat again and others send -1 in its place.
    for (const auto& mark : marks) {
        mark.say(true);
        EXPECT_TRUE(Shows(Seat(7) + mark.part)) << mark.part;
        EXPECT_FALSE(Shows(Seat(1) + mark.part)) << mark.part;
        mark.say(false);
        EXPECT_FALSE(Shows(Seat(7) + mark.part)) << mark.part;
    }
    Watcher::Dispatch(M::LRSyuyanjiaresult, false, 7);
    EXPECT_TRUE(Shows(Seat(7) + "/Known/wolf"));
    EXPECT_FALSE(Shows(Seat(7) + "/Known/good"));
    // The last number picks the word, 2 for "Offline" and 1 for "Out". The second message replaces
    // the first without the mark being hidden in between.
    Watcher::Dispatch(M::LRSshowdeadtip, true, 7, 2);
    EXPECT_EQ(Text(Seat(7) + "/deadtip"), "Offline");
    Watcher::Dispatch(M::LRSshowdeadtip, true, 7, 1);
    EXPECT_EQ(Text(Seat(7) + "/deadtip"), "Out");
}

TEST_F(WolfPageTest, OwnCardTurnsOver) {
    own->identity = eLRSIdentity::Prophet_yuyanjia;
    Watcher::Dispatch(M::LRSsetIdentity, own);
    // The result is also written on the card, which makes the card a secret worth turning over.
    Watcher::Dispatch(M::LRSyuyanjiaresult, false, 7);
    Run(0.1);
    EXPECT_EQ(Text("myCard/Plate/Words/title"), "Stargazer");
    EXPECT_TRUE(Text("myCard/Plate/Words/more").contains("is a wolf"));
    Tap(Part("myCard/Plate"));
    EXPECT_EQ(Text("myCard/Plate/Words/title"), "Your card") << "others look at this phone";
    EXPECT_FALSE(Text("myCard/Plate/Words/more").contains("wolf"));
    Watcher::Dispatch(M::LRSShowmovehandle, true);
    EXPECT_FALSE(Shows("myCard/Plate")) << "the stick is there";

    // The card has to cope with there being no own user, and says so when the stick gives its
    // place back.
    LRSDataCtr::Instance()->selfUser = nullptr; // somebody who came too late for a seat
    Watcher::Dispatch(M::LRSShowmovehandle, false);
    EXPECT_EQ(Text("myCard/Plate/Words/title"), "You are watching");
}

TEST_F(WolfPageTest, OnlyWhoeverMayBeChosenCanBe) {
    std::string killed;
    // The second name has no seat on the page. It must be passed over without spoiling the offer
    // for c.
    Offer({"c", "somebody who left"}, killed);
    Tap(Part(Seat(1))); // a tap here chooses nobody
    Tap(Part(Seat(2))); // nor does one where nobody sits
    EXPECT_FALSE(Shows("Actions/sureBtn"));
    // The first tap only chooses. The button that appears then sends the choice, and both it and
    // the ring's mark go once that is done.
    Tap(Part(Seat(7)));
    EXPECT_EQ(killed, "") << "one tap is not enough";
    Tap("sureBtn");
    EXPECT_EQ(killed, "c");
    EXPECT_FALSE(Shows("Actions/sureBtn"));
    EXPECT_FALSE(Shows(Seat(7) + "/Ring/chosentip"));
}

TEST_F(WolfPageTest, NobodyIsHitWhoseNameTheButtonDidntShow) {
    std::string killed;
    Offer({"b", "c"}, killed);
    Tap(Part(Seat(1)));
    auto middle = [](const Ref<Node>& node) {
        return engine::Canvas::ToPixel(*node, node->Rectangle().Area().Centre());
    };
    // The order matters. The button is pressed while b is chosen, then lifting the first finger
    // chooses c, then the button is released. That release must hit neither of them; only a new
    // tap, made when the button shows c, counts.
    engine::Touch::Down(middle(Part(Seat(7))), 1);
    engine::Touch::Down(middle(Part("Actions/sureBtn")), 2);
    engine::Touch::Up(1);
    engine::Touch::Up(2);
    Run(0.1);
    EXPECT_EQ(killed, "");
    Tap(Part("Actions/sureBtn"));
    EXPECT_EQ(killed, "c");
}

TEST_F(WolfPageTest, SeatsMayEmptyWhileOneChooses) {
    std::string exiled;
    Watcher::Dispatch(M::LRSshowdeadtip, true, 1, 2);
    Page()->operaPlane->FangZhuTime(20);
    Offer({"b", "c"}, exiled);
    Run(0.1);
    auto people = Part("fangzhuplane/Panel/People");
    auto shown = [&] {
        return std::ranges::count_if(people->Children(),
                                     [](Node* cell) { return cell->IsActive(); });
    };
    // b is chosen and then leaves. The choice has to go with the person, or the vote below would
    // exile somebody who isn't there.
    PlayerChoice::Instance()->Choose("b");
    Watcher::Dispatch(M::LRSreadyok, b, false);
    Run(0.1);
    EXPECT_EQ(shown(), 2);
    Tap(Part("fangzhuplane/Panel/Foot/Vote"));
    EXPECT_EQ(exiled, "");
    // The seat is cleared of both marks, so whoever sits down next doesn't inherit them.
    EXPECT_FALSE(Shows(Seat(1) + "/deadtip")) << "nobody is offline there";
    EXPECT_FALSE(Shows(Seat(1) + "/Ring/canclicktip"));
}

TEST_F(WolfPageTest, TheVillageVotes) {
    std::string exiled;
    Watcher::Dispatch(M::LRSshowdeadtip, true, 1, 1);
    Page()->operaPlane->FangZhuTime(20);
    Offer({"c"}, exiled);
    Run(0.1);
    Tap(Part("fangzhuplane/Panel/Foot/Vote")); // nobody is chosen yet
    EXPECT_EQ(exiled, "");
    auto people = Part("fangzhuplane/Panel/People");
    std::vector<Ref<Node>> cells;
    // Inactive cells are passed over, since the list may keep some that show nobody.
    for (Node* cell : people->Children())
        if (cell->IsActive())
            cells.emplace_back(cell);
    ASSERT_EQ(cells.size(), 3u);
    // The cells follow the seats: b at 1, own at 5, c at 7. So the first is b, who is out and not
    // on offer, and the third is c.
    Tap(cells[0]); // this player is out
    Tap(cells[2]);
    Tap(Part("fangzhuplane/Panel/Foot/Vote"));
    EXPECT_EQ(exiled, "c");
    Watcher::Dispatch(M::LRSclosefangzhuvoteplane);
    EXPECT_FALSE(Shows("fangzhuplane"));

    Page()->operaPlane->FangZhuTime(20); // a tie
    Run(0.1);
    Tap(Part("fangzhuplane/Panel/Foot/giveBtn"));
    // The time is told again and again while the vote lasts. Once somebody has answered, such a
    // call may only move the clock and not bring the panel back.
    Page()->operaPlane->FangZhuTime(19);
    EXPECT_FALSE(Shows("fangzhuplane")) << "who has answered sees the fire again";
    EXPECT_EQ(Text("titleBar/time/left"), "0:19");
}

TEST_F(WolfPageTest, TheStoryGoesOnBelowWhoeverReadsWhatWasBefore) {
    // Pushes the same event several times and lets the list settle; with 0 it only lets time pass.
    auto happens = [](int times) {
        Protos::WEventPush push;
        push.E.Make().Topic = unsigned(eLRSEvent::EventPoliceApplyStart);
        for (int i = 0; i < times; ++i)
            LRSEventCtr::Instance()->EventPush(push);
        Run(0.1);
    };
    happens(30);
    auto page = Page()->topView;
    page->DuiJuClick();
    Run(0.1);
    auto story = Part("infoplane")->GetBelow<engine::ListView>();
    // The number asked for is the count of events so far: 30 here, 32 after two more, and 34 or 35
    // at the end.
    EXPECT_TRUE(story->IsInSight(30));
    happens(2);
    EXPECT_TRUE(story->IsInSight(32));
    // The reader has gone back to an older entry, and what happens now must not pull them away
    // from it.
    story->MoveTo(9);
    happens(2);
    EXPECT_TRUE(story->IsInSight(9));
    // Opening the story again leads to its end, whether something happened while it was closed or
    // not.
    for (int more : {0, 1}) {
        page->DuiJuClick();
        happens(more);
        page->DuiJuClick();
        Run(0.1);
        EXPECT_TRUE(story->IsInSight(34 + more)) << "opened anew";
    }
}

TEST_F(WolfPageTest, TheStoryCoversNothingThatIsSaidMeanwhile) {
    Watcher::Dispatch(M::LRSplayspineani, ZhenYanType::BiYan_Xiao_loop, Callback<>());
    const float middle = Page()->Frame()->Rectangle().Area().Centre().x;
    for (const char* said : {"Eyes/zhenyannode/slidergameobj", "tipshowPlane/Toasts"}) {
        // Measured in the frame's coordinates, as is the story, so that the two edges can be
        // compared although their parents differ.
        auto area = [&] { return Part(said)->Rectangle().AreaIn(*Page()->Frame()); };
        Page()->topView->ShowStory(true);
        Run(0.1);
        // With the story open, its left edge is the limit for what is said; once it closes, the
        // middle is taken again.
        EXPECT_LE(area().Right(), Part("infoplane")->Rectangle().AreaIn(*Page()->Frame()).x);
        Page()->topView->ShowStory(false);
        EXPECT_NEAR(area().Centre().x, middle, 1) << said;
    }
}

TEST_F(WolfPageTest, ThePhonesKeyClosesCardAndStoryBeforeItLeadsAway) {
    own->identity = eLRSIdentity::Wolf;
    Page()->tipshowplane->ShowIdentity(own);
    Page()->topView->DuiJuClick();
    // The card was opened before the story and still closes first. One press closes one thing, and
    // only then does the key belong to the button that leaves the page.
    for (const char* closed : {"tipshowPlane/identity", "infoplane"}) {
        Run(0.1);
        EXPECT_TRUE(Shows(closed));
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Escape});
        Run(0.1);
        EXPECT_FALSE(Shows(closed));
    }
    EXPECT_EQ(BackKey::Button(), Part("backBtn")->Get<engine::Button>());
}

TEST_F(WolfPageTest, WitchUsesWhatIsOfferedOrNothing) {
    using enum eLRSOpera;
    auto isOn = [](const char* potion) {
        return At(potion)->Get<engine::Button>()->IsInteractable();
    };
    own->Poison = 2;
    // The story is open beforehand, so that the potions have something to close.
    Page()->topView->ShowStory(true);
    // The poison comes with nobody to use it on, so its button is off; the antidote may go to b.
    Page()->operaPlane->ShowNvPlane(
        {{OperationPoison_nvduyao, {}}, {OperationRevival_nvjieyao, {"b"}}});
    Page()->operaPlane->NvWuOpera(15);
    Run(0.1);
    EXPECT_FALSE(Shows("infoplane")) << "the story lies over the potions";
    EXPECT_FALSE(isOn("nvduyaoBtn"));
    EXPECT_TRUE(isOn("nvjieyaoBtn"));
    EXPECT_EQ(At("poisonLeft")->Get<engine::Label>()->Text(), "X0");
    EXPECT_EQ(At("antidoteLeft")->Get<engine::Label>()->Text(), "X1");
    Tap("nvfangqiBtn");
    // The next call with the time left must not bring back what she has given up.
    Page()->operaPlane->NvWuOpera(14);
    EXPECT_FALSE(Shows("nvplane"));
    EXPECT_FALSE(Shows("titleBar/time")) << "her night is over";

    own->identity = eLRSIdentity::Witch_nvwu;
    Watcher::Dispatch(M::LRSsetIdentity, own);
    EXPECT_EQ(Text("myCard/Plate/Words/more"), "Cure X1   Poison X0");
    // No message is dispatched here by the test: using the antidote has to bring the card up to
    // date by itself.
    LRSDataCtr::Instance()->UseredRevival();
    EXPECT_EQ(Text("myCard/Plate/Words/more"), "Cure X0   Poison X0");
}

TEST_F(WolfPageTest, WhatIsGivenUpComesBackTheNextNight) {
    Page()->operaPlane->YuYanJiaOpera(9);
    Run(0.1);
    Tap("yuyanjiafangqiBnt");
    // A second less on the same night keeps the panel shut. Only the closing message ends that
    // night, after which the same call shows it again.
    Page()->operaPlane->YuYanJiaOpera(8);
    EXPECT_FALSE(Shows("Actions/operaPlane/yuyanjiaplane/yuyanjiafangqiBnt"));
    Watcher::Dispatch(M::LRScloseyuyanjiaoperaplane);
    Page()->operaPlane->YuYanJiaOpera(9);
    EXPECT_TRUE(Shows("Actions/operaPlane/yuyanjiaplane/yuyanjiafangqiBnt"));
    // The wolves have a button of their own for giving up, which the seer's answer must not have
    // hidden.
    Page()->operaPlane->WolfKillOpera(9);
    EXPECT_TRUE(Shows("Actions/operaPlane/wolfkillplane/giveBtn"));
}

TEST_F(WolfPageTest, TheTopSaysWhatGoesOn) {
    auto top = Page()->topView;
    Watcher::Dispatch(M::LRSreadycount, "3/12");
    EXPECT_EQ(Text("titleBar/Words/title"), "Waiting for players... (3/12)");
    // The number of the day comes first, as the title is checked right after the change to night.
    Watcher::Dispatch(M::LRSdayvalue, 2);
    Watcher::Dispatch(M::LRSchangeday, true);
    EXPECT_EQ(Text("titleBar/Words/title"), "Night 2");

    top->ShowStep(Part(Seat(1)), "b talks", 30);
    top->ShowStep(Part(Seat(2)), "Your shot", 10);
    // A step is known by its node, so this renews the time of the first one and doesn't make it
    // the latest. The clock stays with the step that began last.
    top->ShowStep(Part(Seat(1)), "b talks", 15);
    EXPECT_EQ(Text("titleBar/time/left"), "0:10") << "the last one that began";
    top->HideStep(Part(Seat(2)));
    EXPECT_EQ(Text("titleBar/time/left"), "0:15");
    // The ring is filled by the step's longest time, not by its latest: 15 of 30 is 0.5.
    EXPECT_FLOAT_EQ(Part("titleBar/time/Clock/Ring")->Get<engine::TimeRing>()->Value(), 0.5f);
    top->HideStep(Part(Seat(1)));
    EXPECT_FALSE(Shows("titleBar/time"));
}

TEST_F(WolfPageTest, NobodyIsAskedToGetUpOnceItBegins) {
    constexpr const char* Yes = "UGUI/UILayerPop/hintbillboard/GB/Sure";
    SendMessage(GameCustomEvent::LRSLeavebtnshow);
    Run(0.5);
    EXPECT_TRUE(CanTap(At(Yes)));
    // The question is still open when the game starts, and has to go without an answer.
    SendMessage(GameCustomEvent::LRSGameStartDoSomething);
    Run(0.5);
    EXPECT_FALSE(CanTap(At(Yes)));
}

TEST_F(WolfPageTest, ANameOverAHeadIsAsItsOwnerWroteIt) {
    // The name hangs over the avatar's head, so there must be an avatar before it can be read.
    PlayerController::GetInstance()->SetRole(MakePlayer());
    MainAccountData::Instance()->userBase->nickname = "Juno <3";
    Watcher::Dispatch(M::LRSreadyok, own, true);
    // The name holds a "<", so it is compared with what PeersText makes of it and not with the
    // bare string.
    EXPECT_EQ(TextAt("MyName"), engine::PeersText("Juno <3"));
}
