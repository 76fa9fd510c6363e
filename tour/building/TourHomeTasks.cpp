// The tour through what there is to do at home: a piece of furniture comes in, and a star for it.
#include "building/HomeTasks.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

// Counts the home's stars around two tasks, a piece of furniture placed and the sky used: each has
// to bring one star, even if an answer is lost.
static int Stars() { return SceneHomeManager::Instance()->sceneHomeSpawn->mareaconfig->area_star; }

void TourHomeTasks(Tour& tour) {
    SignInAs(tour, "Tilda");
    OpenHome(tour);
    tour.Arrive("showtaskpan");
    tour.Picture("to-do");
    const int before = Stars();
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(2);
    tour.Tap(&offer->ThisNode());
    tour.Until([&] { return Stars() == before + 1; }, "no star comes");
    tour.Picture("a-star");
    // Asked again after the picture, as a second star could come a little later than the first.
    tour.Expect(Stars() == before + 1, "it comes twice");
    // Set before the task is told, so that the request for its star is the one that loses its
    // answer.
    MakeTrouble("task/taskHomeReceive", "lose=1&times=1");
    HomeTasks::Tell(HomeTaskType::UseSky);
    tour.Until([&] { return Stars() == before + 2; }, "a lost answer costs a star");
    LeaveHome(tour);
}
