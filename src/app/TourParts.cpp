// Every area's walk through its screens, in the order of the tour.
#include "app/Tour.h"

void TourAccount(Tour& tour);
void TourCharacter(Tour& tour);
void TourChat(Tour& tour);
void TourDebug(Tour& tour);
void TourDialogs(Tour& tour);
void TourHub(Tour& tour);
void TourLists(Tour& tour);
void TourPictures(Tour& tour);
void TourRoom(Tour& tour);
void TourScenes(Tour& tour);
void TourStart(Tour& tour);
void TourWidgets(Tour& tour);
void TourWorld(Tour& tour);

const std::vector<TourPart>& TourParts() {
    static const std::vector<TourPart> parts = {
        {"start", &TourStart},     {"account", &TourAccount}, {"pictures", &TourPictures},
        {"widgets", &TourWidgets}, {"lists", &TourLists},     {"dialogs", &TourDialogs},
        {"debug", &TourDebug},     {"world", &TourWorld},     {"character", &TourCharacter},
        {"hub", &TourHub},         {"room", &TourRoom},       {"scenes", &TourScenes},
        {"chat", &TourChat},
    };
    return parts;
}
