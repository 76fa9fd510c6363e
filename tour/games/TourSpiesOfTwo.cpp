// Two friends at the table of spies: they want the same chair, see each other sit and hear each other talk. One leaves in the
// middle of it and comes back to the same seat. The next game is only watched by one of them.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/TimeRing.h"
#include "engine/input/Touch.h"
#include "games/whoisspy/WISGame.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/games/BeforeOthers.h"

using enum GameState;
using WhoIsSpy::WISGame;

static Shared<WISRoomInfo> Table() { return WISGame::Running()->GameInfo(); }
static auto Is(GameState state) {
    return [=] { return Table()->Status == state; };
}
static bool SitsOnChair(const std::string& userId) {
    auto user = Table()->GetUser(userId);
    auto avatar = AiController::GetInstance()->GetAi(userId);
    if (!user || !avatar)
        return false;
    auto chair = Node::FindInWorld("chairs")->Child(int(user->Sit) - 1);
    return (avatar->ThisNode().Position() - chair->Position()).Length() < 0.5f &&
           avatar->curClipname == "wolf_sit";
}

static void Leave(Tour& tour, Two& two) {
    tour.Tap("UGUI/UILayerPop/UIWISView/UIWIS/backBtn");
    two.Expect("is asked", [] { return bool(Node::FindInWorld("LeaveGame")); });
    two.Live(0.5);
    tour.Snap("leaves");
    tour.Tap("UGUI/UILayerPop/LeaveGame/Box/Buttons/Leave");
    tour.Arrive("UIHome11", 60);
    tour.Expect(!WISGame::Running(), "the game goes on at home");
}

static void SitDown(Tour& tour, Two& two, const std::string& friendId) {
    GoTo(tour, "spy-library");
    tour.Arrive("UIWIS", 60);
    two.Expect("the friend is there",
               [&] { return bool(AiController::GetInstance()->GetAi(friendId)); });

    two.Meet("both want the third chair");
    tour.Tap("Seat3");
    two.Expect("one of them has it", [] { return bool(Table()->GetUser(3U)); });
    two.Live(0.3);
    tour.Snap("one-chair");
    int next = 0;
    two.Expect("has a seat", [&] {
        if (!Table()->Self()) { // the chair was taken: tries the next one
            (void)engine::Touch::Tap("Seat" + ToText(next++ % 8 + 1));
            two.Live(1);
        }
        return bool(Table()->Self());
    });
}

void TourSpiesOfTwo(Tour& tour) {
    Two two(tour, "playground");
    const std::string friendId = two.Other()->AiUserId;
    LeaveRoom(tour);
    BeforeOthers(two, "sit", "rate=2", [&] { SitDown(tour, two, friendId); });
    two.Expect("sees the friend sit", [&] { return SitsOnChair(friendId); });
    two.Live(1);
    tour.Snap("sit");

    two.Expect("has a word", [] { return !Table()->Self()->Word.empty(); }, 90);
    two.Expect("somebody talks", Is(GameStatusTalk), 30);
    auto ring = [&] {
        auto head = Node::FindInWorld("Seat" + ToText(Table()->GetUser(friendId)->Sit));
        return head->FindDeep("voice")->GetBelow<engine::TimeRing>(Inactive::Include)->Value();
    };
    bool hasTalked = false, hasHeard = false;
    auto listen = [&] {
        if (Node::FindInWorld("speakCountdown") && !std::exchange(hasTalked, true)) {
            for (float level : {0.3f, 0.7f, 0.7f, 0.7f}) {
                Watcher::Dispatch(MessageTypes::voicevolumechange, level);
                two.Live(0.4);
            }
            tour.Snap("talks");
            if (Node::FindInWorld("Done")) // a slow machine has no time left
                tour.Tap("Done");
        }
        if (!hasHeard && ring() > 0.5f) {
            hasHeard = true;
            tour.Snap("hears");
        }
        return hasTalked && hasHeard;
    };
    two.Expect("both talk and hear each other", listen, 120);
    two.Expect("all vote", Is(GameStatusVote), 120);
    two.Live(1);
    tour.Snap("vote");
    two.Meet("vote");

    if (!two.isFirst) {
        std::string word = Table()->Self()->Word;
        Leave(tour, two);
        two.Meet("left");
        GoTo(tour, "spy-library");
        tour.Arrive("UIWIS", 60);
        tour.Expect(Table()->Self() && Table()->Self()->Word == word, "the seat is lost");
        two.Expect("sits again", [] { return !IsFree(); });
    } else {
        two.Meet("left");
    }
    two.Expect("sees the friend sit", [&] { return SitsOnChair(friendId); });
    two.Expect("the friend is online", [&] { return Table()->GetUser(friendId)->isOnline; });
    two.Live(1);
    tour.Snap("back");
    two.Meet("back");

    if (two.isFirst)
        MakeTrouble("games", "rate=12");
    two.Expect("the game ends", [] { return WISGame::Running()->GameOver; }, 200);
    two.Live(4);
    tour.Snap("end");
    two.Expect("the next one begins", [] { return !WISGame::Running()->GameOver; }, 40);
    two.Meet("next");
    if (two.isFirst) {
        MakeTrouble("games", "rate=3");
        tour.Tap("Seat1");
    } else {
        BreakLink(); // who watches may have no link, too
        two.Expect("sees the friend sit", [&] { return SitsOnChair(friendId); }, 40);
    }
    two.Expect("the next game is played", Is(GameStatusVote), 150);
    two.Live(1);
    tour.Snap("next");
    tour.Expect(bool(Table()->Self()) == two.isFirst, "who only watches plays");
    two.Meet("seen");
    if (two.isFirst)
        MakeTrouble("games", "break=1"); // time stands still, as the game would be over without her
    else
        Leave(tour, two);
    two.Meet("who watched has left");
    if (two.isFirst)
        Leave(tour, two);
    two.Meet("home");
}
