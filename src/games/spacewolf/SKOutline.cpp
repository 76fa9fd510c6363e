/*
 * Keeps at most one outline per object, destroying the old component before adding one to the next
 * node; asking for the same node again changes nothing.
 */
#include "games/spacewolf/SKOutline.h"

#include "engine/draw/ModelOutline.h"

void SKOutline::Around(const Ref<Node>& thing) {
    Ref<Node> now = line_ ? &line_->ThisNode() : nullptr;
    if (now == thing)
        return;
    Destroy(std::exchange(line_, nullptr));
    if (!thing)
        return;
    line_ = thing->Add<engine::ModelOutline>();
    line_->colour = {1, 0, 0, 1};
    line_->width = 8;
    line_->parts = engine::OutlineParts::Visible;
}
