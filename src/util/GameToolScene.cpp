#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "util/GameTool.h"

#include <numeric>
#include <random>

// -- Chance --------------------------------------------------------------------------------------------

static std::mt19937& Dice() {
    static std::mt19937 dice(std::random_device{}());
    return dice;
}

int GameTool::GetRandomInt(int num1, int num2) {
    return std::uniform_int_distribution(std::min(num1, num2), std::max(num1, num2))(Dice());
}

int GameTool::Random(int min, int max) { return max > min ? GetRandomInt(min, max - 1) : min; }

float GameTool::Random(float min, float max) {
    return std::lerp(min, max, std::uniform_real_distribution<float>(0, 1)(Dice()));
}

std::vector<int> GameTool::GetRandomSequence(int total, int count) {
    std::vector<int> all(total), chosen;
    std::iota(all.begin(), all.end(), 0);
    std::ranges::sample(all, std::back_inserter(chosen), count, Dice()); // in their order
    std::ranges::shuffle(chosen, Dice());
    return chosen;
}

// -- Directions ----------------------------------------------------------------------------------------

Vector3 GameTool::DotAtDir(Vector3 p1, Vector3 p2, Vector3 target) {
    Vector3 way = (p2 - p1).Normalised();
    return p1 + way * Vector3::Dot(target - p1, way);
}

float GameTool::GetAngleDir3(Vector3 from, Vector3 to) {
    float angle = Vector3::Angle(from, to);
    return Vector3::Cross(from, to).z > 0 ? angle : 360 - angle;
}

float GameTool::GetAngleDir2(Vector2 from, Vector2 to) {
    float angle = Vector3::Angle(from, to);
    return Vector3::Cross(from, to).z > 0 ? -angle : angle;
}

// -- The screen ----------------------------------------------------------------------------------------

Vector3 GameTool::WorldPointToScenePoint(const NodeOf& position1) {
    auto camera = engine::Camera::Main();
    return camera ? camera->WorldToScreen(position1->Position()) : Vector3();
}

Ref<Node> GameTool::Raycast(bool isCheckHitUI, float disrance, int laymask) {
    using engine::Pointers;
    auto camera = engine::Camera::Main();
    if (!camera || Pointers::Lifted().size() != 1 || !Pointers::Down().empty())
        return {};
    Vector2 pixel = Pointers::Lifted()[0].position;
    if (isCheckHitUI && Pointers::At(pixel))
        return {};
    auto hit = engine::Physics::CastRay(camera->ScreenToRay(pixel), disrance, laymask);
    return hit ? Ref<Node>(&hit->collider->ThisNode()) : Ref<Node>();
}

Vector2 GameTool::RectTransformToScreenSpace(const NodeOf& rectTransform) {
    return engine::Canvas::ToPixel(*rectTransform, rectTransform->Rectangle().Area().Centre());
}

bool GameTool::IsPointerOverUIObject() {
    return bool(engine::Pointers::At(engine::Pointers::Position()));
}
