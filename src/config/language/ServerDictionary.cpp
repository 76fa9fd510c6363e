// The part of MultipleLanguageManager that asks the server for its own dictionary of a language.
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "net/http/SharedCall.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "util/GameTool.h"

namespace MultipleLanguage {

using engine::Files;

// The first two are keys in the preferences, the third begins the names of files.
constexpr const char* LanguageKey = "QUIB_MultipleLanguage";
constexpr const char* VersionKey = "QUIB_MultipleLanguageVersion";
constexpr const char* DictionaryName = "QUIB_MultipleLanguageDic";

std::string MultipleLanguageManager::MLocalLanguage() {
    std::string language = GameTool::GetString(LanguageKey);
    // Before any choice was stored, the language is English.
    return language.empty() ? "en" : language;
}

void MultipleLanguageManager::Init(const Callback<>& action, const std::string& language_version) {
    Log::Info("language-->>初始化:" + language_version);
    // A blank version leaves the stored one as it was.
    if (!engine::Trim(language_version).empty())
        GameTool::SetString(VersionKey, language_version);
    Funnel("Funnel_LanguageConfig_Start");
    // `action` runs only after the texts were taken; a failure is just counted in the funnel.
    ConfigLanguage(MLocalLanguage(),
                   {this,
                    [=, this](const Json& reply) {
                        Funnel("Funnel_LanguageConfig_Success");
                        TakeServerTexts(reply);
                        action();
                    }},
                   [](const Json&) { Funnel("Funnel_LanguageConfig_Fail"); });
}

void MultipleLanguageManager::ChangeLanguage(const std::string& language,
                                             const Callback<bool>& action) {
    Log::Info("切换语言:" + language);
    // Stored before asking, because the answer is checked against it. If "ja" and then "fr" are
    // chosen, the answer for "ja" reports false and leaves mCNDic alone.
    GameTool::SetString(LanguageKey, language);
    ConfigLanguage(language,
                   {this,
                    [=, this](const Json& reply) {
                        if (language != MLocalLanguage()) // another one was chosen since
                            return action(false);
                        TakeServerTexts(reply);
                        action(true);
                    }},
                   [action](const Json&) { action(false); });
}

void MultipleLanguageManager::TakeServerTexts(const Json& reply) {
    // emplace keeps what is there, so without this the texts of the language before would survive
    // wherever both have the same key.
    mCNDic.clear();
    for (auto [text, translation] : reply["language"].Members())
        mCNDic.emplace(text, translation.AsText());
    UpdateLanguageUIPrefab();
}

void MultipleLanguageManager::ConfigLanguage(const std::string& language,
                                             const Callback<Json>& done,
                                             const Callback<Json>& fail) {
    // The SDK hears of the language at once, whether or not its texts can be had.
    PalluSDK::PalluPlatformSDK::GetInstance()->SetLanguage(language);
    if (language == "zh_cn") // that of the texts themselves
        return done(Json());
    // The file in the content folder counts only while the server names the very version that the
    // client was built with. If it is missing or damaged, the search goes on with the device's
    // copy.
    if (*MainAccountData::language_version == GameDefine::languageversion) {
        auto file = engine::Content::Read(DictionaryName +
                                          std::string(GameDefine::languageversion) + ".json");
        if (auto texts = file ? Json::Parse(*file) : engine::Failure(file.error()))
            return done(*texts);
    }
    persistentGet(language, done, fail);
}

void MultipleLanguageManager::persistentGet(const std::string& language, const Callback<Json>& done,
                                            const Callback<Json>& fail) {
    // Version "1.2" and language "ja" make "QUIB_MultipleLanguageDic1.2ja.json". A new version
    // therefore finds no file and asks the server, without anything having to be deleted.
    auto path =
        Files::Below(Files::DataFolder() + "/languages",
                     DictionaryName + *MainAccountData::language_version + language + ".json");
    if (!path) { // no name of a language
        Log::Warning(path.error());
        // Without a path there is nowhere to keep a reply, so the server isn't asked either.
        return fail(Json());
    }
    // Holds copies of the path and the callbacks, since it may run after persistentGet has
    // returned. It serves two cases: no file, and a file that can't be used.
    auto ask = [=, path = *path] {
        SharedCall::Ask(
            PROTOCOLS::config_language, {{"language", language}},
            [=](const Json& reply) {
                // The next call for this version and language finds the reply here.
                GameTool::WriteStrASync(path, reply.Write());
                done(reply);
            },
            fail, Asking::Quiet | Asking::Nameless);
    };
    if (!Files::IsFile(*path))
        return ask();
    Files::ReadLater(*path, {this, [=](const Result<std::string>& file) {
                                 // The text of this failure is dropped, as unreadable and
                                 // unparsable files are treated alike.
                                 auto texts = file ? Json::Parse(*file) : engine::Failure("");
                                 // Asking also writes the file anew, which replaces a damaged one.
                                 texts ? done(*texts) : ask();
                             }});
}

} // namespace MultipleLanguage
