/*
 * Checks that the API is asked only once for each dictionary and that later changes of language
 * use the stored copy, for both language managers. The answers are queued as English first and
 * French second, so the order of the requests decides which dictionary arrives. The number of
 * questions at the end of each test shows whether anything was asked for again.
 */
#include "config/GameDefine.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/language/MultipleLanguageMgr.h"
#include "tests/net/Api.h"

using MultipleLanguage::MultipleLanguageManager;

namespace {

class ServerDictionaryTest : public Api {
protected:
    ServerDictionaryTest() {
        *MainAccountData::language_version = "2.0";
        answers = {R"({"code": "0", "language": {"好": "good"}})",
                   R"({"code": "0", "language": {"好": "bon"}})"};
    }
    // Waits for writes that a test started, so that none is still running when the fixture goes.
    ~ServerDictionaryTest() override { AwaitWrites(); }
};

} // namespace

TEST_F(ServerDictionaryTest, EachLanguageIsAskedForOnce) {
    auto texts = MultipleLanguageManager::GetInstance();
    auto change = [&](const char* language) {
        std::optional<bool> changed;
        texts->ChangeLanguage(language, [&](bool done) { changed = done; });
        Await([&] { return changed.has_value(); });
        EXPECT_TRUE(*changed) << language;
        // The copy has to be written before the next change, or a return to this language couldn't
        // find it.
        AwaitWrites();
        return texts->CNDic().contains("好") ? texts->CNDic().at("好") : "";
    };
    EXPECT_EQ(change("en"), "good");
    EXPECT_EQ(change("fr"), "bon");
    EXPECT_EQ(change("en"), "good");
    EXPECT_EQ(change("zh_cn"), "");
    EXPECT_EQ(questions.size(), 2u);

    bool isThere = false;
    // The change to English overtakes this one, so its callback must not report success.
    texts->ChangeLanguage("fr", [&](bool done) { isThere = done; });
    texts->ChangeLanguage("en", {}); // before the answer
    AwaitWrites();
    EXPECT_FALSE(isThere);
    EXPECT_EQ(texts->CNDic().at("好"), "good");
}

TEST_F(ServerDictionaryTest, TheOlderManagerKeepsItInThePreferences) {
    auto texts = MultipleLanguageMgr::GetInstance();
    texts->ChangeLanguage("en", {});
    Await([&] { return texts->mLanguageConfigIsLoad; });
    EXPECT_EQ(texts->mLanguageDic.at("好"), "good");
    texts->InitLanguage("1.0.0", {});
    EXPECT_TRUE(texts->mLanguageConfigIsLoad) << "it is stored";
    // Another version makes the stored copy stale, so the second queued answer is fetched.
    texts->InitLanguage("1.0.1", {});
    Await([&] { return texts->mLanguageConfigIsLoad; });
    EXPECT_EQ(texts->mLanguageDic.at("好"), "bon");
    EXPECT_EQ(questions.size(), 2u);
}
