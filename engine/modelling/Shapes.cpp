/*
 * Each kind becomes calls of one ShapeMaker: outlines pushed along z, profiles turned around the y
 * axis, or single faces, from which Finish makes the mesh. Extrude leaves out walls just where
 * whole sides match, and the welding needs equal numbers. So the builders here split sides where a
 * neighbour ends and put exact points at the ends of curves.
 */
#include "engine/modelling/Shapes.h"

#include "engine/modelling/ShapeMaker.h"

namespace engine {

namespace {

// Walls turn by 15 degrees a side and the torus's ring, with half as many parts, by 30, both below
// the 40 at which edges turn sharp. With 16 sides the ring would turn by 45 and show them.
constexpr int Sides = 24; // of what is round

std::vector<Vector2> Rectangle(float left, float bottom, float right, float top) {
    return {{left, bottom}, {left, top}, {right, top}, {right, bottom}};
}

void MakeStair(ShapeMaker& make) {
    constexpr int steps = 5;
    constexpr float rise = 0.16f, tread = 0.2f;
    std::vector<std::vector<Vector2>> pieces;
    for (int i = 0; i < steps; ++i) {
        // The right end is worked out just as the next step's x is, so that both are the same
        // number.
        float x = -0.5f + float(i) * tread, right = -0.5f + float(i + 1) * tread;
        std::vector<Vector2> piece{
            {right, 0}, {x, 0}, {x, float(i + 1) * rise}, {right, float(i + 1) * rise}};
        // Splits the left side: step 2 shares it up to 0.32 with the step before, which needs no
        // wall, and has its riser from there to 0.48.
        if (i > 0) // where the step below ends
            piece.insert(piece.begin() + 2, {x, float(i) * rise});
        pieces.push_back(std::move(piece));
    }
    make.Extrude(pieces, 0.8f);
}

// Steps around a quarter of a circle.
void MakeCurvedStair(ShapeMaker& make) {
    constexpr int steps = 7;
    constexpr float inner = 0.4f, outer = 1.1f, rise = 0.12f;
    auto at = [](int i, float radius, int level) {
        float angle = float(i) / steps * Pi / 2;
        return Vector3(radius * std::cos(angle) - outer / 2, float(level) * rise,
                       radius * std::sin(angle) - outer / 2);
    };
    for (int i = 0; i < steps; ++i) {
        int low = i, high = i + 1, next = i + 1;
        make.Face({at(i, inner, low), at(i, inner, high), at(i, outer, high), at(i, outer, low)});
        make.Face(
            {at(i, inner, high), at(next, inner, high), at(next, outer, high), at(i, outer, high)});
        make.Face({at(i, inner, 0), at(i, outer, 0), at(next, outer, 0), at(next, inner, 0)});
        std::vector<Vector3> outside{at(next, outer, 0), at(i, outer, 0), at(i, outer, high),
                                     at(next, outer, high)};
        std::vector<Vector3> inside{at(next, inner, 0), at(next, inner, high), at(i, inner, high),
                                    at(i, inner, 0)};
        // Gives both walls a corner where the step before has its top; on the first step that
        // would be the floor corner they already have.
        if (low > 0) {
            outside.insert(outside.begin() + 2, at(i, outer, low));
            inside.insert(inside.begin() + 3, at(i, inner, low));
        }
        make.Face(outside);
        make.Face(inside);
    }
    make.Face({at(steps, inner, 0), at(steps, outer, 0), at(steps, outer, steps),
               at(steps, inner, steps)});
}

// Two posts with a beam.
void MakeDoor(ShapeMaker& make) {
    constexpr float wide = 0.42f, open = 0.27f, high = 1.04f, beam = 0.86f;
    // Five pieces rather than three, since Extrude matches whole sides: a beam in one piece would
    // keep hidden walls where it rests on the posts.
    make.Extrude({{{-wide, 0}, {-wide, beam}, {-open, beam}, {-open, 0}},
                  {{-wide, beam}, {-wide, high}, {-open, high}, {-open, beam}},
                  {{-open, beam}, {-open, high}, {open, high}, {open, beam}},
                  {{open, beam}, {open, high}, {wide, high}, {wide, beam}},
                  {{open, 0}, {open, beam}, {wide, beam}, {wide, 0}}},
                 0.26f);
}

void MakeArch(ShapeMaker& make) {
    constexpr float outer = 0.5f, inner = 0.3f, post = 0.35f;
    std::vector<std::vector<Vector2>> pieces{
        {{-outer, 0}, {-outer, post}, {-inner, post}, {-inner, 0}}};
    constexpr int parts = Sides / 2;
    auto at = [&](int i, float radius) {
        // Sine and cosine of a rounded Pi can miss the post's corners by a hair, and walls would
        // then stand inside.
        if (i % parts == 0) // exactly where the posts end
            return Vector2(i == 0 ? -radius : radius, post);
        float angle = float(i) / parts * Pi;
        return Vector2(-radius * std::cos(angle), post + radius * std::sin(angle));
    };
    for (int i = 0; i < parts; ++i)
        pieces.push_back({at(i, inner), at(i, outer), at(i + 1, outer), at(i + 1, inner)});
    pieces.push_back({{inner, 0}, {inner, post}, {outer, post}, {outer, 0}});
    make.Extrude(pieces, 0.34f);
}

// Gives parts + 1 points, both ends included. Going down on the right keeps the inside on the
// right hand, as Turn needs.
std::vector<Vector2> Arc(Vector2 centre, float radius, int parts, float degrees) {
    std::vector<Vector2> points;
    for (int i = 0; i <= parts; ++i) { // down from the top
        float angle = float(i) / float(parts) * degrees * DegreesToRadians;
        points.push_back(centre + Vector2(std::sin(angle), std::cos(angle)) * radius);
    }
    return points;
}

} // namespace

Ref<Mesh> MakeShape(ShapeKind kind) {
    ShapeMaker make;
    switch (kind) {
    case ShapeKind::Cube: make.Extrude({Rectangle(-0.5f, 0, 0.5f, 1)}, 1); break;
    case ShapeKind::Stair: MakeStair(make); break;
    case ShapeKind::CurvedStair: MakeCurvedStair(make); break;
    case ShapeKind::Prism: make.Extrude({{{-0.5f, 0}, {0, 0.8f}, {0.5f, 0}}}, 0.8f); break;
    case ShapeKind::Cylinder:
        make.Turn({{0.5f, 1}, {0.5f, 0}}, Sides);
        make.Disc(0.5f, 1, Sides, Vector3::Up);
        make.Disc(0.5f, 0, Sides, Vector3::Down);
        break;
    case ShapeKind::Plane: make.Extrude({Rectangle(-0.5f, 0, 0.5f, 0.08f)}, 1); break;
    case ShapeKind::Door: MakeDoor(make); break;
    case ShapeKind::Pipe:
        // Down the outside, in along the bottom, up the inside and back out, so that it closes
        // without discs.
        make.Turn({{0.5f, 0.8f}, {0.5f, 0}, {0.32f, 0}, {0.32f, 0.8f}, {0.5f, 0.8f}}, Sides);
        break;
    case ShapeKind::Cone:
        make.Turn({{0, 1}, {0.5f, 0}}, Sides);
        make.Disc(0.5f, 0, Sides, Vector3::Down);
        break;
    case ShapeKind::Sprite: // seen from both sides
        // The two share their corners, but their normals point opposite ways and so are not
        // blended.
        make.Face({{-0.5f, 0}, {-0.5f, 1}, {0.5f, 1}, {0.5f, 0}});
        make.Face({{0.5f, 0}, {0.5f, 1}, {-0.5f, 1}, {-0.5f, 0}});
        break;
    case ShapeKind::Arch: MakeArch(make); break;
    case ShapeKind::Sphere: {
        auto profile = Arc({0, 0.5f}, 0.5f, Sides / 2, 180);
        // A rounded sine is not quite 0 and would give each side a pole corner of its own.
        profile.front().x = profile.back().x = 0; // the poles
        make.Turn(profile, Sides);
        break;
    }
    case ShapeKind::Torus: {
        auto profile = Arc({0.36f, 0.14f}, 0.14f, Sides / 2, 360);
        // The ring must end on the very point where it began, or its seam would not be blended.
        profile.back() = profile.front();
        make.Turn(profile, Sides);
        break;
    }
    }
    return make.Finish(EnumName(kind));
}

} // namespace engine
