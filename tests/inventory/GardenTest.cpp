// The garden at home: each bed keeps its number and its own answers, and two taps ask once.
#include "config/tables/CfgManager.h"
#include "core/events/Watcher.h"
#include "engine/templates/Template.h"
#include "inventory/garden/AnimatorControlMain.h"
#include "inventory/garden/GardenManager.h"
#include "inventory/garden/LandObject.h"
#include "net/http/WebManager.h"
#include "proto/records/ItemData.h"
#include "proto/records/seeddata.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/net/Api.h"

#include <set>

namespace {

// Each test first fills answers with what the server says, then makes its beds and waits until
// their state shows the reply.
class GardenTest : public Api {
protected:
    // As it was saved with the home, or a new one.
    static Ref<LandObject> Bed(const Shared<BuildsData>& saved = {}, bool isCopy = false) {
        // The copy flag and the saved data are in place before Init. Without saved data
        // elementbuilddata stays null, as for a bed that was never stored.
        auto bed = Create<Node>("bed")->Add<LandObject>();
        bed->isnewcreate = isCopy;
        auto item = Create<ItemData>();
        item->elementData = Create<ElementData>();
        item->elementbuilddata = saved;
        bed->Init(item);
        return bed;
    }
    // The text goes between the brackets as it is, so an empty string gives a garden without
    // plants, and a bare null becomes an entry of its own.
    static std::string Garden(const std::string& plants) {
        return R"({"code": "0", "garden_data": {"plant_arr": [)" + plants + "]}}";
    }
    // A plant at stage 3 has ended both its stages five seconds ago, any other has 500 seconds
    // left. At time 1000, stage 3 gives 995 twice and stage 1 gives 1500.
    static std::string Plant(int field, int stage) {
        int now = MainAccountData::Instance()->ServerTime();
        return Format(R"({"seed_id": 1, "field_id": {0}, "stage": {1}, "stage_end_1": {2},
                          "stage_end_2": {2}})",
                      field, stage, now + (stage == 3 ? -5 : 500));
    }
};

} // namespace

TEST_F(GardenTest, AHarvestEmptiesItsOwnBedOnceAndKeepsItsNumber) {
    // The null between the plants must be skipped without shifting the second one: it still
    // belongs to field 2.
    answers = {Garden(Plant(1, 3) + ", null, " + Plant(2, 3))};
    auto first = Bed(), second = Bed();
    Await([&] { return first->curplantdata() && second->curplantdata(); });
    EXPECT_EQ(first->curlandid(), 1);
    EXPECT_EQ(second->curlandid(), 2);

    // From now on field 2 is missing from the list, and that alone has to empty the second bed.
    answers = {Garden(Plant(1, 3))};
    // Harvesting and planting both name the field in their body, so this counts the two kinds
    // together.
    auto count = [&] {
        return std::ranges::count_if(
            questions, [](const auto& question) { return question.body.contains("field_id=2"); });
    };
    GardenManager::Instance()->ReapPlant(second);
    // The first request is still unanswered here, so this call may not send another one.
    GardenManager::Instance()->ReapPlant(second);
    Await([&] { return !second->curplantdata(); });
    EXPECT_EQ(count(), 1);
    EXPECT_TRUE(first->curplantdata());
    EXPECT_EQ(second->curlandid(), 2);
    auto seed = Create<seeddata>();
    seed->seed_id = 1;
    answers = {Garden(Plant(1, 3) + "," + Plant(2, 1))};
    GardenManager::Instance()->GenerateCrop(second, seed);
    Await([&] { return bool(second->curplantdata()); });
    // One question from the harvest and one from the planting.
    EXPECT_EQ(count(), 2);
}

TEST_F(GardenTest, ARefusalFreesTheBedAndTheNextHomeCountsAnew) {
    answers = {Garden(Plant(1, 3))};
    auto bed = Bed();
    Await([&] { return bool(bed->curplantdata()); });
    AllowErrors("code:5");
    answers = {R"({"code": "5"})"};
    GardenManager::Instance()->ReapPlant(bed);
    // The bed is busy as soon as the call returns, before any answer, which is what holds off a
    // second tap.
    EXPECT_TRUE(bed->isBusy);
    Await([&] { return !bed->isBusy; });
    EXPECT_TRUE(bed->curplantdata());
    Destroy(&bed->ThisNode());
    Run(0.1);
    // The manager goes with the last bed. Otherwise the numbers would run on and the next bed
    // wouldn't be 1.
    EXPECT_FALSE(Node::FindInWorld("GardenManager"));
    EXPECT_EQ(Bed()->curlandid(), 1);
}

TEST_F(GardenTest, WithoutALinkNothingPilesUpAndNobodyIsAsked) {
    AllowErrors("garden/gardenFlush");
    bool wasAsked = false;
    Watcher::On(WebManager::NoAnswer, [&] { wasAsked = true; });
    answers = {"-"};
    auto bed = Bed();
    for (int i = 0; i < 10; ++i) {
        Run(3);
        AwaitAnswers();
    }
    EXPECT_FALSE(wasAsked);
    answers = {Garden(Plant(1, 3))};
    // Only what is asked after the retry counts below. Had the thirty seconds of failures piled
    // up, more than two questions would come at once.
    questions.clear();
    WebManager::GetInstance()->TryAgain();
    Run(3);
    Await([&] { return bool(bed->curplantdata()); });
    EXPECT_LE(questions.size(), 2u);
}

TEST_F(GardenTest, ABedKeepsItsPlantsWhenAnotherOneIsGone) {
    answers = {Garden("")};
    Bed();
    // The bed before this one stays in the world and has number 1, so number 2 is what gets saved.
    auto saved = Bed()->GetSaveData(false);
    for (const auto& bed : Node::FindBehaviours<LandObject>())
        Destroy(&bed->ThisNode());
    Run(0.1);

    auto fresh = Bed(), second = Bed(); // they may stand before what was saved
    // Both carry the saved number 2. The first to come keeps it, and the clone has to take
    // another.
    auto kept = Bed(saved), copy = Bed(Clone(saved));
    EXPECT_EQ(kept->curlandid(), 2);
    std::set<int> numbers;
    for (const auto& bed : {fresh, second, kept, copy})
        numbers.insert(bed->curlandid());
    // A set drops duplicates, so four different numbers also prove that neither new bed still
    // shares number 2.
    EXPECT_EQ(numbers, (std::set{1, 2, 3, 4}));
}

TEST_F(GardenTest, ACopyOfABedTakesNoPlantsAlong) {
    answers = {Garden(Plant(1, 3))};
    auto bed = Bed();
    Await([&] { return bool(bed->curplantdata()); });
    auto copy = Bed(bed->GetSaveData(false), true);
    EXPECT_TRUE(bed->curplantdata());
    EXPECT_FALSE(copy->curplantdata());
}

TEST_F(GardenTest, APlantMovesAsItsSeedSaysElseAsAllDo) {
    auto plant = engine::BuildTemplate("Model/garden_plant");
    auto body = Create<Node>("Body", Create<Node>("model", plant->Find("Plant")));
    auto moves = plant->Get<AnimatorControlMain>();
    int ended = 0, moments = 0;
    moves->Init(body->Parent(), {moves, [&] { ++ended; }});
    // Degrees away from upright: 0 for a standing plant, 90 for one that lies flat.
    auto lean = [](const Ref<Node>& node) {
        return Vector3::Angle(node->Rotation() * Vector3::Up, Vector3::Up);
    };
    AnimatorControlMain::AnimationTimeEvent halfway{
        {0.5f}, {moves, [&](const std::string&) { ++moments; }}};

    // The first name is the seed's own clip, the second the common one to fall back on.
    moves->PlayPlantAnimation("carrot_faint", "droop", halfway);
    Await([&] { return ended == 1; });
    EXPECT_NEAR(lean(body), 74, 1);
    EXPECT_EQ(moments, 1);
    // The common clip leans to 40 degrees and the carrot's to 74, so the angle tells which one has
    // played.
    moves->PlayPlantAnimation("no_such_clip", "droop");
    Await([&] { return ended == 2; });
    EXPECT_NEAR(lean(body), 40, 1) << "the seed's own lean is gone";

    moves->PlayPlantAnimation("carrot_revived", "recovery");
    Run(0.3);
    // Switched off 0.3 seconds into the clip, the plant must jump to the last pose and report its
    // end without another frame.
    plant->SetActive(false);
    plant->SetActive(true);
    EXPECT_EQ(ended, 3) << "hidden, it is at its end";
    EXPECT_NEAR(lean(body), 0, 1);
    // With nothing to play, the end is still reported at once, so whoever waits for it isn't left
    // waiting.
    moves->PlayPlantAnimation("", "");
    EXPECT_EQ(ended, 4);
}
