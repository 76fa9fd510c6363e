#include "animaker/stage/AniMakerTool.h"
#include "animaker/stage/AniMoveCamera.h"
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowAvatar.h"
#include "animaker/view/UIAnimationMaker.h"
#include "avatar/CustomManager.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Template.h"
#include "player/PlayerCamera.h"
#include "scene/light/SceneVolume.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

using VantaClient::WebRequestUtility;

// The sign of CustomManager's avatars. A new one for a place takes the place of one that is being made for it.
static std::string Sign(std::string_view place) { return "AniMaker/" + std::string(place); }
static constexpr const char* Preview = "Preview";

// -- Places --------------------------------------------------------------------------------------------------------

Ref<Node> AnimationControl::PlaceOf(AniCharacter place) const {
    int index = int(place) - 1;
    return index >= 0 && index < maxPlayerNum ? objParent->Child(index) : nullptr;
}

Ref<AniManager> AnimationControl::InPlace(AniCharacter place) const {
    auto node = PlaceOf(place);
    return node && node->ChildCount() > 0 ? node->Child(0)->Get<AniManager>() : nullptr;
}

AniCharacter AnimationControl::FreePlace() const {
    for (int i = 1; i <= maxPlayerNum; ++i)
        if (auto place = AniCharacter(i);
            !InPlace(place) && std::ranges::find(coming, place, &Newcomer::into) == coming.end())
            return place;
    return AniCharacter::None;
}

std::vector<AniCharacter> AnimationControl::GetHasCharacter() {
    std::vector<AniCharacter> places;
    for (int place = maxPlayerNum; place > 0; --place)
        if (auto avatar = InPlace(AniCharacter(place))) {
            places.push_back(AniCharacter(place));
            if (avatar == aniManager)
                aC = place - 1;
        }
    return places;
}

void AnimationControl::SetAniPicMgr() {
    if (!uIAnimationMaker)
        return;
    uIAnimationMaker->SetAniPicMgr(aniManager ? aniManager->aniPicMgr : nullptr);
    uIAnimationMaker->ShowAniClip();
}

void AnimationControl::ChangeAniManger(AniCharacter place) {
    if (auto avatar = InPlace(place))
        return ChangeAniManger(avatar);
    if (aniManagerList.empty()) {
        aniManager = nullptr;
        Log::Info("操作失败");
    }
}

void AnimationControl::ChangeAniManger(const Ref<AniManager>& avatar) {
    for (const auto& other : aniManagerList)
        if (other != avatar)
            other->DisAppear();
    aniManager = avatar;
    SetAniPicMgr();
    if (uIAnimationMaker && avatar->chooseImage.empty())
        uIAnimationMaker->SetEIKPickOnButtonNone();
    if (IsKeyingCamera() || IsPreview())
        return avatar->DisAppear(); // a new avatar has its marks on
    avatar->Appear();
    ChangeCameaTarget({});
}

void AnimationControl::ChangePlayer() {
    if (!aniManagerList.empty())
        ChangeAniManger(aniManagerList.front());
}

// -- Coming --------------------------------------------------------------------------------------------------------

static void AskOwnLook(const Callback<std::string>& then) {
    WebRequestUtility::UserMouldCurrentData(then, [then](const Json&) { then(""); });
}

void AnimationControl::CreatePlayer(AniCharacter place, const Callback<bool>& action,
                                    const std::string& mould_id) {
    const AniCharacter into = CreateNew() ? FreePlace() : chosenFor;
    if (into == AniCharacter::None) {
        Log::Info("超过最大人数上线");
        return action(false);
    }
    auto known = [=, this, newcomer = Expect(into, InPlace(place))](const std::string& look) {
        Bring(newcomer, look, action);
    };
    GetSaveMouldDateByid(mould_id, {this, known});
}

Shared<AnimationControl::Newcomer> AnimationControl::Expect(AniCharacter into,
                                                            const Ref<AniManager>& like) {
    StopComing(into);
    auto newcomer = engine::Create<Newcomer>();
    newcomer->into = into;
    if (like)
        newcomer->does = like->Copy();
    coming.push_back(newcomer);
    return newcomer;
}

void AnimationControl::Bring(const Shared<Newcomer>& newcomer, const std::string& look,
                             const Callback<bool>& done) {
    if (!coming.Contains(newcomer))
        return; // this avatar isn't wanted now
    auto came = [=, this](const Ref<Node>& avatar) {
        coming.Remove(newcomer);
        if (avatar)
            Stand(avatar, *newcomer, look);
        else
            Toast("形象加载失败");
        done(bool(avatar));
    };
    ShowAvatar::Make(Sign(EnumName(newcomer->into)), look, {this, came});
}

void AnimationControl::Stand(const Ref<Node>& avatar, const Newcomer& newcomer,
                             const std::string& look) {
    const AniCharacter into = newcomer.into;
    const auto before = InPlace(into);
    ShowAvatar::Hold(avatar);
    avatar->SetParent(PlaceOf(into), Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalRotation({});
    avatar->SetActive(true);

    auto manager = avatar->Add<AniManager>();
    manager->animationControl = this;
    manager->nowtime = nowKey;
    manager->mouldData = look;
    manager->SetAniManager(mark_, picPic, movePic);
    if (before)
        before->DisAppear(); // also ends a drag of its bones
    if (before && !newcomer.isInShow) {
        manager->Take(before->Copy());
    } else if (newcomer.does) {
        manager->Take(*newcomer.does);
    } else {
        for (const auto& bone : manager->bonePicTarget)
            bone.keys->DicAdd(0);
        manager->LoadClips(newcomer.saved);
        if (!newcomer.faces.empty())
            manager->faceShapesDatas = newcomer.faces;
    }
    if (before)
        DelectPlayer(int(into) - 1, true);
    if (preview_) {
        manager->PlayViewFun(true);
        manager->ChangeBiLI(preview_->factor);
    }
    aniManagerList.push_back(manager);
    const bool isOtherInUse = uIAnimationMaker && uIAnimationMaker->IsAvatarInUse();
    if (!aniManager || (!before && !isOtherInUse))
        ChangeAniManger(manager);
    else
        manager->DisAppear();
    manager->BonePlay();
    manager->SetFaceByTime(nowKey);
}

void AnimationControl::CreateFirstPlayer() {
    SceneVolume::GetInstance()->CreateVolume(10);
    GetMoudleSaveDataMould_id({});
    auto look = [this, user = Expect(AniCharacter::P1)](const std::string& own) {
        Bring(user, own, {this, [this](bool) { ShowCast(); }});
    };
    AskOwnLook({this, look});
}

void AnimationControl::Create() {
    GetMoudleSaveDataMould_id({this, [this] {
                                   if (!mould_idList.empty())
                                       CreatePlayer(AniCharacter(aC + 1), {}, mould_idList.front());
                               }});
}

// -- Going ---------------------------------------------------------------------------------------------------------

void AnimationControl::DelectPlayer(int index, bool keeps) {
    StopComing(AniCharacter(index + 1)); // a new look may be on its way
    auto avatar = InPlace(AniCharacter(index + 1));
    if (!avatar)
        return;
    avatar->DisAppear(); // also ends a drag of its bones
    aniManagerList.Remove(avatar);
    if (avatar == aniManager) {
        aniManager = nullptr;
        if (keeps || aniManagerList.empty())
            SetAniPicMgr();
        else
            ChangePlayer();
    }
    Ref<Node> node = &avatar->ThisNode();
    node->SetParent(playerShowObj); // so that its place is free at once
    Destroy(node);
}

void AnimationControl::SetPlayerPos(const Ref<Node>& node) {
    for (Node* place : objParent->Children())
        if (place->ChildCount() == 0) {
            node->SetParent(place, Keep::LocalPlace);
            node->SetLocalPosition({});
            node->SetLocalRotation({});
        }
}

void AnimationControl::StopComing(AniCharacter place) {
    if (std::erase_if(coming, [place](const auto& one) { return one->into == place; }) > 0)
        CustomManager::Instance()->ClearLoadingPlayer(Sign(EnumName(place)));
}

void AnimationControl::StopComing() {
    for (const auto& newcomer : std::exchange(coming, {}))
        CustomManager::Instance()->ClearLoadingPlayer(Sign(EnumName(newcomer->into)));
    CustomManager::Instance()->ClearLoadingPlayer(Sign(Preview));
}

void AnimationControl::Empty() {
    StopComing();
    for (int i = 0; i < maxPlayerNum; ++i)
        DelectPlayer(i, true);
    cameraKeys = {};
    ShowCast();
}

// -- Choosing a look -----------------------------------------------------------------------------------------------

void AnimationControl::GetMoudleSaveDataMould_id(const Callback<>& then) {
    auto known = [this, then] {
        mould_idList.clear();
        for (const auto& look : VantaClient::ElementModule::Instance()->CustomMouldImageList)
            mould_idList.push_back(look->mould_id);
        then();
    };
    WebRequestUtility::UserMouldUser({this, known}, {this, [then](const Json&) { then(); }});
}

void AnimationControl::GetSaveMouldDateByid(const std::string& id,
                                            const Callback<std::string>& then) {
    if (id.empty() && !CreateNew()) {
        auto avatar = InPlace(chosenFor);
        return then(avatar ? avatar->mouldData : std::string());
    }
    if (id.empty() && mould_idList.empty())
        return AskOwnLook(then);
    auto known = [then](const Shared<VantaClient::UserMouldCustomData>& look) {
        then(std::string(look->mould_wear));
    };
    WebRequestUtility::UserMouldData(
        id.empty() ? std::string(mould_idList.front()) : id,
        Callback<Shared<VantaClient::UserMouldCustomData>>(this, known),
        {this, [then](const Json&) { then(std::string()); }});
}

void AnimationControl::ShowPlayerView(bool open) {
    constexpr Vector3 Eye{0, 0.9f, 3.9f}, Angles{2.731f, 180, 0};
    constexpr float View = 40, Own = 60;
    objParent->SetActive(!open);
    gridObj->SetActive(!open);
    playerShowObj->SetActive(open);
    planeBg->SetActive(open);
    picPic->SetActive(!open);
    if (auto light = ThisNode().Parent()->Find("ExtraLight"))
        light->SetActive(!open);
    AniMgrTool::AniMakerTool::SceneActive(!open);
    PlayerCameraFieldView(open ? View : Own);
    Node& eye = mainCamera->ThisNode();
    if (aniMoveCamera)
        aniMoveCamera->SetEnabled(!open);
    if (!open) {
        ++looks_;
        ClearPlayerShow();
        if (IsKeyingCamera()) {
            eye.SetPosition(keyed_.pos);
            return eye.SetRotation(keyed_.ro);
        }
        AniCameraOpen();
        return PlayerCameraFollow();
    }
    keyed_ = {eye.Position(), eye.Rotation()};
    uIAnimationMaker->SetReturnBtnFun(
        {this, [this] { uIAnimationMaker->ChooseCharViewAppear(false); }});
    const Vector3 stand = objParent->Position();
    playerShowObj->SetPosition(stand);
    planeBg->SetPosition(stand + Vector3(0, 0.02f, -1.6f));
    AniCameraClose();
    eye.SetPosition(stand + Eye);
    eye.SetAngles(Angles);
    nowShowMould_id.clear();
    GetMoudleSaveDataMould_id({this, &AnimationControl::CreateShowPlayer});
}

void AnimationControl::ClearPlayerShow() {
    CustomManager::Instance()->ClearLoadingPlayer(Sign(Preview));
    ConstantUtils::DestroyAllChildren(playerShowObj);
}

void AnimationControl::CreateShowPlayer() {
    auto known = [this, asked = ++looks_](const std::string& look) {
        if (asked == looks_)
            ShowLook(look);
    };
    GetSaveMouldDateByid(nowShowMould_id, {this, known});
}

void AnimationControl::ShowLook(const std::string& look) {
    ClearPlayerShow();
    auto made = [this, asked = looks_](const Ref<Node>& avatar) {
        if (!avatar)
            return Toast("形象加载失败");
        if (asked != looks_)
            return Destroy(avatar);
        ShowAvatar::Hold(avatar);
        avatar->SetParent(playerShowObj, Keep::LocalPlace);
        avatar->SetLocalPosition({});
        avatar->SetLocalRotation({});
        avatar->SetLocalScale(Vector3::One);
    };
    ShowAvatar::Make(Sign(Preview), look, {this, made});
}
