/*
 * Simulates ropes and bone chains on lists of particles. RopePBDSolver and RopeBone move each
 * particle freely, then pull neighbours back to their distance and take the velocity from the path
 * really covered; RopeSpringSolver adds up spring forces in short substeps instead. The first
 * particle is put at its node when a step begins, and the rest hang from it. The particles hold
 * the state, and the visible nodes are set from them afterwards.
 */
#include "components/motion/RopeSolvers.h"

namespace PhysicsLab {

DESCRIBE(RopeSphereCollider, Behaviour)
DESCRIBE(RopeChain, Behaviour, FIELDS(ParticlePrefab, Count, Space, Damping, ExternForce))
DESCRIBE(RopePBDSolver, RopeChain, FIELDS(SolveCount, sphereCollider))
DESCRIBE(RopeSpringSolver, RopeChain,
         FIELDS(SubStepCount, SpringK, AirResistanceRatio, subItemVelocity, mass))
DESCRIBE(RopeBone, Behaviour, FIELDS(RootBone, BoneAxis, Damping, ExternForce, SolveCount))

// -- What they share -------------------------------------------------------------------------------------------------

static void Predict(Particle& particle, Vector3 force, float damping, float time) {
    // The old place is kept because the stiff solvers derive the new velocity from it. With
    // velocity 10, no force, damping 0.1 and a step of 0.02, the particle moves 0.18.
    particle.prevPos = particle.pos;
    particle.pos += (particle.velocity + force * time) * (time * (1 - damping));
}

static void KeepDistance(Particle& a, Particle& b, float distance) {
    Vector3 way = b.pos - a.pos;
    float weight = a.invMass + b.invMass;
    if (weight <= 0 || way == Vector3())
        return;
    // Shares the error by invMass: at distance 1, two equal particles 1.5 apart each move 0.25
    // inwards; if one has invMass 0, the other moves the full 0.5.
    Vector3 change = (way.Normalised() * distance - way) / weight;
    a.pos -= change * a.invMass;
    b.pos += change * b.invMass;
}

void RopeSphereCollider::UpdateCollision(Particle& particle) const {
    Vector3 centre = ThisNode().Position(), way = particle.pos - centre;
    // Half the scale serves as the ball's radius. A particle exactly in the centre has no
    // direction to be pushed in and stays.
    float reach = ThisNode().ToWorld().Scale().x / 2 + particle.radius;
    if (way != Vector3() && way.Length() < reach)
        particle.pos = centre + way.Normalised() * reach;
}

void RopeChain::Created() {
    for (int i = 0; i < std::clamp(Count, 0, 200) && ParticlePrefab; ++i) {
        Vector3 place = ThisNode().Position() + Vector3::Down * float(i * Space);
        auto link = ParticlePrefab->CopyAs("link", &ThisNode());
        link->SetActive(true);
        link->SetPosition(place);
        chain.push_back(link);
        particleList.push_back({i == 0 ? 0.f : 1.f, float(Space) / 2, place, place, {}});
    }
}

void RopeChain::FixedStep() {
    if (particleList.empty())
        return;
    Step(Clock::FixedStep);
    for (std::size_t i = 0; i < chain.size(); ++i)
        chain[i]->SetPosition(particleList[i].pos);
}

// -- The stiff one -----------------------------------------------------------------------------------------------------

void RopePBDSolver::Step(float time) {
    auto& links = particleList;
    links[0].pos = ThisNode().Position();
    for (std::size_t i = 1; i < links.size(); ++i)
        Predict(links[i], ExternForce, Damping, time);
    // Mending one pair disturbs the pair before it, so more rounds make a stiffer rope.
    for (int round = 0; round < SolveCount; ++round)
        for (std::size_t i = 1; i < links.size(); ++i)
            KeepDistance(links[i - 1], links[i], float(Space));
    for (Particle& link : links) {
        if (sphereCollider)
            sphereCollider->UpdateCollision(link);
        // Velocity is taken last, so that the corrections and the push of the ball count in it.
        link.velocity = link.invMass > 0 ? (link.pos - link.prevPos) / time : Vector3();
    }
}

// -- The one that gives --------------------------------------------------------------------------------------------------

void RopeSpringSolver::Created() {
    RopeChain::Created();
    for (Particle& link : particleList) {
        link.invMass = float(mass);
        link.velocity = subItemVelocity;
    }
}

void RopeSpringSolver::Step(float time) {
    auto& links = particleList;
    links[0].pos = ThisNode().Position();
    float step = time / float(std::max(SubStepCount, 1));
    auto pull = [&](const Particle& from, const Particle& to) {
        Vector3 way = to.pos - from.pos;
        // Longer than Space pulls, shorter pushes: a way of 1.5 with Space 1 and SpringK 1 gives
        // 0.5 towards the neighbour.
        return way.Normalised() * (SpringK * (way.Length() - float(Space)));
    };
    for (int i = 0; i < SubStepCount; ++i)
        for (std::size_t j = 1; j < links.size(); ++j) {
            Particle& link = links[j];
            Vector3 force = pull(link, links[j - 1]);
            if (j + 1 < links.size())
                force += pull(link, links[j + 1]);
            Vector3 air = link.velocity * (AirResistanceRatio * link.velocity.Length());
            link.pos += link.velocity * (step * (1 - Damping));
            link.velocity += (force + ExternForce - air) * (step * link.invMass);
        }
}

// -- Bones -----------------------------------------------------------------------------------------------------------------

void RopeBone::Created() {
    for (Ref<Node> bone = RootBone; bone;
         bone = bone->ChildCount() > 0 ? bone->Child(0) : nullptr) {
        BoneParticle particle;
        particle.boneTfm = bone;
        particle.pos = particle.prevPos = bone->Position();
        if (!boneParticleList.empty()) {
            particle.invMass = 1;
            // The pose at creation sets the lengths that Step keeps.
            particle.lengthToParent = (particle.pos - boneParticleList.back().pos).Length();
        }
        boneParticleList.push_back(particle);
    }
}

void RopeBone::LateFrame() {
    constexpr float Pace = 1 / 60.f;
    if (boneParticleList.empty())
        return;
    // Fixed steps keep the swing independent of the frame rate: a frame of 0.04 s gives two and
    // leaves about 0.007 s for the next. The cap of 0.2 s limits a long pause to about 12.
    for (untold_ = std::min(untold_ + Clock::FrameTime(), 0.2f); untold_ >= Pace; untold_ -= Pace)
        Step(Pace);
    // Goes from the root down, since turning a bone carries its children along and each must be
    // read after that. The last bone has no next one to point to and isn't turned here.
    for (std::size_t i = 0; i + 1 < boneParticleList.size(); ++i) {
        Node& bone = *boneParticleList[i].boneTfm;
        Vector3 now = bone.Rotation() * BoneAxis,
                way = boneParticleList[i + 1].pos - boneParticleList[i].pos;
        bone.SetRotation(Quaternion::FromTo(now, way) * bone.Rotation());
    }
}

void RopeBone::Step(float time) {
    auto& bones = boneParticleList;
    bones[0].pos = RootBone->Position();
    for (BoneParticle& bone : bones)
        if (bone.invMass > 0)
            Predict(bone, ExternForce, Damping, time);
    for (int round = 0; round < SolveCount; ++round)
        for (std::size_t i = 1; i < bones.size(); ++i)
            KeepDistance(bones[i - 1], bones[i], bones[i].lengthToParent);
    for (std::size_t i = 1; i < bones.size(); ++i)
        bones[i].velocity = (bones[i].pos - bones[i].prevPos) / time;
}

} // namespace PhysicsLab
