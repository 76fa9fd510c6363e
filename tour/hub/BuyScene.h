// BuyScene: from the page of a room into the editor, with a copy of its scene.
#pragma once

class Tour;

void OpenScenePage(Tour& tour, const char* room); // down to its price
void BuyScene(Tour& tour, const char* room);
void TapInEditor(Tour& tour, const std::string& path); // a node of its page
void StartSaving(Tour& tour);                          // and buys what is new in it
