// SongBook: the songs that somebody can sing: those of content/sounds/music that have words and notes.
#pragma once

#include "engine/data/Json.h"

#include <string>
#include <utility>
#include <vector>

class SongBook {
public:
    static std::vector<std::string> Names();
    static Json Read(const std::string& name); // its words and notes; null: there is no such song
    // Two lines of it, in milliseconds from its beginning to where they end.
    static std::pair<int, int> BestPart(const Json& song);
};
