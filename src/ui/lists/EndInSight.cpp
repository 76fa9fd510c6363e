#include "ui/lists/EndInSight.h"

#include "engine/controls/ListView.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(EndInSight, Behaviour)

void EndInSight::Watch(const Ref<engine::ScrollView>& list, const Callback<>& load) {
    auto watch = list->ThisNode().GetOrAdd<EndInSight>();
    watch->load_ = load;
    watch->toldAt_ = 0;
    watch->rows_ = list->ThisNode().Get<engine::ListView>();
    if (!std::exchange(watch->list_, list))
        list->dragBegan.Add(
            {watch, [watch = &*watch](const engine::PointerEvent&) { watch->toldAt_ = 0; }});
}

void EndInSight::LateFrame() {
    constexpr float near = 600;
    if (!list_->content)
        return;
    const auto axis = list_->vertical ? engine::Axis::Vertical : engine::Axis::Horizontal;
    // Where rows are counted, the last one may grow to say that it loads, or what went wrong: that is no new length.
    auto measure = [&] {
        return rows_ ? float(rows_->Count()) : list_->content->Rectangle().SizeAlong(axis);
    };
    const float before = std::exchange(length_, measure());
    if (length_ != before)
        return; // still being laid out
    auto isFar = [&] {
        const Vector2 left = list_->Room() - list_->Offset();
        return (list_->vertical ? left.y : left.x) > near;
    };
    if (!isFar() && length_ > toldAt_) {
        engine::RebuildLayout(*list_->content); // gives a place to what came or went in this frame
        length_ = measure();
    }
    if (isFar())
        toldAt_ = 0;
    else if (length_ > toldAt_) {
        toldAt_ = length_;
        load_();
    }
}
