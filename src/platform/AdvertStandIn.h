// AdvertStandIn: the phone's service for advertisements, on a desktop. It plays one of our own clips, which may be
// closed early, unless the setting "advert" says how that ends.
#pragma once

namespace tolvasdk {

// Missing: there is none to load.
ENUM(AdvertEnd, Watched, ClosedEarly, Missing)

namespace AdvertStandIn {
void Install(); // the methods of the host activity that AdvertService calls
}

} // namespace tolvasdk
