// The tour's parts, each area's in its own folder's Parts.cpp.
#pragma once

#include "tour/Tour.h"

#include <vector>

using TourParts = std::vector<TourPart>;

TourParts AccountParts();
TourParts PagesParts();
TourParts AvatarParts();
TourParts HubParts();
TourParts RoomParts();
TourParts ThingsParts();
TourParts PeopleParts();
TourParts ProfilesParts();
TourParts LettersParts();
TourParts FeedParts();
TourParts ShopParts();     // what one buys
TourParts PurseParts();    // with what, and what one gets
TourParts BuildingParts(); // homes and scenes
TourParts MakingParts();   // models, and what things can do; in the folder of the former
TourParts MediaParts();    // photos, films and what is posted
TourParts ShowsParts();    // what people make of avatars, and perform
TourParts TownParts();     // what moves on harbour square
TourParts PartyParts();    // games in stages; in the folder games
TourParts PartsForTwo();
