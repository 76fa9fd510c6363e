// Belongings: what people hold and have around them. Others name it and say how large it is, and any bundle would do, a
// house as well.
#pragma once

namespace Belongings {

// As soon as it is in its place: it pushes nobody, and what is larger than that isn't shown.
void Keep(const Ref<Node>& thing, float longest = 5); // metres

} // namespace Belongings
