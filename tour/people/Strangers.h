// Strangers: what the walk of that name tries. Each is a line there, and a function that the stranger goes through.
#pragma once

#include "tour/Guest.h"

#include <vector>

struct Attack {
    const char* name;
    void (*run)();
};

inline Ref<Guest> stranger;
inline std::string user; // whom they annoy

std::vector<Attack> OddMessages();
