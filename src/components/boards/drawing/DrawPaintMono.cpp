/*
 * Runs the page from a fresh sheet or picture to the result on the server. SetSpriteSize resets
 * the state and picks one of two modes, drawing or colouring. Sure encodes the result and
 * UploadTexture sends it; success goes to whoever opened the page and then to Finish, failure to
 * Failed. Loading and sending may end after the page was opened anew, so `opening_` tells which
 * answers still count. Refresh derives the state of the buttons from the sheet, the mode, `wipe_`
 * and `isUploading_`, and must follow a change to them.
 */
#include "components/boards/drawing/DrawPaintMono.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/boards/colouring/PictureColoringComponet.h"
#include "components/boards/drawing/DrawColorUIMono.h"
#include "components/boards/drawing/DrawingSurface.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "media/RecordSaveVideoView.h"
#include "media/album/PhotoVideoProxy.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/GameTool.h"

DESCRIBE(DrawPaintMono, Behaviour,
         FIELDS(m_SureButton, m_CancelButton, m_BrushClearButton, Undo, Redo, m_drawFont_toggle,
                Eraser, Thin, Middle, Thick, forDrawing, drawable, piccolor))

// -- The page ----------------------------------------------------------------------------------------------

void DrawPaintMono::Created() {
    // Inactive ones are included because colours in a folded panel need their receivers as well.
    for (const auto& colour : ThisNode().GetAllBelow<DrawColorUIMono>(Inactive::Include)) {
        colour->drawingSettings = drawable;
        colour->pcc = piccolor;
    }
}

void DrawPaintMono::FirstRun() {
    m_SureButton->clicked.Add({this, &DrawPaintMono::Sure});
    m_CancelButton->clicked.Add({this, &DrawPaintMono::Cancel});
    m_BrushClearButton->clicked.Add({this, &DrawPaintMono::BrushClear});
    Undo->clicked.Add({drawable, &DrawingSurface::Undo});
    Redo->clicked.Add({drawable, &DrawingSurface::Redo});
    m_drawFont_toggle->changed.Add({this, [this](bool on) { drawable->SetEraser(!on); }});
    // Switched on after its listener was added, so that the change reaches the surface.
    m_drawFont_toggle->SetOn(true);

    constexpr float HalfWidths[] = {3, 8, 18};
    const Ref<engine::Toggle> sizes[] = {Thin, Middle, Thick};
    for (int i = 0; i < 3; ++i) {
        // Changing the size switches one toggle on and another off. Only the one that goes on sets
        // a width, so their order doesn't matter.
        auto choose = [=, this](bool on) {
            if (on)
                drawable->SetPenWidth(HalfWidths[i]);
        };
        sizes[i]->changed.Add({this, choose});
        // Applies the size that is on from the start, for which no change is reported. If that is
        // Middle, the pen gets 8.
        choose(sizes[i]->IsOn());
    }
    drawable->changed.Add({this, &DrawPaintMono::Refresh});
    piccolor->changed.Add({this, &DrawPaintMono::Refresh});
    Refresh();
}

// Called at the start and whenever the sheet, the coloured picture or the upload changes. At the
// end it sets the pen or eraser toggle to match the surface, silently, so that the toggle's
// listener doesn't run in return.
void DrawPaintMono::Refresh() {
    const auto& sheet = drawable->Sheet();
    Undo->SetInteractable(sheet.CanUndo() && !isUploading_);
    Redo->SetInteractable(sheet.CanRedo() && !isUploading_);
    // A blank sheet has nothing to clear, except while a wipe is offered: then the press is how
    // the user says that the board should become empty.
    m_BrushClearButton->SetInteractable((!sheet.IsBlank() || wipe_ == Wipe::Offered) &&
                                        !isUploading_);
    // A wiped sheet may be sent, which clears the board for everybody; one that was never touched may not.
    m_SureButton->SetInteractable(drawPaintColor == DrawPaintColor::color
                                      ? bool(piccolor->GetPictureColor()->Texture())
                                      : IsTouched() || sheet.CanUndo() || wipe_ == Wipe::Done);
    m_SureButton->SetBusy(isUploading_);
    // Neither picture takes the pointer during an upload, so the drawing stays the one that was
    // sent.
    for (const auto& sheet :
         {drawable->ThisNode().Get<engine::Picture>(), piccolor->GetPictureColor()})
        sheet->SetTakesPointer(!isUploading_);
    (drawable->IsEraser() ? Eraser : m_drawFont_toggle)->SetOnSilently(true);
}

// Each mode has its own measure: a region with a colour, or a sheet that isn't blank. A sheet that
// was wiped counts as untouched, though Refresh still lets it be sent.
bool DrawPaintMono::IsTouched() const {
    return drawPaintColor == DrawPaintColor::color ? piccolor->IsTouched()
                                                   : !drawable->Sheet().IsBlank();
}

void DrawPaintMono::BrushClear() {
    Log::Info("xxxxx");
    if (drawPaintColor != DrawPaintColor::picture)
        return;
    drawable->Wipe();
    // Turns only an offer into a done wipe. On a board without a picture the state stays
    // NotOffered, and wiping alone doesn't allow an empty sheet to be sent.
    if (wipe_ == Wipe::Offered)
        wipe_ = Wipe::Done;
    Refresh();
}
// Must come after SetSpriteSize, which takes the offer back.
void DrawPaintMono::OfferWipe() {
    wipe_ = Wipe::Offered;
    Refresh();
}

// Remembers what the user wanted to do next, so that Finish can do it if the upload ends while the
// question is open.
void DrawPaintMono::Ask(const Callback<>& agreed) {
    leave_ = agreed;
    BoardPage::Ask(agreed);
}

// -- What is drawn on --------------------------------------------------------------------------------------

void DrawPaintMono::SetSpriteSize(Vector2, const std::string& picture,
                                  const Callback<std::string>& whoGetsIt) {
    // Everything left from the drawing before is reset here, as the same page may be opened again.
    callback = whoGetsIt;
    // From here on, a download or upload begun for an earlier opening no longer counts as wanted.
    opening_.Next();
    Open();
    isUploading_ = false;
    wipe_ = Wipe::NotOffered;
    ForgetQuestion();
    // The id alone decides the mode: an empty one means drawing.
    drawPaintColor = picture.empty() ? DrawPaintColor::picture : DrawPaintColor::color;
    const bool draws = drawPaintColor == DrawPaintColor::picture;
    drawable->ThisNode().SetActive(draws);
    piccolor->ThisNode().Parent()->SetActive(!draws);
    for (const auto& tool : {forDrawing, Ref(&Undo->ThisNode()), Ref(&Redo->ThisNode()),
                             Ref(&m_BrushClearButton->ThisNode())})
        tool->SetActive(draws);
    // Drawing is ready at once with a blank sheet of 1730 by 842; the size that was passed in
    // isn't used.
    if (draws)
        return drawable->SetSheet(DrawingSheet(1730, 842));
    // Takes the earlier picture away first, so that it can't be seen or sent while the new one
    // loads, or if its id is unknown.
    piccolor->Clear();
    if (const auto* row = CfgManager::Instance().dic_CFG_Vantor_Paint.Get(picture))
        return LoadPicture(*row);
    Log::Warning("there is no picture to colour with the id " + picture);
    piccolor->TellMissing();
}

void DrawPaintMono::SetSpriteSize(const Ref<engine::Texture>& texture,
                                  const Callback<std::string>& whoGetsIt) {
    // Does the whole reset and sets a blank sheet, which the next line replaces. The other order
    // would lose the texture.
    SetSpriteSize(Vector2(), "", whoGetsIt);
    drawable->SetSheet(DrawingSheet(engine::ReadImage(*texture)));
}

void DrawPaintMono::LoadPicture(const Shared<CFG_Vantor_Paint>& picture) {
    // Runs only if the page hasn't been opened anew since. Otherwise a slow download would put its
    // picture into a later session.
    const Callback<bool> begin = opening_.IfWanted([=, this](bool isThere) {
        if (!isThere)
            return piccolor->TellMissing();
        auto level = Create<LevelData>();
        level->id = picture->guid;
        level->iconPath = picture->photo_address;
        level->levelPath = picture->binary_address;
        piccolor->SetData(level);
    });
    // The downloads go one after the other: first the binary file, then the picture. The level is
    // built only when both are there; if the first fails, the second isn't tried and the user is
    // told.
    auto next = [=](bool isThere) {
        if (!isThere)
            return begin(false);
        DownLoadController::GetInstance()->TextureDown(picture->photo_address, begin,
                                                       DownType::Texture);
    };
    DownLoadController::GetInstance()->DownBinaryFile(picture->binary_address, {this, next});
}

// -- Showing it to everybody -------------------------------------------------------------------------------

void DrawPaintMono::Sure() {
    // A press during an upload, or on a closed page, does nothing.
    if (!IsOpen() || isUploading_)
        return;
    if (drawPaintColor == DrawPaintColor::picture) {
        const auto& sheet = drawable->Sheet().Picture();
        // If encoding fails, nothing is sent and the page stays as it was.
        if (auto bytes = sheet.ToJpeg(90))
            UploadTexture(*bytes, sheet.Width(), sheet.Height());
        return;
    }
    piccolor->ResetZoom(); // the whole picture is sent
    if (auto texture = piccolor->GetPictureColor()->Texture())
        if (auto bytes = engine::ReadImage(*texture).ToPng())
            UploadTexture(*bytes, texture->Width(), texture->Height());
}

void DrawPaintMono::UploadTexture(const std::string& bytes, int width, int height) {
    // Sets the flag and tests its old value in one step, so a second call returns while the first
    // is on its way. Failed clears it, and so does the next SetSpriteSize.
    if (std::exchange(isUploading_, true))
        return;
    UniversalHnit::Hide(); // the word of an earlier failure
    Refresh();
    const std::string name =
        ToText(MainAccountData::Instance()->ServerTime()) + ToText(GameTool::GetTimeStamp());
    // Takes the receiver and the current opening along, since both members change when the page is
    // opened anew. The address thus reaches the one who asked for this drawing, even if another is
    // on the page by then.
    auto shown = [=, this, isLast = opening_.StillWanted(),
                  whoGetsIt = callback](const std::string& address) {
        const bool isCurrent = isLast(); // the user may draw something else by now
        // An empty address stands for failure. It is told only to a user who is still at this
        // drawing.
        if (address.empty())
            return isCurrent ? Failed() : void();
        whoGetsIt(address);
        if (isCurrent)
            Finish(bytes, width, height);
    };
    // An answer without info gives an empty address too, so it ends as a failure, like the error
    // callback below.
    auto uploaded = [=](const Shared<UpLoad_Info>& info) {
        const std::string address = info ? std::string(info->image) : "";
        // Kept here under its address, as the content server may not have it yet.
        if (const auto picture = engine::Image::Decode(bytes); picture && !address.empty())
            ResourceManager::GetInstance()->AddTexture(
                address, engine::MakeTexture(*picture, {.mipMaps = true}), DownType::Album);
        // Comes after the picture was stored, so that whoever gets the address can already find
        // it.
        shown(address);
    };
    PhotoVideoProxy::UpLoadPhotoAlbun(name, bytes, {this, uploaded}, {this, [=] { shown(""); }});
}

// Called only while the drawing that was sent is still the current one. A coloured picture is
// offered for saving even if no region has a colour.
void DrawPaintMono::Finish(const std::string& bytes, int width, int height) {
    // An empty sheet isn't worth keeping as a photo.
    if (IsTouched() || drawPaintColor == DrawPaintColor::color) {
        SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
        if (auto page = RecordSaveVideoView::Instance())
            page->ShowRelase(bytes, float(width), float(height));
    }
    // Emptied so that a later upload can't carry out an old wish to leave.
    const auto leave = std::exchange(leave_, {});
    // The question is taken back before the page closes, and what it asked about follows after
    // that.
    const bool isAsked = LeaveQuestion::TakeBack(leave);
    Close();
    if (isAsked) // the drawing is safe, so the user can leave without the question
        leave();
}

// The drawing stays, for another try.
void DrawPaintMono::Failed() {
    // Cleared before Refresh, which would otherwise keep the buttons off.
    isUploading_ = false;
    Refresh();
    Toast("上传失败");
}
