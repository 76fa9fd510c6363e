// ThingLoading: brings what a thing of the catalogue is made of onto the device.
//
//   ThingLoading::Load(*entry, {this, [](bool isThere) { ... }});
#pragma once

class ElementData;

namespace ThingLoading {
bool IsAtHand(const ElementData& entry);
void Load(const ElementData& entry, const Callback<bool>& done);
} // namespace ThingLoading
