// MyScrollRectBanner_new: marks a strip that stands in another scroll view. It does nothing, since every
// scroll view hands the drags across its direction to the one around it.
#pragma once

class MyScrollRectBanner_new final : public Behaviour {
    DESCRIBED(MyScrollRectBanner_new)
};
