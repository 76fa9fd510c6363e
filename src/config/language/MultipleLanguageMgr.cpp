/*
 * Holds one language's texts in memory and the server's reply to them in the preferences. Created
 * restores the version and language of the last run. InitLanguage and ChangeLanguage both pass
 * through Load, which empties the dictionary, and GetLanguageConfig, which answers from the
 * preferences or else asks the server. The notes about labels are a list apart and take no part in
 * loading.
 */
#include "config/language/MultipleLanguageMgr.h"

#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "util/GameTool.h"

DESCRIBE(MultipleLanguageMgr, Singleton<MultipleLanguageMgr>)

void MultipleLanguageMgr::Created() {
    Singleton::Created();
    if (auto version = GameTool::GetString(QUIB_MultipleLanguage_Version); !version.empty())
        MultipleLanguage_Version = version;
    if (auto type = GameTool::GetString(QUIB_MultipleLanguage_Type); !type.empty())
        MultipleLanguage_Type = type;
}

std::string MultipleLanguageMgr::KeyOf(const std::string& language) const {
    // Version "1.0.0" and language "cn" give "QUIB_MultipleLanguage_Json1.0.0cn".
    return QUIB_MultipleLanguage_Json + MultipleLanguage_Version + language;
}

void MultipleLanguageMgr::InitLanguage(const std::string& language_version,
                                       const Callback<>& action) {
    if (language_version != MultipleLanguage_Version) {
        // KeyOf uses the current version, so the old reply has to go before the version changes
        // below; afterwards its key could no longer be formed.
        GameTool::DeleteTheKey(KeyOf(MultipleLanguage_Type));
        GameTool::SetString(QUIB_MultipleLanguage_Version, language_version);
        MultipleLanguage_Version = language_version;
    }
    Load(MultipleLanguage_Type, action);
}

void MultipleLanguageMgr::ChangeLanguage(const std::string& language, const Callback<>& action) {
    Load(language, action);
}

void MultipleLanguageMgr::Load(const std::string& language, const Callback<>& action) {
    // A stored reply is taken before Load returns, one from the server later. Until then the
    // dictionary is empty.
    mLanguageConfigIsLoad = false;
    mLanguageDic.clear();
    GetLanguageConfig(language,
                      {this,
                       [=, this](const Json& reply) {
                           // GetLanguageConfig sets the type before it asks. If "en" and then "ja"
                           // are chosen, a late reply for "en" ends here.
                           if (language != MultipleLanguage_Type)
                               return; // another one was chosen since
                           mLanguageConfigIsLoad = true;
                           // Two loads of the same language can both answer, and emplace wouldn't
                           // replace the texts of the first.
                           mLanguageDic.clear();
                           for (auto [text, translation] : reply["language"].Members())
                               mLanguageDic.emplace(std::string(text), translation.AsText());
                           action();
                       }},
                      {});
}

void MultipleLanguageMgr::GetLanguageConfig(const std::string& language,
                                            const Callback<Json>& success,
                                            const Callback<Json>& fail) {
    if (language != MultipleLanguage_Type) {
        GameTool::DeleteTheKey(KeyOf(MultipleLanguage_Type));
        GameTool::SetString(QUIB_MultipleLanguage_Type, language);
        MultipleLanguage_Type = language;
    }
    // Fixed before asking, so that a reply is stored under the version it was asked for.
    std::string key = KeyOf(language);
    if (auto stored = Json::Parse(GameTool::GetString(key)); stored && stored->IsObject())
        return success(*stored);
    SharedCall::Ask(
        PROTOCOLS::config_language, {{"language", language}},
        [=](const Json& reply) {
            GameTool::SetString(key, reply.Write());
            success(reply);
        },
        fail, Asking::Quiet | Asking::Nameless);
}

void MultipleLanguageMgr::MultipleLanguage_ChangeText(const Ref<engine::Label>& text,
                                                      const std::string& data,
                                                      const std::vector<std::string>& args) {
    mMultipleLanguageList.push_back({text, data, args});
}

void MultipleLanguageMgr::MultipleLanguageChange(int index) {
    // Later notes move down by one, so an upward loop must try the same index again. An index out
    // of range throws.
    if (!mMultipleLanguageList.at(index).text)
        mMultipleLanguageList.erase(mMultipleLanguageList.begin() + index);
}
