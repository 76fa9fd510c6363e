// RTCModelMeshIntersect: marks a model of the model builder, and tells which others it touches. What counts are the upright
// boxes around them.
#pragma once

class RTCModelMeshIntersect final : public Behaviour {
    DESCRIBED(RTCModelMeshIntersect)

    std::string pathModelURL; // the bundle that it came from; "": it was built here

    bool Intersect(const std::vector<Ref<Node>>& others) const; // one of them; true for none
    std::vector<Ref<Node>> Intersect() const;                   // those below its parent
    bool Intersect(const Ref<Node>& other) const;
};
