// On the public farm: Juno sows a plot of hers, Milo comes and sees it grow. Once it is ripe, he is told that it is kept
// for her; her first try to pick it is refused, and then two taps bring one reward.
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "inventory/garden/CropFarmClick.h"
#include "inventory/garden/CropFarmComponent.h"
#include "inventory/garden/CropFarmSeedMode.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"
#include "tour/Words.h"

using Plot = Ref<CropFarmSeedMode>;

// The first farm with that owner wins; null means that none is in the room yet, which TourFarm
// waits out before it goes on.
static Ref<CropFarmComponent> FarmOf(const std::string& userId) {
    for (const auto& farm : Node::FindBehaviours<CropFarmComponent>())
        if (farm->OwnerId() == userId)
            return farm;
    return nullptr;
}
// place is the child's index under plant_pos: 0 is the plot that gets sown, 1 another one that Sow
// taps. A missing farm or node gives null, so this can be polled while the room is still loading.
static Plot PlotOf(const std::string& userId, int place = 0) {
    auto farm = FarmOf(userId);
    auto node = farm ? farm->ThisNode().Find("plant_pos")->Child(place) : nullptr;
    return node ? node->Get<CropFarmSeedMode>() : nullptr;
}
// The states are ordered: ownercaizhai and whatever comes after it count as ripe. The clock is set
// before each look at the state, also when a wait polls this.
static bool IsRipe(const Plot& plot) {
    SetServerClock();
    return plot && plot->State() >= CropFarmSeedMode::ownercaizhai;
}

static bool CanTap(const Plot& plot) {
    return plot && plot->cropFarmClick() &&
           engine::Touch::CanReach(&plot->cropFarmClick()->ThisNode());
}
static void Tap(Two& two, const Plot& plot) {
    if (two.Expect("the plot can be tapped", [&] { return CanTap(plot); }))
        (void)engine::Touch::Tap(&plot->cropFarmClick()->ThisNode());
}

// The farm is used without a test for null, so it has to be there already. Owner and guest stand
// 0.8 apart and face the way the farm does.
static void GoToFarm(const std::string& userId) {
    auto farm = FarmOf(userId);
    float x = userId == OwnId() ? 0.2f : 1; // beside each other
    StandAt(farm->ThisNode().PointToWorld({x, 0, -1.4f}), farm->ThisNode().Angles().y);
}

static Ref<Node> HastySeeds() { // the last of them in the list
    auto bag = Node::FindInWorld("UIBag3");
    // One row is enough to get at the list: its parent's children are all the rows. Without the
    // bag the list stays empty and the result is null.
    auto row = bag ? bag->Find("Box/Things/Things/List/Viewport/Content/item(Clone)") : nullptr;
    auto things = row ? row->Parent()->Children() : std::vector<Node*>();
    Ref<Node> last;
    for (Node* line : things)
        for (const char* cell : {"1", "2", "3"})
            if (auto name = line->Find(std::string(cell) + "/Name");
                name && name->Get<engine::Label>()->Text().contains("Hasty"))
                last = name->Parent();
    return last;
}
// Needs the bag open with such seeds in it, so test HastySeeds() first.
static int CountSeeds() {
    return engine::ToInt(HastySeeds()->Find("Cell/Count/Label")->Get<engine::Label>()->Text());
}
static int Coins() { return MainAccountData::Instance()->userBase->jb; }

// The bag opens with the seeds.
static void Sow(Tour& tour, Two& two, const Plot& plot) {
    Tap(two, plot);
    two.Expect("the bag shows seeds", [] { return bool(HastySeeds()); });
    two.Live(0.8);
    tour.Snap("seeds");
    int before = CountSeeds();
    (void)engine::Touch::Tap(HastySeeds());
    two.Expect("it is sown", [&] { return bool(plot->vantor_Seed()); });
    two.Live(1);
    tour.Snap("sown");
    // A tap on a second plot opens the bag again, where the number of seeds can be read.
    Tap(two, PlotOf(OwnId(), 1));
    two.Expect("there is one less", [=] { return HastySeeds() && CountSeeds() == before - 1; });
    tour.Tap("UGUI/UILayerPop/UIBagView/UIBag3/Box/Head/Close");
}

static void Pick(Tour& tour, Two& two, const Plot& plot) {
    MakeTrouble("farm/userFarmHarvest", "refuse=7&times=1");
    int before = Coins();
    Tap(two, plot);
    two.Live(1);
    tour.Snap("refused");
    // The text of tour.Expect says what is wrong if the check fails, where two.Expect names what
    // is hoped for.
    tour.Expect(plot->vantor_Seed() && plot->seedModel() && Coins() == before,
                "a refusal takes the plant");
    Tap(two, plot);
    (void)engine::Touch::Tap(&plot->cropFarmClick()->ThisNode()); // at once
    two.Expect("it is picked", [&] { return !plot->vantor_Seed(); });
    two.Live(1);
    tour.Snap("reward");
    // Counted from before the refused try, so it covers all three taps: 100 coins then and 105 now
    // make 5.
    int gain = Coins() - before;
    tour.Expect(gain == 5 || gain == 10, Format("the reward is {0} coins", gain));
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
}

// Its icon goes with it.
static void FindSeed(Tour& tour, Two& two) {
    auto seed = FindThing(tour, ComponentClass::SeedSave);
    StandAt(seed->ThisNode().PointToWorld({0.6f, 0, -1.4f}), 0);
    if (!two.Expect("the lost seed can be picked up", [&] { return IsOffered(seed); }))
        return;
    // Looked up before the tap, as the seed's node is switched off once it is found, while the
    // icon still has to be checked.
    auto icon = &seed->ThisNode().GetBelow<TriggerExtendComponent>()->ClickIconBoo->ThisNode();
    SetServerClock(); // the server refuses finds with an older time
    TapIcon(tour, seed);
    two.Expect("it is found", [&] { return !seed->ThisNode().IsActive(); });
    two.Expect("its icon goes", [=] { return !engine::Touch::CanReach(icon); });
    two.Live(0.5);
    tour.Snap("found");
}

void TourFarm(Tour& tour) {
    Two two(tour, "public-farm");
    const std::string juno = two.isFirst ? OwnId() : two.Other()->AiUserId;
    two.Expect("Juno has a bed", [&] { return bool(FarmOf(juno)); }, 20);
    two.Live(1);
    tour.Snap("arrived");
    if (two.isFirst) {
        GoToFarm(juno);
        // She stays in the room and can keep the plot. He leaves and comes back, so he looks it up
        // anew each time.
        auto plot = PlotOf(juno);
        two.Live(1);
        tour.Snap("own-bed");
        Sow(tour, two, plot);
        two.Meet("sown");
        two.Live(5);
        tour.Snap("grows");
        two.Expect("it ripens", [&] { return IsRipe(plot); }, 30);
        two.Live(0.5);
        tour.Snap("ripe");
        // She picks only after this, so the ripe plant is still there when he tries to take it.
        two.Meet("told");
        Pick(tour, two, plot);
        return two.Meet("the end");
    }
    FindSeed(tour, two);
    // He comes back only once she has sown, so the plant has to show after a fresh entry into the
    // room.
    LeaveRoom(tour);
    two.Meet("sown");
    EnterRoom(tour, "public-farm");
    two.Expect("what Juno has sown shows", [&] { return bool(PlotOf(juno)); }, 30);
    GoToFarm(juno);
    two.Live(2);
    tour.Snap("it-grows");
    two.Expect("it ripens", [&] { return IsRipe(PlotOf(juno)); }, 30);
    Tap(two, PlotOf(juno));
    two.Expect("Milo is told", [] { return !Words::OfToast().empty(); }, 2);
    two.Live(0.3);
    tour.Snap("kept-for-juno");
    tour.Expect(bool(PlotOf(juno)->vantor_Seed()), "anybody can take it");
    // The first lets her pick, the second keeps him there until she is done.
    two.Meet("told");
    two.Meet("the end");
}
