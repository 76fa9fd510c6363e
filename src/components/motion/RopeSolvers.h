// RopeSolvers: ropes and chains that hang, swing and lie over a ball, without the engine's physics. RopePBDSolver is
// stiff, RopeSpringSolver gives, and RopeBone bends a chain of bones.
#pragma once

namespace PhysicsLab {

struct Particle {
    float invMass = 0; // 0: it stays where it is put
    float radius = 0;
    Vector3 pos, prevPos, velocity;
};

class RopeSphereCollider final : public Behaviour {
    DESCRIBED(RopeSphereCollider)

    void UpdateCollision(Particle& particle) const; // pushes it out
};

// What the two chains share: links of a template, from the node down.
class RopeChain : public Behaviour {
public:
    DESCRIBED(RopeChain)

protected:
    void Created() override;
    void FixedStep() override;
    virtual void Step(float) {}
    int Links() const { return int(particleList.size()); }

    Ref<Node> ParticlePrefab;
    int Count = 3, Space = 1; // links, and how far apart they are
    float Damping = 0.1f;
    Vector3 ExternForce; // such as gravity
    std::vector<Ref<Node>> chain;
    std::vector<Particle> particleList;
};

class RopePBDSolver final : public RopeChain {
    DESCRIBED(RopePBDSolver)

private:
    void Step(float time) override;
    int SolveCount = 1; // rounds in which the links find their distance
    Ref<RopeSphereCollider> sphereCollider;
};

class RopeSpringSolver final : public RopeChain {
    DESCRIBED(RopeSpringSolver)

private:
    void Created() override;
    void Step(float time) override;
    int SubStepCount = 10;
    float SpringK = 1, AirResistanceRatio = 0.1f;
    Vector3 subItemVelocity; // of all links at the start
    int mass = 1;            // how strongly forces move them
};

class RopeBone final : public Behaviour {
    DESCRIBED(RopeBone)

protected:
    void Created() override;
    void LateFrame() override;

private:
    void Step(float time);

    Ref<Node> RootBone;
    Vector3 BoneAxis{-1, 0, 0}; // of a bone, towards the next
    float Damping = 0.1f;
    Vector3 ExternForce;
    int SolveCount = 1;

    struct BoneParticle : Particle {
        Ref<Node> boneTfm;
        float lengthToParent = 0;
    };
    std::vector<BoneParticle> boneParticleList;
    float untold_ = 0; // seconds since the last step
};

} // namespace PhysicsLab
