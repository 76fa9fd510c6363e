/*
 * Pins down three conversions that shared values depend on: which payload a key stands for within
 * a given map, how vectors and flags are written as text and read back, and how places are
 * rounded.
 */
#include "proto/Descriptor.h"
#include "proto/FieldTexts.h"
#include "proto/SyncKeys.h"

#include <gtest/gtest.h>

namespace {

using Protos::SyncMap;

TEST(SyncFieldsTest, KeysNameTheirPayload) {
    auto payload = [](SyncMap map, std::string_view key) -> std::string_view {
        const Protos::SyncKey* found = Protos::FindSyncKey(map, key);
        // A key that is found but has no payload counts as plain text, as "VehicleName" does.
        return !found ? "unknown" : found->payload ? found->payload->name : "text";
    };
    EXPECT_EQ(payload(SyncMap::UserState, "TakeRideSync_1001"), "TakeRideSync");
    EXPECT_EQ(payload(SyncMap::UserState, "Pets"), "PetComponentSync");
    // The map is part of the lookup: "PetsCreate" is known for User, yet unknown for UserState.
    EXPECT_EQ(payload(SyncMap::UserState, "PetsCreate"), "unknown");
    EXPECT_EQ(payload(SyncMap::User, "PetsCreate"), "PetUseSync");
    EXPECT_EQ(payload(SyncMap::Vehicle, "VehicleName"), "text");
}

TEST(SyncFieldsTest, VectorsAndFlagsAreTexts) {
    EXPECT_EQ(Protos::VectorText({1, -2.5f, 0.001f}), "1,-2.5,0.001");
    EXPECT_EQ(Protos::ReadVector("1,-2.5,0.001"), engine::Vector3(1, -2.5f, 0.001f));
    // Too few parts, too many, a letter, a NaN and a number beyond the range of a float each give
    // no vector at all, not a partial one.
    for (const char* text : {"", "1,2", "1,2,3,4", "1,b,3", "1,nan,3", "1,1e99,3"})
        EXPECT_FALSE(Protos::ReadVector(text)) << text;
    EXPECT_TRUE(Protos::ReadFlag(Protos::FlagText(true)));
    EXPECT_FALSE(Protos::ReadFlag(Protos::FlagText(false)) || Protos::ReadFlag("true"));
}

TEST(SyncFieldsTest, SentPlacesAreRounded) {
    // Three decimals are kept, so 12.34567 becomes 12.346 and -0.0004 becomes 0.
    EXPECT_EQ(Protos::RoundForSync(12.34567f), 12.346f);
    EXPECT_EQ(Protos::RoundForSync(-0.0004f), 0);
}

} // namespace
