// Whether the user follows enough people to go home, or to somebody else's. `refused`: nobody knows.
#pragma once

void MayGoHome(const Callback<bool>& callback, const Callback<Json>& refused);
