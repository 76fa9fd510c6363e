// Each game from its room's page, begun and left in the middle, and once more: the second time finds what the first one found, and
// so does the hub after it. Matches, races and spies have tests for that.
#include "engine/scene/SceneTree.h"
#include "engine/sound/SoundSource.h"
#include "hub/HomeController.h"
#include "player/PlayerController.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/games/AboardShip.h"
#include "tour/games/AtTheFire.h"

#include <set>

using Found = std::multiset<std::string>;

// Pages with their parts, what stands in the world, loops that sound, and how the avatar is.
static Found Look() {
    // A multiset, so that a second node with the same path shows up as a difference.
    Found found;
    // The lambda gets itself as an argument, because it can't call itself by name.
    auto note = [&](auto& self, const Node& node, const std::string& above, int depth) -> void {
        static const std::set<std::string_view> passing{"UniversalHnit", "ScreenIcon",
                                                        "UICarouselChartView", "Vocies"};
        // Nodes whose names are numbers stand for people, who come and go between two looks. What
        // hangs below a skipped node isn't noted either.
        const bool isPerson = engine::ToInt(node.Name()) > 0;
        if (!node.IsActive() || isPerson || passing.contains(node.Name()))
            return;
        const std::string path = above + "/" + node.Name();
        found.insert(path);
        for (const Node* child : node.Children())
            if (depth > 0)
                self(self, *child, path, depth - 1);
    };
    // Pages are followed four levels below UGUI; of everything else in the world only the top node
    // counts.
    for (const Node* top : engine::SceneTree::Tops())
        note(note, *top, "", top->Name() == "UGUI" ? 4 : 0);
    // Sounds that play just once are left out, as they depend on the moment of the look.
    for (const auto& sound : Node::FindBehaviours<engine::SoundSource>())
        if (sound->IsPlaying() && sound->loops && sound->Clip())
            found.insert("sounds: " + sound->Clip()->Name());
    auto player = PlayerController::GetInstance();
    if (!player->IsContorl)
        found.insert("no stick");
    if (auto avatar = OwnPlayer())
        found.insert(Format("avatar: gravity {0}, hidden {1}, shape {2}, nodes {3}",
                            int(avatar->useGravity), int(avatar->gethide()),
                            int(bool(avatar->CurShapeShift())), avatar->ThisNode().ChildCount()));
    return found;
}

static void Compare(Tour& tour, const std::string& when, const Found& before, const Found& after) {
    std::string more, less;
    Found difference;
    // Works because both sets are sorted, and counts copies: a path found once before and twice
    // after gives one line with a plus. The second call, with the sets changed round, finds what
    // is gone.
    std::ranges::set_difference(after, before, std::inserter(difference, difference.end()));
    for (const auto& one : difference)
        more += "\n  + " + one;
    difference.clear();
    std::ranges::set_difference(before, after, std::inserter(difference, difference.end()));
    for (const auto& one : difference)
        less += "\n  - " + one;
    if (!more.empty() || !less.empty())
        tour.Miss(when + more + less);
}

// Returns right after the tap; the caller waits for the game's page.
static void Enter(Tour& tour, const std::string& roomId) {
    OpenRoomPage(tour, roomId);
    tour.Tap("joinBtn");
}

namespace {
struct Game {
    const char *room, *page;
    // By default nothing is done to begin, and the way out is the hub's own. Of the games below
    // only the song has another one.
    std::function<void(Tour& tour)> begin = [](Tour&) {};
    std::function<void(Tour& tour)> leave = [](Tour&) {
        HomeController::GetInstance()->BackHome();
    };
};
} // namespace

// Keeps the pointer and not the text, which is enough for literals, as they last as long as the
// program.
static auto Tapping(const char* node) {
    return [=](Tour& tour) { tour.Tap(node); };
}

void TourGamesTwice(Tour& tour) {
    // The player is gone once they sit, so nobody answers for the user afterwards and the game is
    // left as it stands.
    auto wolves = [](Tour& tour) {
        AtTheFire fire(tour, [&](double seconds) { tour.Wait(seconds); });
        fire.SitDown(5, eLRSIdentity::Hunter);
    };
    auto ship = [](Tour& tour) {
        AboardShip ship(tour, [&](double seconds) { tour.Wait(seconds); });
        ship.GetReady(eSKIdentity::Gooder);
    };
    // Goes back to the list of songs first, and leaves from there.
    auto leaveSong = [](Tour& tour) {
        tour.Tap("Pause");
        tour.Wait(0.5);
        tour.Tap("Songs");
        tour.Arrive("UIRunBallStrartView");
        tour.Wait(1);
        tour.Tap("Leave");
    };
    // The page is the one that shows the game has been reached; a game without a third entry is
    // only entered and left.
    const List<Game> games = {
        {"wolf-camp", "LRSView", wolves},
        {"star-ship", "SKView", ship},
        {"ship-from-above", "UIRefreshScene"},
        {"singing-in-turns", "RobSongView", Tapping("Seat1")},
        {"hiding-house", "DMMGameView"},
        {"parkour", "SelectLevel", Tapping("Close")},
        {"endless-evening", "UIRefreshScene"},
        {"song-way", "UIRunBallStrartView", Tapping("Start"), leaveSong},
        {"cloud-run", "UIRefreshScene"},
        {"shooting-range", "UIRefreshScene"},
        {"midnight-karaoke", "UIRefreshScene"},
    };
    SignInAsJuno(tour);
    for (const auto& game : games) {
        // New for each game, so every game is measured against its own first turn.
        Found inside, outside;
        for (int turn = 1; turn <= 2; ++turn) {
            Enter(tour, game.room);
            tour.Arrive(game.page, 60);
            // Lets the page settle, since a look in the middle of its coming would differ from
            // turn to turn.
            tour.Wait(3);
            // Taken before the game is sped up and begun, so that both turns are compared at the
            // same point.
            const Found now = Look();
            tour.Snap(Format("{0}-{1}", game.room, turn));
            if (turn == 1)
                inside = now;
            else
                Compare(tour, Format("{0} has changed:", game.room), inside, now);
            MakeTrouble("games", "rate=6");
            game.begin(tour);
            tour.Wait(12);
            tour.Snap(Format("{0}-{1}-plays", game.room, turn));
            // Back to the usual pace before leaving, so neither the hub nor the next turn's look
            // is taken at the fast one.
            MakeTrouble("games", "");
            game.leave(tour);
            tour.Arrive("UIHome11", 60);
            tour.Wait(3);
            // What the first turn left behind is part of this look already; the comparison shows
            // what the second turn adds or takes away.
            const Found hub = Look();
            if (turn == 1)
                outside = hub;
            else
                Compare(tour, Format("the hub after {0}:", game.room), outside, hub);
        }
    }
}
