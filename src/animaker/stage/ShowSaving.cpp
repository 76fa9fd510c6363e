/*
 * Takes a show through saving in steps that each lead to the next: wait for avatars and music,
 * write the texts aside, film the stage frame by frame, upload the files, then send the form that
 * names them. step_ keeps a second start out, and attempt_ makes late answers to a cancelled try
 * count for nothing. show_, film_ and sent_ hold what is done already, so that a new try goes on
 * from there. StartScreenShoot takes the same way with a cover picture in place of the film.
 */
#include "animaker/stage/ShowSaving.h"

#include "animaker/stage/AniPicMgrTool.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/stage/ShowTexts.h"
#include "animaker/stage/ShowUpload.h"
#include "animaker/stage/UnsavedShow.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/UIAnimationMaker.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/sound/SoundSource.h"
#include "media/RecordManager.h"
#include "media/studio/UIPostVideoControl.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ShowSaving, Behaviour)

void ShowSaving::Created() {
    constexpr float Part = 0.15f; // behind the film
    stage_ = Get<AnimationControl>();
    upload_ = ThisNode().Add<ShowUpload>();
    // The upload fills the stretch of the bar behind the film: half of it sent shows as 0.8 + 0.15
    // * 0.5 = 0.875.
    upload_->progress.Add({this, [this](float part) {
                               if (auto view = View())
                                   view->SaveProgressText(FilmPart + Part * part);
                           }});
}
// The question may still be open when the maker closes, and its answer must not reach an object
// that is gone.
void ShowSaving::Destroyed() { HintBillboard::TakeBack({this, &ShowSaving::OnAnswer}); }

Ref<UIAnimationMaker> ShowSaving::View() const { return stage_->uIAnimationMaker; }

// -- What there is -------------------------------------------------------------------------------------------------

ShowSaving::Show ShowSaving::Look() const {
    Show show{.texts = {{"music", stage_->GetSaveMusicFun()},
                        {"mould", stage_->GetMoudleData()},
                        {"scene", stage_->GetSaveScene()},
                        {"extend", stage_->GetExtend()},
                        {"camera", stage_->GetCameraKeyDic()}},
              .poses = stage_->GetSaveClips(),
              .isCameraKeyed = stage_->camera->HasOwnCamera(),
              .isWhole = View()->Music()->IsWhole()};
    // The copies must not follow later edits on the stage, or Is would compare the show with
    // itself.
    for (auto& [place, clips] : show.poses)
        clips = AniPicMgrTool::Clone(clips);
    return show;
}

bool ShowSaving::Show::Is(const Show& other) const {
    // The two flags are left out on purpose: Write compares isWhole itself, and IsSaved uses
    // isCameraKeyed to decide whether the camera's text counts.
    return texts == other.texts &&
           std::ranges::equal(poses, other.poses, [](const auto& one, const auto& same) {
               return one.first == same.first && AniPicMgrTool::AreSame(one.second, same.second);
           });
}

bool ShowSaving::IsSaved() const {
    if (!isSaved_ || !stage_->coming.empty())
        return false;
    Show now = Look();
    // If either show has a camera of its own, a difference in the camera's text does count. The
    // text is there to be copied, since isSaved_ is only set once show_ has come from Look.
    if (!now.isCameraKeyed && !show_.isCameraKeyed)
        now.texts["camera"] = show_.texts.at("camera"); // looking around isn't a change
    return now.Is(show_);
}

bool ShowSaving::IsLost() const { return View() && View()->MaxPlayNum() > 0 && !IsSaved(); }

void ShowSaving::SetSaved() {
    show_ = Look();
    // show_ is this show from now on, so a film left from another one would pass the comparison in
    // Write and be sent for it.
    film_.clear();
    sent_.reset();
    isSaved_ = true;
}

// `then` runs at once when the film still fits the show, and otherwise after the worker has
// answered, so callers must be ready for both.
void ShowSaving::Write(const Callback<>& then) {
    const Show show = Look();
    // A film that lacks its music is taken again once that is there.
    if (!film_.empty() && show.Is(show_) && show.isWhole == show_.isWhole)
        return then();
    auto written = [=, this](const ShowTexts::Written& texts) {
        if (!View())
            return; // it is being closed
        // This must be worked out before show_ is replaced: isSaved_ speaks of the old show_, and
        // stays true only if the new one is the same.
        isSaved_ = isSaved_ && show.Is(show_);
        show_ = show;
        poses_ = texts.poses;
        move_ = texts.move;
        film_.clear();
        sent_.reset();
        then();
    };
    ShowTexts::WriteAside(show.poses,
                          stage_->aniManager ? stage_->aniManager->SaveClips() : AniClips(),
                          attempt_.IfWanted(written));
}

// -- Steps ---------------------------------------------------------------------------------------------------------

void ShowSaving::Begin() {
    step_ = Step::Making;
    View()->MFrameObjActive(true, true);
    View()->MayCallOff(true);
    View()->SaveProgressText(0);
}

void ShowSaving::SaveKey() {
    // One saving runs at a time; another press meanwhile changes nothing.
    if (step_ != Step::None)
        return;
    Begin();
    View()->Music()->LoadMissing();
    StartRoutine(WaitForAll());
}

// A film has everybody in it, and all that is heard.
Routine ShowSaving::WaitForAll() {
    constexpr double Patience = 30;
    const double end = Clock::Now() + Patience;
    const auto isWanted = attempt_.StillWanted();
    // After 30 seconds the wait ends in any case and the checks below decide: a missing avatar
    // fails the try, while missing music only leads to a question.
    co_await Until([=, this] {
        return !View() || !isWanted() || Clock::Now() > end ||
               (stage_->coming.empty() && !View()->Music()->IsLoading());
    });
    // The maker may have closed, or the user called it off, during the wait, so both are looked at
    // before View() is used.
    if (!View() || !isWanted())
        co_return;
    if (!stage_->coming.empty())
        co_return Fail("形象还在加载，请稍后再试");
    if (View()->Music()->IsWhole())
        co_return Make();
    HintBillboard::Show("提示", "音乐还没有加载好，不带它保存吗？", {this, &ShowSaving::OnAnswer});
}

void ShowSaving::OnAnswer(bool isSure) { isSure ? Make() : CallOff(); }

void ShowSaving::Make() {
    // A camera under key editing is left alone. Otherwise it is set up before Write, so that what
    // Look reads of the camera fits what is filmed.
    if (!stage_->camera->IsKeying()) {
        stage_->camera->CameraViewChange(false);
        stage_->camera->ChangeCameaTarget({});
        CameraController::GetInstance()->GetPlayerCamera()->UpdataCameraPos();
    }
    Write({this, [this] {
               if (film_.empty())
                   return Film();
               GiveCameraBack();
               Upload();
           }});
}

void ShowSaving::StartScreenShoot() {
    if (step_ != Step::None)
        return;
    Begin();
    Write({this, [this] {
               // This way sends no video, and Upload would add a film that is left from an earlier
               // try.
               film_.clear();
               sent_.reset();
               StartRoutine(TakeCover(attempt_.IfWanted(this, &ShowSaving::Upload)));
           }});
}

void ShowSaving::CallOff() {
    if (step_ == Step::None)
        return;
    // StopFilm gives the camera back by itself. It has to run before attempt_.Next(): EndFilm
    // remembers the attempt of that moment, and only because the attempt is over afterwards is the
    // finished file removed instead of uploaded.
    if (filming_)
        StopFilm();
    else
        GiveCameraBack();
    attempt_.Next(); // what is under way is ignored from now on
    upload_->Stop();
    if (auto view = View())
        view->MFrameObjActive(true, false);
    End();
}

void ShowSaving::End() {
    step_ = Step::None;
    // Nothing was saved, so a wish to leave becomes a question again. It is taken out first, so
    // that it is used once.
    if (auto leave = std::exchange(leave_, {}))
        LeaveQuestion::Ask(leave);
}

void ShowSaving::Fail(const std::string& why) {
    if (auto view = View())
        view->SaveFailed(why);
    End();
}

// -- The film ------------------------------------------------------------------------------------------------------

// Upright, as the film.
Routine ShowSaving::TakeCover(Callback<> then) {
    // Without a film running, ShowCamera::LateFrame shifts the picture in each frame that is
    // partly covered. Waiting for the frame's end puts the reset below after that.
    co_await EndOfFrame();
    auto picture = Create<engine::RenderTexture>(ShowFilm::Width, ShowFilm::Height);
    stage_->camera->MainCamera()
        ->blend.reset(); // see ShowCamera::LateFrame: that is for the screen
    stage_->camera->MainCamera()->RenderInto(picture);
    engine::ReadImageLater(*picture, {this, [this, then](const engine::Image& image) {
                                          // If no JPEG can be made, imageByte keeps what it held
                                          // and the next step still runs.
                                          auto jpeg = image.ToJpeg();
                                          if (jpeg)
                                              imageByte = *jpeg;
                                          else
                                              Log::Error(jpeg.error());
                                          then();
                                      }});
    Destroy(picture);
}

void ShowSaving::Film() {
    // This starts the recording and the fixed frame time, so it comes before the show begins to
    // play.
    filming_.emplace(stage_->camera->MainCamera());
    stage_->Start(0);
    View()->MFrameObjActive(false, true);
    View()->SaveProgressText(0);
    // The cover comes from the start of the show. It needs no next step, because OnFilm begins the
    // upload.
    StartRoutine(TakeCover({}));
}

void ShowSaving::LateFrame() {
    // Frames is how much sound belongs to one picture. With 48000 a second it would be 800, and
    // the picture after the first three would start its sound at 2400. The division must leave no
    // rest, or each picture would lose a little sound.
    constexpr int Least = 3, Frames = engine::SoundPiece::Rate / ShowFilm::Rate;
    if (!filming_)
        return;
    // The film ends when the stage no longer plays, but not before it has three pictures, so a
    // very short show still gives a film. A closed view ends it at any length.
    if (!View() || (stage_->eIKPickOnButtonStyple != EIKPickOnButtonStyple::Play &&
                    filming_->Pictures() >= Least))
        return EndFilm();
    filming_->AddPicture(View()->ReadMusic(long(filming_->Pictures()) * Frames, Frames));
}

void ShowSaving::StopFilm() {
    if (!filming_)
        return;
    stage_->StopRunning();
    EndFilm();
}

void ShowSaving::GiveCameraBack() {
    // Make changed the camera only when no keys were edited, so only then is there something to
    // undo.
    if (stage_->camera->IsKeying())
        return;
    stage_->camera->CameraViewChange(true);
    stage_->camera->AniCameraOpen();
}

void ShowSaving::EndFilm() {
    // The film has to be gone before StopRecording makes the file. Its absence also tells
    // LateFrame and IsFilming that filming is over.
    filming_.reset();
    GiveCameraBack();
    if (auto view = View()) {
        view->MFrameObjActive(true, true);
        view->KeyMove(view->NowTime()); // where the user was
    }
    // Unlike the failure below, this isn't wrapped in IfWanted: the file of a cancelled film still
    // arrives, and somebody has to delete it.
    auto filmed = [this, isWanted = attempt_.StillWanted()](const std::string& file) {
        if (isWanted())
            return OnFilm(file);
        (void)engine::Files::RemoveFile(file);
    };
    RecordManager::GetInstance()->StopRecording(
        Callback<std::string>(this, filmed),
        attempt_.IfWanted([this] { Fail("视频录制失败，手机空间够吗？"); }));
}

void ShowSaving::OnFilm(const std::string& file) {
    // From here on the film outlasts a failed upload, and Write finds it at the next try if the
    // show is unchanged.
    film_ = RecordManager::MoveToAlbum(file, ".mp4");
    if (film_.empty())
        return Fail("视频录制失败，手机空间够吗？");
    Upload();
}

// -- To the server -------------------------------------------------------------------------------------------------

void ShowSaving::Upload() {
    step_ = Step::Sending;
    // The files arrived in an earlier try and only the form failed, so only the form is sent
    // again.
    if (sent_)
        return Save();
    engine::WebForm files;
    files.AddFile("image", imageByte, "pic.jpg", "image/jpg");
    if (!film_.empty())
        files.AddFileAt("video", film_, "pic.mp4", "video/mp4");
    files.Append(move_);
    auto sent = [this](const Json& names) {
        sent_ = {names["image"].AsText(), names["video"].AsText(), names["show"].AsText()};
        Save();
    };
    upload_->Send(files, {this, sent}, {this, [this] { Fail("上传失败，请再试一次"); }});
}

void ShowSaving::Save() {
    if (auto view = View())
        view->MayCallOff(false); // the server may have saved it already
    // A copy is filled in, since poses_ is needed as it was when saving is tried again.
    engine::WebForm form = poses_;
    form.Add("show_file", sent_->show).Add("video", sent_->video);
    // A new show is sent without an id. OnSaved keeps the one from the reply, so the next save
    // names the same show.
    if (!stage_->nowShow_id.empty())
        form.Add("show_id", stage_->nowShow_id);
    for (const auto& [field, text] : show_.texts)
        form.Add(field, text);
    upload_->Save(sent_->image, form, {this, &ShowSaving::OnSaved}, {this, &ShowSaving::Fail});
}

void ShowSaving::OnSaved(const Json& reply) {
    // End isn't used here, as it would ask the user about leaving although the show is saved.
    step_ = Step::None;
    isSaved_ = true;
    stage_->nowShow_id = reply["show_id"].AsText();
    stage_->isIncomplete_ = false; // the saved show is what is on the stage
    Get<UnsavedShow>()->GoOnWith(stage_->nowShow_id);
    auto view = View();
    if (!view)
        return;
    view->MFrameObjActive(true, false);
    Toast("保存成功");
    if (auto leave = std::exchange(leave_, {}))
        return leave();
    UIPostVideoControl::Load({this, &ShowSaving::OnPosted}, {}, {}, reply["album_id"].AsText(),
                             imageByte);
}

void ShowSaving::OnPosted() {
    if (auto view = View())
        view->CloseFun();
    ShowUpload::SeePosts();
}
