#include "components/music/MusicBinderComponent.h"

DESCRIBE(MusicBinderComponent, Behaviour)

void MusicBinderComponent::BackGroundMusci(bool) { NotYetBuilt(); }
void MusicBinderComponent::BackGroundMusciVolume(bool, float) { NotYetBuilt(); }
