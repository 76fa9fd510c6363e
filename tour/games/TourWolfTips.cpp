// What everybody at the wolves' fire is told, panel by panel, and the end of a game. TourWolves plays one.
#include "chat/voice/PersonalChatVoice.h"
#include "engine/controls/ListView.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEvent.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSStartDaojishiplane.h"
#include "games/werewolf/views/LRSTimeTipplane.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSView.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/werewolf.pb.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using M = LRSmessages;

// Fills the wolves' page with made-up data and opens its panels one after another, without a game
// being played. SeatEverybody comes first, as the panels read its users, and its list of ids goes
// on into the results, the vote and the story. Panels are opened directly through the view or by
// messages, and the pictures are timed to catch them while they show. At the end a made-up history
// is handed over and read back as the story.
#define PAGE "UGUI/UILayerPop/LRSView/UILRS/"

// Everybody in a room where nobody plays.
static M::UserIds SeatEverybody(Tour& tour) {
    // Dealt in turn and from the start again after the seventh: seat 8 has i = 7, and 7 % 7 = 0
    // makes it a wolf like seat 1.
    constexpr std::array cards = {eLRSIdentity::Wolf,           eLRSIdentity::Witch_nvwu,
                                  eLRSIdentity::Hunter,         eLRSIdentity::Civilian_pinmin,
                                  eLRSIdentity::Wolf,           eLRSIdentity::Idiot_baici,
                                  eLRSIdentity::Civilian_pinmin};
    auto& others = AiController::GetInstance()->All();
    // As many as the guests that TourWolfTips sends in; with fewer, the seats would be dealt too
    // early.
    tour.Until([&] { return others.size() >= 9; }, "nobody is there", 60);
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, false);
    LRSController::GetInstance()->OnOpenView();
    auto data = LRSDataCtr::Instance();
    M::UserIds all;
    // At most eleven others, which leaves the twelfth seat for Juno. She is added last, so
    // all.back() is her own id.
    for (const auto& [id, other] : others)
        if (all.size() < 11)
            all.push_back(id);
    all.push_back(OwnId());
    for (int i = 0; i < int(all.size()); ++i) {
        auto user = data->SetData(all[i], i + 1);
        user->identity = cards[i % cards.size()];
        // Gives a mixture of fates: seats 1 and 6 have i % 5 = 0 and so Killed 0 and status 0,
        // while seat 3 has Killed 2 and status 1.
        user->Killed = i % 5;
        user->status = i % 5 ? 1 : 0;
        Watcher::Dispatch(M::LRSreadyok, user, true);
    }
    // Overrides what the deal gave her: with nine others she has i = 9, and 9 % 7 = 2 would be the
    // hunter.
    data->selfUser->identity = eLRSIdentity::Wolf; // the card with the longest words
    data->GetData(all[1])->ispolice = true;
    return all;
}

// Spreads the votes by i % 4: 0 and 1 vote for all[0], 2 for all[1], as the comparison serves as
// the index 0 or 1. Of ten people, six vote for the first (i = 0, 1, 4, 5, 8, 9) and two for the
// second (i = 2, 6), while 3 and 7 take the other branch. At least two ids are needed.
static Shared<Protos::VoteResultPush> Vote(const M::UserIds& all) {
    auto vote = Create<Protos::VoteResultPush>();
    vote->Winner.push_back(all[0]);
    for (std::size_t i = 0; i < all.size(); ++i)
        vote->Voted[all[i]] = i % 4 == 3 ? "" : all[i % 4 == 2];
    return vote;
}

static Protos::WEvent Step(eLRSEvent topic, const M::UserIds& users, const M::UserIds& targets) {
    // Kept between calls, so that no two events share a time: the first gets 112, the next 124.
    static std::int64_t time = 100;
    Protos::WEvent event;
    event.Topic = std::uint32_t(topic);
    event.Round = 2;
    event.CreateTime = time += 12;
    event.Users.assign(users.begin(), users.end());
    event.Targets.assign(targets.begin(), targets.end());
    return event;
}

static void TalkWhileMuted(Tour& tour) {
    LRSVoiceCtr::Instance()->JoinVoice();
    // A reference to the setting itself and not a copy, so the change is felt by the button, and
    // the last line undoes it for the rest of the tour.
    bool& isMuted = PersonalChatVoice::Instance()->PersonalStopMic;
    isMuted = true;
    tour.Tap(PAGE "Actions/Voices/speakBtn");
    auto closed = Node::FindInWorld(PAGE "Actions/Voices/speakBtn")->Find("close");
    tour.Until([&] { return closed->IsSwitchedOn(); }, "their microphone looks open", 10);
    isMuted = false;
}

void TourWolfTips(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "harbour-square");
    List<Ref<Guest>> guests;
    for (const char* name :
         {"Mia", "Theo", "Pepper", "Noor", "Kofi", "Ines", "Ravi", "Zola", "Finn"}) {
        guests.push_back(Create<Guest>(*PROTOCOLS::URL, name));
        guests.back()->Enter("harbour-square");
    }
    const M::UserIds all = SeatEverybody(tour);
    auto view = LRSController::View();
    auto picture = [&](const char* name) {
        tour.Wait(0.7);
        tour.Picture(name);
    };

    TalkWhileMuted(tour);
    view->daojishiplane->StartGameDoajiShi();
    picture("three");
    // The countdown has run for about 0.7 seconds at the first picture and 1.7 at this one. The
    // helper would add another 0.7 and come too late, so the picture is taken directly.
    tour.Wait(1);
    tour.Picture("two");
    Watcher::Dispatch(M::LRSclosestartdaojishi);
    view->tipshowplane->ShowIdentity(LRSDataCtr::Instance()->selfUser);
    picture("card");
    tour.Tap(PAGE "tipshowPlane/identity/Know");

    Watcher::Dispatch(M::LRSgametip, true);
    picture("rules");
    tour.Tap(PAGE "introPlane/p/Panel/cards/Witch");
    picture("rules-witch");
    // Tapped twice: once for the witch's card that was opened from the rules, once for the rules.
    tour.Tap(PAGE "introPlane/p/Panel/Top/Close");
    tour.Tap(PAGE "introPlane/p/Panel/Top/Close");

    Watcher::Dispatch(M::LRSchangeday, true);
    // Dusk and dawn pass by, so their pictures have waits of their own, and the second after each
    // lets it finish.
    tour.Wait(0.5);
    tour.Picture("dusk");
    tour.Wait(1);
    Watcher::Dispatch(M::LRSchangeday, false);
    tour.Wait(0.3);
    tour.Picture("dawn");
    tour.Wait(1);
    // Two people are out, the first one and Juno; the call after it names nobody and gives the
    // quiet night.
    view->tipshowplane->OpenDayNightResult(true, {all[0], all.back()});
    picture("out-last-night");
    view->tipshowplane->OpenDayNightResult(true);
    picture("slept-well");
    Watcher::Dispatch(M::LRSclosedaynightresult);

    view->timeplane->SetTalkStart(2);
    view->timeplane->WaitTimeObj(24);
    // Both results are sent before the first picture. The tie is pictured only after three more
    // seconds, when the sheriff's result has had its time.
    Watcher::Dispatch(M::LRSshowresulttipplane, true, all[1], OperaResultPlaneType::police);
    Watcher::Dispatch(M::LRSshowresultpingpiaotipplane, true, M::UserIds{all[0], all[1], all[2]});
    picture("sheriff");
    tour.Wait(3);
    picture("tie");
    Watcher::Dispatch(M::LRSclosewaittime);

    // Made ahead of the list, because it also needs the votes filled in.
    auto exile = Step(eLRSEvent::EventExileKilled, {}, {all[0]});
    exile.VoteResult = *Vote(all);
    // Hands over the whole history at once, as after a lost link, so the story has rows without a
    // game.
    LRSEventCtr::Instance()->ReconnectEventPush(
        {Step(eLRSEvent::EventNight, {}, {}), Step(eLRSEvent::EventDayLight, {}, {all[0], all[2]}),
         Step(eLRSEvent::EventTalkStart, {all[1]}, {}),
         Step(eLRSEvent::EventTalkDone, {all[1]}, {}),
         Step(eLRSEvent::EventTalkStart, {OwnId()}, {}),
         Step(eLRSEvent::EventTalkDone, {OwnId()}, {}), exile});
    tour.Tap("duijuBtn1");
    picture("story");
    auto story = Node::FindInWorld(PAGE "infoplane/Story")->Get<engine::ListView>();
    story->MoveTo(0);
    picture("table-rules");
    // The vote is the last of the events, so the list goes to its end before that row is tapped.
    story->MoveTo(int(LRSEventCtr::Instance()->GetShowEventList().size()));
    tour.Wait(0.2);
    tour.Tap(PAGE "infoplane/Story/Viewport/Content/voteresultitem(Clone)");
    picture("votes");
    tour.Tap(PAGE "tipshowPlane/FangZhuPlane/plane/Panel/Top/Close");

    tour.Tap("Seat1");
    tour.Wait(1);
    picture("somebody");
    tour.Tap("Guess3");
    picture("guess");
    for (int state : {1, 2, 3}) {
        Watcher::Dispatch(M::LRSshowgameovertip, state);
        tour.Wait(0.5);
        picture("over");
    }
    Watcher::Dispatch(M::LRSshowgameovertip, 0);
    // The view has to be open before the message that shows its panel.
    LRSController::GetInstance()->OpenResultView();
    Watcher::Dispatch(M::LRSshowgameresultplane, true, 2);
    picture("result");
}
