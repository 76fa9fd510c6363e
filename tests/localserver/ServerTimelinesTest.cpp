// What the local server's scenes do by themselves: clients understand all of it, and it speaks of things that are there.
#include "npc/timeline/TimeLinesData.h"
#include "tests/localserver/ServerTest.h"

#include <filesystem>

using ServerTimelinesTest = ServerTest;
using engine::Files;

// Goes through the timeline files on disk, asks the server for each scene by its file name and
// reads the reply with the client's own reader. What the reader understood is then held against
// the raw text and against the things in the room.
TEST_F(ServerTimelinesTest, AllOfThemMeanSomething) {
    auto ann = Come("Ann");
    int count = 0;
    for (const std::string& file :
         Files::Walk(Files::ContentFolder() + "/../localserver/timelines")) {
        const std::string scene = std::filesystem::path(file).stem();
        if (scene == "elements")
            continue;
        SCOPED_TRACE(scene);
        ++count;
        Json reply = ann->Ask("scene/sceneMineTimeline", {{"scene_id", scene}});
        const std::string text = reply["scene_timeline"].AsText();
        auto document = TimeLinesData::Read(text);
        // Stops the test here on failure, because the lines below use the document.
        ASSERT_TRUE(document && !document->lines.empty()) << reply.Write();
        const Json written = Json::Parse(text).value();
        // A node that the reader drops would go unnoticed without this comparison with the plain
        // JSON.
        for (std::size_t i = 0; i < document->lines.size(); ++i)
            EXPECT_EQ(document->lines[i]->nodes.size(), written["lines"][i]["nodes"].Size());
        std::string room = ann->Ask("room/roomScene", {{"room_id", scene}}).Write();
        for (const std::string& guid : document->idDict.m_base_key())
            EXPECT_TRUE(room.contains("\"guid\":\"" + guid + "\"")) << guid;
    }
    // With no files found, the loop would check nothing and still pass.
    EXPECT_GT(count, 0);
}

TEST_F(ServerTimelinesTest, ScenesGiveAndTakeWhatIsThere) {
    auto ann = Come("Ann");
    auto ask = [&](const char* what, int count) {
        return ann->Ask(
            std::string("bag/bag") + what,
            {{"bag", Format(R"([{"bag_type_id": 14, "id": "1402", "num": {0}}])", count)}});
    };
    auto has = [&](int count) { return ask("Check", count)["bag_list"][0]["enough"].AsInt() == 1; };
    EXPECT_TRUE(has(3));
    EXPECT_FALSE(has(4));
    // The refused request takes nothing: all 3 are still there for the next one. After that 0 are
    // left, and obtaining 2 makes it 2.
    EXPECT_EQ(CodeOf(ask("Destroy", 4)), "110143");
    EXPECT_EQ(CodeOf(ask("Destroy", 3)), "0");
    EXPECT_FALSE(has(1));
    ask("Obtain", 2);
    EXPECT_TRUE(has(2));
    EXPECT_FALSE(has(3));
}
