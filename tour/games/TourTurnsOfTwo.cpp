// Juno and Milo sing in turns: one leads into the song and both see its words; Juno grabs it, and Milo sees her sing. Then
// her link breaks for a moment, and the game goes on for both.
#include "config/account/MainAccountData.h"
#include "engine/ui/CanvasGroup.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongView.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"

// Runs the same walk for both players, with isFirst deciding who grabs, who breaks the link and
// who changes the rate. What both must see is asked through Expect, and Meet brings them together
// again before a step that would disturb the other. The words' visibility serves as the clock of a
// round: shown, shown again for the singing, then gone.
static Ref<RobSongView> View() { return RobSongController::Instance->robSongView; }
static bool IsThere(const char* node) { return bool(Node::FindInWorld(node)); }
// Words that are still fading in don't count yet. The wait for the song's end turns this round, so
// it is satisfied as soon as alpha is back at 0.9 or less.
static bool HasWords() {
    return engine::CanvasGroup::At(View()->Page()->readKRCFile->ThisNode()).alpha > 0.9f;
}

void TourTurnsOfTwo(Tour& tour) {
    Two two(tour, "playground");
    const std::string friendId = two.Other()->AiUserId;
    LeaveRoom(tour);
    BeforeOthers(two, "sit", "", [&] {
        GoTo(tour, "singing-in-turns");
        tour.Arrive("RobSongView", 60);
        two.Meet("inside");
        // Different seats, so that the two don't compete for one.
        tour.Tap(two.isFirst ? "Seat1" : "Seat4");
        two.Expect("both have seats", [&] {
            return View()->Page()->RetrGeadId(OwnId()) > 0 &&
                   View()->Page()->RetrGeadId(friendId) > 0;
        });
    });
    two.Expect("the game begins", [] { return View()->IsGameOn(); }, 60);
    two.Expect("sees the words", &HasWords, 60);
    two.Live(1);
    tour.Snap("led");
    two.Expect("counts down", [] { return IsThere("QCCanvas"); }, 30);
    // Only the first taps; the other side waits to hear who was faster, so the roles don't depend
    // on a race between them.
    if (two.isFirst) {
        MakeTrouble("games", "break=1"); // a slow machine would lose
        two.Expect("may grab", [] { return IsThere("GrabHint"); });
        tour.Tap("QcButtonClick");
        MakeTrouble("games", "");
        two.Expect("sings", [] { return IsThere("QC_ingCanvas"); });
    } else {
        two.Expect("hears who was faster", [] { return IsThere("TStext"); });
        tour.Snap("faster");
        two.Live(1.5);
    }
    two.Expect("sees the words again", &HasWords);
    two.Live(2);
    tour.Snap("sings");
    two.Expect("the song is over", [] { return !HasWords(); }, 40);
    two.Meet("sung");

    // Both have met after the song, so the break doesn't disturb the checks on the singing.
    if (two.isFirst)
        BreakLink();
    two.Expect("there is another round", &HasWords, 90);
    tour.Snap("next-round");
    two.Meet("next round");
    if (two.isFirst)
        MakeTrouble("games", "rate=10");
    two.Expect("the game ends", [] { return !View()->IsGameOn(); }, 300);
    two.Live(1);
    tour.Snap("result");
    // Either way leads home, where both are awaited.
    if (Node::FindInWorld("settleUiExit")) // it closes by itself
        tour.Tap("settleUiExit");
    else
        LeaveRoom(tour);
    tour.Arrive("UIHome11", 60);
    two.Meet("home");
}
