// EditScene: what several walks do in the scene editor.
#pragma once

class Tour;

void TakeFromCatalogue(Tour& tour, const char* name);           // what the search finds first
void PublishScene(Tour& tour, const char* name, bool isPublic); // and back in the hub
