// LRSChoice: the marks at the seats of those who were chosen. Whom the user may choose, PlayerChoice knows.
#pragma once

#include "games/werewolf/LRSTypes.h"

class LRSChoice {
public:
    static void Mark(const std::string& userid, SelectGouGouType mark);
    static void ClearMarks();
};
