#include "animaker/stage/ShowSaving.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowTexts.h"
#include "animaker/stage/ShowUpload.h"
#include "animaker/view/UIAnimationMaker.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/TextureImage.h"
#include "engine/sound/SoundSource.h"
#include "engine/video/VideoWriter.h"
#include "media/RecordManager.h"
#include "media/studio/UIPostVideoControl.h"
#include "player/PlayerCamera.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ShowSaving, Behaviour)

constexpr int Width = 720, Height = 1280, Rate = 60;

void ShowSaving::Created() {
    constexpr float Part = 0.15f; // behind the film
    stage_ = Get<AnimationControl>();
    upload_ = ThisNode().Add<ShowUpload>();
    upload_->progress.Add({this, [this](float part) {
                               if (auto view = View())
                                   view->SaveProgressText(FilmPart + Part * part);
                           }});
}
Ref<UIAnimationMaker> ShowSaving::View() const { return stage_->uIAnimationMaker; }

static bool AreSame(const engine::WebForm& some, const engine::WebForm& others) {
    return std::ranges::equal(
        some.Fields(), others.Fields(),
        [](const auto& one, const auto& other) { return one->value == other->value; });
}

void ShowSaving::Read(const Callback<Texts, ShowTexts::Written>& done) const {
    const Texts texts{{"music", stage_->GetSaveMusicFun()},
                      {"mould", stage_->GetMoudleData()},
                      {"scene", stage_->GetSaveScene()},
                      {"extend", stage_->GetExtend()},
                      {"camera", stage_->GetCameraKeyDic()}};
    ShowTexts::WriteAside(stage_->GetSaveClips(),
                          stage_->aniManager ? stage_->aniManager->SaveClips() : AniClips(),
                          {this, [=](const ShowTexts::Written& show) { done(texts, show); }});
}

void ShowSaving::Write(const Callback<>& then) {
    View()->MFrameObjActive(true, true);
    View()->SaveProgressText(0);
    Read([=, this](const Texts& texts, const ShowTexts::Written& show) {
        if (!View())
            return; // it is being closed
        if (texts != texts_ || !AreSame(show.poses, poses_)) {
            texts_ = texts;
            poses_ = show.poses;
            clips_ = show.move;
            film_.clear();
            sent_.reset();
            isSaved_ = false;
        }
        then();
    });
}

void ShowSaving::CheckSaved(const Callback<bool>& known) const {
    if (!isSaved_)
        return known(false);
    Read([=, this](const Texts& texts, const ShowTexts::Written& show) {
        known(texts == texts_ && AreSame(show.poses, poses_));
    });
}

void ShowSaving::SaveKey() {
    if (isBusy_)
        return;
    if (!stage_->coming.empty())
        return View()->SaveFailed("形象还在加载，请稍后再试");
    isBusy_ = true;
    if (!stage_->IsKeyingCamera()) {
        stage_->CameraViewChange(false);
        stage_->ChangeCameaTarget({});
        stage_->playerCamera->UpdataCameraPos();
    }
    Write({this, [this] {
               if (film_.empty()) {
                   sent_.reset(); // it was sent without one
                   return Film();
               }
               GiveCameraBack();
               Upload();
           }});
}

void ShowSaving::StartScreenShoot() {
    if (isBusy_)
        return;
    isBusy_ = true;
    Write({this, [this] {
               film_.clear();
               sent_.reset();
               StartRoutine(TakeCover({this, &ShowSaving::Upload}));
           }});
}

void ShowSaving::Fail(const std::string& why) {
    isBusy_ = false;
    if (auto view = View())
        view->SaveFailed(why);
}

// -- The film ------------------------------------------------------------------------------------------------------

// Upright, as the film.
Routine ShowSaving::TakeCover(Callback<> then) {
    co_await EndOfFrame();
    auto picture = Create<engine::RenderTexture>(Width, Height);
    stage_->MainCamera()->blend.reset(); // that was for the screen; see AnimationControl::LateFrame
    stage_->MainCamera()->RenderInto(picture);
    engine::ReadImageLater(*picture, {this, [this, then](const engine::Image& image) {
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
    filming_.emplace(1.0 / Rate);
    pictures_ = 0;
    writer_ = RecordManager::GetInstance()->StartRecording_PTK_Change(stage_->MainCamera(), Width,
                                                                      Height, Rate, {});
    stage_->Start(0);
    View()->MFrameObjActive(false, true);
    View()->SaveProgressText(0);
    StartRoutine(TakeCover({}));
}

// At the end of the frame the recorder takes a picture. Its sound is exactly as long.
void ShowSaving::LateFrame() {
    constexpr int Least = 3, Frames = engine::SoundPiece::Rate / Rate;
    if (!filming_)
        return;
    if (!View() ||
        (stage_->eIKPickOnButtonStyple != EIKPickOnButtonStyple::Play && pictures_ >= Least))
        return EndFilm();
    writer_->AddSound(View()->ReadMusic(long(pictures_) * Frames, Frames));
    ++pictures_;
}

void ShowSaving::StopFilm() {
    if (!filming_)
        return;
    stage_->StopRunning();
    EndFilm();
}

void ShowSaving::GiveCameraBack() {
    if (stage_->IsKeyingCamera())
        return;
    stage_->CameraViewChange(true);
    stage_->AniCameraOpen();
}

void ShowSaving::EndFilm() {
    filming_.reset();
    writer_ = nullptr;
    GiveCameraBack();
    if (auto view = View()) {
        view->MFrameObjActive(true, true);
        view->KeyMove(view->NowTime()); // where the user was
    }
    RecordManager::GetInstance()->StopRecording(
        Callback<std::string>(this, &ShowSaving::OnFilm),
        {this, [this] { Fail("视频录制失败，请再试一次"); }});
}

void ShowSaving::OnFilm(const std::string& file) {
    film_ = RecordManager::MoveToAlbum(file, ".mp4");
    if (film_.empty())
        return Fail("视频录制失败，请再试一次");
    Upload();
}

// -- To the server -------------------------------------------------------------------------------------------------

void ShowSaving::Upload() {
    if (sent_)
        return Save();
    engine::WebForm files;
    files.AddFile("image", imageByte, "pic.jpg", "image/jpg");
    if (!film_.empty())
        files.AddFileAt("video", film_, "pic.mp4", "video/mp4");
    files.AddFile("show", clips_, "action.txt", "text/plain");
    auto sent = [this](const Json& names) {
        sent_ = {names["image"].AsText(), names["video"].AsText(), names["show"].AsText()};
        Save();
    };
    upload_->Send(files, {this, sent}, {this, [this] { Fail("上传失败，请再试一次"); }});
}

void ShowSaving::Save() {
    engine::WebForm form = poses_;
    form.Add("show_file", sent_->show).Add("video", sent_->video);
    if (!stage_->nowShow_id.empty())
        form.Add("show_id", stage_->nowShow_id);
    for (const auto& [field, text] : texts_)
        form.Add(field, text);
    upload_->Save(sent_->image, form, {this, &ShowSaving::OnSaved},
                  {this, [this] { Fail("保存失败，请再试一次"); }});
}

void ShowSaving::OnSaved(const Json& reply) {
    isBusy_ = false;
    isSaved_ = true;
    stage_->nowShow_id = reply["show_id"].AsText();
    auto view = View();
    if (!view)
        return;
    view->MFrameObjActive(true, false);
    Toast("保存成功");
    UIPostVideoControl::Load({this, &ShowSaving::OnPosted}, {}, {}, reply["album_id"].AsText(),
                             imageByte);
}

void ShowSaving::OnPosted() {
    if (auto view = View())
        view->CloseFun();
    ShowUpload::SeePosts();
}
