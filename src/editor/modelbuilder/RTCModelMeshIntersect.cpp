/*
 * Decides whether models touch by comparing the boxes of their MeshRenderers; both forms for
 * several models rest on the test of one pair.
 */
#include "editor/modelbuilder/RTCModelMeshIntersect.h"

#include "engine/draw/MeshRenderer.h"

DESCRIBE(RTCModelMeshIntersect, Behaviour, FIELDS(pathModelURL))

using engine::MeshRenderer;

// A null node, or one without a MeshRenderer, touches nothing.
bool RTCModelMeshIntersect::Intersect(const Ref<Node>& other) const {
    auto own = Get<MeshRenderer>(),
         others = other ? other->Get<MeshRenderer>() : Ref<MeshRenderer>();
    constexpr float crack = 0.001f; // between what stands on each other, by rounding
    // Only this model's box grows, so the margin enters once for a pair.
    return own && others && own->Bounds().Grown(crack).Overlaps(others->Bounds());
}

bool RTCModelMeshIntersect::Intersect(const std::vector<Ref<Node>>& others) const {
    return others.empty() ||
           std::ranges::any_of(others, [&](const auto& other) { return Intersect(other); });
}

std::vector<Ref<Node>> RTCModelMeshIntersect::Intersect() const {
    std::vector<Ref<Node>> touched;
    if (auto parent = ThisNode().Parent())
        for (const auto& renderer : parent->GetAllBelow<MeshRenderer>()) {
            // The search from the parent can find this model too, and its box overlaps itself.
            Ref<Node> node(&renderer->ThisNode());
            if (node != &ThisNode() && Intersect(node))
                touched.push_back(node);
        }
    return touched;
}
