// The tour through the garden at home: a bed is sown, gets water, is freed of insects and harvested.
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "inventory/garden/CropBar.h"
#include "inventory/garden/LandObject.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

static void Tap(Tour& tour, const Ref<LandObject>& bed) {
    auto icon = &bed->Icon()->ThisNode();
    // Something may lie over the icon for a while after the last step, so the tap waits until it
    // can be reached. The icon is asked for at each tap and not kept between the stages.
    tour.Until([=] { return bool(engine::Touch::CanReach(icon)); }, "the bed can't be tapped");
    (void)engine::Touch::Tap(icon);
}

void TourGarden(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    auto beds = Node::FindBehaviours<LandObject>();
    tour.Expect(beds.size() == 1, "there isn't one bed");
    auto bed = beds[0];
    // Kept to the end, as sowing and harvesting may not give the bed another number.
    int number = bed->curlandid();
    // The offset is in the bed's own space, so it holds however the bed is turned. A bed at 30
    // degrees makes the avatar face 210.
    StandAt(bed->ThisNode().PointToWorld({1.6f, 0, 0.9f}), // the camera looks over the bed
            bed->ThisNode().Angles().y + 180);
    tour.Picture("empty");
    Tap(tour, bed);
    tour.Arrive("2604");
    tour.Picture("seeds");
    tour.Tap("2604");
    // Reads the bed's data anew at each call, since it is null before sowing and after the
    // harvest. The waits in between use it without a test, and may do so because something is sown
    // by then.
    auto plant = [=] { return bed->curplantdata(); };
    tour.Until([=] { return bool(plant()); }, "nothing is sown");
    tour.Picture("sown");
    // droop goes to 1 when the plant is thirsty and back to 0 with water, so the two waits must
    // stay on either side of the tap.
    tour.Until([=] { return plant()->droop == 1; }, "it wants no water");
    tour.Picture("thirsty");
    Tap(tour, bed);
    tour.Until([=] { return plant()->droop == 0; }, "water doesn't help");
    tour.Picture("watered");
    tour.Until([=] { return plant()->stage == 2; }, "it doesn't grow");
    tour.Wait(3);
    SetServerClock();
    tour.Picture("half-way");
    tour.Until([=] { return plant()->worm == 1; }, "no insects come", 30);
    tour.Picture("insects");
    Tap(tour, bed);
    tour.Until([=] { return plant()->stage == plant_data::Ripe; }, "it doesn't ripen", 30);
    tour.Picture("ripe");
    // Read before the tap that harvests, or the reward would already be in it.
    int before = MainAccountData::Instance()->userBase->jb;
    Tap(tour, bed);
    tour.Until([=] { return !plant(); }, "it can't be harvested");
    tour.Picture("harvested");
    tour.Expect(MainAccountData::Instance()->userBase->jb > before, "there is no reward");
    tour.Expect(bed->curlandid() == number, "the bed has another number now");
    LeaveHome(tour);
}
