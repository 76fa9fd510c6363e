// A thing that floats and is no vehicle: it tells once when it goes under and when it comes up.
#include "vehicles/water/FloatObject.h"
#include "tests/physics/Things.h"

namespace {

// Writes down the two calls in their order, so that a repeated call shows as a repeated word.
class Buoy final : public Float::FloatObject {
    DESCRIBED(Buoy)

    std::string told;

protected:
    // The floating is worked out in OnFixedUpdate, which has to be called in each physics step.
    void FixedStep() override { OnFixedUpdate(); }
    void OnUnderWater() override { told += "under "; }
    void OnAboveWater() override { told += "above "; }
};

DESCRIBE(Buoy, Float::FloatObject)

class FloatObjectTest : public Things {};

} // namespace

TEST_F(FloatObjectTest, ComesUpAgainWhenItIsPushedUnder) {
    auto crate = Crate({0, 9, 0});
    auto buoy = crate->ThisNode().Add<Buoy>();
    buoy->m_FloatThreshold = 0.5f;
    // One point near each corner, so that the lift is spread evenly.
    for (float x : {-0.4f, 0.4f})
        for (float z : {-0.4f, 0.4f}) {
            auto point = Create<Node>("float", &crate->ThisNode());
            point->SetLocalPosition({x, 0, z});
            buoy->flotpoints.push_back(point);
        }
    Run(10);
    float height = crate->Position().y;
    EXPECT_NEAR(height, buoy->m_WaterHeight, 1);
    // Going under is told once, however long the crate then lies in the water.
    EXPECT_EQ(buoy->told, "under ");
    // Thrown upwards out of the water, it falls back and settles at the same height.
    crate->SetVelocity(Vector3::Up * 12);
    Run(0.5);
    EXPECT_EQ(buoy->told, "under above ");
    Run(10);
    EXPECT_NEAR(crate->Position().y, height, 0.05f);
    EXPECT_TRUE(buoy->told.ends_with("under "));
}
