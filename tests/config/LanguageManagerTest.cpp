/*
 * Checks how texts are looked up, filled with arguments and kept in step with the chosen language,
 * for plain lookups as well as for the labels and drop-downs of pages. A test writes a language's
 * file with AddFile first, and Load then runs the main thread until the manager reports success.
 * The manager, the stored preferences and the pretended phone language are shared state, so tests
 * that need a fresh start destroy the objects and let the next GetInstance begin anew. Loads can
 * finish later than they were asked for, which is why many checks wait for a callback or a
 * condition.
 */
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/MainThread.h"
#include "engine/controls/DropDown.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/web/WebRequest.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"
#include "util/CustomUtils.h"

using engine::Device;
using engine::Files;
using engine::Label;
using MultipleLanguage::MultipleLanguageManager;

namespace {

// OwnData comes first among the bases, so it is built before World and destroyed after it.
class LanguageManagerTest : protected OwnData, public World {
protected:
    static std::string Get(const std::string& text, const std::vector<std::string>& args = {}) {
        return MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(text, args);
    }

    // Like the content server's files of this version, once they were downloaded.
    void AddFile(const std::string& language, const char* texts) {
        // Version and language are joined without a separator, as in "languages/2.0ja.json".
        // Load's default version has to match the one written here.
        Files::Write(data / ("languages/2.0" + language + ".json"), texts).value();
    }
    static void Load(const std::string& language, const std::string& version = "2.0") {
        // A load that reports false leaves this false too, so the wait below ends in a failure
        // that names the language.
        bool loaded = false;
        MultipleLanguageManager::GetInstance()->InitLoaclConfig(language, version,
                                                                [&](bool done) { loaded = done; });
        EXPECT_TRUE(engine::MainThread::DrainUntil([&] { return loaded; })) << language;
    }
    // Acts like closing the client and opening it again: what was chosen is stored first, and then
    // the objects go.
    void StartAnew() {
        engine::Preferences::Default().Save();
        engine::DestroyEverything();
    }

    static Ref<Label> MakeLabel(const char* text, const Ref<Node>& parent) {
        auto label = Create<Node>("label", parent)->Add<Label>();
        label->SetText(text);
        return label;
    }
};

} // namespace

TEST_F(LanguageManagerTest, StartsInTheUsersLanguageOrElseInEnglish) {
    struct {
        const char *phone, *language, *text;
    } cases[] = {
        {"en-GB", "en", "Privacy policy"},
        {"zh-CN", "zh", "隐私协议"},
        {"fr", "en", "Privacy policy"}, // French isn't here before the gateway has answered
    };
    // The previous manager has to go before the phone's language changes, so that Get starts one
    // that sees the new language.
    for (const auto& c : cases) {
        engine::DestroyEverything();
        Device::Pretend().language = c.phone;
        EXPECT_EQ(Get("隐私协议"), c.text) << c.phone;
        EXPECT_EQ(MultipleLanguageManager::GetInstance()->LanguageType(), c.language) << c.phone;
    }
}

TEST_F(LanguageManagerTest, LooksTextsUpAndFillsThem) {
    AddFile("en", R"({"等级{0}": "Level {0}", "PREPARING": "Getting ready", "{0}件": "{0} things",
                      "1件": "one thing"})");
    AddFile("ja", R"({"等级{0}": "レベル{0}", "五": 5})");
    // An entry for the filled text wins over the pattern: "{0}件" with 1 finds "1件" and gives "one
    // thing", while with 3 it falls back to "{0} things". Arguments aren't filled again, so "{0}"
    // as an argument stays as it is. When arguments are given, doubled braces come out single, and
    // a placeholder without an argument is kept. A number in the file, such as 5, reads as text.
    struct {
        const char *language, *text, *argument, *result;
    } cases[] = {
        {"en", "等级{0}", "3", "Level 3"},
        {"en", "Level {0}", "3", "Level 3"},
        {"en", "{0}件", "3", "3 things"},
        {"en", "{0}件", "1", "one thing"},
        {"en", "OK", "", "OK"},
        {"en", "PREPARING", "", "Getting ready"},
        {"en", "", "3", ""},
        {"en", " \n", "3", " \n"},
        {"ja", "等级{0}", "{0}", "レベル{0}"},
        {"ja", "五", "", "5"},
        {"ja", "Room {0}", "A", "Room A"},
        {"zh", "你好{0}", "A", "你好A"},
        {"zh", "PREPARING", "", "等待出发"}, // the code has a few texts in English
        {"zh_cn", "等级{0}", "3", "等级3"},
        {"ja", "{{0}} {1} {", "A", "{0} {1} {"}, // what doesn't fit stays
    };
    for (const auto& c : cases) {
        Load(c.language);
        EXPECT_EQ(Get(c.text, {c.argument}), c.result) << c.language << ": " << c.text;
    }
    // The name goes in unchanged, and the second lookup has no arguments, so its doubled braces
    // must not shrink to "{3}".
    const std::string name = "Mia {{3}}";
    EXPECT_EQ(Get(Get("Room {0}", {name}), {}), "Room " + name) << "toasts look up what they show";
}

TEST_F(LanguageManagerTest, TellsWhatHasNoTranslation) {
    // With an empty dictionary both lookups below miss and return the text they were given.
    AddFile("ja", "{}");
    Load("ja");
    // Remembers where the log stood, so that only the lines of the lookups below are compared.
    auto lines = log.size();
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(Get("确定") + Get("OK"), "确定OK");
    // Texts that aren't Chinese may well be right as they are, and are told only once.
    EXPECT_EQ(std::vector(log.begin() + lines, log.end()),
              (std::vector<std::string>{"ja多语言不包含：确定", "ja多语言不包含：OK",
                                        "ja多语言不包含：确定"}));

    // The export holds the Chinese text once, though it was missed twice, and leaves "OK" out.
    MultipleLanguageManager::GetInstance()->ExportExist();
    auto files = Files::List(data / "language");
    ASSERT_EQ(files.size(), 1u);
    EXPECT_EQ(Files::Read(data / ("language/" + files[0])), "确定\n\n");
}

TEST_F(LanguageManagerTest, TheChosenLanguageStays) {
    *MainAccountData::language_version = "2.0";
    AddFile("ja", R"({"隐私协议": "プライバシー"})");
    for (const char* language : {"ja", "zh"}) {
        // Called only so that the manager exists, since it has to be there to hear the dispatch
        // below.
        Get("");
        bool heard = false;
        Watcher::Dispatch(CustomUtils::LanguageChange, language, [&](bool done) { heard = done; });
        EXPECT_TRUE(engine::MainThread::DrainUntil([&] { return heard; }));
        StartAnew();
        MultipleLanguageManager::GetInstance()->InitLoaclConfig("2.0");
        // The stored language may be read over several frames, so this waits until it is in use
        // before the text is checked.
        engine::MainThread::DrainUntil(
            [&] { return MultipleLanguageManager::GetInstance()->LanguageType() == language; });
        EXPECT_EQ(Get("隐私协议"), language == std::string("ja") ? "プライバシー" : "隐私协议");
    }
}

// Who changes the phone's language has chosen none in the client.
TEST_F(LanguageManagerTest, FollowsThePhoneUntilOneIsChosen) {
    // Nothing is chosen in these rounds. The third one shows that the English start before it
    // wasn't stored as a choice. The text equals its own key only in Chinese, which tells the
    // languages apart.
    for (const char* phone : {"zh-CN", "en-GB", "zh-CN"}) {
        StartAnew();
        Device::Pretend().language = phone;
        MultipleLanguageManager::GetInstance()->InitLoaclConfig(GameDefine::languageversion);
        EXPECT_EQ(Get("隐私协议") == "隐私协议", phone == std::string("zh-CN")) << phone;
    }
    // Chosen, though it is the client's language anyway.
    Watcher::Dispatch(CustomUtils::LanguageChange, "zh", {});
    // The phone turns English after Chinese was chosen, so only the stored choice can explain the
    // Chinese text below.
    Device::Pretend().language = "en-GB";
    StartAnew();
    EXPECT_EQ(Get("隐私协议"), "隐私协议");
}

TEST_F(LanguageManagerTest, TheLastChoiceStaysWhateverComesLater) {
    AddFile("ja", "{}");
    std::string story;
    // Each callback adds its language and result to the story, which shows both the order and the
    // outcome. Chinese finishes first with True, and the overtaken Japanese load then reports
    // False without changing the language.
    auto choose = [&](const std::string& language) {
        MultipleLanguageManager::GetInstance()->InitLoaclConfig(
            language, "2.0", [&story, language](bool done) { story += language + ToText(done); });
    };
    choose("ja"); // this one is read beside the frames
    choose("zh");
    // Waiting for the overtaken load also keeps its callback from writing to the story after the
    // test has ended.
    EXPECT_TRUE(engine::MainThread::DrainUntil([&] { return story.contains("ja"); }));
    EXPECT_EQ(story, "zhTruejaFalse");
    EXPECT_EQ(MultipleLanguageManager::GetInstance()->LanguageType(), "zh");
}

TEST_F(LanguageManagerTest, AFileThatGotLostAtTheStartIsAskedForAgain) {
    // Atomic because the server may answer on another thread. The first question gets a 503, and
    // each later one gets the French texts.
    std::atomic<int> asked = 0;
    TestServer server([&](const TestServer::Question&) {
        return ++asked == 1 ? "HTTP/1.1 503 Busy\r\nContent-Length: 0\r\n\r\n"
                            : TestServer::Ok(R"({"好友": "Amis"})");
    });
    *MultipleLanguageManager::cdn_url = server.Address("");
    Device::Pretend().language = "fr";
    ExpectError("language/2.0/fr.json: ");
    MultipleLanguageManager::GetInstance()->InitLoaclConfig("2.0");
    // The failed request has to be over first, so that the English text below is what remains
    // without the French file.
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    EXPECT_EQ(Get("好友"), "Friends");
    // Lets a minute pass so that the file is asked for again. The answer then comes over the
    // network, which is why the next line waits.
    Run(60);
    Await([] { return Get("好友") == "Amis"; });
}

TEST_F(LanguageManagerTest, NamesFromOutsideDontLeadOutOfTheFolder) {
    // This file lies one folder above the data folder that is set next. With the version "../" the
    // name would lead from "languages" two folders up, exactly to it.
    Files::Write(data / "secret.json", R"({"隐私协议": "stolen"})").value();
    Files::SetDataFolder(data / "inner");
    for (const char* version : {"", "../"}) {
        MultipleLanguageManager::GetInstance()->InitLoaclConfig("../secret", version, {});
        engine::MainThread::Drain();
        EXPECT_EQ(Get("隐私协议"), "Privacy policy");
    }
    // The data folder is a global setting, so it is put back before the test ends.
    Files::SetDataFolder(data.Path());
}

TEST_F(LanguageManagerTest, PagesFollowTheLanguage) {
    AddFile("en", R"({"好友": "Friends", "等级{0}": "Level {0}"})");
    AddFile("ja", R"({"好友": "フレンド", "等级{0}": "レベル{0}"})");
    Load("en");
    auto manager = MultipleLanguageManager::GetInstance();

    auto page = Create<Node>("page");
    page->Add<Label>()->SetText("好友"); // the page itself isn't translated
    auto title = MakeLabel("好友", Create<Node>("top", page));
    auto name = MakeLabel("", page), coins = MakeLabel("5,000", page);
    // A label that is switched off has to be translated as well, which is checked below.
    title->ThisNode().SetActive(false);
    auto list = Create<Node>("list", page)->Add<engine::DropDown>();
    list->SetOptions({"等级", "好友"});
    auto later = Create<Node>("later", page)->Add<engine::DropDown>();
    manager->EnterLanguageUIPrefab(page);
    list->SetValueSilently(1);
    EXPECT_EQ(list->Chosen(), "Friends") << "not only what it showed first";
    EXPECT_EQ(title->Text(), "Friends");
    EXPECT_EQ(page->Get<Label>()->Text(), "好友");

    name->SetText("小明"); // set by the code, or by the user
    coins->SetText("4,700");
    // This label was added after the page was entered. The lookup that takes a label remembers its
    // text and arguments, so the change to Japanese can fill the pattern again and give "レベル3".
    auto level = MakeLabel("", page);
    EXPECT_EQ(manager->MultipleLanguageText_Get(level, "等级{0}", {"3"}), "Level 3");
    // This label is tied to a text first and then given another one by the code. That ends the
    // tie, even though the new text looks like a filled pattern.
    auto free = MakeLabel("", page);
    manager->MultipleLanguageText_Get(free, "好友");
    free->SetText("Level 3"); // somebody's name, which only looks like a text
    // Unlike the label above, this one came with the page, so the next change of language brings
    // back its own text in place of "Zola".
    title->SetText("Zola");
    later->SetOptions({"Cosy"});
    Load("ja");
    EXPECT_EQ(free->Text(), "Level 3");
    EXPECT_EQ(title->Text(), "フレンド");
    EXPECT_EQ(later->Chosen(), "Cosy") << "the code's";
    EXPECT_EQ(list->Chosen(), "フレンド");
    EXPECT_EQ(name->Text(), "小明");
    EXPECT_EQ(coins->Text(), "4,700");
    EXPECT_EQ(level->Text(), "レベル3");

    auto row = MakeLabel("", page); // a row for a list that came before the change
    // The row copies the Japanese word and not its key, so the change to English has to find the
    // key from the shown translation.
    row->SetText(title->Text());
    Load("en");
    EXPECT_EQ(row->Text(), "Friends");
    Load("ja");

    // A page that is shown again still knows the texts that it came with.
    manager->EnterLanguageUIPrefab(page);
    Load("en");
    EXPECT_EQ(title->Text(), "Friends");

    // After this the page is no longer followed, so its title stays English when Japanese is
    // loaded.
    manager->ExitLanguageUIPrefab(page);
    // The manager was told of this label, so the next change of language has to cope with its
    // being gone.
    DestroyNow(level);
    Load("ja");
    EXPECT_EQ(title->Text(), "Friends");
}
