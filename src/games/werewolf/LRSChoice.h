// LRSChoice: whom the user may choose at the seats, for a vote or with their card, and the marks there.
//
//   LRSChoice::Begin(targets, LRSChoice::Harm, {this, &LRSVoteCtr::KillUser}, SureBtnType::Wolf);
#pragma once

#include "games/werewolf/LRSTypes.h"

class LRSUser;

class LRSChoice {
public:
    enum Kind { Harm, Good }; // the colour of their rings

    // The button beside the one who is tapped calls `chosen`.
    static void Begin(const List<std::string>& among, Kind kind,
                      const Callback<Shared<LRSUser>>& chosen, SureBtnType button);
    static void End();

    static void Mark(const std::string& userid, SelectGouGouType mark);
    static void ClearMarks();
};
