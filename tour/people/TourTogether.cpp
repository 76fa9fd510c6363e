// The tour through what two people do together: the user asks for it on somebody's card, is asked herself, is
// carried, and lets go.
#include "config/account/MainAccountData.h"
#include "interaction/DoubleInteraction.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// As the other client does.
static void Say(const Ref<Guest>& guest, const std::string& to, DoubleAction kind, int step) {
    Protos::SendPlayerInter message;
    message.SendUserID = guest->id;
    message.BeinterUserID = to;
    message.ActionType = int(kind);
    message.Type = step;
    guest->Share("PushDoublePersonAction", message);
}

void TourTogether(Tour& tour) {
    enum { Invite, Accept, Close, Refuse, Acknowledge, Cancel };
    SignInAsJuno(tour);
    EnterRoom(tour, "moon-garden");
    StandAt({0, 0, 6}, 200);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->DressLike("103");
    mia->Enter("moon-garden");
    WalkThere(tour, *mia, {-0.9f, 0, 4.6f});
    auto seen = AiController::GetInstance()->GetAi(mia->id);
    const std::string me = OwnId();

    // A high five, asked for on her card.
    TapPerson(tour, mia->id);
    tour.Arrive("ImageCardView3Wide");
    tour.Wait(0.5);
    tour.Picture("card");
    tour.Tap("ClapHand");
    tour.Until([&] { return OwnPlayer()->curClipname == "main_ClapHand"; },
               "nobody waits for a high five");
    tour.Drag("Look", {600, 0}); // to see both from the side
    tour.Wait(0.5);
    tour.Picture("asks");
    Say(mia, me, DoubleAction::ClapHand, Accept);
    tour.Until([&] { return OwnPlayer()->curClipname == "invertFront_ClapHand"; },
               "there is no high five");
    tour.Wait(0.5);
    tour.Picture("high-five");
    tour.Until([&] { return PlayerController::GetInstance()->IsContorl; }, "it doesn't end");

    // She asks to carry the user.
    Say(mia, me, DoubleAction::PrincessEmbrace, Invite);
    tour.Arrive("DoubleActionInvitePop");
    tour.Wait(0.5);
    tour.Picture("is-asked");
    tour.Tap("btn_agree");
    tour.Until([&] { return seen->Child == OwnPlayer(); }, "nobody is carried");
    mia->Walk({2, 0, 3}, "invertFront_PrincessEmbrace_Walk");
    tour.Wait(1);
    tour.Picture("carried");
    tour.Tap("closeUniversal_but");
    tour.Until([&] { return !seen->Child && PlayerController::GetInstance()->IsContorl; },
               "one can't let go");
    tour.Wait(0.5);
    tour.Picture("stands-again");

    for (int i = 0; i <= int(DoubleAction::HoldHand); ++i) {
        auto kind = DoubleAction(i);
        std::string name(EnumName(kind));
        StandAt({0, 0, 6}, 200);
        WalkThere(tour, *mia, {-0.9f, 0, 4.6f});
        tour.Drag("Look", {860, 0});
        DoubleInteraction::GetInstance()->SendAction(kind, seen);
        Say(mia, me, kind, Accept);
        tour.Until([&] { return OwnPlayer()->curClipname.starts_with("invertFront_" + name); },
                   "there is no " + name);
        tour.Wait(0.5);
        tour.Picture(name);
        if (kind >= DoubleAction::PrincessEmbrace)
            tour.Tap("closeUniversal_but");
        tour.Until([] { return PlayerController::GetInstance()->IsContorl; }, name + " goes on");
    }
    mia->Leave();
    LeaveRoom(tour);
}
