// FontSet: the fonts of the house look in two weights, and behind them one for every script and
// for emoji. Their files come from content/fonts or from the system.
#pragma once

#include "engine/text/Font.h"

#include <string_view>
#include <unordered_map>

namespace engine {

class FontSet {
public:
    static FontSet& Current();

    // The first font that has all of a letter with its accents or of an emoji with its parts; else
    // the first one of all, which shows a box.
    const Font& For(std::u32string_view letter, bool bold);
    const Font& First(bool bold) { return *house_[0].weights[bold]; }

private:
    struct Family {
        const Font* weights[2] = {}; // medium, bold
    };
    FontSet();
    const Font* Open(const std::string& file, int face = 0, float scale = 1);
    const Family& OpenNoto(const std::string& script);
    const Font* Search(std::u32string_view letter, bool bold);

    std::vector<Family> house_;
    std::unordered_map<std::string, Family> noto_;
    const Font* emoji_ = nullptr;
    std::vector<std::unique_ptr<Font>> fonts_;
    std::unordered_map<std::string, std::string> files_; // by name, of the system
    std::unordered_map<char32_t, const Font*> known_[2]; // for single characters
};

} // namespace engine
