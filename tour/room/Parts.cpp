/*
 * Hands out the room tours as pairs of name and function. The functions are only declared here, so
 * a definition with another name or signature shows up at linking.
 */
#include "tour/Parts.h"

void TourActivities(Tour& tour);
void TourAlbum(Tour& tour);
void TourFurniture(Tour& tour);
void TourLight(Tour& tour);
void TourPlaces(Tour& tour);
void TourPool(Tour& tour);
void TourRoom(Tour& tour);
void TourScenes(Tour& tour);
void TourScreens(Tour& tour);

TourParts RoomParts() {
    return {
        {"room", &TourRoom},           {"activities", &TourActivities}, {"scenes", &TourScenes},
        {"light", &TourLight},         {"places", &TourPlaces},         {"screens", &TourScreens},
        {"furniture", &TourFurniture}, {"album", &TourAlbum},           {"pool", &TourPool},
    };
}
