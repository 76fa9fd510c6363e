// Particles: many small pictures that fly about: sparks, bubbles, leaves, snow. All their settings
// can stand in a template:
//
//   Particles: {rate: 20, life: 2, speed: 1.5, size: 0.1, endSize: 0, colours: ["#FFD65A", "#FF7F6B00"]}
//
// Wherever one number has a spread, each particle gets its own, up to so much more or less.
#pragma once

#include "engine/base/Enum.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/MeshBuffer.h"
#include "engine/math/Colour.h"

namespace engine {

// Where they start; their way leads out of it. Cone: from a disc at the node, along its up
// direction.
ENUM(ParticleSource, Point, Ball, Box, Cone)

class Particles final : public Renderer {
    DESCRIBED(Particles)
    ~Particles() override;

    bool playsAtOnce = true;
    bool loops = true;
    float duration = 5; // seconds; then it begins anew or ends
    float delay = 0;    // before the first one

    bool emits = true;
    float rate = 10; // a second
    int burst = 0;   // that many more at once, whenever it begins
    int most = 500;  // at a time

    ParticleSource source = ParticleSource::Cone;
    Vector3 extent{0.3f, 0.3f, 0.3f}; // half of it, of a box; a ball's or disc's radius is its x
    float spread = 20;                // degrees between a cone's middle and its side

    float life = 3, lifeSpread = 0.5f;
    float speed = 1, speedSpread = 0.2f;
    float size = 0.2f, sizeSpread = 0;
    float endSize = -1; // over their life; below 0: as they began
    float turn = 0, turnSpread = 0, spin = 0, spinSpread = 0; // degrees, and those a second
    Vector3 push;            // a second, in the world: {0, -9.8, 0} for what falls
    float drag = 0;          // how much of its speed a particle loses in a second
    float stir = 0;          // how far it strays, in units a second
    bool staysBehind = true; // when the node moves on
    std::vector<Colour> colours{Colour::White}; // one after the other, over their life
    int columns = 1, rows = 1; // the pictures in their texture, shown one after the other
    float stretch = 0;         // how long speed makes them, along their way

    void Play(); // from the beginning, unless it is playing
    void Stop(); // no new ones; those that fly live on
    void Clear();
    void Emit(int count);
    bool IsPlaying() const { return isPlaying_; }
    int Count() const { return int(flying_.size()); }

protected:
    void Created() override;
    void Enabled() override;
    void LateFrame() override;
    void Follow() override {}
    void AddTo(DrawList& list) override;

private:
    struct Particle {
        Vector3 place, way;
        float age, life, size, turn, spin;
        float seed;
    };
    void Launch();
    void Write(const struct DrawView& view);

    std::vector<Particle> flying_;
    std::unique_ptr<MeshBuffer> buffer_;
    bool isPlaying_ = false, hasPlayed_ = false;
    float time_ = 0; // since it began, after the delay
    float owed_ = 0; // parts of particles
    std::uint32_t chance_ = 0;
    float Chance(); // 0 to 1
    float Around(float middle, float by) { return middle + (Chance() * 2 - 1) * by; }
};

} // namespace engine
