// MultipleLanguageMgr: the older manager of texts, which some scripts still ask. It keeps the server's
// whole dictionary of a language in the preferences. What users see comes from MultipleLanguageManager.
#pragma once

#include "core/Singleton.h"

namespace engine {
class Label;
}

class MultipleLanguageMgr final : public Singleton<MultipleLanguageMgr> {
    DESCRIBED(MultipleLanguageMgr)

    static constexpr const char* QUIB_MultipleLanguage_Version = "QUIB_MultipleLanguage_Version";
    static constexpr const char* QUIB_MultipleLanguage_Type = "QUIB_MultipleLanguage_Type";
    static constexpr const char* QUIB_MultipleLanguage_Json = "QUIB_MultipleLanguage_Json";

    std::string MultipleLanguage_Version = "1.0.0", MultipleLanguage_Type = "cn";
    Map<std::string, std::string> mLanguageDic;
    bool mLanguageConfigIsLoad = false;

    // `action` is called when the dictionary is there.
    void InitLanguage(const std::string& language_version, const Callback<>& action);
    void ChangeLanguage(const std::string& language, const Callback<>& action);
    // The server's reply, or the stored one; its "language" holds the texts.
    void GetLanguageConfig(const std::string& language, const Callback<Json>& success,
                           const Callback<Json>& fail);

    // Notes what a label shows. Nothing is written into it here.
    struct MultipleLanguageList {
        Ref<engine::Label> text;
        std::string data;
        std::vector<std::string> args;
    };
    std::vector<MultipleLanguageList> mMultipleLanguageList;
    void MultipleLanguage_ChangeText(const Ref<engine::Label>& text, const std::string& data,
                                     const std::vector<std::string>& args = {});
    void MultipleLanguageChange(int index); // forgets that note if its label is gone

    void Created() override;

private:
    void Load(const std::string& language, const Callback<>& action);
    std::string KeyOf(const std::string& language) const;
};
