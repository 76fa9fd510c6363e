/*
 * Shows the user's saved looks one at a time on a preview avatar in place of the stage. Opening
 * the view asks for the list of looks, then for the chosen look's JSON, then for an avatar made
 * from it. The last two answers can come late, so look_ tells whether they are still wanted, and
 * outdated ones are dropped. Closing clears the preview and gives the camera back to the show.
 */
#include "animaker/stage/LookChoice.h"

#include "animaker/stage/AniMoveCamera.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowAvatar.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/UIAnimationMaker.h"
#include "avatar/CustomManager.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/draw/Camera.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

DESCRIBE(LookChoice, Behaviour, FIELDS(playerShowObj, planeBg))

using VantaClient::UserMouldCustomData, VantaClient::WebRequestUtility;

static constexpr const char* Sign = "AniMaker/Preview"; // of CustomManager's avatars

AnimationControl& LookChoice::Stage() const { return *Get<AnimationControl>(); }

void LookChoice::Destroyed() { CustomManager::Instance()->ClearLoadingPlayer(Sign); }

// -- The looks -----------------------------------------------------------------------------------------------------

void LookChoice::AskOwn(const Callback<std::string>& then) {
    WebRequestUtility::UserMouldCurrentData(then, [then](const Json&) { then(""); });
}

void LookChoice::GetMoudleSaveDataMould_id(const Callback<>& then) {
    auto known = [this, then] {
        mould_idList.clear();
        for (const auto& look : VantaClient::ElementModule::Instance()->CustomMouldImageList)
            mould_idList.push_back(look->mould_id);
        then();
    };
    // A failed request still calls then, with mould_idList as it was; known empties the list only
    // once an answer is there.
    WebRequestUtility::UserMouldUser({this, known}, {this, [then](const Json&) { then(); }});
}

void LookChoice::GetSaveMouldDateByid(const std::string& id, const Callback<std::string>& then) {
    // An empty id means the avatar in the chosen place as it is, or for somebody new the first
    // saved look. With no saved looks AskOwn steps in, which also keeps front() below from being
    // called on an empty list.
    if (id.empty() && !CreateNew()) {
        auto avatar = Stage().InPlace(chosenFor);
        return then(avatar ? avatar->mouldData : std::string());
    }
    if (id.empty() && mould_idList.empty())
        return AskOwn(then);
    auto known = [then](const Shared<UserMouldCustomData>& look) {
        then(std::string(look->mould_wear));
    };
    WebRequestUtility::UserMouldData(id.empty() ? std::string(mould_idList.front()) : id,
                                     Callback<Shared<UserMouldCustomData>>(this, known),
                                     {this, [then](const Json&) { then(std::string()); }});
}

// -- Who shows -----------------------------------------------------------------------------------------------------

void LookChoice::ShowPlayerView(bool open) {
    constexpr Vector3 Eye{0, 0.9f, 3.9f}, Angles{2.731f, 180, 0};
    constexpr float View = 40, Own = 60;
    Stage().Show(!open);
    playerShowObj->SetActive(open);
    planeBg->SetActive(open);
    const auto& camera = Stage().camera;
    camera->PlayerCameraFieldView(open ? View : Own);
    Node& eye = camera->MainCamera()->ThisNode();
    if (camera->IsKeying())
        camera->aniMoveCamera->SetEnabled(!open);
    if (!open) {
        // Makes requests still under way outdated, so that no avatar turns up after the view is
        // closed.
        look_.Next();
        ClearPlayerShow();
        if (camera->IsKeying()) {
            eye.SetPosition(keyed_.pos);
            return eye.SetRotation(keyed_.ro);
        }
        camera->AniCameraOpen();
        return camera->PlayerCameraFollow();
    }
    // Must come before the camera is moved below, as closing restores this pose while the camera
    // is keying.
    keyed_ = camera->Pose();
    const auto& view = Stage().uIAnimationMaker;
    view->SetReturnBtnFun({view, [view] { view->ChooseCharViewAppear(false); }});
    const Vector3 stand = Stage().Place();
    playerShowObj->SetPosition(stand);
    planeBg->SetPosition(stand + Vector3(0, 0.02f, -1.6f));
    camera->AniCameraClose();
    eye.SetPosition(stand + Eye);
    eye.SetAngles(Angles);
    // The empty id selects the default look, and the list is fetched first because that default
    // may be its first entry.
    nowShowMould_id.clear();
    GetMoudleSaveDataMould_id({this, &LookChoice::CreateShowPlayer});
}

void LookChoice::ClearPlayerShow() {
    CustomManager::Instance()->ClearLoadingPlayer(Sign);
    ConstantUtils::DestroyAllChildren(playerShowObj);
}

void LookChoice::CreateShowPlayer() {
    look_.Next();
    GetSaveMouldDateByid(nowShowMould_id, look_.IfWanted(this, &LookChoice::ShowLook));
}

void LookChoice::ShowLook(const std::string& look) {
    ClearPlayerShow();
    auto made = [this, isWanted = look_.StillWanted()](const Ref<Node>& avatar) {
        if (!avatar)
            return Toast("形象加载失败");
        // The avatar isn't under playerShowObj yet, so destroying that node's children wouldn't
        // reach it; it has to go here.
        if (!isWanted())
            return Destroy(avatar);
        ShowAvatar::Hold(avatar);
        ShowAvatar::Place(avatar, playerShowObj);
    };
    ShowAvatar::Make(Sign, look, {this, made});
}
