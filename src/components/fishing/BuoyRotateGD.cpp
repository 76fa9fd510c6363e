/*
 * Runs the float as a small state machine with a countdown. Init throws it; a contact or the end
 * of the time leads to Land, which calls the callback. On water PerFrame then switches between
 * Bobs and Bitten until Exit. Each change of state goes through Become, which also sets the time,
 * the bobbing, the effects and the FishedEffect event. Init has to come before the first frame, as
 * PerFrame destroys a float without a rod.
 */
#include "components/fishing/BuoyRotateGD.h"

#include "assets/cache/ResourceManager.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Particles.h"
#include "engine/physics/RigidBody.h"
#include "player/Player.h"
#include "player/PlayerAudioMgr.h"
#include "util/GameTool.h"

DESCRIBE(BuoyRotateGD, Behaviour)

static Ref<Node> MakeEffect(const char* name) {
    return ResourceManager::GetInstance()->LoadPrefab(std::string("Effect/fish/") + name);
}

void BuoyRotateGD::Created() {
    rigi = ThisNode().GetOrAdd<engine::RigidBody>();
    rigi->SetKinematic(true);
    rigi->usesGravity = true;
    fishingPartical = MakeEffect("fishing");
    haveFishPartical = MakeEffect("Havefish");
    Become(State::OnRod);
}

// Become stops the bobbing and, if something tugs at the user's float, sends FishedEffect with
// false. The effects were loaded without a parent, so they have to be destroyed on their own.
void BuoyRotateGD::Destroyed() {
    Become(State::OnRod);
    for (const auto& effect : {paoPartical, fishingPartical, haveFishPartical})
        Destroy(effect);
}

bool BuoyRotateGD::IsOwn() const { return FishGame && FishGame->GetAbove<Player>(); }

void BuoyRotateGD::Become(State state, float seconds) {
    // Read before state_ changes, as the event goes out only when the tugging starts or stops.
    // From Bitten to PulledIn it goes on, so nothing is sent.
    const bool wasTugged = IsTugged();
    state_ = state;
    left_ = seconds;
    dgRobe.Kill();
    if (state == State::Bobs)
        Bob();
    FishingPartical(state == State::Bobs);
    FishHacePartical(IsTugged());
    if (IsTugged() != wasTugged && IsOwn())
        Watcher::Dispatch(MessageTypes::FishedEffect, IsTugged());
}

// -- The throw -------------------------------------------------------------------------------------------------------

void BuoyRotateGD::Init(float distance, const Callback<bool>& callback, const Ref<Node>& rod) {
    FishGame = rod;
    m_callback = callback;
    // If it touches nothing that counts within 5 seconds, PerFrame lands it as a miss.
    Become(State::Flies, 5);
    Node& node = ThisNode();
    node.SetParent(nullptr);
    rigi->SetKinematic(false);
    auto thrower = rod->GetAbove<RoleBase>();
    const Node& from = thrower ? thrower->ThisNode() : *rod;
    Vector3 ahead = from.Forward();
    // Aims at a point 30 ahead and 4 up: for a thrower at the origin facing along z that is (0, 4,
    // 30). distance is the strength of the push, not a length.
    Vector3 goal =
        from.Position() + Vector3(ahead.x, 0, ahead.z).Normalised() * 30 + Vector3::Up * 4;
    rigi->AddForce((goal - node.Position()).Normalised() * distance, engine::ForceMode::Impulse);
}

// Triggers that only notice people don't count, except water.
void BuoyRotateGD::OnTriggerEnter(const Ref<engine::Collider>& other) {
    Ref<Node> above = other->ThisNode().Parent();
    bool isWater = other->ThisNode().Layer() == engine::Layers::Number("Water");
    // The first landing leaves Flies, so later contacts don't call the callback again.
    if (state_ != State::Flies || !above || above->Name().contains("horse_barrier") ||
        (other->IsTrigger() && !isWater))
        return;
    Land(isWater);
}

void BuoyRotateGD::Land(bool onWater) {
    rigi->SetKinematic(true);
    if (onWater)
        Splash();
    else
        Become(State::OnRod);
    m_callback(onWater);
}

void BuoyRotateGD::Splash() {
    ThisNode().SetRotation(Quaternion::LookAlong(Vector3::Forward, Vector3::Up * -1));
    // Bob and the shaking both move around this point, so it has to be set before Become.
    warterPoint = ThisNode().Position();
    PlayerAudioMgr::instance()->PlayAudio("Audio/plop", "fishing");
    if (!paoPartical)
        paoPartical = MakeEffect("first_Pao");
    if (paoPartical) {
        paoPartical->SetPosition(warterPoint);
        for (const auto& drops : paoPartical->GetAllBelow<engine::Particles>())
            drops->Play();
    }
    Become(State::Bobs, float(GameTool::GetRandomInt(5, 11)));
}

// -- On the water ----------------------------------------------------------------------------------------------------

void BuoyRotateGD::Bob() {
    constexpr Vector3 deep{0, 0.05f, 0};
    dgRobe = engine::MoveAlong(&ThisNode(), {warterPoint - deep, warterPoint + deep, warterPoint},
                               2, engine::Corners::Sharp);
    dgRobe.SetEase(engine::Ease::Linear).SetLoops(-1, engine::TweenLoop::BackAndForth);
}

void BuoyRotateGD::PerFrame() {
    // The float left the rod when it was thrown, so it wouldn't go away together with it.
    if (!FishGame)
        return Destroy(&ThisNode());
    if (IsTugged()) {
        auto shake = [] { return GameTool::Random(-0.05f, 0.05f); };
        // Starts from warterPoint each time, so that the shakes don't add up to a drift.
        ThisNode().SetPosition(warterPoint +
                               ThisNode().Rotation() * Vector3(shake(), shake(), shake()));
    }
    if (state_ == State::OnRod || (left_ -= Clock::FrameTime()) > 0)
        return;
    // The time is up. A bite that nobody answers for 3 seconds leads back to Bobs, with a shorter
    // wait than after the splash.
    switch (state_) {
    case State::Flies: return Land(false);
    case State::Bobs:
        if (IsOwn())
            PlayerAudioMgr::instance()->PlayAudio("Audio/bite", "fishing");
        return Become(State::Bitten, 3);
    case State::Bitten: return Become(State::Bobs, float(GameTool::GetRandomInt(0, 4)));
    default: return Become(State::OnRod);
    }
}

void BuoyRotateGD::Exit(float time) {
    rigi->SetKinematic(true); // a float that still flies would fall off the rod
    // Exit() ends it at once; Exit(2) lets it tug for 2 seconds, until PerFrame sets OnRod.
    Become(time > 0 ? State::PulledIn : State::OnRod, time);
}

static void Show(const Ref<Node>& effect, const Node& at, bool state) {
    if (!effect)
        return;
    effect->SetActive(state);
    effect->SetPosition(at.Position());
}
void BuoyRotateGD::FishingPartical(bool state) { Show(fishingPartical, ThisNode(), state); }
void BuoyRotateGD::FishHacePartical(bool state) { Show(haveFishPartical, ThisNode(), state); }
