// TourSignIn: the way to the hub for parts of the tour that begin there.
#pragma once

class Tour;

void SignInAsJuno(Tour& tour); // who has a look already
