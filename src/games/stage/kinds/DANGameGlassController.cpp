#include "games/stage/kinds/DANGameGlassController.h"

#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Tween.h"
#include "games/stage/DANGameStage.h"
#include "games/stage/kinds/DANGameGlassManager.h"

DESCRIBE(DANGameGlassController, GameObjComponent)

void DANGameGlassController::InitCont(const std::string& keyvalue, const std::string& args) {
    mKeyValue = keyvalue;
    const auto numbers = engine::Split(args, "|");
    float* const values[] = {&mResetTime, &mDownDist, &mDownTime, &mStayTime, &mUpTime};
    for (std::size_t i = 0; i < std::size(values) && i < numbers.size(); ++i)
        *values[i] = engine::ToFloat(numbers[i], *values[i]);
    Init();
}

void DANGameGlassController::SetGlassDestory(bool ismain) {
    if (mIsDestory || (ismain && !Mox_HL::DANGameStage::IsAlive()))
        return;
    mIsDestory = true;
    StartRoutine(Drop());
    if (ismain)
        DANGameGlassManager::EStageCellDropNotify(mKeyValue);
}

Routine DANGameGlassController::Drop() {
    const Vector3 up = ThisNode().LocalPosition(), down = up - Vector3{0, mDownDist, 0};
    engine::MoveLocalTo(&ThisNode(), down, mDownTime);
    co_await Seconds(mDownTime);
    SetMaterial(true);
    co_await Seconds(mStayTime);
    engine::MoveLocalTo(&ThisNode(), up, mUpTime);
    co_await Seconds(mUpTime);
    Show(false);
    SetMaterial(false);
    if (mResetTime <= 0)
        co_return;
    co_await Seconds(mResetTime);
    Show(true);
}

// Whoever stands on it falls.
void DANGameGlassController::Show(bool show) {
    for (Node* part : ThisNode().Children())
        part->SetActive(show);
}

void DANGameGlassController::SetMaterial(bool isWhite) {
    if (!isWhite)
        return std::exchange(own_, {}).PutBack();
    own_ = engine::WornMaterials(ThisNode().GetAllBelow<engine::Renderer>(Inactive::Include));
    auto white = Create<engine::Material>("unlit"); // others keep its own colours
    white->SetColour("_BaseColor", Colour::White);
    for (const auto& part : own_.Renderers())
        part->SetMaterials(std::vector(part->Materials().size(), white));
}
