/*
 * Gives each avatar of a PTKView an AniManager and plays the show's poses and faces through it.
 * The base class calls ExtraChangePlayer for every avatar it seats, and LoadFinishFun once all
 * have come or failed; from then on ManagerOf leads from a place to its manager. The camera
 * methods stand apart and mostly send messages through Watcher.
 */
#include "media/shows/PTKMgr.h"

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"

DESCRIBE(PTKMgr, PTKView, FIELDS(objPar, imagePic, picPic, movePic, nowKey, createNew, aC))

Ref<AniManager> PTKMgr::ManagerOf(AniCharacter place) const {
    auto avatar = InPlace(place);
    return avatar ? avatar->Get<AniManager>() : nullptr;
}

// -- Who is there ----------------------------------------------------------------------------------------------------

void PTKMgr::AddPlayer(AniCharacter clone, const Callback<bool>& done, const std::string& look) {
    // Counting down lets the lowest free place win: with P1 and P3 taken, `into` becomes P5, P4
    // and at last P2. If none is free it stays `aC`, which is taken, and the check below refuses.
    AniCharacter into = aC;
    for (int place = maxPlayerNum; createNew && place > 0; --place)
        if (!InPlace(AniCharacter(place)))
            into = AniCharacter(place);
    if (createNew && InPlace(into)) {
        Log::Info("超过最大人数上线");
        return done(false);
    }
    // The poses are copied before loading starts, since the avatar copied from may be gone by the
    // time the new one comes, and may even be the one it replaces.
    const auto model = ManagerOf(clone);
    auto came = [=, this,
                 does = model ? std::optional(model->Copy()) : std::nullopt](bool isThere) {
        if (auto avatar = isThere && does ? ManagerOf(into) : nullptr) {
            avatar->Take(*does);
            avatar->BonePlay();
        }
        done(isThere);
    };
    CreatePlayer(look, into, {this, came});
}

void PTKMgr::ExtraChangePlayer(const Ref<AniCtr>& avatar) {
    auto manager = avatar->ThisNode().Add<AniManager>();
    manager->nowtime = nowKey;
    manager->mouldData = avatar->GetMouldData();
    manager->SetAniManager(imagePic, picPic, movePic);
}

// -- What they do ----------------------------------------------------------------------------------------------------

bool PTKMgr::LoadStr(const Json& show, const Clips& clips) {
    nowShow_id = show["master"].AsText() == "1" ? show["show_id"].AsText() : "";
    return PTKView::LoadStr(show, clips);
}

void PTKMgr::LoadFinishFun() {
    // The keys of poses count from 0 and places from 1, so key 0 is P1. A place whose avatar
    // didn't come is skipped.
    for (const auto& [place, clips] : poses)
        if (auto avatar = ManagerOf(AniCharacter(place + 1))) {
            avatar->LoadClips(clips);
            if (const FaceKeys* faces = extras.faces.Get(place))
                avatar->faceShapesDatas = *faces;
            avatar->BonePlay();
            avatar->SetFaceByTime(nowKey);
        }
}

void PTKMgr::LateFrame() {
    // An avatar destroyed along with its stage may still be in the list, hence the test.
    for (const auto& avatar : aniCtrs)
        if (auto manager = avatar ? avatar->Get<AniManager>() : nullptr)
            manager->FollowBones();
}

// -- The player's camera ---------------------------------------------------------------------------------------------

static Ref<engine::Camera> MainCamera() { return CameraController::GetInstance()->GetCamera(); }

void PTKMgr::PlayerCameraFollow() {
    constexpr Vector3 Tilt{13.852f, 0, 0};
    Watcher::Dispatch(MessageTypes::movehandle, 0.0f, 0.0f);
    if (auto camera = MainCamera())
        camera->ThisNode().SetLocalAngles(Tilt);
}
void PTKMgr::PlayerCameraFieldView(float degrees) {
    // The message carries the change, not the angle: from 60 to 45 degrees it is -15.
    if (auto camera = MainCamera())
        Watcher::Dispatch(MessageTypes::camerascalehandle, degrees - camera->fieldOfView);
}
void PTKMgr::PlayerCameraDisHeight(float height) {
    Watcher::Dispatch(MessageTypes::cameratargetheight, -height);
}
