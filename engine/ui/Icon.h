// Icon: one of the house's icons in one flat colour.
#pragma once

#include "engine/layout/Measured.h"
#include "engine/ui/IconShape.h"
#include "engine/ui/Visual.h"

namespace engine {

class Icon final : public Visual, public Measured {
    DESCRIBED(Icon)
    Icon();

    const Ref<IconShape>& Shape() const { return icon_; }
    void SetShape(const Ref<IconShape>& shape);
    void SetIcon(std::string_view name); // an unknown one throws

    SizeWish Wish(Axis axis) const override; // the look's size for icons

protected:
    void Draw(Paint& paint) override;

private:
    Ref<IconShape> icon_;
};

} // namespace engine
