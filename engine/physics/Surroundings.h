// Surroundings: the shapes in a region, collected once, so that a convex shape can be tried against
// them in many places.
#pragma once

#include "engine/physics/ColliderTable.h"
#include "engine/physics/Gap.h"

namespace engine {

bool Overlap(const PlacedShape& a, const PlacedShape& b);

class Surroundings {
public:
    struct Hit {
        PlacedShape* shape = nullptr; // none: the way is free
        float part = 1;               // of the way
        btVector3 normal, point;
        explicit operator bool() const { return shape != nullptr; }
    };

    void Clear() { items_.clear(); }
    void Add(PlacedShape& shape, const btVector3& low, const btVector3& high); // what lies within

    // The first thing that the shape comes as near to as `gap`. What it moves away from, or along,
    // is in nobody's way.
    Hit Sweep(const btConvexShape& shape, const btTransform& from, const btVector3& way,
              float gap = 0, int layers = -1) const;
    // The way out of everything that is nearer than `gap`; zero when nothing is. People, and things that
    // move by themselves, lift who stands on them, but push nobody aside.
    btVector3 WayOut(const btConvexShape& shape, const btTransform& place, float gap) const;
    // Whether it overlaps any part of that shape.
    bool Overlaps(const btConvexShape& shape, const btTransform& place) const;

private:
    struct Item {
        PlacedShape* owner;
        const btConvexShape* shape; // none: the triangle
        Triangle triangle;
        btVector3 low, high;
        bool FindGap(const btConvexShape& other, const btTransform& place, Gap& gap) const;
    };
    bool Approach(const Item& item, const btConvexShape& shape, btTransform place,
                  const btVector3& way, float gap, Hit& first) const;

    std::vector<Item> items_;
};

} // namespace engine
