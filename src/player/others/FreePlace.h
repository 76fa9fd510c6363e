// FreePlace: where the user can stand without standing in somebody, or behind a wall.
//
//   FreePlace::First({place, place + aside, place - aside}) // aside: FreePlace::Width long
#pragma once

#include <initializer_list>

class FreePlace {
public:
    static constexpr float Width = 0.7f; // of somebody, with a little air

    static Vector3 First(std::initializer_list<Vector3> places); // none free: the first one
    static Vector3 At(Vector3 place);                            // or on one side of it
    static Vector3 Towards(Vector3 from, Vector3 way); // at its end, or as far as one gets
};
