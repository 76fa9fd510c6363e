// FreePlace: where the user can stand without standing in somebody, or behind a wall.
//
//   player->SetRolePosition(FreePlace::At(checkpoint))
#pragma once

class FreePlace {
public:
    static Vector3 At(Vector3 place); // or beside it, if somebody stands there
};
