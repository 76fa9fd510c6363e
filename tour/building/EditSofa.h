// EditSofa: steps of walks that give a sofa abilities, in the scene that somebody builds.
#pragma once

#include "tour/Tour.h"

class SceneElement;

void Tap(Tour& tour, const Ref<Node>& node, const char* what);
Ref<Node> Editor(const char* view, const char* path); // a node of that page; none without it
Ref<Node> Components(const char* path);               // and of the component editor
void PlaceThing(Tour& tour, const char* thing);       // which is chosen then
void BringFog(Tour& tour);                            // over the whole scene; it is misty then
Ref<SceneElement> ChosenThing();

// In the component editor, with pictures: to sit on the ground, holding on with a hand; stardust; two songs.
void GivePose(Tour& tour);
void GiveEffect(Tour& tour);
void GiveSongs(Tour& tour);
void TapInPanel(Tour& tour, const char* panel, const char* node); // scrolls there
void AddAbility(Tour& tour, int kind);                            // of the list
void Choose(Tour& tour, const char* library, int cell);
Ref<Node> InLibrary(const char* name, const char* node);

std::string FindPublished(Tour& tour, const std::string& owner, const char* name); // its room
