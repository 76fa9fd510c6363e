/*
 * Opens shows, writes the current one as texts, and fetches moves and music. EnterFun gets a show
 * from the server and OpenUnsaved has its texts already; both empty the stage, let ReadShow turn
 * the texts into a SavedShow and hand it to Open, which sets up the scene, camera and music and
 * sends for the avatars. Every opening calls show_.Next(), and its answers are tied to it, so
 * those of an earlier opening are dropped. nowShow_id is empty from the start of an opening until
 * its show has been read.
 */
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/stage/ShowTexts.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"
#include "net/http/SharedCall.h"
#include "scene/LoadController.h"
#include "scene/light/SceneVolume.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"
#include "util/ZipClass.h"

struct AnimationControl::SavedShow {
    std::string song, room;
    Map<int, std::string> looks; // by their places, from 0
    Map<int, AniClips> poses;
    AniKeys camera;
    ShowTexts::Extras extras;
};

// -- Opening -------------------------------------------------------------------------------------------------------

void AnimationControl::ReadShow(const std::function<std::string(const char*)>& text,
                                const Callback<Result<SavedShow>>& then) {
    SavedShow show;
    std::string wrong;
    // All fields are tried, but only the first error is kept, with the field's name before it.
    auto take = [&](const char* field, auto read, auto& into) {
        auto value = read(text(field));
        if (value)
            into = std::move(*value);
        else if (wrong.empty())
            wrong = std::string(field) + ": " + value.error();
    };
    take("music", &ShowTexts::ReadMusic, show.song);
    take("scene", &ShowTexts::ReadScene, show.room);
    take("mould", &ShowTexts::ReadMoulds, show.looks);
    take("camera", &ShowTexts::ReadCamera, show.camera);
    take("extend", &ShowTexts::ReadExtend, show.extras);
    // If the extras hold no pieces of music, they are taken from the text for "music", which is
    // then read a second time in another way.
    if (show.extras.pieces.empty())
        take("music", &ShowTexts::ReadPieces, show.extras.pieces);
    // Leaves before UILoading is shown, so there is nothing to hide on this path.
    if (!wrong.empty())
        return then(engine::Failure(wrong));
    UILoading::Instance()->Show();
    auto read = [show = std::move(show), then](const Result<Map<int, AniClips>>& poses) mutable {
        // Stands before the test, so the spinner goes on failure as well.
        UILoading::Instance()->Hide();
        if (!poses)
            return then(engine::Failure("show_json: " + poses.error()));
        show.poses = *poses;
        then(show);
    };
    // `text` may refer to what lives only as long as the caller, so it is called here and not
    // within `read`, which can run later and owns its copy of the show.
    ShowTexts::ReadPosesAside(text("show_json"), read);
}

void AnimationControl::EnterFun(const std::string& showId, const std::string& otherUserId) {
    // No user id means the show is the user's own.
    const bool isOwn = otherUserId.empty() || otherUserId == OwnId();
    nowShow_id.clear(); // until the show is there, saving must not replace it
    Empty();
    Log::Info("形象秀地址" + showId);
    SharedCall::Form form{{"show_id", showId}};
    if (!otherUserId.empty())
        form["uid"] = otherUserId;
    auto lost = [](const std::string& why) {
        Log::Error("the show can't be opened: " + why);
        Toast("作品加载失败");
    };
    // Has to come before the IfWanted calls below, which tie their callbacks to this opening.
    show_.Next();
    auto known = [=, this](const Json& reply) {
        const Json& saved = reply["show"];
        if (!saved.IsObject())
            return lost(reply.Write());
        // Settles what saving will replace. A master show gives the id from the reply and one's
        // own show the id asked for; somebody else's show with another "master" value gives "", so
        // saving makes a new one.
        const std::string id = saved["master"].AsText() == "1" ? saved["show_id"].AsText()
                               : isOwn                         ? showId
                                                               : "";
        auto open = [=, this](const Result<SavedShow>& show) {
            if (!show)
                return lost(show.error());
            nowShow_id = id;
            Open(*show, true);
        };
        // The poses are read aside, and another show may be asked for meanwhile, so `open` needs
        // its own IfWanted.
        ReadShow(
            [&](const char* field) {
                // The readers get ShowTexts::Nothing for a field that is empty in the reply.
                std::string text = saved[field].AsText();
                if (text.empty())
                    text = ShowTexts::Nothing;
                return text;
            },
            show_.IfWanted(open));
    };
    SharedCall::Ask(PROTOCOLS::showData, form, show_.IfWanted(known),
                    show_.IfWanted([lost](const Json& refusal) { lost(refusal.Write()); }));
}

void AnimationControl::EnterFun_Change(const std::string& music, const std::string& scene,
                                       const std::string& mould, const std::string& show,
                                       const std::string& camera, const std::string& extend) {
    // The texts go without a show_id, so they name no saved show to replace.
    OpenUnsaved(Json::Object({{"music", music},
                              {"scene", scene},
                              {"mould", mould},
                              {"show_json", show},
                              {"camera", camera},
                              {"extend", extend}}));
}

void AnimationControl::OpenUnsaved(const Json& texts) {
    nowShow_id.clear(); // until the show is there, saving must not replace it
    // Stays true until Open runs, so IsWhole says no if the texts can't be read or the stage ends
    // before that.
    isIncomplete_ = true;
    Empty();
    show_.Next();
    // StillWanted is asked inside, not IfWanted around it, because the loading view must be closed
    // even when the answer is no longer wanted.
    auto open = [this, id = texts["show_id"].AsText(),
                 isWanted = show_.StillWanted()](const Result<SavedShow>& read) {
        LoadController::GetInstance()->CloseView();
        if (!isWanted())
            return;
        if (read) {
            nowShow_id = id;
            return Open(*read, false);
        }
        Log::Error("the show can't be opened: " + read.error());
        Toast("作品加载失败");
    };
    ReadShow([&](const char* field) { return texts[field].AsText(); }, {this, open});
}

// Only somebody from the opened show counts; an avatar the user is adding doesn't make the show
// incomplete.
bool AnimationControl::IsWhole() const {
    return !isIncomplete_ && std::ranges::none_of(coming, &Newcomer::isInShow);
}

Json AnimationControl::Unsaved() const {
    return Json::Object({{"show_id", nowShow_id},
                         {"music", GetSaveMusicFun()},
                         {"scene", GetSaveScene()},
                         {"mould", GetMoudleData()},
                         {"show_json", GetSaveKey_NN()},
                         {"camera", GetCameraKeyDic()},
                         {"extend", GetExtend()}});
}

// `isStored` means the server has this show. Then it is marked as saved once nobody is awaited,
// and a missing avatar only clears nowShow_id. For an unsaved show a missing avatar also makes it
// incomplete, so that IsWhole tells.
void AnimationControl::Open(const SavedShow& show, bool isStored) {
    isIncomplete_ = false;
    // Set before ShowScene, which leads to the new place: SetParPos then leaves the show's camera
    // keys where they are.
    isKeyedThere_ = !show.room.empty();
    ShowScene(show.room);
    camera->cameraKeys = show.camera;
    uIAnimationMaker->SetNowShowMusic(show.song);
    List<Shared<KeyAudioClip>> pieces;
    for (const auto& piece : show.extras.pieces)
        pieces.push_back(Create<KeyAudioClip>(*piece));
    uIAnimationMaker->SetKeyAudioClips(pieces);

    for (const auto& [place, look] : show.looks) {
        // Saved places count from 0, so place 0 goes to the value 1.
        const auto into = AniCharacter(place + 1);
        auto came = [=, this](bool isThere) {
            if (!isThere) {
                nowShow_id.clear(); // saving must not replace a show of which somebody is missing
                isIncomplete_ = !isStored;
            }
            ShowCast();
            // Bring removes the entry before it calls this, so the list can be empty here for the
            // last avatar, whether that one came or failed.
            if (coming.empty() && isStored)
                saving_->SetSaved();
        };
        // The newcomer is filled in before Bring is called, since Stand reads these fields when
        // the avatar arrives. A place without saved clips or faces keeps the empty ones.
        const auto newcomer = Expect(into);
        newcomer->isInShow = true;
        if (const AniClips* clips = show.poses.Get(place))
            newcomer->saved = *clips;
        if (const FaceKeys* faces = show.extras.faces.Get(place))
            newcomer->faces = *faces;
        Bring(newcomer, look, show_.IfWanted(came));
    }
}

void AnimationControl::ShowCast() {
    // Chooses whoever came first, unless the user is at work on an avatar. On an empty stage
    // ChangePlayer does nothing, and the rows are still refreshed.
    if (!uIAnimationMaker->IsAvatarInUse())
        ChangePlayer();
    OnlyKeyMove();
    uIAnimationMaker->PlayerListRefesh();
    uIAnimationMaker->ReadData();
    uIAnimationMaker->RefeshKey();
}

void AnimationControl::ShowScene(const std::string& room) {
    if (room.empty())
        SceneVolume::GetInstance()->CreateVolume(10);
    else
        uIAnimationMaker->EnterScene(room);
}

// -- Saving --------------------------------------------------------------------------------------------------------

void AnimationControl::SaveKey() { saving_->SaveKey(); }
void AnimationControl::StartScreenShoot() { saving_->StartScreenShoot(); }

std::string AnimationControl::GetSaveKey_NN() const { return ShowTexts::Poses(GetSaveClips()); }

// The places are kept with their gaps: avatars in the first and third place are saved as 0 and 2,
// and Open puts them back there.
Map<int, AniClips> AnimationControl::GetSaveClips() const {
    Map<int, AniClips> avatars;
    for (int i = 0; i < maxPlayerNum; ++i)
        if (auto avatar = InPlace(AniCharacter(i + 1)))
            avatars[i] = avatar->SaveClips();
    return avatars;
}

std::string AnimationControl::GetMoudleData() const {
    Map<int, std::string> looks;
    for (int i = 0; i < maxPlayerNum; ++i)
        if (auto avatar = InPlace(AniCharacter(i + 1)))
            looks[i] = avatar->mouldData;
    return ShowTexts::Moulds(looks);
}

// If the camera was never keyed, it stays where it is now.
std::string AnimationControl::GetCameraKeyDic() const {
    // While a speed is tried, the keys from before it are saved, not the stretched ones.
    if (const auto& keys = preview_ ? preview_->cameraKeys : camera->cameraKeys; !keys.empty())
        return ShowTexts::Camera(keys);
    // The camera's pose becomes a single key at tick 0.
    return ShowTexts::Camera(AniKeys({{0, camera->Pose()}}));
}

std::string AnimationControl::GetSaveMusicFun() const {
    return ShowTexts::Music(uIAnimationMaker->NowShowMusic());
}
std::string AnimationControl::GetSaveScene() const {
    return ShowTexts::Scene(uIAnimationMaker->SceneDataN());
}

std::string AnimationControl::GetExtend() const {
    ShowTexts::Extras extras;
    for (int i = 0; i < maxPlayerNum; ++i)
        if (auto avatar = InPlace(AniCharacter(i + 1)))
            extras.faces[i] = avatar->SaveFaces();
    for (const auto& piece : uIAnimationMaker->KeyAudioClips())
        extras.pieces.push_back(piece->Saved());
    return ShowTexts::Extend(extras);
}

// -- The library ---------------------------------------------------------------------------------------------------

static Shared<engine::WebRequest> Fetch(const std::string& address,
                                        const Callback<Shared<engine::WebRequest>>& done) {
    UILoading::Instance()->Show();
    auto request = engine::WebRequest::Get(address);
    // `done` gets failed answers too and has to test for them.
    request->Send([done](const Shared<engine::WebRequest>& answer) {
        UILoading::Instance()->Hide();
        done(answer);
    });
    return request;
}

void AnimationControl::AddMove(const Ref<AniManager>& avatar, int time,
                               const Result<std::string>& text, int ticks,
                               const std::string& address, const std::string& icon) {
    // A failed fetch takes the same way as a move that can't be read, so both are logged and shown
    // in one place.
    auto move = text ? AniPicMgrTool::ReadMove(*text, ticks) : engine::Failure(text.error());
    if (!move) {
        Log::Error(address + ": " + move.error());
        return Toast("动作加载失败");
    }
    if (avatar->IsNew())
        avatar->basedata = {};
    // The time at which the move was asked for. The user may have gone elsewhere during the fetch,
    // and the move belongs where they wanted it.
    nowKey = time;
    const auto clip = avatar->Data(*move, icon);
    const int music = uIAnimationMaker->Music()->Next();
    uIAnimationMaker->ChangeEUIAnimationMakerStyple(EUIAnimationMakerStyple::Simple);
    uIAnimationMaker->Clips()->Follow(clip, music);
}

void AnimationControl::ReadMove(const std::string& address, const std::string& icon, int ticks) {
    if (!aniManager)
        return;
    // By its place, since the avatar may get another look meanwhile.
    const auto place = PlaceOf(*aniManager);
    auto read = [=, this, time = nowKey](const Shared<engine::WebRequest>& answer) {
        // If the place has been emptied or the page closed, the move is dropped without a message.
        auto avatar = InPlace(place);
        if (!avatar || !uIAnimationMaker)
            return;
        // The error is looked at first, so the body of a failed answer is never unzipped. `ticks`
        // also tells the sources apart: moves that somebody saved have 1 and come zipped, those of
        // the library have 2 and are read as they are.
        Result<std::string> text = answer->Body();
        if (!answer->Succeeded())
            text = engine::Failure(answer->Error());
        else if (ticks == 1)
            text = ZipClass::UnZipByte(answer->Body());
        AddMove(avatar, time, text, ticks, address, icon);
    };
    Fetch(address, {this, read});
}

void AnimationControl::ReadClipByURL(const std::string& address, const std::string& icon) {
    ReadMove(address, icon, 2);
}
void AnimationControl::ReadClioByURLCustom(const std::string& address) { ReadMove(address, "", 1); }

void AnimationControl::LoadMusicByURL(const std::string& name) {
    const std::string address = KeyAudioClip::Address(name);
    // The time for the music is settled when it is asked for, not when it arrives.
    auto heard = [=, this, time = uIAnimationMaker->Music()->Next()](
                     const Shared<engine::WebRequest>& answer) {
        if (!uIAnimationMaker)
            return;
        if (auto clip = KeyAudioClip::Read(name, *answer))
            return uIAnimationMaker->InsertMusic(Create<KeyAudioClip>(clip, address), time);
        Toast("音乐加载失败");
    };
    Fetch(address, {this, heard});
}
