/*
 * Tests how tables, bundle sizes and pictures are fetched, checked and kept on disk, against a
 * small server inside the test. Load asks for a version, waits for the go-ahead and tells by one
 * marker word whose tables are in use. The answers a test lists are served in turn, and the paths
 * asked for are recorded, which shows whether the network was used. Files outlive StartAnew, so a
 * second Load in the same test shows what the next start would find.
 */
#include "config/tables/CDNConfig.h"

#include "config/GameDefine.h"
#include "config/tables/BuiltInTables.h"
#include "config/tables/CfgManager.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/web/WebRequest.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

using engine::Files;

namespace {

// The built-in tables with one change that tells them from the others.
std::string Tables(const char* word) {
    // A copy is changed, so the built-in tables stay as they are.
    Json tables = *BuiltInTables();
    tables.Set("vantor_shield_word", Json::Array({Json::Object({{"word", word}})}));
    return tables.Write();
}

// OwnData is the first base and thus destroyed last, so its folder outlasts the world that writes
// into it.
class CDNConfigTest : protected OwnData, public World {
protected:
    // Waits until the login could go on, and gives the word that tells whose tables these are.
    std::string Load(const std::string& version, double speed = 1, double sleeps = 0) {
        bool isThere = false;
        // The callback is registered before loading begins and writes to a local variable, so Load
        // must not return before it has been called.
        CDNConfig::GetInstance()->JupdeTableIsOk([&] { isThere = true; });
        CDNConfig::GetInstance()->LoadTable(Address(), version);
        // One single frame of that length, as after a phone's sleep.
        if (sleeps > 0)
            Run(sleeps, sleeps);
        Await([&] { return isThere; }, speed);
        const auto& words = CfgManager::Instance().dic_vantor_shield_word;
        // Exactly one word marks tables made by Tables, so this relies on the built-in list having
        // another number of words.
        return words.size() == 1 ? words[0]->word : std::string("built in");
    }
    std::string Copy(const std::string& version) {
        return Files::Read(data / (version + "table.json")).value_or("none");
    }
    std::string Address() const { return server_.Address(""); }
    void StartAnew() { engine::DestroyEverything(); }

    std::vector<std::string> answers; // whole answers in their order; then the last one again
    std::vector<std::string> asked;
    std::chrono::milliseconds delay{};

private:
    // Declared last, so the server is destroyed before the lists its handler uses. The path is
    // recorded first, so the first question takes answer 0 and those beyond the end repeat the
    // last one. With no answers listed, a question would throw.
    TestServer server_{[this](const TestServer::Question& question) {
        asked.push_back(question.path);
        std::this_thread::sleep_for(delay);
        return answers.at(std::min(asked.size(), answers.size()) - 1);
    }};
};

} // namespace

TEST_F(CDNConfigTest, LoadsItsOwnVersionWithoutANetwork) {
    EXPECT_EQ(Load(GameDefine::cfgversion), "built in");
    EXPECT_TRUE(asked.empty());
}

TEST_F(CDNConfigTest, KeepsWhatItDownloaded) {
    answers = {TestServer::Ok(Tables("new"))};
    EXPECT_EQ(Load("2.0"), "new");
    EXPECT_EQ(asked, std::vector<std::string>{"/config/2.0/table.json"});
    Await([&] { return Copy("2.0") != "none"; });
    // Waiting for the file matters, as it may be written after the tables are already in use.
    // After the new start the count stays at one question, so the tables came from disk.
    StartAnew();
    EXPECT_EQ(Load("2.0"), "new");
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(CDNConfigTest, OnlyWholeTablesCount) {
    std::string whole = Tables("new");
    // The header promises the whole length but half of it follows, so the transfer itself fails.
    // The next answer is complete as a transfer and breaks off as JSON.
    std::string cut = "HTTP/1.1 200 OK\r\nContent-Length: " + ToText(whole.size()) + "\r\n\r\n" +
                      whole.substr(0, whole.size() / 2);
    Json lacking = *Json::Parse(whole);
    lacking.Remove("vantor_gifts");
    Json twice = *Json::Parse(whole);
    twice.Set("vantor_tag",
              Json::Array({Json::Object({{"tag_id", "1"}}), Json::Object({{"tag_id", "1"}})}));
    Files::Write(data / "2.0table.json", whole.substr(0, 100)).value(); // left by a crash
    answers = {cut,
               TestServer::Ok(whole.substr(0, 1000)),
               TestServer::Ok("<html>Sorry</html>"),
               TestServer::Ok(lacking.Write()),
               TestServer::Ok(twice.Write()),
               TestServer::Ok(whole)};
    // Six errors in order: the damaged file on disk, then the five bad answers. The sixth answer
    // is whole, and its copy replaces the damaged one.
    for (const char* error : {"2.0table.json", "partial file", "table from", "table from",
                              "vantor_gifts is missing", "vantor_tag has the key \"1\" twice"})
        ExpectError(error);
    EXPECT_EQ(Load("2.0"), "new");
    Await([&] { return Copy("2.0") == whole + "\n"; });
}

TEST_F(CDNConfigTest, NoServerFillsTheMemoryWithTables) {
    // One character above the limit, so the size alone is the reason to refuse it.
    answers = {TestServer::Ok(std::string(engine::WebRequest::LongestText + 1, ' ')),
               TestServer::Ok(Tables("new"))};
    ExpectError("too large");
    EXPECT_EQ(Load("2.0"), "new");
    Await([&] { return Copy("2.0") != "none"; });
}

TEST_F(CDNConfigTest, FallsBackOnTheBuiltInTables) {
    answers = {"HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"};
    // The single answer is repeated for each try. Six fail before the built-in tables are taken,
    // and nothing is saved.
    for (int i = 0; i < 6; ++i)
        ExpectError("404 Not Found");
    EXPECT_EQ(Load("3.0"), "built in");
    EXPECT_EQ(asked.size(), 6u);
    EXPECT_EQ(Copy("3.0"), "none");
}

TEST_F(CDNConfigTest, WhatComesTooLateIsForTheNextStart) {
    answers = {TestServer::Ok(Tables("new"))};
    delay = std::chrono::seconds(2);
    // At a speed of 20 the loader gives up before the server's two seconds are over. The late
    // answer is still saved, and the next start uses it.
    EXPECT_EQ(Load("2.0", 20), "built in");
    Await([&] { return Copy("2.0") != "none"; });
    StartAnew();
    EXPECT_EQ(Load("2.0"), "new");
}

TEST_F(CDNConfigTest, APhoneThatSleptStillGetsNewOnes) {
    answers = {TestServer::Ok(Tables("new"))};
    delay = std::chrono::milliseconds(300);
    // The long frame must not count as time spent waiting for the server, or the built-in tables
    // would win.
    EXPECT_EQ(Load("2.0", 1, 60), "new");
}

// A sign-in takes long, the user tries again, and the server has new tables by then.
TEST_F(CDNConfigTest, OlderTablesThatComeLaterReplaceNothing) {
    // Atomic because the handler reads it while the test changes it. It holds back version 2.0
    // until 3.0 is in use.
    std::atomic<bool> isSlow = true;
    TestServer server([&](const TestServer::Question& question) {
        const bool isOld = question.path.contains("/2.0/");
        while (isOld && isSlow)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(Tables(isOld ? "old" : "new"));
    });
    auto word = [] {
        const auto& words = CfgManager::Instance().dic_vantor_shield_word;
        return words.empty() ? std::string() : std::string(words[0]->word);
    };
    for (const char* version : {"2.0", "3.0"})
        CDNConfig::GetInstance()->LoadTable(server.Address(""), version);
    Await([&] { return word() == "new"; });
    isSlow = false;
    // The saved copy shows that the old tables have fully arrived, so the check after it is not
    // made too early.
    Await([&] { return Copy("2.0") != "none"; });
    EXPECT_EQ(word(), "new");
}

TEST_F(CDNConfigTest, EveryAccountGetsTheSizesOfBundles) {
    answers = {TestServer::Ok(R"({"cloth/hat": "2048"})")};
    MainAccountData::Instance() = Create<MainAccountData>();
    CDNConfig::GetInstance()->LoadModelSize(Address(), "2.0");
    Await([&] { return MainAccountData::Instance()->modelSize != nullptr; });
    EXPECT_EQ(asked, std::vector<std::string>{"/config/2.0/modelsize_android.json"});
    Await([&] { return Files::IsFile(data / "2.0modelsize.json"); });
    MainAccountData::Instance() = Create<MainAccountData>();
    // The new account starts without sizes and gets them within this call, as the next line reads
    // them without waiting.
    CDNConfig::GetInstance()->JupdeModelSizeIsOk({});
    EXPECT_EQ(MainAccountData::Instance()->modelSize->model_size.at("cloth/hat"), "2048");
}

TEST_F(CDNConfigTest, KeepsPictures) {
    std::vector<std::uint8_t> pixels = {255, 0, 0, 255, 0, 0, 255, 255};
    auto picture = engine::MakeTexture(engine::Image(2, 1, pixels));
    CDNConfig::WriteTextureBase64(picture, "http://c/Icons/a.png", "http://c");
    // This one isn't kept.
    CDNConfig::WriteTextureBase64(picture, "http://c/icons/b.jpeg", "http://c");
    int answered = 0;
    CDNConfig::ReadTextureBase64("icons/b.jpeg", "http://c", [&](const auto& read) {
        EXPECT_FALSE(read);
        ++answered;
    });
    // The file name is the address without its base, in small letters and with "_" for "/":
    // Icons/a.png becomes icons_a.json. Reading before it exists would find nothing.
    Await([&] { return Files::IsFile(data / "pictures/icons_a.json"); });
    CDNConfig::ReadTextureBase64("icons/a.png", "http://c", [&](const auto& read) {
        EXPECT_EQ(engine::ReadImage(*read).Pixels(), pixels);
        ++answered;
    });
    // Both callbacks count in a local variable, so the test must not end before the second one has
    // run.
    Await([&] { return answered == 2; });
}
