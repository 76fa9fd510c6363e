// Juno invites Milo into a team, more than once; he comes, she goes, and asks him into the next one. There she sends him
// away by mistake, and asks again while he still reads about it.
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "hub/team/PlayMateFriendController.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/UIPlayMatePop.h"
#include "player/others/Ai.h"
#include "proto/team.pb.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"

// Takes two players through the life of a team: repeated invitations, a chat, a member who leaves
// and founds another team, and one who is sent away and asked back. The state is read from the
// team's member count and from the pop-up cards on the screen, which bring both invitations and
// the notice of being sent out. Taps change it on one side, and the other waits until its own
// count or cards follow.
static auto Team() { return PlayMateManager::GetInstance()->GetTeamInfo(); }
static std::size_t Members() { return Team() ? Team()->Users.size() : 0; }
static std::size_t Cards() { return Node::FindBehaviours<UIPlayMatePopCard>().size(); }
// Looks at one card and the first label found below it; without a card the answer is false.
static bool Reads(const char* text) {
    auto card = Node::FindBehaviour<UIPlayMatePopCard>();
    return card && card->ThisNode().GetBelow<engine::Label>()->Text().contains(text);
}
static void Invite(const std::string& id) { PlayMateFriendController::InviteFun(id, "Milo"); }

void TourTeamOfTwo(Tour& tour) {
    Two two(tour, "playground");
    // Kept as a copy, because the invitations go out after both have left the room.
    const std::string theo = two.Other()->AiUserId;
    LeaveRoom(tour);
    two.Live(1);
    two.Meet("at home");

    if (two.isFirst) {
        PlayMateManager::GetInstance()->CreateTeamJoinRequest();
        two.Expect("has a team", [] { return Members() == 1; });
        // Four invitations with a pause after each, and "invited" comes after the last. So he has
        // been asked four times when he checks that there is one card.
        for (int i = 0; i < 4; ++i, two.Live(0.3))
            Invite(theo);
        two.Meet("invited");
    } else {
        two.Meet("invited");
        two.Expect("is asked once", [] { return Cards() == 1; });
        two.Live(0.5);
        tour.Snap("asked");
        tour.Tap("OkBtn");
    }
    two.Expect("are two", [] { return Members() == 2; });
    two.Live(1);
    // The pause before this gives a repeated invitation time to show up, now that the first has
    // been answered.
    two.Expect("nobody asks again", [] { return Cards() == 0; });
    tour.Tap("pmBtn");
    if (two.isFirst) {
        tour.Tap("Say");
        tour.Type("Ready?");
        tour.Tap("Smile");
        two.Live(0.3);
        tour.Tap("UGUI/UILayerPop/PlayMateView/UIplaymate/Chat/Emoji/Viewport/Content/"
                 "EmojiItem1(Clone)/3");
        tour.Tap("btn_send");
    }
    // The whole text has to match: the typed words, a zero-width space and the tag for the smile,
    // where sprite 3 belongs to the "3" tapped above.
    two.Expect("read the line", [] {
        auto labels = Node::FindInWorld("UIplaymate")->GetAllBelow<engine::Label>();
        return std::ranges::any_of(labels, [](const auto& label) {
            return label->Text() == "Ready?\u200B<size=1em><sprite=3></size>";
        });
    });
    tour.Snap("together");
    tour.Tap("slot2");
    tour.Tap("profileBtn");
    // It isn't enough that the button exists; it must be within reach, or the tap after this would
    // come too early.
    two.Expect("the card", [] {
        auto chat = Node::FindInWorld("btn_Chat");
        return chat && engine::Touch::CanReach(chat);
    });
    tour.Tap("btn_Chat");
    two.Expect("their chat", Arrives("MyMessHaoYouView"));
    two.Live(0.5);
    tour.Snap("their-chat");
    tour.Tap("UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/Top/Back");
    // The chat took them away from the team's view, and the next taps need it again.
    SendMessage(GameCustomEvent::OPEN_PLAYMATE_VIEW);
    two.Live(0.5);
    two.Meet("talked");

    if (two.isFirst) {
        tour.Tap("closeBtn");
        two.Live(0.3);
        tour.Snap("leaves");
        tour.Tap("OkBtn");
        // The old team must be gone before she founds another, or the count of 1 could come from
        // the wrong one. He stays behind in the old one, alone, and is asked from there.
        two.Expect("has left", [] { return !Team(); });
        PlayMateManager::GetInstance()->CreateTeamJoinRequest();
        two.Expect("has another team", [] { return Members() == 1; });
        Invite(theo);
    } else {
        two.Expect("is alone", [] { return Members() == 1; });
        two.Expect("is asked again", [] { return Cards() == 1; });
        tour.Snap("asked-again");
        tour.Tap("OkBtn");
    }
    two.Expect("are two again", [] { return Members() == 2; });
    two.Live(0.5);
    two.Meet("again");

    if (two.isFirst) {
        tour.Tap("slot2");
        tour.Tap("removeBtn");
        two.Live(0.3);
        tour.Snap("sends-away");
        tour.Tap("OkBtn");
        two.Expect("is alone", [] { return Members() == 1; });
        // Asked before "sent away", so that the invitation comes while he still has the notice in
        // front of him.
        Invite(theo);
        two.Meet("sent away");
    } else {
        two.Meet("sent away");
        two.Expect("reads why", [] { return Reads("You were sent out"); });
        two.Live(0.5);
        tour.Snap("sent-away");
        tour.Tap("SureBtn");
        // The notice is a card, too, so a count of 1 alone could still mean the old one. Its words
        // have to be gone as well.
        two.Expect("and is asked", [] { return Cards() == 1 && !Reads("You were sent out"); });
        two.Live(0.3);
        tour.Snap("asked-at-last");
        tour.Tap("OkBtn");
    }
    two.Expect("are two at last", [] { return Members() == 2; });
    two.Live(1);
    tour.Snap("at-last");
    two.Meet("the end");
    tour.Tap("closeBtn"); // otherwise the team goes along into the next walk
    tour.Tap("OkBtn");
    two.Expect("has left at last", [] { return !Team(); });
}
