/*
 * Names a user by seat and name; the list form joins such tags with commas.
 */
#include "games/werewolf/views/LRSSeatTag.h"

#include "config/language/MultipleLanguageManager.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSDataCtr.h"

std::string LRSSeatTag(const std::string& userid) {
    const std::string name = PlayerNames::NameOf(userid);
    const int sit = LRSDataCtr::Instance()->SeatOf(userid);
    // Seat 0 means no seat, which leaves the name alone, even if empty.
    if (sit == 0)
        return name;
    const std::string seat = Translated("[{0}号]", {ToText(sit)});
    // Without a name, no space trails the seat.
    return name.empty() ? seat : seat + " " + name;
}

std::string LRSSeatTag(const List<std::string>& userids) {
    std::string tags;
    for (const std::string& userid : userids)
        tags += (tags.empty() ? "" : ", ") + LRSSeatTag(userid);
    return tags;
}
