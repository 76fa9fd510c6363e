// HomeVisit: the way into the user's own home and out of it, and its page, for parts of the tour.
#pragma once

#include "tour/Tour.h"

void StartHome(Tour& tour); // from the user's own page
void WaitForHome(Tour& tour);
void OpenHome(Tour& tour); // both
void LeaveHome(Tour& tour);
Node& HomePage();
void TapInHome(Tour& tour, const std::string& path); // below its page
void SaveHome(Tour& tour);
