// HomeLooks: how a home looks, to be compared with how it looks later, or to somebody else.
#pragma once

#include <string>

class Tour;

// What shows, by its ids: where it stands, and what covers each of its surfaces.
Map<std::string, std::string> HomeLooks();
void CompareHome(Tour& tour, const Map<std::string, std::string>& before, const std::string& who);
