/*
 * Runs the page of photo mode: it shows the stage's picture in World, passes poses, faces and
 * backdrops on to ShowModelScene and AniController, and takes the photo. OnUpdate keeps the
 * stage's camera and size in step with World. Openers leave callbacks through SetCloseCallBack,
 * and ClickCloseForm runs them once the close message is sent. StartScreenShoot hands the photo to
 * the opener if one asked for it, otherwise to RelasePhotoForm.
 */
#include "media/photo/PhotoGraphForm.h"

#include "core/events/Hearing.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Clip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeController.h"
#include "media/ShowModelScene.h"
#include "media/photo/PagePhoto.h"
#include "media/publish/RelasePhotoForm.h"
#include "player/actions/AniController.h"
#include "room/RoomSync.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(PhotoGraphForm, StudioForm, FIELDS(World),
         METHODS(StartScreenShoot, ClickCloseForm, TryClose))

// -- Its life --------------------------------------------------------------------------------------------------------

void PhotoGraphForm::OnAwake() { *instance_ = this; }

void PhotoGraphForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    autorientation = true;
    SetScreenPortrait();
    World->SetTexture(ShowModelScene::showmodelscene()->Picture());
    // The picture is set on each showing but the tabs only once, since a page that CloseForm
    // merely hid still has them.
    if (std::exchange(hasTabs_, true))
        return;
    AddTabs(PersonViewConfig::photobgdic);
    AddPoseTabs();
    AddTabs(PersonViewConfig::savestyledic);
    ShowFirstTab();
}

void PhotoGraphForm::Listen(bool on) {
    StudioForm::Listen(on);
    Hearing(this, on)(MoxEventType::ReleasPhotoClose, &PhotoGraphForm::OnReleasPhotoClose);
}

void PhotoGraphForm::OnUpdate() {
    auto stage = ShowModelScene::instance();
    if (!stage)
        return;
    World->SetEnabled(!stage->setpan);
    // The camera rests while `setpan` is on or World can't be seen, which spares drawing a stage
    // nobody looks at.
    stage->playercamera->SetEnabled(!stage->setpan && engine::CanvasPainter::IsSeen(*World));
    // Turns units into pixels: a World of 400 by 600 units at 2 pixels a unit asks for a picture
    // of 800 by 1200, so it matches the screen.
    stage->SetSize(World->ThisNode().Rectangle().Size() *
                   engine::Canvas::Of(ThisNode())->PixelsPerUnit());
}

void PhotoGraphForm::CloseForm() {
    // Another page may have entered itself in OnAwake meanwhile; its entry must stay.
    if (*instance_ == this)
        *instance_ = nullptr;
    if (*LandScapeChange::isLandscape) // a room opens and has turned the screen
        HideForm();
    else
        MoxForm::CloseForm();
    // Done whether the page was closed or only hidden. The stage may be gone by now, hence the
    // check.
    if (auto stage = ShowModelScene::instance())
        stage->CloseModel();
}
// The picked photo belongs to the page and lives as long as it does, through hiding as well.
void PhotoGraphForm::Destroyed() { Destroy(ownPhoto_); }

void PhotoGraphForm::SetCloseCallBack(const Callback<Ref<engine::Texture>>& taken,
                                      bool returnHome) {
    // Each overload fills a slot of its own and ClickCloseForm runs all three, so an opener may
    // set several. `backhome` is shared by the first two: the last call decides.
    getrescb = taken;
    backhome = returnHome;
}
void PhotoGraphForm::SetCloseCallBack(const Callback<>& closed, bool returnHome) {
    closecb = closed;
    backhome = returnHome;
}
void PhotoGraphForm::SetCloseCallBack(const Callback<bool>& posted) {
    // Forgets the answer from an earlier opening, which would otherwise be reported again.
    isreok = false;
    dongtaiclose = posted;
}

static bool IsSomewhere() {
    return RoomSync::GetInstance()->IsInRoom() ||
           brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::HomeView);
}

// Entering a room or signing out closes the page as well, without this way back.
void PhotoGraphForm::ClickCloseForm() {
    auto closed = closecb; // this is gone then
    auto taken = getrescb;
    auto posted = dongtaiclose;
    bool isPosted = isreok, returnsHome = backhome;
    SendMessage(GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW);
    closed();
    taken({});
    posted(isPosted);
    // Asked after the callbacks, since one of them may have led into a room or to the hub.
    if (returnsHome && !IsSomewhere())
        HomeController::GetInstance()->BackHome();
}

void PhotoGraphForm::TryClose() { Ask({this, &PhotoGraphForm::ClickCloseForm}); }
void PhotoGraphForm::Ask(const Callback<>& agreed) { AskAboutStickers(agreed); }
void PhotoGraphForm::Leave(const Callback<>& left) {
    // Unlike ClickCloseForm, this runs none of the opener's callbacks and doesn't go to the hub;
    // `left` takes over.
    SendMessage(GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW);
    left();
}
Ref<Whereabouts> PhotoGraphForm::Touched() {
    auto page = Instance();
    return page && page->WouldLoseStickers() ? page : nullptr;
}

// -- Who poses -------------------------------------------------------------------------------------------------------

Shared<engine::ColourLookup> PhotoGraphForm::Filter() {
    return ShowModelScene::instance()->Filter();
}
bool PhotoGraphForm::ShowPose(const Shared<engine::Clip>& clip, bool stays) {
    ShowModelScene::instance()->PlayAnimation(clip, stays ? PoseEnd::Stays : PoseEnd::Stands);
    // Tells whether the pose goes on: true if it stays or its clip loops, false for a clip that
    // runs once and leaves the avatar standing.
    return stays || clip->loop != engine::ClipLoop::Once;
}
void PhotoGraphForm::EndPose() { ShowModelScene::instance()->StopAnimation(); }
void PhotoGraphForm::ShowFace(const std::string& face) {
    AniController::GetInstance()->PlayEmoji(face, ShowModelScene::instance()->Avatar());
}
void PhotoGraphForm::ShowOwnFace() {
    AniController::GetInstance()->EmojiReload(ShowModelScene::instance()->showrole);
}
void PhotoGraphForm::ClearEffect(Part part) {
    StudioForm::ClearEffect(part);
    // The backdrop is on the stage, so it has to be removed there too.
    if (part == Part::Backdrop)
        ShowModelScene::instance()->ClearBg();
}

// -- The photo ---------------------------------------------------------------------------------------------------------

void PhotoGraphForm::StartScreenShoot() {
    // Marks of a selection stand on the page and would be photographed with it.
    Unselect();
    ShowModelScene::instance()->playercamera->Render(); // it may be from before the last change
    auto photo = PagePhoto::Take(*photorect);
    // Emptied before ClickCloseForm, which would otherwise call it with no texture first. The
    // local copy and the finished image don't depend on the page, so both can be used after it has
    // closed.
    if (auto taken = std::exchange(getrescb, {})) {
        ClickCloseForm();
        return taken(engine::MakeTexture(photo));
    }
    auto file = photo.ToJpeg();
    // When the encoding fails, the page stays open and nothing is handed on.
    if (!file)
        return Log::Error(file.error());
    // Has to come before Instance(), which is used at once and needs the open page.
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    RelasePhotoForm::Instance()->ShowRelase(*file, float(photo.Width()), float(photo.Height()),
                                            false, "takephtot");
}
