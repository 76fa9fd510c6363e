// ClothWalk: the way from the hub to a garment of one's own, by taps.
#pragma once

#include <string>

class Tour;

namespace ClothWalk {
void Open(Tour& tour, const std::string& elementId); // from the hub to the page where it is painted
void Write(Tour& tour, const std::string& text);
void Sell(Tour& tour, int price); // for coins; ends in the create hub
} // namespace ClothWalk
