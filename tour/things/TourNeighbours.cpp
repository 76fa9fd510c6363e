// The tour to who lives around the playground: people who come as one does, have something to do, and look at who stands
// before them; and the plots, of which one is for sale.
#include "avatar/body/CustomRoleController.h"
#include "components/framework/SceneElement.h"
#include "components/plots/PlotSellBoardComponent.h"
#include "npc/people/NpcBinderComponent.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

void TourNeighbours(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "playground");
    StandAt({5.6f, 0, 6.9f}, 60);
    auto people = Node::FindBehaviours<NpcBinderComponent>();
    tour.Expect(people.size() == 2, "nobody lives there");
    tour.Until(
        [&] {
            return std::ranges::all_of(people, [](const auto& place) {
                return bool(
                    place->ThisNode().template GetBelow<VantaClient::CustomRoleController>());
            });
        },
        "they don't come", 30);
    tour.Wait(3);
    tour.Snap("neighbours");

    StandAt({9, 0, -8}, 90); // where one hears of all the plots
    tour.Until([] { return PlotSellTriggerComponent::GetGroundData().size() == 2; },
               "there are no plots");
    StandAt({9.2f, 0, -10.4f}, 90);
    tour.Wait(1);
    tour.Snap("for-sale");
    StandAt({9.2f, 0, -6}, 90);
    tour.Wait(1);
    tour.Snap("home-of-a-neighbour");
    for (const auto& board : Node::FindBehaviours<PlotSellBoardComponent>()) {
        if (!board->Ground() || !board->Ground()->home)
            continue;
        const int& likes = board->Ground()->home->zan_num;
        int before = likes;
        tour.Tap(board->selement()->guid + "goodIcon");
        tour.Until([&] { return likes != before; }, "nobody hears of it");
        tour.Expect(likes == before + 1, "the heart counts wrongly");
    }
    tour.Wait(0.5);
    tour.Snap("liked");
    LeaveRoom(tour);
}
