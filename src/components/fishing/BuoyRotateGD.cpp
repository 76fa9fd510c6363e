#include "components/fishing/BuoyRotateGD.h"

#include "assets/cache/ResourceManager.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Particles.h"
#include "engine/physics/RigidBody.h"
#include "player/Player.h"
#include "player/PlayerAudioMgr.h"
#include "util/GameTool.h"

DESCRIBE(BuoyRotateGD, Behaviour)

constexpr float Round = 2; // seconds up and down

static Ref<Node> MakeEffect(const char* name) {
    return ResourceManager::GetInstance()->LoadPrefab(std::string("Effect/fish/") + name);
}

void BuoyRotateGD::Created() {
    rigi = ThisNode().GetOrAdd<engine::RigidBody>();
    rigi->SetKinematic(true);
    rigi->usesGravity = true;
    fishingPartical = MakeEffect("fishing");
    haveFishPartical = MakeEffect("Havefish");
    FishingPartical(false);
    FishHacePartical(false);
}

void BuoyRotateGD::Destroyed() {
    dgRobe.Kill();
    for (const auto& effect : {paoPartical, fishingPartical, haveFishPartical})
        Destroy(effect);
    if (ExitBool)
        SetBite(false);
}

bool BuoyRotateGD::IsOwn() const { return FishGame && FishGame->GetAbove<Player>(); }

// -- The throw -------------------------------------------------------------------------------------------------------

void BuoyRotateGD::Init(float distance, const Callback<bool>& callback, const Ref<Node>& rod) {
    FishGame = rod;
    m_callback = callback;
    timer = Round;
    startTime = 5;
    Node& node = ThisNode();
    node.SetParent(nullptr);
    rigi->SetKinematic(false);
    auto thrower = rod->GetAbove<RoleBase>();
    const Node& from = thrower ? thrower->ThisNode() : *rod;
    Vector3 ahead = from.Forward();
    Vector3 goal =
        from.Position() + Vector3(ahead.x, 0, ahead.z).Normalised() * 30 + Vector3::Up * 4;
    rigi->AddForce((goal - node.Position()).Normalised() * distance, engine::ForceMode::Impulse);
}

// Triggers that only notice people don't count, except water.
void BuoyRotateGD::OnTriggerEnter(const Ref<engine::Collider>& other) {
    Ref<Node> above = other->ThisNode().Parent();
    bool isWater = other->ThisNode().Layer() == engine::Layers::Number("Water");
    if (!m_callback || !above || above->Name().contains("horse_barrier") ||
        (other->IsTrigger() && !isWater))
        return;
    Land(isWater);
}

void BuoyRotateGD::Land(bool onWater) {
    rigi->SetKinematic(true);
    auto tell = std::exchange(m_callback, {});
    if (onWater) {
        HaveFish();
        ThisNode().SetRotation(Quaternion::LookAlong(Vector3::Forward, Vector3::Up * -1));
        isWarter = true;
        warterPoint = ThisNode().Position();
        PlayerAudioMgr::instance()->PlayAudio("Audio/plop", "fishing");
        Bob();
        if (!paoPartical)
            paoPartical = MakeEffect("first_Pao");
        if (paoPartical) {
            paoPartical->SetPosition(warterPoint);
            for (const auto& drops : paoPartical->GetAllBelow<engine::Particles>())
                drops->Play();
        }
    }
    FishingPartical(onWater);
    FishHacePartical(false);
    tell(onWater);
}

// -- On the water ----------------------------------------------------------------------------------------------------

void BuoyRotateGD::Bob() {
    constexpr Vector3 deep{0, 0.05f, 0};
    dgRobe.Kill();
    dgRobe = engine::MoveAlong(&ThisNode(), {warterPoint - deep, warterPoint + deep, warterPoint},
                               Round, engine::Corners::Sharp);
    dgRobe.SetEase(engine::Ease::Linear).SetLoops(2, engine::TweenLoop::BackAndForth);
}

void BuoyRotateGD::HaveFish() {
    fished = float(GameTool::GetRandomInt(5, 11));
    ishaveFish = true;
}

void BuoyRotateGD::SetBite(bool bites) {
    ExitBool = bites;
    isWarter = !bites && ishaveFish;
    FishingPartical(!bites);
    FishHacePartical(bites);
    if (bites)
        dgRobe.Kill();
    if (IsOwn())
        Watcher::Dispatch(MessageTypes::FishedEffect, bites);
}

void BuoyRotateGD::PerFrame() {
    float time = Clock::FrameTime();
    delayFish -= time;
    if (!FishGame && delayFish < 0)
        return Destroy(&ThisNode());
    if (isWarter && (timer -= time) < 0) {
        timer = Round;
        Bob();
    }
    if (ExitBool) {
        exitmer -= time;
        auto shake = [] { return GameTool::Random(-0.05f, 0.05f); };
        if (exitmer > 0)
            ThisNode().SetPosition(warterPoint +
                                   ThisNode().Rotation() * Vector3(shake(), shake(), shake()));
        else {
            timer = 0;
            SetBite(false);
        }
    }
    if (ishaveFish && (fished -= time) < 0) {
        fished = float(GameTool::GetRandomInt(3, 7));
        exitmer = 3;
        if (IsOwn())
            PlayerAudioMgr::instance()->PlayAudio("Audio/bite", "fishing");
        SetBite(true);
    }
    if (m_callback && (startTime -= time) < 0)
        Land(false);
}

void BuoyRotateGD::Exit() {
    m_callback = {};
    rigi->SetKinematic(true); // a float that still flies would fall off the rod
    dgRobe.Kill();
    isWarter = ExitBool = ishaveFish = false;
    timer = exitmer = 0;
    FishingPartical(false);
    FishHacePartical(false);
}
void BuoyRotateGD::Exit(float time) {
    Exit();
    ExitBool = true;
    exitmer = time;
}

static void Show(const Ref<Node>& effect, const Node& at, bool state) {
    if (!effect)
        return;
    effect->SetActive(state);
    effect->SetPosition(at.Position());
}
void BuoyRotateGD::FishingPartical(bool state) { Show(fishingPartical, ThisNode(), state); }
void BuoyRotateGD::FishHacePartical(bool state) { Show(haveFishPartical, ThisNode(), state); }
