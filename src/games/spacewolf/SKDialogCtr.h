// SKDialogCtr: who talks to whom in a game of wolves in a spaceship.
#pragma once

class SKDialogCtr {
public:
    static Ref<Node> GetPlayerModelByObj(int seat); // from 0; none for an empty one
};
