/*
 * Brings avatars onto the stage, swaps and removes them, and settles whose keys are edited.
 * Somebody new is first listed in `coming` by Expect, then Bring loads the look, and Stand puts
 * the loaded avatar into its place and gives it something to do. Who has a place is read from the
 * nodes under objParent, while aniManagerList keeps the order of arrival, so the two must change
 * together. Asking again for a place, or emptying it, drops its entry in `coming`, and Bring then
 * ignores a look that comes too late.
 */
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/LookChoice.h"
#include "animaker/stage/ShowAvatar.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/UIAnimationMaker.h"
#include "avatar/CustomManager.h"
#include "scene/light/SceneVolume.h"
#include "ui/dialogs/UniversalHnit.h"

// The sign of CustomManager's avatars. A new one for a place takes the place of one that is being made for it.
static std::string Sign(AniCharacter place) { return "AniMaker/" + std::string(EnumName(place)); }

// -- Places --------------------------------------------------------------------------------------------------------

Ref<Node> AnimationControl::PlaceOf(AniCharacter place) const {
    // AniCharacter counts places from 1 and child nodes count from 0, so the value 3 is child 2.
    // The value 0, or one above maxPlayerNum, gives null.
    int index = int(place) - 1;
    return index >= 0 && index < maxPlayerNum ? objParent->Child(index) : nullptr;
}

// Looks at the first child alone. While Stand swaps two avatars, the new one is the second child,
// so this still gives the old one until DelectPlayer has moved it away.
Ref<AniManager> AnimationControl::InPlace(AniCharacter place) const {
    auto node = PlaceOf(place);
    return node && node->ChildCount() > 0 ? node->Child(0)->Get<AniManager>() : nullptr;
}

// A place somebody is on the way to counts as taken. Otherwise two requests in a row would get the
// same place, and Expect would drop the first.
AniCharacter AnimationControl::FreePlace() const {
    for (int i = 1; i <= maxPlayerNum; ++i)
        if (auto place = AniCharacter(i);
            !InPlace(place) && std::ranges::find(coming, place, &Newcomer::into) == coming.end())
            return place;
    return AniCharacter::None;
}

// Holds only while the avatar's node is directly under its place; DelectPlayer hangs it under the
// stage's node instead.
AniCharacter AnimationControl::PlaceOf(const AniManager& avatar) const {
    return AniCharacter(avatar.ThisNode().Parent()->SiblingIndex() + 1);
}

std::vector<AniCharacter> AnimationControl::GetHasCharacter() const {
    std::vector<AniCharacter> places;
    for (int place = maxPlayerNum; place > 0; --place)
        if (InPlace(AniCharacter(place)))
            places.push_back(AniCharacter(place));
    return places;
}

void AnimationControl::SetAniPicMgr() {
    if (!uIAnimationMaker)
        return;
    // Runs without an aniManager too, so that the page doesn't keep the clips of an avatar that
    // has left.
    uIAnimationMaker->SetAniPicMgr(aniManager ? aniManager->aniPicMgr : nullptr);
    uIAnimationMaker->ShowAniClip();
}

void AnimationControl::ChangeAniManger(AniCharacter place) {
    if (auto avatar = InPlace(place))
        return ChangeAniManger(avatar);
    // An empty place changes nothing while others are on the stage; aniManager is cleared only if
    // nobody is left.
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
    // While the camera is keyed or a speed is tried, no marks may show and the camera keeps its
    // target, hence the early return.
    if (camera->IsKeying() || IsPreview())
        return avatar->DisAppear(); // a new avatar has its marks on
    avatar->Appear();
    camera->ChangeCameaTarget({});
}

// With nobody on the stage aniManager stays as it is, so whoever removes it must clear it first,
// as DelectPlayer does.
void AnimationControl::ChangePlayer() {
    if (!aniManagerList.empty())
        ChangeAniManger(aniManagerList.front());
}

Ref<Node> AnimationControl::Middle() const {
    return aniManager ? Ref<Node>(&aniManager->ThisNode()) : objParent;
}

// -- Coming --------------------------------------------------------------------------------------------------------

void AnimationControl::CreatePlayer(AniCharacter place, const Callback<bool>& action,
                                    const std::string& mould_id) {
    const auto looks = Get<LookChoice>();
    // Somebody new gets a free place; otherwise the new look is for whoever stands at chosenFor,
    // and that avatar will be replaced.
    const AniCharacter into = looks->CreateNew() ? FreePlace() : looks->chosenFor;
    if (into == AniCharacter::None) {
        Log::Info("超过最大人数上线");
        return action(false);
    }
    // Expect runs while the capture is made, not when the look is known. So the place is reserved
    // and the doings of the avatar at `place` are copied at once, whatever is edited during the
    // loading.
    auto known = [=, this, newcomer = Expect(into, InPlace(place))](const std::string& look) {
        Bring(newcomer, look, action);
    };
    looks->GetSaveMouldDateByid(mould_id, {this, known});
}

Shared<AnimationControl::Newcomer> AnimationControl::Expect(AniCharacter into,
                                                            const Ref<AniManager>& like) {
    // Keeps `coming` at one entry for a place: the later request wins.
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
    // `done` isn't called in this case.
    if (!coming.Contains(newcomer))
        return; // this avatar isn't wanted now
    // The entry goes before Stand and `done` run. Stand may call DelectPlayer, which stops
    // whatever is still coming to that place, and the callback in Open takes an empty list to mean
    // that nobody is awaited any more.
    auto came = [=, this](const Ref<Node>& avatar) {
        coming.Remove(newcomer);
        if (avatar)
            Stand(avatar, *newcomer, look);
        else
            Toast("形象加载失败");
        done(bool(avatar));
    };
    ShowAvatar::Make(Sign(newcomer->into), look, {this, came});
}

void AnimationControl::Stand(const Ref<Node>& avatar, const Newcomer& newcomer,
                             const std::string& look) {
    const AniCharacter into = newcomer.into;
    // Must be read before the new avatar is added to the place and before DelectPlayer empties it.
    const auto before = InPlace(into);
    ShowAvatar::Hold(avatar);
    avatar->SetParent(PlaceOf(into), Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalRotation({});
    avatar->SetActive(true);

    auto manager = avatar->Add<AniManager>();
    manager->animationControl = this;
    manager->mouldData = look;
    manager->SetAniManager(mark_, picPic, movePic);
    if (before)
        before->DisAppear(); // also ends a drag of its bones
    // A replaced avatar's doings are copied only now, so edits made during the loading are kept.
    // Somebody of a show that is being opened never takes them over, but gets the clips and faces
    // saved for them.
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
    // Comes after the copy above. With `keeps` no other avatar is chosen in between: if the old
    // one was edited, aniManager is null now and the test below chooses the new one.
    if (before)
        DelectPlayer(int(into) - 1, true);
    // The others began the preview earlier; a newcomer has to catch up with it and with the factor
    // set so far.
    if (preview_) {
        manager->PlayViewFun(true);
        manager->ChangeBiLI(preview_->factor);
    }
    aniManagerList.push_back(manager);
    // Somebody in an empty place is chosen unless the user is busy with another avatar. A new look
    // for an avatar that isn't edited leaves the choice alone: with P1 edited and P2 replaced, P1
    // stays.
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
    Get<LookChoice>()->GetMoudleSaveDataMould_id({});
    // The place is reserved before the user's look is asked for, so opening a show meanwhile
    // cancels this avatar. ShowCast runs whether or not the avatar came.
    auto look = [this, user = Expect(AniCharacter::P1)](const std::string& own) {
        Bring(user, own, {this, [this](bool) { ShowCast(); }});
    };
    LookChoice::AskOwn({this, look});
}

// -- Going ---------------------------------------------------------------------------------------------------------

void AnimationControl::DelectPlayer(int index, bool keeps) {
    StopComing(AniCharacter(index + 1)); // a new look may be on its way
    // `index` counts from 0, so 0 is the place with the value 1.
    auto avatar = InPlace(AniCharacter(index + 1));
    if (!avatar)
        return;
    avatar->DisAppear(); // also ends a drag of its bones
    // Must come before ChangePlayer, which takes the front of this list and could otherwise choose
    // the avatar that is leaving.
    aniManagerList.Remove(avatar);
    if (avatar == aniManager) {
        aniManager = nullptr;
        if (keeps || aniManagerList.empty())
            SetAniPicMgr();
        else
            ChangePlayer();
    }
    Ref<Node> node = &avatar->ThisNode();
    node->SetParent(&ThisNode()); // so that its place is free at once
    Destroy(node);
}

void AnimationControl::StopComing(AniCharacter place) {
    if (std::erase_if(coming, [place](const auto& one) { return one->into == place; }) > 0)
        CustomManager::Instance()->ClearLoadingPlayer(Sign(place));
}

void AnimationControl::StopComing() {
    // The list is emptied before the loader is told, so nothing that runs during these calls finds
    // somebody still coming.
    for (const auto& newcomer : std::exchange(coming, {}))
        CustomManager::Instance()->ClearLoadingPlayer(Sign(newcomer->into));
}

void AnimationControl::Empty() {
    StopComing();
    // With `keeps`, so that the avatars still waiting to go aren't chosen one after the other.
    for (int i = 0; i < maxPlayerNum; ++i)
        DelectPlayer(i, true);
    camera->cameraKeys = {};
    ShowCast();
}
