// Every area's walk through its screens, in the order of the tour.
#include "app/Tour.h"

void TourAccount(Tour& tour);
void TourDebug(Tour& tour);
void TourDialogs(Tour& tour);
void TourLists(Tour& tour);
void TourPictures(Tour& tour);
void TourRoom(Tour& tour);
void TourStart(Tour& tour);
void TourWidgets(Tour& tour);
void TourWorld(Tour& tour);

const std::vector<TourPart>& TourParts() {
    static const std::vector<TourPart> parts = {
        {"start", &TourStart},     {"account", &TourAccount}, {"pictures", &TourPictures},
        {"widgets", &TourWidgets}, {"lists", &TourLists},     {"dialogs", &TourDialogs},
        {"debug", &TourDebug},     {"world", &TourWorld},
        {"room", &TourRoom},
    };
    return parts;
}
