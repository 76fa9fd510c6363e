// Halves: two things that share a page, one above the other, or side by side on a phone that is held sideways.
#pragma once

namespace Halves {
void Place(const Node& first, const Node& second); // in their parent, which has no layout
}
