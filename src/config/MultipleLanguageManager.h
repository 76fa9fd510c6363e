// MultipleLanguageManager: translates texts and whole pages into the user's language. Texts are
// looked up by themselves, as they stand in code and templates.
#pragma once

#include "core/Singleton.h"

namespace MultipleLanguage {

class MultipleLanguageManager : public Singleton<MultipleLanguageManager> {
    DESCRIBED(MultipleLanguageManager)

    // Translates every text below the node, now or as soon as the language is loaded.
    void EnterLanguageUIPrefab(const Ref<Node>& node);
    void ExitLanguageUIPrefab(const Ref<Node>& node);
    std::string MultipleLanguageText_Get(const std::string& text,
                                         const std::vector<std::string>& args = {});
};

} // namespace MultipleLanguage
