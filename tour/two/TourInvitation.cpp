// Juno asks Milo into her home, where he wants a microphone seat, and again, and leaves before she has answered. Then
// she asks him once more, in the hub, and sends him out.
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"
#include "player/others/Ai.h"
#include "room/RoomSync.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/GameCustomEvent.h"

// Walks one story in two roles at once, chosen by two.isFirst: the first one invites twice and
// sends out, the second follows the invitations and asks for a seat. Calls of two.Meet with the
// same name lie on both paths, so what follows starts from a point both have reached. The small
// predicates here are handed to two.Expect as conditions. Both roles work out the same room id,
// which lets one check serve for both arrivals.
static bool IsActive(const char* node) {
    auto found = Node::FindInWorld(node);
    return found && found->IsActive();
}
// False while the button is not in the world. Its child New has to exist, as only the button is
// tested for null.
static bool HasNews() {
    auto line = Node::FindInWorld("btn_showkuang");
    return line && line->Find("New")->IsActive();
}
// The result keeps its own copy of the room id and looks at curroomid when it is called, so it can
// be made before the room changes.
static auto IsIn(const std::string& room) {
    return [=] { return std::string(RoomSync::GetInstance()->curroomid) == room; };
}

static void Say(Tour& tour, const char* text) {
    tour.Tap("btn_showkuang");
    tour.Wait(0.4);
    tour.Type(text);
    tour.Tap("btn_send");
    tour.Tap("btn_Pullback");
    tour.Wait(0.5);
}

// Used from inside a room and again from the hub. The view is closed only after Invited has been
// looked for, which shows that the invitation went through.
static void Invite(Tour& tour, Two& two) {
    SendMessage(GameCustomEvent::OPEN_INVITEFRIEND_VIEW);
    two.Expect("a friend to invite", [] { return IsActive("Invite"); });
    tour.Tap("Invite");
    two.Expect("the server has the invitation", [] { return IsActive("Invited"); });
    tour.Tap("closeBtn");
}

void TourInvitation(Tour& tour) {
    Two two(tour, "playground");
    two.isFirst ? StandAt({0, 0, 0}, 90) : StandAt({1.2f, 0, 0}, 270);
    // The home belongs to the first one on both sides: with ids 7 and 9, both get "home-7".
    const std::string me = OwnId(), other = two.Other()->AiUserId,
                      home = "home-" + (two.isFirst ? me : other);
    // Both roles send this with the other's id, so the following goes both ways. The outcome is
    // ignored.
    SharedCall::Ask(PROTOCOLS::friendFollowMulti, {{"uids", other}}, &SharedCall::Ignore,
                    &SharedCall::Ignore, Asking::Quiet);
    Say(tour, two.isFirst ? "Come and see my home" : "With pleasure!");
    two.Live(0.5);
    tour.Snap("they-talk");
    two.Meet("they have talked");

    if (two.isFirst) {
        LeaveRoom(tour);
        EnterRoom(tour, home);
        Invite(tour, two);
    } else if (two.Expect("something new", &HasNews, 60)) {
        tour.Snap("is-invited");
        tour.Tap("btn_showkuang");
        two.Live(1);
        tour.Snap("the-invitation");
        tour.Tap("btn_goto");
    }
    two.Expect("both are at Juno's", [&] { return IsIn(home)() && two.Other(); }, 60);
    two.Live(3);
    tour.Snap("at-junos");
    two.Meet("at Juno's");

    auto questions = [] { return Node::FindBehaviours<HintBillboard>().size(); };
    if (!two.isFirst) {
        tour.Tap("roleCount");
        for (int i = 0; i < 2; ++i) {
            tour.Tap("upVoiceButton");
            two.Live(0.5);
        }
    }
    // He has tapped twice by now, and she looks for exactly one question: the second request must
    // not add another.
    two.Meet("he has asked twice");
    if (two.isFirst) {
        two.Expect("one question", [&] { return questions() == 1; });
        tour.Snap("one-question");
    }
    // He may leave only after she has counted, because his leaving is what takes the question
    // away.
    two.Meet("she has read it");
    if (!two.isFirst)
        LeaveRoom(tour);
    else
        two.Expect("no question, since he has left", [&] { return questions() == 0; }, 20);
    two.Meet("he has left");

    if (two.isFirst) {
        Invite(tour, two);
    } else if (two.Expect("a question in the hub", [&] { return questions() == 1; }, 20)) {
        two.Live(0.5);
        tour.Snap("asked-in-the-hub");
        tour.Tap("UGUI/UILayerPop/ReLink/GB/Sure");
    }
    two.Expect("both are there again", [&] { return IsIn(home)() && two.Other(); }, 60);
    two.Live(3);
    two.Meet("there again");
    if (two.isFirst) {
        auto panel = CommonChatSystemController::GetInstance()->commonChatSystemView;
        CommonChatSystemProxy::Get()->SetBlackList(panel->people->Find(other), {});
        two.Expect("he is out", [&] { return !two.Other(); });
    } else {
        // His side of being sent out: the hub and the notice have to be active together.
        two.Expect(
            "is out", [] { return IsActive("UIHome11") && IsActive("UGUI/UILayerGuide/Custom"); },
            20);
        two.Live(1);
    }
    tour.Snap("sent-out");
    two.Meet("the end");
}
