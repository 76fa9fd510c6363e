// Which guide videos there are for a scene.
#include "proto/records/UGCGuideVideoData.h"
#include "tests/World.h"
#include "ugc/UGCGuideVideoConfig.h"

// Ids writes each id with a blank after it, so one comparison checks both which videos come and
// their order.
class GuideVideosTest : public World {
protected:
    static std::string Ids(const UGCGuideVideoConfig::Videos& videos) {
        std::string ids;
        for (const auto& video : videos)
            ids += std::string(video->id) + " ";
        return ids;
    }
};

TEST_F(GuideVideosTest, TheyComeByCategoryAndALaterTableTakesTheirPlace) {
    const Json document = Json::Parse(R"({"vantor_manual_scene": [
        {"id": "1", "scene_id": "S", "category_id": "a"}, {"id": "2", "scene_id": "S", "category_id": "b"},
        {"id": "3", "scene_id": "S", "category_id": "a"}, {"id": "4", "scene_id": "T", "category_id": "a"}]})")
                              .value();
    // The same document is loaded twice. Had Init added to the old lists, the second round would
    // show each id double.
    for (int i = 0; i < 2; ++i) {
        UGCGuideVideoConfig::Init(document);
        // The two of category a come first, 1 and 3 in table order, then 2 of category b. Video 4
        // is of scene T.
        EXPECT_EQ(Ids(UGCGuideVideoConfig::videos("S")), "1 3 2 ");
        // One for each category, its first: 3 is left out as a has 1 already.
        EXPECT_EQ(Ids(UGCGuideVideoConfig::categoryvideos("S")), "1 2 ");
    }
    // A document without the table leaves the former one in force, so T is still known.
    UGCGuideVideoConfig::Init(Json::Object());
    EXPECT_TRUE(UGCGuideVideoConfig::getconfig("T"));
    EXPECT_FALSE(UGCGuideVideoConfig::getconfig("U"));
    EXPECT_EQ(Ids(UGCGuideVideoConfig::videos("U")), "");
}
