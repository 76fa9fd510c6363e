/*
 * Pairs the names of the walks through films, photos, recording and remote control with their
 * functions, which are declared here by hand.
 */
#include "tour/Parts.h"

void TourFilmFeed(Tour& tour);
void TourGuideFilms(Tour& tour);
void TourPhotoMode(Tour& tour);
void TourRecording(Tour& tour);
void TourRemoteControl(Tour& tour);

TourParts MediaParts() {
    return {
        {"photo-mode", &TourPhotoMode},         {"recording", &TourRecording},
        {"remote-control", &TourRemoteControl}, {"film-feed", &TourFilmFeed},
        {"guide-films", &TourGuideFilms},
    };
}
