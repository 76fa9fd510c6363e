/*
 * Turns a built scene into a course that can be run. Construction searches the nodes below the
 * root for the start, the end, the gates, the slide and the lamps, and puts walls around the
 * start. Start and end share one wall builder, whose slippery material also goes on the course's
 * own vertical walls. The other methods work from what was found, so FindPoints has to run before
 * anything that reads StartPoint or EndPoint.
 */
#include "games/race/flow/SugarGameMap.h"

#include "components/courses/RevivePointComponent.h"
#include "components/motion/TweenComponent.h"
#include "components/rules/TagComponent.h"
#include "config/GameDefine.h"
#include "engine/draw/Light.h"
#include "engine/physics/BoxCollider.h"
#include "games/race/flow/SugarHuashuiPath.h"
#include "games/race/flow/SugarLaserController.h"
#include "player/PlayerController.h"
#include "scene/RefreshSceneSpawn.h"

DESCRIBE(SugarGameMap, Object)

// Nodes that the maker of a course has placed.
constexpr const char* VerticalWallParName = "VerticalWallCollision";
constexpr const char* SugarHuatiMainPath = "sugarhuatimainpath";
constexpr const char* SugarHuatiOtherPath = "sugarhuatiotherpath1";

SugarGameMap::SugarGameMap(const Ref<RefreshSceneSpawn>& root) : root_(root) {
    FindPoints();
    ShowStartObstacle();
    AddVerticalWallMat();
    CheckHuashui();
    SugarLaserController::Instance()->Init(*this);
    SetLight();
}

// The first one of each counts.
void SugarGameMap::FindPoints() {
    enum { Start, End };
    for (const auto& point : root_->ThisNode().GetAllBelow<StartEndComponent>()) {
        int type = point->mdata<ObjComponentConfig::StartEndComponentData>()->triggertype;
        auto& place = type == Start ? StartPoint : EndPoint;
        // For a point of any other type, `place` refers to EndPoint as well, so the type check
        // here is what keeps it out.
        if ((type == Start || type == End) && !place)
            place = point;
    }
    RevivePoints = root_->ThisNode().GetBelow<RevivePointComponent>();
    RevivePointComponent::ClearRevivePoint(); // also those of the last course
}

// -- Walls ---------------------------------------------------------------------------------------------------------------

static Shared<engine::PhysicMaterial> Slippery() {
    auto material = Create<engine::PhysicMaterial>();
    material->dynamicFriction = material->staticFriction = 0;
    // Of two touching surfaces the lower value counts, so the 0 here wins over whatever friction
    // the other one has.
    material->frictionCombine = material->bounceCombine = engine::Combine::Minimum;
    return material;
}

// Around the box of that place. Nobody sees them.
static Ref<Node> MakeWalls(const char* name, const StartEndComponent& point) {
    constexpr float Thick = 0.2f;
    auto around = Create<Node>(name);
    around->SetPosition(point.ThisNode().Position());
    const auto box = point.mdata();
    const Vector3 centre = box->getboxpos(), size = box->getboxscale();
    const auto material = Slippery();
    for (Vector3 axis : {Vector3::Right, Vector3::Up, Vector3::Forward})
        for (float side : {0.5f, -0.5f}) {
            auto wall = Create<Node>("wall", around);
            // A box of 4 x 3 x 6 gets its Right walls 2 to either side of the centre, each 0.2 x 3
            // x 6: only the size along the axis gives way to Thick.
            wall->SetLocalPosition(centre + axis * size * side);
            auto collider = wall->Add<engine::BoxCollider>();
            collider->SetSize(size - axis * size + axis * Thick);
            collider->SetMaterial(material);
        }
    return around;
}

void SugarGameMap::CloseStartObstacle() { Destroy(std::exchange(StartObstacle, nullptr)); }
void SugarGameMap::CloseEndObstacle() { Destroy(std::exchange(EndObstacle, nullptr)); }
void SugarGameMap::ShowStartObstacle() {
    CloseStartObstacle();
    if (!StartPoint)
        return Log::Error("没有起点");
    StartObstacle = MakeWalls("StartObstacle", *StartPoint);
}
void SugarGameMap::ShowEndObstacle() {
    CloseEndObstacle();
    if (!EndPoint)
        return Log::Error("没有终点");
    EndObstacle = MakeWalls("EndObstacle", *EndPoint);
}

// Whoever has just touched the finish is still before it.
Vector3 SugarGameMap::WithinEnd(Vector3 place) const {
    constexpr Vector3 Body{1, 1.7f, 1}; // with room around it
    if (!EndPoint)
        return place;
    const auto box = EndPoint->mdata();
    // The body comes off the box, so that all of it fits and not only the place at its feet; hence
    // the middle is also lowered by 0.85. A box 4.7 high around y = 2 spans -0.35 to 4.35: the
    // feet may be at -0.35 to 2.65, which keeps the head at 4.35 or below.
    const Vector3 size = box->getboxscale() - Body;
    const Vector3 middle =
        EndPoint->ThisNode().Position() + box->getboxpos() - Vector3::Up * (Body.y / 2);
    auto within = [](float at, float middle, float size) {
        // A box smaller than the body would give a negative reach and swap the bounds, which
        // std::clamp doesn't allow. With 0 the result is the middle.
        float reach = std::max(size / 2, 0.f);
        return std::clamp(at, middle - reach, middle + reach);
    };
    return {within(place.x, middle.x, size.x), within(place.y, middle.y, size.y),
            within(place.z, middle.z, size.z)};
}

void SugarGameMap::AddVerticalWallMat() {
    auto walls = root_->ThisNode().FindDeep(VerticalWallParName);
    if (!walls)
        return;
    auto material = Slippery();
    for (const auto& wall : walls->GetAllBelow<engine::Collider>(Inactive::Include))
        wall->SetMaterial(material);
}

// -- What else belongs to a course -------------------------------------------------------------------------------------------

void SugarGameMap::CheckHuashui() {
    auto main = root_->ThisNode().FindDeep(SugarHuatiMainPath);
    auto other = root_->ThisNode().FindDeep(SugarHuatiOtherPath);
    if (main && other && main->ChildCount() > 0 && other->ChildCount() > 0)
        HuashuiCom = Create<SugarHuashuiPath>(main, other);
}

// The lamps that people have placed light only people.
void SugarGameMap::SetLight() {
    for (const auto& light : root_->ThisNode().GetAllBelow<engine::Light>(Inactive::Include))
        light->layers =
            engine::Layers::Mask({GameDefine::Layers::Player, GameDefine::Layers::skmodel});
}

// Falls back step by step: the last gate, the start, the scene's own place of birth, and the
// origin if there is none of them.
Vector3 SugarGameMap::RebornPos() const {
    if (auto reached = RevivePointComponent::GetRevivePoints(); !reached.empty())
        return reached.back();
    if (StartPoint)
        return StartPoint->ThisNode().Position();
    auto born = root_->GetBornPos();
    return born ? born->Position() : Vector3();
}

// Worked out once and then kept. While a point is missing it stays zero and is tried again with
// the next call. Its length is the distance between both points, not 1.
Vector3 SugarGameMap::MapDir() {
    if (startend == Vector3() && StartPoint && EndPoint)
        startend = EndPoint->ThisNode().Position() - StartPoint->ThisNode().Position();
    return startend;
}

// Things move from a common start, since recorded runs of robots rely on when the hammers swing.
void SugarGameMap::RestartTweenComs(float since) {
    // BeginStage passes the seconds since the stage began, so a client that comes 12 s late joins
    // the movement 12 s in.
    for (const auto& way : root_->LiveObjects()->GetAllBelow<TweenComponent>())
        way->Restart(since);
}
