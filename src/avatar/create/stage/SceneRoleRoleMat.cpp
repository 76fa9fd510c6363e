/*
 * Plays the entrance of the avatar as a silhouette. SetMatTween uncovers the figure from the
 * ground up in 1.6 seconds, Flash waits 0.4, and BlackToWhite brightens it for another 0.4 before
 * it calls the action. These parts follow one another through t1 and a routine, so CloseTween ends
 * both and can break off the entrance at either.
 */
#include "avatar/create/stage/SceneRoleRoleMat.h"

#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "engine/draw/Renderer.h"

DESCRIBE(SceneRoleRoleMat, Behaviour, FIELDS(mMeshRend, mSon))

using engine::Material, engine::Renderer;

constexpr Vector3 Dark{0.09f, 0.07f, 0.2f};

// The figure is that of any avatar, in one colour.
static void ForAll(const Ref<Node>& figure, const std::function<void(Material&)>& change) {
    static PerWorld<Ref<Material>> dark;
    // One material serves every call, so a colour or height that was set stays until the next
    // change.
    if (!*dark)
        *dark = Create<Material>("silhouette");
    for (const auto& renderer : figure->GetAllBelow<Renderer>(Inactive::Include))
        renderer->SetAllMaterials(*dark);
    change(**dark);
}

void SceneRoleRoleMat::Show(bool isShow) { mMeshRend->SetActive(isShow); }

void SceneRoleRoleMat::SetSonShow(bool isShow) {
    if (mSon)
        mSon->SetActive(isShow);
}

void SceneRoleRoleMat::InitMatBlack(Vector3 color) {
    ForAll(mMeshRend,
           [&](Material& dark) { dark.SetColour("_Color", {color.x, color.y, color.z, 0}); });
}

void SceneRoleRoleMat::SetMatFloat(float f) {
    // The cutoff is a height in the world: with the node at y = 1 and f = 1.4, the edge is at 2.4.
    ForAll(mMeshRend,
           [&](Material& dark) { dark.SetFloat("_CutoffHeight", ThisNode().Position().y + f); });
}

void SceneRoleRoleMat::SetMatTween(const Callback<>& action) {
    constexpr float Height = 2.8f;
    CloseTween();
    SetSonShow(false);
    // The last run left the material bright and uncovered. Both are set back before Show, or the
    // figure would begin white and whole.
    InitMatBlack(Dark);
    SetMatFloat(0);
    Show(true);
    t1 = engine::StartTween(Ref(this), 1.6f, [this](float t) { SetMatFloat(Height * t); });
    t1.SetEase(engine::Ease::Linear).OnComplete({this, [=, this] {
                                                     Show(false);
                                                     SetSonShow(true);
                                                     StartRoutine(Flash(action));
                                                 }});
}

// Takes the callback by value, since the coroutine outlives the call that passed it.
Routine SceneRoleRoleMat::Flash(Callback<> action) {
    co_await Seconds(0.4f);
    BlackToWhite(action);
}

void SceneRoleRoleMat::BlackToWhite(const Callback<>& action) {
    constexpr float Bright = 3;
    SetSonShow(false);
    Show(true);
    if (auto stage = SceneRoleSceneCont::GetInstance())
        stage->SetRenderVolume();
    t1 = engine::StartTween(Ref(this), 0.4f, [this](float t) {
        // Halfway, red is (0.09 + 3) / 2 = 1.545. The end, 3, is well above plain white, while
        // SetRenderVolume raises the glow.
        InitMatBlack(engine::Mix(Dark, Vector3::One * Bright, t));
    });
    t1.SetEase(engine::Ease::Linear).OnComplete({this, [=, this] {
                                                     Show(false);
                                                     action();
                                                 }});
}

void SceneRoleRoleMat::CloseTween() {
    StopAllRoutines();
    std::exchange(t1, {}).Kill();
}
