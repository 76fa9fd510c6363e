/*
 * Sets how much of the renderers below its node is shown, at once or over time, and separately
 * switches a material between blending modes. mCurMAT holds the target, not the part shown at the
 * moment, so SetMatTween ignores a second call with the same target while the first is still
 * running.
 */
#include "avatar/create/stage/SceneRoleBuildMat.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Tween.h"

DESCRIBE(SceneRoleBuildMat, Behaviour)

void SceneRoleBuildMat::FirstRun() {
    if (!mCurMAT) // nothing has been asked for yet
        SetMat(1);
}

void SceneRoleBuildMat::Show(float part) {
    for (const auto& renderer : ThisNode().GetAllBelow<engine::Renderer>())
        renderer->SetShown(part);
}

void SceneRoleBuildMat::SetMat(float a) {
    mCurMAT = a;
    Show(a);
}

void SceneRoleBuildMat::SetMatTween(float s, float e, float time) {
    if (mCurMAT == e)
        return;
    // Set before SetActive, so a FirstRun that comes after it finds a value and doesn't show
    // everything.
    mCurMAT = e;
    ThisNode().SetActive(true); // at 0 it was switched off
    engine::KillTweens(Ref(this));
    engine::StartTween(Ref(this), time, [=, this](float t) {
        Show(engine::Mix(s, e, t));
    }).OnComplete({this, [=, this] {
                       if (e == 0)
                           ThisNode().SetActive(false);
                   }});
}

void SceneRoleBuildMat::SetMaterialRenderingMode(engine::Material& material,
                                                 RenderingMode renderingMode) {
    struct Mode {
        int source, target, writesDepth;
        const char* keyword;
        int queue;
    };
    // Rows stand in the order of RenderingMode, whose value is the index: Fade is 2 and turns
    // _ALPHABLEND_ON on, the other two keywords off.
    static constexpr Mode modes[] = {{1, 0, 1, "", -1},
                                     {1, 0, 1, "_ALPHATEST_ON", 2450},
                                     {5, 10, 0, "_ALPHABLEND_ON", 3000},
                                     {1, 10, 0, "_ALPHAPREMULTIPLY_ON", 3000}};
    const Mode& mode = modes[int(renderingMode)];
    material.SetInt("_SrcBlend", mode.source);
    material.SetInt("_DstBlend", mode.target);
    material.SetInt("_ZWrite", mode.writesDepth);
    for (const char* keyword : {"_ALPHATEST_ON", "_ALPHABLEND_ON", "_ALPHAPREMULTIPLY_ON"})
        material.SetKeyword(keyword, std::string_view(keyword) == mode.keyword);
    material.SetQueue(mode.queue);
}
