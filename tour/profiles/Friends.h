// Friends: the way to the plaza where the user's friends stand, for parts of the tour that go there from the hub.
#pragma once

class Tour;

void EnterPlaza(Tour& tour);
void LeavePlaza(Tour& tour);
