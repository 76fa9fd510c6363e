// Juno chooses how to stand on the plaza of friends, and what to say there. Milo, her friend, sees it.
#include "config/account/MainAccountData.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Label.h"
#include "player/others/Ai.h"
#include "social/friends/MakingFriendProxy.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/profiles/Friends.h"

// Lets one player choose a pose and a line of text on the plaza, and the other enter afterwards
// and look for the same line. Both find it with Says, which reads the labels of the people there.
// The Meet named "chosen" stands in both branches: she reaches it when all is set, he before he
// enters.
static constexpr const char* words = "The next song is mine";

// As it is seen over somebody's head.
static bool Says(const char* text) {
    // Without PersonsUI the loop gets an empty list, so the answer is simply false.
    auto labels = Node::FindInWorld("PersonsUI");
    for (Node* label : labels ? labels->Children() : std::vector<Node*>())
        if (label->IsActive() && label->FindDeep("Says")->Get<engine::Label>()->Text() == text)
            return true;
    return false;
}

void TourPlaza(Tour& tour) {
    Two two(tour, "playground");
    // Each side does this for the other, and before LeaveRoom, while two.Other() can still be
    // asked for the id.
    MakingFriendProxy::ConcernFriend(two.Other()->AiUserId, MakingFriendProxy::None);
    two.Live(1);
    two.Meet("friends");
    LeaveRoom(tour);
    if (two.isFirst) {
        EnterPlaza(tour);
        tour.Tap("mine");
        two.Live(1);
        tour.Tap("3"); // busy
        tour.Tap("State(Clone)");
        Node::FindInWorld("ContxetCheck")->Get<engine::InputField>()->SetText(words);
        tour.Tap("thisSure");
        two.Expect("her words", [] { return Says(words); });
        two.Live(1);
        tour.Snap("chosen");
        two.Meet("chosen");
    } else {
        two.Meet("chosen");
        EnterPlaza(tour);
        two.Expect("Juno's words", [] { return Says(words); });
        two.Live(1);
        tour.Snap("seen");
    }
    LeavePlaza(tour);
    two.Meet("the end");
}
