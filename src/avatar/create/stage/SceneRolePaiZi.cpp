/*
 * Puts the picture of one look on a board and passes that look to a callback when the board is
 * tapped. InitCont hands over the step, the look and the callback; it has to come first, since
 * SetTexture and a tap read them. A tap counts only while boards may be chosen and the stage is at
 * this board's own step.
 */
#include "avatar/create/stage/SceneRolePaiZi.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Picture.h"
#include "util/ConstantUtils.h"

DESCRIBE(SceneRolePaiZi, Behaviour, FIELDS(mMeshRender, mSon))

void SceneRolePaiZi::InitCont(SceneRoleSelectType jupdeType, const Look& UserMould,
                              const Callback<Look>& chosen) {
    mJupdeType = jupdeType;
    action = chosen;
    mUserMould = UserMould;
    SetTexture({}, false);
}

void SceneRolePaiZi::SetTexture(const std::string& mould_icon, bool isBack) {
    const std::string icon = mould_icon.empty() ? std::string(mUserMould->mould_icon) : mould_icon;
    const std::string builtIn = "DefendHeadIcon/" + icon;
    if (mJupdeType == SceneRoleSelectType::SelectGender) {
        SetMat(ConstantUtils::LoadResouces<engine::Texture>(builtIn, LoadAssetSuffix::png));
    } else {
        VantaClient::ResourceUtility::SetWebIcon(mMeshRender, icon + ".png");
        if (!mMeshRender->Texture()) // a picture of the client's own until that one comes
            SetMat(engine::FindAsset<engine::Texture>(builtIn).value_or(nullptr));
    }
    // An earlier flash may still be waiting in HideSon, and would put out the highlight of this
    // call too soon.
    StopAllRoutines();
    SetSonShow(isBack);
    if (isBack)
        StartRoutine(HideSon());
}

void SceneRolePaiZi::SetMat(const Ref<engine::Texture>& texture) {
    // Without a texture the board keeps the picture it has.
    if (texture)
        mMeshRender->SetTexture(texture);
}

void SceneRolePaiZi::SetSonShow(bool isShow) {
    if (mSon)
        mSon->SetActive(isShow);
}

Routine SceneRolePaiZi::HideSon() {
    co_await Seconds(1);
    SetSonShow(false);
}

// -- Taps ----------------------------------------------------------------------------------------------------

bool SceneRolePaiZi::Answers() const {
    auto stage = SceneRoleSceneCont::GetInstance();
    return *mIsCanSelect && stage && stage->MSceneRoleSelectType() == mJupdeType;
}

// A finger released 100 pixels or more from where it pressed was dragging, so a pull on the ring
// of looks does not choose one.
void SceneRolePaiZi::OnPointerClick(const engine::PointerEvent& event) {
    if (!Answers() || (event.position - event.pressPosition).Length() >= Slip)
        return;
    SceneRoleSceneCont::GetInstance()->PlayButtton();
    action(mUserMould);
}
