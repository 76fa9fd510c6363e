// AttributionStandIn: the service for invitations, on a desktop. Its links are the very addresses that it was given, and
// one of them opens the client: ./play LINK.
#pragma once

namespace tolvasdk {

namespace AttributionStandIn {
void Install(); // the methods of the host activity that AttributionObjectScript calls
}

} // namespace tolvasdk
