/*
 * Checks that the sounds and songs of the content can be loaded and fit together. Short clips are
 * looked up by name and measured sample by sample. Songs go the longer way, from a local server
 * through the download controller to the resource manager, and are then compared with the word
 * timings in their JSON files.
 */
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "engine/files/Files.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundClip.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"

#include <algorithm>

using engine::Files, engine::SoundClip;

struct SoundsTest : OwnData, World {
    // This body runs before the bases are taken down, so pending writes end while both still
    // exist.
    ~SoundsTest() override { AwaitWrites(); }
};

TEST_F(SoundsTest, WhatTheClientPlaysIsThereAndNeverClicks) {
    for (const char* name : {"Audio/foot1", "Audio/foot2", "Audio/foot3", "Audio/jump",
                             "Audio/select", "Audio/swimming_1", "Audio/swimming_2",
                             "Audio/swimming_3", "Audio/swimming_4", "Audio/swimmingunderwater",
                             "Audio/notice", "Audio/message", "music/bell", "music/engine"}) {
        auto clip = engine::FindAsset<SoundClip>(name);
        ASSERT_TRUE(clip) << clip.error();
        std::vector<float> samples = (*clip)->Samples();
        auto [least, most] = std::ranges::minmax(samples);
        EXPECT_GT(most, 0.1f) << name;
        // The larger swing of either sign counts: samples from -0.99 to 0.5 give max(0.99, 0.5) =
        // 0.99 and fail.
        EXPECT_LT(std::max(-least, most), 0.98f) << name;
        // A wave that starts or ends away from zero jumps there, and such a jump is heard as a
        // click.
        EXPECT_NEAR(samples.front(), 0, 0.01f) << name;
        EXPECT_NEAR(samples.back(), 0, 0.01f) << name;
    }
}

TEST_F(SoundsTest, SongsComeFromTheServerWithAccompanimentAndWords) {
    LocalServer server;
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = server.Web() + "/content";
    auto get = [](const std::string& name) {
        // Empty means "no answer yet", which is different from the answer false: the wait ends on
        // both, and the check after it reports the false one.
        std::optional<bool> answer;
        DownLoadController::GetInstance()->AlAudioDown(
            name, [&](bool isThere) { answer = isThere; }, true, DownType::Music);
        Await([&] { return answer.has_value(); });
        EXPECT_TRUE(*answer) << name;
        return ResourceManager::GetInstance()->GetAudioClip(name);
    };
    for (const std::string name : {"Lanterns", "Raincoat", "Homeward"}) {
        auto sung = get(name), accompaniment = get(name + "-accompaniment");
        ASSERT_TRUE(sung && accompaniment);
        EXPECT_EQ(sung->Frames(), accompaniment->Frames());

        auto text = Files::Read(Files::ContentFolder() + "/sounds/music/" + name + ".json");
        auto words = Json::Parse(text.value_or(""));
        ASSERT_TRUE(words) << words.error();
        // Where the last word so far ends, in milliseconds.
        int end = 0;
        for (const Json& line : (*words)["lines"].Items()) {
            int begin = line["begin_time"].AsInt();
            // Lines may leave a pause between them but may not overlap.
            EXPECT_GE(begin, end);
            end = begin;
            std::string content;
            for (const Json& word : line["words"].Items()) {
                // Offsets count from the start of the line, and words follow without gaps. A line
                // at 1000 with words of 300 and 200 needs the offsets 0 and 300, ends at 1500 and
                // must state a duration of 500.
                EXPECT_EQ(begin + word["offset"].AsInt(), end);
                end += word["duration"].AsInt();
                content += word["word"].AsText();
            }
            EXPECT_EQ(line["content"].AsText(), content);
            EXPECT_EQ(begin + line["duration"].AsInt(), end);
        }
        // This also catches a file without lines, where the end stays 0.
        EXPECT_GT(end, 30'000);
        EXPECT_LT(end, sung->Length() * 1000);
    }
}
