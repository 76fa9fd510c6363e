/*
 * Steers the own avatar over a course that runs along z. Step, called again and again, casts rays
 * down at the ground ahead, keeps a point to run to or land on, pushes the stick that way and
 * dispatches a jump at an edge. The aim is renewed only on the ground, so a jump ends where it was
 * meant to.
 */
#include "tour/games/CourseRunner.h"

#include "core/events/MessageTypes.h"
#include "engine/physics/Physics.h"
#include "player/PlayerController.h"
#include "tour/OwnAvatar.h"

#include <cmath>

// Looks from 1.3 above the point to 3 below it. A normal whose y is 0.7 or less, a slope of some
// 45 degrees, doesn't count as ground, and the player layer is left out so that the avatar isn't
// taken for it.
std::optional<Vector3> CourseRunner::Ground(Vector3 near) {
    constexpr float above = 1.3f, below = 3, steep = 0.7f;
    auto hit = engine::Physics::CastRay(near + Vector3::Up * above, Vector3::Down, above + below,
                                        ~engine::Layers::Mask({"player"}), engine::Triggers::Skip);
    return hit && hit->normal.y > steep ? std::optional(hit->point) : std::nullopt;
}

// The middle of the ground some steps ahead, or of the nearest one behind a gap.
std::optional<Vector3> CourseRunner::Next(Vector3 feet) {
    constexpr float nearest = 1.6f, farthest = 5.2f, aside = 4, step = 0.25f;
    for (float ahead = nearest; ahead < farthest; ahead += step) {
        std::optional<Vector3> best;
        for (float x = -aside; x <= aside; x += step) {
            Vector3 sum;
            float width = 0;
            // Goes on with the x of the outer loop, so each strip of ground is measured once, up
            // to its gap.
            for (; x <= aside; x += step, ++width) {
                auto ground = Ground({feet.x + x, feet.y, feet.z + ahead});
                if (!ground)
                    break;
                sum += *ground;
            }
            constexpr float enough = 2; // to stand on
            if (width < enough)
                continue;
            Vector3 middle = sum / width;
            if (!best || std::abs(middle.x - feet.x) < std::abs(best->x - feet.x))
                best = middle;
        }
        if (!best)
            continue;
        const Vector3 edge = *best; // rather onto the middle of it
        constexpr float within = 1.2f;
        // The ray half a unit further on keeps the aim off the far edge.
        while (best->z < edge.z + within && Ground(*best + Vector3::Forward * step * 2))
            best->z += step;
        return best;
    }
    return {};
}

void CourseRunner::Step() {
    auto avatar = OwnPlayer();
    if (!avatar)
        return;
    const Vector3 feet = Place();
    // For 0.2 s after a jump the old aim stays, even if the avatar still counts as on the ground.
    if (avatar->isOnGround && Clock::Now() > jumped_ + 0.2)
        aim_ = Next(feet);
    if (!aim_)
        return Stop();
    Vector3 way = *aim_ - feet;
    way.y = 0;
    constexpr float near = 0.35f;
    if (way.Length() < near) // a runner in the air lands there
        return Stop();
    way = way.Normalised();
    GoTowards(way);

    constexpr float stair = 0.12f, hole = 0.5f;
    auto below = Ground(feet + way * 0.15f), ahead = Ground(feet + way * 0.45f);
    // With feet at a height of 1, ground under 0.5 is a hole, and ground ahead over 1.12 needs a
    // jump.
    const bool isEdge = !below || below->y < feet.y - hole || (ahead && ahead->y > feet.y + stair);
    if (isEdge && avatar->isOnGround && Clock::Now() > jumped_ + 0.3) {
        jumped_ = Clock::Now();
        Watcher::Dispatch(MessageTypes::jumphandle);
    }
}

void CourseRunner::Stop() { Go(0, 0); }
