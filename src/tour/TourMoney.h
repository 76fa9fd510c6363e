// TourMoney: whether the user's purse shows what the server has, after every part of the tour.
#pragma once

class Tour;

void ExpectRightMoney(Tour& tour);
