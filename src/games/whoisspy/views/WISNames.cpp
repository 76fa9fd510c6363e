/*
 * Asks PlayerNames anew at each call and falls back on the seat number while the answer is empty.
 */
#include "games/whoisspy/views/WISNames.h"

#include "config/language/MultipleLanguageManager.h"
#include "games/framework/PlayerNames.h"

std::string WISNames::Of(const std::string& userId, std::uint32_t sit) {
    auto name = PlayerNames::NameOf(userId);
    return name.empty() ? Translated("{0}号", {ToText(sit)}) : name;
}
