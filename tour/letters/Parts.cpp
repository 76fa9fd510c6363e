/*
 * Pairs the name of each walk through inbox, banners, notices and chats with its function. The
 * functions are declared here by hand, so a changed parameter shows up only when linking.
 */
#include "tour/Parts.h"

void TourBanners(Tour& tour);
void TourChatsElsewhere(Tour& tour);
void TourEmptyInbox(Tour& tour);
void TourInbox(Tour& tour);
void TourNotices(Tour& tour);
void TourPrivateChat(Tour& tour);
void TourShore(Tour& tour);

TourParts LettersParts() {
    return {
        {"banners", &TourBanners},         {"inbox", &TourInbox},
        {"notices", &TourNotices},         {"shore", &TourShore},
        {"privatechat", &TourPrivateChat}, {"chats-elsewhere", &TourChatsElsewhere},
        {"empty-inbox", &TourEmptyInbox}, // deletes what the others need
    };
}
