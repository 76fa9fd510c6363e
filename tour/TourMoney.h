// TourMoney: whether the user's purse shows what the server has, after every part of the tour.
#pragma once

class Tour;

void ExpectRightMoney(Tour& tour);
// Whether clients can ask what there is. Else nobody finds out what a lost answer has taken, and the user has to decide.
bool IsMoneyTold();
