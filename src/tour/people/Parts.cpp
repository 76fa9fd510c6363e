/*
 * Names the walks that deal with people, from their pages and pictures to inbox, friends and chat,
 * and ties each name to its function. Two of them, compact-page and strangers, are marked ByName;
 * none is marked ForTwo.
 */
#include "tour/Parts.h"

// These declarations must match the definitions exactly, as the table takes their addresses and
// the linker has to find them.
void TourNotices(Tour& tour);
void TourOwnAlbum(Tour& tour);
void TourOwnPicture(Tour& tour);
void TourOwnVoice(Tour& tour);
void TourInbox(Tour& tour);
void TourEmptyInbox(Tour& tour);
void TourBanners(Tour& tour);
void TourFriends(Tour& tour);
void TourCards(Tour& tour);
void TourChat(Tour& tour);
void TourPages(Tour& tour);
void TourPeople(Tour& tour);
void TourCompactPage(Tour& tour);
void TourLooks(Tour& tour);
void TourRankings(Tour& tour);
void TourForgotten(Tour& tour);
void TourShore(Tour& tour);
void TourSections(Tour& tour);
void TourPrivateChat(Tour& tour);
void TourSight(Tour& tour);
void TourStrangers(Tour& tour);
void TourTogether(Tour& tour);
void TourVoices(Tour& tour);
void TourWaysBack(Tour& tour);

// A name needn't follow its function: "profiles" runs TourPages. Renaming a function therefore
// leaves the name in the table as it was.
TourParts PeopleParts() {
    return {
        {"cards", &TourCards},
        {"own-album", &TourOwnAlbum},
        {"own-picture", &TourOwnPicture},
        {"own-voice", &TourOwnVoice},
        {"banners", &TourBanners},
        {"inbox", &TourInbox},
        {"friends", &TourFriends},
        {"notices", &TourNotices},
        {"shore", &TourShore},
        {"privatechat", &TourPrivateChat},
        {"together", &TourTogether},
        {"chat", &TourChat},
        {"profiles", &TourPages},
        {"ways-back", &TourWaysBack},
        {"compact-page", &TourCompactPage, TourPart::ByName},
        {"looks", &TourLooks},
        {"rankings", &TourRankings},
        {"forgotten", &TourForgotten},
        {"sections", &TourSections},
        {"people", &TourPeople},
        {"voices", &TourVoices},
        {"sight", &TourSight},
        {"empty-inbox", &TourEmptyInbox},
        {"strangers", &TourStrangers, TourPart::ByName},
    };
}
