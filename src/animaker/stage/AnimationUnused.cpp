// What AnimationControl can do and nobody asks for yet.
#include "animaker/stage/AniBoneMoveChange.h"
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/LookChoice.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/stage/ShowTexts.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/files/Content.h"
#include "engine/web/WebRequest.h"

void AnimationControl::LeftTenKey() { uIAnimationMaker->KeyMove(nowKey - 10); }
void AnimationControl::RightTenKey() { uIAnimationMaker->KeyMove(nowKey + 10); }

// One button both starts and stops, decided by the mode. In any mode but Play it drops the
// camera's target and starts from 0; in Play mode it stops and lets FcusOnFun choose the target
// anew, since starting had cleared it.
void AnimationControl::PlayKey() {
    if (eIKPickOnButtonStyple != EIKPickOnButtonStyple::Play) {
        camera->ChangeCameaTarget({});
        return Start(0);
    }
    StopRunning();
    FcusOnFun();
    if (!camera->IsKeying())
        camera->AniCameraOpen();
}

// Runs the action at the end of the following frame, not of the current one. The callback is taken
// by value so that it lives in the routine across both waits.
Routine AnimationControl::IEInput(Callback<> action) {
    co_await NextFrame();
    co_await EndOfFrame();
    action();
}

Routine AnimationControl::IESaveVideo() {
    co_await EndOfFrame();
    saving_->StopFilm();
}

// The place of the current avatar is read before the looks are asked for, so a change of
// aniManager during the wait doesn't alter it. The callback also runs when the request fails, with
// the list as it was; an empty list creates nobody.
void AnimationControl::Create() {
    const auto looks = Get<LookChoice>();
    const auto like = aniManager ? PlaceOf(*aniManager) : AniCharacter::None;
    looks->GetMoudleSaveDataMould_id({this, [=, this] {
                                          if (const auto& own = looks->mould_idList; !own.empty())
                                              CreatePlayer(like, {}, own.front());
                                      }});
}

void AnimationControl::SetPlayerPos(const Ref<Node>& node) {
    for (Node* place : objParent->Children())
        if (place->ChildCount() == 0) {
            node->SetParent(place, Keep::LocalPlace);
            node->SetLocalPosition({});
            node->SetLocalRotation({});
        }
}

// Toggles bone moving: any other mode turns into Move, and Move into None. The old mode has to be
// read before SetMode; the camera and the avatar are then switched by the same flag, the camera
// with its opposite.
void AnimationControl::MoveBone() {
    bool begins = eIKPickOnButtonStyple != EIKPickOnButtonStyple::Move;
    SetMode(begins ? EIKPickOnButtonStyple::Move : EIKPickOnButtonStyple::None);
    camera->CameraMoveControl(!begins);
    if (aniManager)
        aniManager->MoveBone(begins);
}

// Without an avatar the camera keeps its target; with one but no chosen bone the target is set to
// null.
void AnimationControl::FcusOnFun() {
    if (!aniManager)
        return;
    const BonePicTarget* top = aniManager->TopOfChosen();
    if (top)
        movePic->GetOrAdd<AniBoneMoveChange>()->Init(aniManager);
    camera->ChangeCameaTarget(top ? top->bone : nullptr);
}

void AnimationControl::RoXAdd() {
    if (aniManager)
        aniManager->RoXAdd();
}
void AnimationControl::RoXReduce() {
    if (aniManager)
        aniManager->RoXReDuce();
}

void AnimationControl::ReadClip(const std::string& clip) {
    if (!aniManager)
        return;
    // The condition is TiaoShi alone; the first part merely declares the file name. When it is
    // set, the clip comes from local content and the table below isn't consulted.
    if (const std::string file = clip + ".txt"; TiaoShi)
        return AddMove(aniManager, nowKey, engine::Content::Read(file), 2, file, "");
    // A clip without a row is skipped silently. Get yields a pointer to a handle, hence the double
    // dereference.
    if (const auto* row = CfgManager::Instance().dicActionClip.Get(clip))
        ReadClipByURL(std::string(MainAccountData::Instance()->cdn_url) + "/json/" +
                          std::string((*row)->action_clip_json),
                      "");
}

std::string AnimationControl::FirstAniMgrToStr() const {
    return aniManager ? AniPicMgrTool::ACDToDicToStr(aniManager->SaveClips()) : ShowTexts::Nothing;
}

int AnimationControl::GetAniBaseTime() const {
    return aniManager ? AniPicMgrTool::GetAllTimeByAniClipData(aniManager->basedata) : 0;
}

// -- The bones' own keys -------------------------------------------------------------------------------------------

void AnimationControl::RemoveAll(int time, const Parts& parts) {
    if (!aniManager)
        return;
    for (const auto& mark : aniManager->bonePicTarget)
        if (aniManager->IsOf(mark.bone->Name(), parts)) {
            mark.keys->dicRo.erase(time);
            mark.keys->pos.erase(time);
        }
    // Face keys are kept apart from the bones' keys, so the loop above doesn't reach them.
    if (std::ranges::find(parts, EAniBodyPart::Face) != parts.end())
        aniManager->DelectFaceData(time);
}

// Serves positions and rotations alike: the pointer to member picks which of a bone's two maps is
// read. Bones without a key at exactly this time are left out instead of getting a default, and
// without an avatar the result is empty.
template <class T>
static Map<std::string, T> KeysAt(const Ref<AniManager>& avatar, int time,
                                  const AnimationControl::Parts& parts,
                                  std::map<int, T> AniRoByTime::* keys) {
    Map<std::string, T> found;
    if (avatar)
        for (const auto& mark : avatar->bonePicTarget)
            if (const auto& own = (*mark.keys).*keys;
                own.contains(time) && avatar->IsOf(mark.bone->Name(), parts))
                found[mark.bone->Name()] = own.at(time);
    return found;
}

// Counterpart of KeysAt. Names in values that no bone bears are ignored. A bone missing from
// values keeps its key unless all is set: with a value for bone A only and time 5, A's key 5 is
// written, while B's key 5 is erased if all is set and stays otherwise.
template <class T>
static void SetKeysAt(const Ref<AniManager>& avatar, int time, const Map<std::string, T>& values,
                      bool all, std::map<int, T> AniRoByTime::* keys) {
    if (!avatar)
        return;
    for (const auto& mark : avatar->bonePicTarget)
        if (const T* value = values.Get(mark.bone->Name()))
            ((*mark.keys).*keys)[time] = *value;
        else if (all)
            ((*mark.keys).*keys).erase(time);
}

AnimationControl::Places AnimationControl::GetKeyDicPos(int time, const Parts& parts) const {
    return KeysAt(aniManager, time, parts, &AniRoByTime::pos);
}
AnimationControl::Turns AnimationControl::GetKeyDicRo(int time, const Parts& parts) const {
    return KeysAt(aniManager, time, parts, &AniRoByTime::dicRo);
}
void AnimationControl::SetAllKeyDicPos(int time, const Places& places, bool all) {
    SetKeysAt(aniManager, time, places, all, &AniRoByTime::pos);
}
void AnimationControl::SetAllKeyDicRo(int time, const Turns& turns, bool all) {
    SetKeysAt(aniManager, time, turns, all, &AniRoByTime::dicRo);
}

// An index outside the list gives an empty result. A bone is listed on account of its rotation
// keys; position keys alone don't bring it in.
std::vector<AnimationControl::RoPos> AnimationControl::GetDicAniDates(int index) const {
    std::vector<RoPos> bones;
    if (index >= 0 && index < int(aniManagerList.size()))
        for (const auto& mark : aniManagerList[std::size_t(index)]->bonePicTarget)
            if (!mark.keys->dicRo.empty())
                bones.push_back({mark.keys->boneName, mark.keys->dicRo, mark.keys->pos});
    return bones;
}

std::optional<AnimationControl::RoPos> AnimationControl::GetCameraKey_N() const {
    if (camera->cameraKeys.empty())
        return std::nullopt;
    RoPos keys{.name = "Camera", .ro = {}, .pos = {}};
    for (const auto& [time, pose] : camera->cameraKeys) {
        keys.ro[time] = pose.ro;
        keys.pos[time] = pose.pos;
    }
    return keys;
}

Map<std::string, std::vector<AnimationControl::RoPos>> AnimationControl::GetSaveKey() const {
    Map<std::string, std::vector<RoPos>> saved;
    for (int i = 0; i < int(aniManagerList.size()); ++i)
        saved["P" + ToText(i)] = GetDicAniDates(i);
    if (auto camera = GetCameraKey_N())
        saved["Camer"] = {*camera};
    return saved;
}

// Numbers by place, whereas GetSaveKey numbers by position in aniManagerList. The avatar in place
// 3 is saved as P2 even if places 1 and 2 are empty, so the names can have gaps.
Map<std::string, AniClips> AnimationControl::GetSaveKey_N() const {
    Map<std::string, AniClips> saved;
    for (int i = 0; i < maxPlayerNum; ++i)
        if (auto avatar = InPlace(AniCharacter(i + 1)))
            saved["P" + ToText(i)] = avatar->SaveClips();
    return saved;
}

// -- Files of any kind ---------------------------------------------------------------------------------------------

static void SendFiles(const std::string& address, const engine::WebForm& files,
                      const std::string& what) {
    engine::WebRequest::Post(address, files)
        ->Send([what](const Shared<engine::WebRequest>& answer) {
            if (answer->Succeeded())
                Log::Info("Uploaded " + what + " files Successfully");
            else
                Log::Error("uploading " + what + ": " + answer->Error());
        });
}

void AnimationControl::UploadMultipleFiles(const std::string& bytes, const std::string& path,
                                           const std::string& kind, const std::string& type) {
    const std::string address = AppSettings::Get("upload_host") + path;
    SendFiles(address, engine::WebForm().AddFile(kind, bytes, address + "." + kind, type),
              kind + " " + address + " " + type);
}

void AnimationControl::UploadMultipleFiles(const std::vector<std::string>& addresses,
                                           const std::string& path) {
    StartRoutine(IEUpload(addresses, path));
}

// Fetches the files one after the other and posts them together in one form at the end. A single
// failed download ends the routine, and nothing is posted then. Both parameters are taken by value
// because the routine outlives the call that started it.
Routine AnimationControl::IEUpload(std::vector<std::string> addresses, std::string path) {
    engine::WebForm files;
    for (const std::string& address : addresses) {
        auto file = engine::WebRequest::Get(address);
        file->Send();
        co_await Until([file] { return file->IsDone(); });
        if (!file->Succeeded())
            co_return Log::Error(address + ": " + file->Error());
        // The name is what follows the last slash: x/b.zip gives b.zip. Without a slash rfind
        // returns npos, and adding 1 wraps to 0, so the whole address is used.
        files.AddFile("zip", file->Body(), address.substr(address.rfind('/') + 1),
                      "application/zip");
    }
    SendFiles(AppSettings::Get("upload_host") + path, files, ToText(addresses.size()));
}
