// The tour through what two people do together: the user asks for it on somebody's card, is asked herself, is
// carried, and lets go.
#include "config/account/MainAccountData.h"
#include "interaction/DoubleInteraction.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// As the other client does.
static void Say(const Ref<Guest>& guest, const std::string& to, DoubleAction kind, int step) {
    // The sender must be the guest's own id, as the server refuses those who claim to be somebody
    // else. Kind and step travel as plain numbers.
    Protos::SendPlayerInter message;
    message.SendUserID = guest->id;
    message.BeinterUserID = to;
    message.ActionType = int(kind);
    message.Type = step;
    guest->Share("PushDoublePersonAction", message);
}

void TourTogether(Tour& tour) {
    // The order counts: these go out as the message's Type, from 0 for Ask to 5 for Cancel.
    enum { Ask, Accept, Close, Refuse, Acknowledge, Cancel };
    SignInAsJuno(tour);
    EnterRoom(tour, "moon-garden");
    StandAt({0, 0, 6}, 200);
    auto mia = Invite("Mia", "moon-garden");
    WalkThere(tour, *mia, {-0.9f, 0, 4.6f});
    // Mia as the user's client sees her, unlike the guest, who is her own side. It is fetched once
    // she stands in the room.
    auto seen = AiController::GetInstance()->GetAi(mia->id);
    const std::string me = OwnId();

    // A high five, asked for on her card.
    TapPerson(tour, mia->id);
    tour.Arrive("ImageCardView3Wide");
    tour.Picture("card");
    tour.Tap("ClapHand");
    tour.Until([&] { return OwnPlayer()->curClipname == "main_ClapHand"; },
               "nobody waits for a high five");
    tour.Drag("Look", {600, 0}); // to see both from the side
    tour.Picture("asks");
    Say(mia, me, DoubleAction::ClapHand, Accept);
    tour.Until([&] { return OwnPlayer()->curClipname == "invertFront_ClapHand"; },
               "there is no high five");
    tour.Picture("high-five");
    tour.Until([&] { return IsFree(); }, "it doesn't end");

    // She asks to carry the user.
    Say(mia, me, DoubleAction::PrincessEmbrace, Ask);
    tour.Arrive("DoubleActionInvitePop");
    tour.Picture("is-asked");
    tour.Tap("btn_agree");
    // Whoever is carried hangs on the carrier as Child, so this holds only once the user's client
    // has joined the two.
    tour.Until([&] { return seen->Child == OwnPlayer(); }, "nobody is carried");
    mia->Walk({2, 0, 3}, "invertFront_PrincessEmbrace_Walk");
    tour.Picture("carried");
    tour.Tap("closeUniversal_but");
    tour.Until([&] { return !seen->Child && IsFree(); }, "one can't let go");
    tour.Picture("stands-again");

    // Runs through the numbers from 0 up to HoldHand, so the kinds must follow each other without
    // a gap.
    for (int i = 0; i <= int(DoubleAction::HoldHand); ++i) {
        auto kind = DoubleAction(i);
        std::string name(EnumName(kind));
        // Both go back to their places, since the action before may have moved them.
        StandAt({0, 0, 6}, 200);
        WalkThere(tour, *mia, {-0.9f, 0, 4.6f});
        tour.Drag("Look", {860, 0});
        // Asks directly instead of through the card; Mia's answer follows at once.
        DoubleInteraction::GetInstance()->SendAction(kind, seen);
        Say(mia, me, kind, Accept);
        // Only the beginning is compared, as a clip can have more after the name, like the _Walk
        // above.
        tour.Until([&] { return OwnPlayer()->curClipname.starts_with("invertFront_" + name); },
                   "there is no " + name);
        tour.Picture(name);
        // Kinds from PrincessEmbrace on last until somebody lets go; those before it end by
        // themselves. A new kind must be put on the right side of it.
        if (kind >= DoubleAction::PrincessEmbrace)
            tour.Tap("closeUniversal_but");
        tour.Until(&IsFree, name + " goes on");
    }
    mia->Leave();
    LeaveRoom(tour);
}
