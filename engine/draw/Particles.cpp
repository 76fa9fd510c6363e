/*
 * Launches particles, moves them each frame and draws them as cards turned to the view. Play()
 * starts a clock that LateFrame() advances; while it runs, LateFrame() launches new particles, and
 * in any case it ages and moves those in flight and renews the bounds. AddTo() has Write() build
 * the cards for the view at hand. Particles live in the node's space, or in the world's if
 * staysBehind is set, and the code that moves or draws them has to tell the two apart.
 */
#include "engine/draw/Particles.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Ribbon.h"
#include "engine/scene/Clock.h"

#include <cmath>

namespace engine {

DESCRIBE(Particles, Renderer,
         FIELDS(playsAtOnce, loops, duration, delay, emits, rate, burst, most, source, extent,
                spread, life, lifeSpread, speed, speedSpread, size, sizeSpread, endSize, turn,
                turnSpread),
         FIELDS(spin, spinSpread, push, drag, stir, staysBehind, colours, columns, rows, stretch),
         METHODS(Play, Stop, Clear))

Particles::~Particles() = default;

// -- Their life --------------------------------------------------------------------------------------

float Particles::Chance() {
    chance_ = chance_ * 1664525 + 1013904223;
    // Leaves out the lowest 8 bits, which vary least in a generator of this kind; the 24 others
    // fit a float exactly.
    return float(chance_ >> 8) / float(1 << 24);
}

void Particles::Created() {
    Renderer::Created();
    SetCastsShadows(false);
    chance_ = Id().slot * 7919 + 1; // so that neighbours differ
    if (!GetMaterial())
        SetMaterial(SoftDots());
}

void Particles::Enabled() {
    Renderer::Enabled();
    if (playsAtOnce)
        Play();
}

void Particles::Play() {
    if (isPlaying_)
        return;
    isPlaying_ = true;
    // Time below 0 is the wait: with a delay of 2 nothing is launched for 2 seconds. Later rounds
    // start at 0 or above, without a wait.
    time_ = -delay;
    owed_ = 0;
    hasPlayed_ = false;
}

// Those in flight live on to their end; Clear() removes them.
void Particles::Stop() { isPlaying_ = false; }

void Particles::Clear() {
    flying_.clear();
    bounds_ = {};
}

// What goes beyond most is dropped, not launched later.
void Particles::Emit(int count) {
    for (int i = 0; i < count && int(flying_.size()) < most; ++i)
        Launch();
}

void Particles::Launch() {
    Particle made{};
    Vector3 ball; // anywhere in one of radius 1
    do
        ball = {Around(0, 1), Around(0, 1), Around(0, 1)};
    while (ball.LengthSquared() > 1);
    Vector3 way = ball.Normalised();
    switch (source) {
    case ParticleSource::Point: break;
    case ParticleSource::Ball: made.place = ball * extent.x; break;
    case ParticleSource::Box:
        made.place = Vector3{Around(0, 1), Around(0, 1), Around(0, 1)} * extent;
        way = Vector3::Up;
        break;
    case ParticleSource::Cone: {
        Vector3 side = Vector3{ball.x, 0, ball.z};
        made.place = side * extent.x;
        // The farther out a particle starts, the more it leans, up to spread at the rim: at 45
        // degrees the tangent is 1, as much sideways as up. The clamp keeps clear of 90, where the
        // tangent has no bound.
        way = side * std::tan(std::clamp(spread, 0.0f, 89.0f) * DegreesToRadians) + Vector3::Up;
        way = way.Normalised();
        break;
    }
    }
    // Never 0, as Write() divides by it.
    made.life = std::max(0.01f, Around(life, lifeSpread));
    made.size = Around(size, sizeSpread);
    made.turn = Around(turn, turnSpread);
    made.spin = Around(spin, spinSpread);
    made.seed = Chance() * 100;
    made.way = way * Around(speed, speedSpread);
    // Brought into the world once, here, so later movements of the node don't carry it along.
    // Write() then must not scale it again.
    if (staysBehind) {
        made.place = ThisNode().PointToWorld(made.place);
        made.way = ThisNode().ToWorld().Direction(made.way);
        made.size *= ThisNode().ToWorld().Scale().x;
    }
    flying_.push_back(made);
}

void Particles::LateFrame() {
    float passed = Clock::FrameTime();
    if (isPlaying_) {
        time_ += passed;
        if (time_ >= 0 && emits) {
            // The burst comes once in each round.
            if (!std::exchange(hasPlayed_, true))
                Emit(burst);
            // In the frame in which the delay ends, only the time since then counts. The fraction
            // is carried over: a rate of 15 at 60 frames a second owes 0.25 a frame, which makes
            // one particle every fourth frame.
            owed_ += rate * std::min(passed, time_);
            Emit(int(owed_));
            owed_ -= std::floor(owed_);
        }
        if (time_ >= std::max(duration, 0.01f)) {
            isPlaying_ = loops;
            // Keeps what went beyond the end: with a duration of 5, 5.02 becomes 0.02. The lower
            // limit prevents a remainder by zero.
            time_ = std::fmod(time_, std::max(duration, 0.01f));
            hasPlayed_ = false;
        }
    }

    Box around;
    // The push is given in the world's directions, so it is turned back for particles in the
    // node's space.
    Vector3 own = staysBehind ? push : ThisNode().Rotation().Inverse() * push;
    for (std::size_t i = 0; i < flying_.size();) {
        Particle& one = flying_[i];
        one.age += passed;
        if (one.age >= one.life) {
            // The last one fills the gap, and i stays, so that it is moved in this frame too.
            one = flying_.back();
            flying_.pop_back();
            continue;
        }
        // The exponential slows particles alike at any frame rate: a drag of 2 leaves about 37% of
        // the speed after half a second.
        one.way = (one.way + own * passed) * std::exp(-drag * passed);
        one.place += one.way * passed;
        if (stir > 0) {
            float t = one.age + one.seed;
            one.place +=
                Vector3{std::sin(t * 2.1f), std::sin(t * 1.3f + 2), std::sin(t * 1.7f + 4)} *
                (stir * passed);
        }
        one.turn += one.spin * passed;
        around.Add(one.place);
        ++i;
    }
    // Room for their own size, and for how they may be stretched.
    float room = std::max(size + sizeSpread, endSize) + stretch * (speed + speedSpread);
    around = around.IsEmpty() ? around : around.Grown(room);
    bounds_ = staysBehind ? around : around.Placed(ThisNode().ToWorld());
}

// -- Their picture -----------------------------------------------------------------------------------

void Particles::Write(const DrawView& view) {
    Ribbon& ribbon = Ribbon::Scratch();
    ribbon.Clear();
    Vector3 right = view.right, up = view.up;
    Matrix4 toWorld = ThisNode().ToWorld();
    float scale = staysBehind ? 1 : toWorld.Scale().x;
    for (const Particle& one : flying_) {
        float part = one.age / one.life;
        Vector3 place = staysBehind ? one.place : toWorld.Point(one.place);
        // A negative endSize means that the size stays the same for life.
        float half = (endSize < 0 ? one.size : std::lerp(one.size, endSize, part)) * scale / 2;
        float angle = one.turn * DegreesToRadians;
        Vector3 x = (right * std::cos(angle) + up * std::sin(angle)) * half;
        Vector3 y = (up * std::cos(angle) - right * std::sin(angle)) * half;
        if (stretch > 0) {
            // Stretched cards lie along their flight and ignore turn. With a stretch of 0.1, a
            // speed of 10 makes them longer by 1.
            Vector3 way = staysBehind ? one.way : toWorld.Direction(one.way);
            Vector3 side = Vector3::Cross(way, view.forward).Normalised();
            x = side * half;
            y = way.Normalised() * half + way * (stretch / 2);
        }
        int pictures = std::max(columns * rows, 1);
        // Pictures change evenly over the life: with 4 columns and 2 rows, a part of 0.6 gives
        // number 4, the first in the second row.
        int picture = std::min(int(part * float(pictures)), pictures - 1);
        Vector2 size{1 / float(std::max(columns, 1)), 1 / float(std::max(rows, 1))};
        // Rows count from the top but v rises from the bottom, hence the 1 minus.
        Rect uv{float(picture % std::max(columns, 1)) * size.x,
                1 - float(picture / std::max(columns, 1) + 1) * size.y, size.x, size.y};
        ribbon.AddCard(place, x, y, uv, ColourAt(colours, part));
    }
    ribbon.WriteTo(buffer_);
}

void Particles::AddTo(DrawList& list) {
    if (flying_.empty())
        return;
    std::ranges::sort(flying_, std::greater(), [&](const Particle& one) {
        return Vector3::Dot(one.place, list.View().forward);
    });
    Write(list.View());
    // Write() has already put the corners into the world, so the node's place must not be applied
    // again.
    SetPlace({});
    list.Add(*this, {.buffer = buffer_.get(), .count = buffer_->IndexCount()});
}

} // namespace engine
