// PageDots: which one of several pages shows: a dot for each, the current one longer. None of a single page.
#pragma once

#include "engine/layout/Measured.h"
#include "engine/ui/Visual.h"

namespace engine {

class PageDots final : public Visual, public Measured {
    DESCRIBED(PageDots)
    PageDots();

    void SetCount(int count);
    float Page() const { return page_; }
    // Between two pages, while a finger moves them, both dots are half as long.
    void SetPage(float page);

    SizeWish Wish(Axis axis) const override;

protected:
    void Draw(Paint& paint) override;

private:
    float size_, long_, gap_;
    int count_ = 0;
    float page_ = 0;
    engine::Colour rest_; // of the other dots
};

} // namespace engine
