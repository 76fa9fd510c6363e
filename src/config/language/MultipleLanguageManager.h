// MultipleLanguageManager: translates texts and whole pages into the user's language. Texts are
// looked up by themselves, as they stand in code and templates: in Chinese, a few in English.
//
//   Translated("等级{0}", {"3"})    // "Level 3"
//   ShowTranslated(mTitle, "好友"); // in the label, in later languages too
#pragma once

#include "core/Singleton.h"

#include <unordered_map>
#include <unordered_set>

namespace engine {
class DropDown;
class Label;
} // namespace engine
class MultipleLanguageText;

namespace MultipleLanguage {

class MultipleLanguageManager : public Singleton<MultipleLanguageManager> {
    DESCRIBED(MultipleLanguageManager)

    // What has no translation stays as it is. `args` fill {0}, {1} ...
    std::string MultipleLanguageText_Get(const std::string& text,
                                         const std::vector<std::string>& args = {});
    std::string MultipleLanguageText_Get(const Ref<engine::Label>& label, const std::string& text,
                                         const std::vector<std::string>& args = {});

    // Translates every text below the node, now and whenever the language changes.
    void EnterLanguageUIPrefab(const Ref<Node>& node);
    void ExitLanguageUIPrefab(const Ref<Node>& node);

    // -- The language, "en", "ja", "zh" ... ----------------------------------------------------------
    const std::string& LanguageType() const { return mLanguageType; }
    static std::string GetSystemLanguage(); // the phone's

    // Until the launch gateway has named the content server and the version of its texts, those that
    // the client brings along are shown.
    static inline PerWorld<std::string> cdn_url;
    void InitLoaclConfig(const std::string& languageVersion);

    // `action` hears whether the language is there; if not, the one before stays.
    void InitLoaclConfig(const std::string& languageType, const std::string& version,
                         const Callback<bool>& action);

    // -- The server's own dictionary of a language, kept on the device. Scripts ask for it; the texts
    // above don't come from it. ---------------------------------------------------------------------
    static std::string MLocalLanguage();                                      // its language
    void Init(const Callback<>& action, const std::string& language_version); // when it is there
    void ChangeLanguage(const std::string& language, const Callback<bool>& action);
    const std::unordered_map<std::string, std::string>& CNDic() const { return mCNDic; }

    // -- Marks on the texts of older templates -------------------------------------------------------
    void MultipleLanguageText_Add(const Ref<MultipleLanguageText>& languageText);
    void MultipleLanguageText_Remove(const Ref<MultipleLanguageText>& languageText);
    void MultipleLanguageText_ChangeAll();

    void ExportExist(); // writes the texts that had no translation to a file, for translators

    void Created() override;

private:
    struct MultipleLanguageUI {
        std::string text;
        std::vector<std::string> args;
    };

    void OnLanguageChange(const std::string& language, const Callback<bool>& action);
    void DownCfgByCDN(const std::string& languageType, const std::string& version,
                      const Callback<Json>& set, const Callback<>& fail);
    bool SetBuiltIn(const std::string& languageType);
    void SetLanguage(const std::string& languageType, const Json& texts);
    void AddNotExist(const std::string& text);
    void RememberCopies();
    void UpdateLanguageUIPrefab();
    void ShowOptions(engine::DropDown& list, const List<std::string>& options);

    void ConfigLanguage(const std::string& language, const Callback<Json>& done,
                        const Callback<Json>& fail);
    void persistentGet(const std::string& language, const Callback<Json>& done,
                       const Callback<Json>& fail);
    void TakeServerTexts(const Json& reply);

    std::string mLanguageType = "en";
    int asked_ = 0, shown_ = 0; // languages are numbered as they are chosen
    std::unordered_map<std::string, std::string> mDictionary;
    std::unordered_set<std::string> mIgnoreText; // not Chinese and without a translation
    List<std::string> notexist;                  // Chinese without one

    // Texts as the templates of open pages have them, and those that code gave to labels.
    Map<Ref<Node>, Map<Ref<engine::Label>, std::string>> mUIPrefabsText;
    Map<Ref<engine::Label>, MultipleLanguageUI> mUIText;
    Map<Ref<engine::DropDown>, List<std::string>> mUIOptions;

    std::unordered_map<std::string, std::string> mCNDic; // the server's own
    std::vector<Ref<MultipleLanguageText>> mAllMultipleLanguage;
};

} // namespace MultipleLanguage

// A text in the user's language. What has no translation stays as it is. `args` fill {0}, {1} ...
inline std::string Translated(const std::string& text, const std::vector<std::string>& args = {}) {
    return MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(text,
                                                                                              args);
}
inline std::string ShowTranslated(const Ref<engine::Label>& label, const std::string& text,
                                  const std::vector<std::string>& args = {}) {
    return MultipleLanguage::MultipleLanguageManager::GetInstance()->MultipleLanguageText_Get(
        label, text, args);
}
