// The tour through the start scene.
#include "app/Tour.h"

void TourStart(Tour& tour) {
    tour.Arrive("UGUI/UGUIRoot");
    tour.Picture("start");
}
