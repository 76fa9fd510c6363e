// Two people ask each other for something: a high five; then for a hug that is taken back, and a fist bump instead,
// while the other one is about to leave.
#include "interaction/DoubleInteraction.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

static bool Plays(const char* action) { // an invitation's pose is called "main_..."
    std::string clip = OwnPlayer()->curClipname;
    return clip.starts_with("invert") && clip.contains(action);
}
static bool IsAsked() { return bool(Node::FindInWorld("DoubleActionInvitePop")); }

void TourQuestions(Tour& tour) {
    Two two(tour, "playground");
    two.isFirst ? StandAt({0, 0, 0}, 90) : StandAt({1.2f, 0, 0}, 270);
    two.Live(1);
    auto together = DoubleInteraction::GetInstance();

    if (two.isFirst)
        together->SendAction(DoubleAction::ClapHand, two.Other());
    else if (two.Expect("is asked", &IsAsked))
        tour.Tap("btn_agree");
    two.Expect("a high five", [] { return Plays("ClapHand"); });
    two.Live(0.4);
    tour.Snap("high-five");
    two.Expect("is free again", &IsFree);
    two.Meet("after the high five");

    if (two.isFirst) {
        together->SendAction(DoubleAction::Hug1, two.Other());
        two.Live(1.2);
        tour.Tap("closeUniversal_but");
        two.Live(1);
        together->SendAction(DoubleAction::FistPound, two.Other());
    } else if (two.Expect("is asked for a hug", &IsAsked)) {
        tour.Tap("backBtn");
        two.Live(3); // reads the first question, which changes meanwhile
        tour.Snap("another-question");
        if (IsAsked())
            tour.Tap("btn_agree"); // above the panel
        tour.Tap("btn_Cance");
    }
    two.Expect("a fist bump", [] { return Plays("FistPound"); });
    tour.Snap("fist-bump");
    two.Meet("the end");
}
