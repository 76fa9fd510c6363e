// The page over the wolves' fire in each of its states, as the game's controllers bring them about. TourWolves plays a game.
#include "core/events/MessageTypes.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSView.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using M = LRSmessages;

// Shows the page first with a real seat, then with a game that is only acted. In the first part
// Juno sits, is asked whether to get up, and leaves. In the second, guests fill a room without a
// game, and the tour itself sends the messages and calls the panels that a game would. One user's
// card is changed from role to role, and a role's panel is closed before the next one opens, so
// that the pictures don't mix.
#define PAGE "UGUI/UILayerPop/LRSView/UILRS/"

static void Picture(Tour& tour, const char* name) {
    tour.Wait(0.5);
    tour.Picture(name);
}

void TourWolfPage(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "wolf-camp");
    tour.Arrive(PAGE "userPlane/Left/Seat5/readyBtn", 60);
    Picture(tour, "free");
    tour.Tap("Seat5");
    tour.Until([] { return bool(LRSDataCtr::Instance()->selfUser); }, "Juno doesn't sit");
    Picture(tour, "sits");
    const std::string question = "UGUI/UILayerPop/hintbillboard/GB/";
    // Pushes the stick forward and lets it go at once, so that it doesn't stay pushed for the
    // steps after. From a seat this brings up the question whether to get up, which is answered
    // with Cancel the first time and with Sure the second.
    auto pushStick = [&] {
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        tour.Wait(1);
    };
    pushStick();
    Picture(tour, "get-up");
    tour.Tap(question + "Cancel");
    tour.Wait(1);
    // Nothing is to change here, so there is no state to wait for; the second before gives a wrong
    // reaction time to show.
    tour.Expect(bool(LRSDataCtr::Instance()->selfUser), "Juno has got up");
    pushStick();
    tour.Tap(question + "Sure");
    tour.Until([] { return !LRSDataCtr::Instance()->selfUser; }, "Juno sits on");
    Picture(tour, "stands");
    tour.Tap("Seat9");
    tour.Until([] { return bool(LRSDataCtr::Instance()->selfUser); }, "Juno doesn't sit again");
    tour.Tap(PAGE "backBtn");
    tour.Arrive("UIHome11", 60);

    // In a room where nobody plays, so that nothing else happens.
    EnterRoom(tour, "harbour-square");
    // Holds a reference to each guest until the tour is through.
    List<Ref<Guest>> guests;
    for (const char* name :
         {"Mia", "Theo", "Pepper", "Noor", "Kofi", "Ines", "Ravi", "Zola", "Finn", "Amara", "Bo"}) {
        guests.push_back(Create<Guest>(*PROTOCOLS::URL, name));
        guests.back()->Enter("harbour-square");
    }
    auto& others = AiController::GetInstance()->All();
    tour.Until([&] { return others.size() >= guests.size(); }, "nobody comes", 60);
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, false);
    LRSController::GetInstance()->OnOpenView();
    // The number of the last seat given. At least eleven others are awaited, of whom eleven get
    // seats 1 to 11, so Juno, seated last, gets 12.
    int sit = 0;
    M::UserIds all;
    auto seat = [&](const std::string& id) {
        Watcher::Dispatch(M::LRSreadyok, LRSDataCtr::Instance()->SetData(id, ++sit), true);
    };
    for (const auto& [id, other] : others)
        if (sit < 11) {
            all.push_back(id);
            seat(id);
        }
    seat(OwnId());
    // Only after everybody has a seat, since the panels and choices below work on these users.
    SendMessage(GameCustomEvent::LRSGameStartDoSomething);
    Watcher::Dispatch(M::LRSShowmovehandle, false);
    Watcher::Dispatch(M::LRScloseallReadygou, false, -1, SelectGouGouType::duihao);
    Watcher::Dispatch(M::LRSshowuireadybtn, false, -1, false);
    Watcher::Dispatch(M::LRSdayvalue, 2);
    auto panel = LRSController::View()->operaPlane;
    // Changes the card on Juno's own data and then announces it, so one user goes through all
    // roles. It reads selfUser unchecked and can therefore be used only once she is seated.
    auto card = [](eLRSIdentity identity) {
        auto own = LRSDataCtr::Instance()->selfUser;
        own->identity = identity;
        Watcher::Dispatch(M::LRSsetIdentity, own);
    };
    // As by a tap at a seat, but the camera has nowhere to go here.
    auto choose = [&](const char* says, bool good) {
        // The callback does nothing, so a choice is shown but has no effect on a game. Choosing
        // all[2] needs at least three others, and the list has eleven; Juno isn't among them.
        PlayerChoice::Instance()->Begin({all, [](const std::string&) {}, 0, says, good});
        PlayerChoice::Instance()->Choose(all[2]);
    };
    // Ends the choice, so that the next panel can begin one with its own words.
    auto chosen = [] { PlayerChoice::Instance()->End(); };

    card(eLRSIdentity::Wolf);
    Watcher::Dispatch(M::LRSchangeday, true);
    panel->WolfKillOpera(20);
    tour.Wait(2);
    choose("淘汰{0}", false);
    Watcher::Dispatch(M::LRSyunyinvolume, "", 0.6f);
    Picture(tour, "wolf");
    chosen();
    Watcher::Dispatch(M::LRSclosewolfkilloperaplane);

    card(eLRSIdentity::Witch_nvwu);
    panel->ShowNvPlane({{eLRSOpera::OperationPoison_nvduyao, all}});
    panel->NvWuOpera(15);
    choose("毒{0}", false);
    Picture(tour, "witch");
    chosen();
    Watcher::Dispatch(M::LRSclosenvoperaplane);

    card(eLRSIdentity::Prophet_yuyanjia);
    // The prophet gets no picture of her own: results, deaths and marks gather from here on and
    // are seen together in the sheriff's picture.
    Watcher::Dispatch(M::LRSyuyanjiaresult, false, 3);
    Watcher::Dispatch(M::LRSyuyanjiaresult, true, 6);
    Watcher::Dispatch(M::LRSchangeday, false);
    Watcher::Dispatch(M::LRSshowdeadtip, true, 4, 1);
    Watcher::Dispatch(M::LRSshowdeadtip, true, 10, 2);
    for (int marked : {6, 9})
        Watcher::Dispatch(M::LRSshowcheckidentity, marked, 1);
    Watcher::Dispatch(M::LRSjingzhanghandtip, 1);
    Watcher::Dispatch(M::LRSshowjingzhangidentityicon, 7, true);
    panel->ApplyPolice();
    tour.Wait(2);
    Picture(tour, "sheriff");
    Watcher::Dispatch(M::LRSclosejingxaunjingzhang);

    // The only choice here that is marked as good; the others are about harming or voting against
    // somebody.
    panel->JZTransfer(15);
    choose("选择{0}", true);
    Picture(tour, "badge");
    chosen();
    Watcher::Dispatch(M::LRStransferjzplane);
    card(eLRSIdentity::Hunter);
    panel->LieRenOpera(15);
    choose("选择{0}", false);
    Picture(tour, "hunter");
    chosen();
    Watcher::Dispatch(M::LRScloselierenplane);

    panel->ShowTalk(MainAccountData::Instance()->userBase->avatar);
    panel->TalkTime(24);
    Watcher::Dispatch(M::LRSshowyusheanibtn, true);
    // Her own id this time, to go with her own avatar on the talk panel.
    Watcher::Dispatch(M::LRSyunyinvolume, std::string(OwnId()), 0.6f);
    Picture(tour, "talks");
    // Both the talk panel and its button have to go before the vote is pictured.
    Watcher::Dispatch(M::LRSclosetalkplane);
    Watcher::Dispatch(M::LRSshowyusheanibtn, false);

    panel->FangZhuTime(20);
    choose("选择{0}", false);
    Picture(tour, "vote");
    chosen();
    Watcher::Dispatch(M::LRSclosefangzhuvoteplane);
    tour.Tap("duijuBtn1");
    Picture(tour, "story");
}
