/*
 * Lets the user paint the current garment while somebody wears it on the stage. Init loads the
 * painting scene, the stage builds the wearer, WaitForCloth finds the garment, and InitCloth makes
 * it paintable and gives it to the brush. After that a finger moves a picture or draws with the
 * pen, as operationType says, and Paint sticks the picture on. edit_ counts the garments shown and
 * writing_ the texts drawn, so that a late answer can tell that it is outdated.
 */
#include "ugc/cloth/PaintManager.h"

#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/SaveData.h"
#include "avatar/stage/AvatarStage.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/GoodBase.h"
#include "config/account/Gender.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SpringBones.h"
#include "engine/data/Encode.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/TextureImage.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "ugc/cloth/EnumPaintCloth.h"
#include "ugc/cloth/PaintHitController.h"
#include "ugc/cloth/PaintObject.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(PaintManager, BaseManager<PaintManager>)

using namespace VantaClient;

// -- Where it is painted -------------------------------------------------------------------------------------

void PaintManager::Init(const Ref<AvatarStage>& stage) {
    stage_ = stage;
    paintType_ = WithoutPhoto;
    CreateEditClothScene();
}

void PaintManager::CreateEditClothScene() {
    if (mEditClothScene)
        return;
    mEditClothScene = ConstantUtils::LoadResouces<Node>("Preview/EditClothScene", {});
    mEditClothScene->Persist();
    mHitController = mEditClothScene->Find("Paint")->Get<PaintHitController>();
    textCamera_ = mEditClothScene->FindDeep("Decal Camera")->Get<engine::Camera>();
    textCamera_->target = Create<engine::RenderTexture>(1024, 256);
    mText = mEditClothScene->FindDeep("Decal Text")->Get<engine::Label>();
    ShowEditCloth();
}

void PaintManager::ShowLoading(bool show) {
    // Only a change reaches UILoading, so InitCloth, Fail and Clear may all hide it without hiding
    // a loading screen that isn't theirs.
    if (std::exchange(isLoading_, show) != show)
        show ? UILoading::Instance()->Show() : UILoading::Instance()->Hide();
}

void PaintManager::Fail(const std::string& name) {
    Log::Warning("ShowEditCloth Fail : " + name);
    Toast("Cloth Download Fail", 1);
    ShowLoading(false);
}

// The user wears it, or somebody of the body that it is made for.
void PaintManager::ShowEditCloth() {
    auto cloth = UICreateClothDataModel::Get()->CurrentCloth();
    // Raised even when there is no garment, so that an answer still on its way for the last one is
    // dropped.
    ++edit_;
    if (!cloth)
        return;
    int gender = engine::ToInt(cloth->element_gender);
    // A garment made for neither of the two is shown on the user's own gender.
    if (gender != Gender::Man && gender != Gender::Woman)
        gender = GoodsLook::OwnGender();
    // The user's own look serves only when the gender fits; otherwise a new look is filled with
    // just the gender and this garment.
    auto look = gender == GoodsLook::OwnGender() ? GoodsLook::Own() : Create<SaveData>();
    look->gender = gender;
    auto goods = Create<GoodBase>();
    goods->element = cloth;
    GoodsLook::PutOn(*look, *goods);

    ShowLoading(true);
    // The number is copied when the look is asked for. If edit_ differs by the time of the answer,
    // Clear or another garment came in between.
    auto built = [=, this, edit = edit_](bool isThere) {
        if (edit != edit_)
            return;
        if (isThere)
            StartRoutine(engine::Resting(WaitForCloth(cloth, edit)));
        else
            Fail(cloth->model_prefab);
    };
    stage_->ShowLook(gender, engine::ToJson(look).Write(),
                     {.forceShowNormalModel = true, .pieces = look->pieces}, {this, built});
    stage_->ShowColour({}); // the page's own
}

// Slow clothes come after the one who wears them, and the others are unfolded a frame later: both at once would be a long
// one. Nobody waits for ever: the page can't be left meanwhile.
Routine PaintManager::WaitForCloth(Shared<ElementData> cloth, int edit) {
    constexpr double Patience = 12; // seconds
    const double start = Clock::Now();
    auto wardrobe = stage_->Avatar()->Get<CombineSkinMesh>();
    // At least one frame passes before the first test. When the patience runs out the code goes on
    // all the same: a garment still missing then ends in Fail, which takes the loading screen
    // away.
    do
        co_await NextFrame();
    while (edit == edit_ && wardrobe && wardrobe->IsAwaiting() && Clock::Now() < start + Patience);
    if (edit != edit_ || !wardrobe)
        co_return;
    const auto slot = ClothType(engine::ToInt(cloth->element_sub_type_id));
    // Wings stay on when they are the very thing to be painted.
    if (slot != ClothType::Pijian) // takes off wings, which would cover the back
        wardrobe->ChangeCloth(ClothType::Pijian, nullptr, "");
    // Both an absent slot and an empty one count as a garment that didn't come.
    const auto* garment = wardrobe->EquipClothDic.Get(slot);
    if (garment && *garment)
        InitCloth(*garment);
    else
        Fail(cloth->model_prefab);
}

// They stand still, so that a line stays where the finger drew it.
void PaintManager::InitCloth(const Ref<Node>& garment) {
    ShowLoading(false);
    const auto& role = stage_->Avatar();
    if (auto animator = role->ThisNode().GetBelow<engine::Animator>(Inactive::Include))
        animator->speed = 0;
    if (auto look = role->Get<RoleHeadLookAt>())
        look->SetEnabled(false);
    // Inactive springs are stopped too, so that one switched on later doesn't move the cloth under
    // the brush.
    for (const auto& springs : garment->GetAllBelow<engine::SpringBones>(Inactive::Include))
        springs->SetEnabled(false);
    mCloth = garment->GetOrAdd<PaintObject>();
    if (!mCloth->MakePaintable()) {
        // Everything else takes a set mCloth for one that can be painted, so it must not stay set
        // after a failure.
        mCloth = nullptr;
        return Fail(garment->Name());
    }
    mHitController->Init(mCloth);
    SeeGarment();
    UpdateStateBtn();
    // This comes last because the answer restores into mCloth's painting and updates the buttons.
    OfferUnsaved();
}

// -- What the phone ended before it was saved ----------------------------------------------------------------

void PaintManager::AppPaused(bool isPaused) {
    // The source is kept beside the picture, since paintType_ couldn't be told from the pixels
    // later.
    if (isPaused && (CanSave() || HasPending()))
        unsaved_.Keep(Json::Object({{"picture", GetSaveData()}, {"source", paintType_}}));
}

void PaintManager::OfferUnsaved() {
    // The garment's id is part of the key, so work on one garment isn't offered on another.
    unsaved_ = UnsavedWork("cloth " + UICreateClothDataModel::Get()->CurrentCloth()->element_id);
    const Json last = unsaved_.Last();
    if (last.IsNull())
        return;
    auto answer = [=, this](bool isWanted) {
        // Forgotten whatever the answer, so the user is asked once; last still holds the data for
        // the lines below.
        unsaved_.ForgetLast();
        auto file = engine::FromBase64(last["picture"].AsText());
        auto picture = file ? engine::Image::Decode(*file) : engine::Failure(file.error());
        // A refusal, a picture that can't be decoded or a garment that is gone by now all end
        // here, with the painting untouched.
        if (!isWanted || !picture || !mCloth)
            return;
        mCloth->Painting().Restore(*picture);
        paintType_ = last["source"].AsInt();
        UpdateStateBtn();
    };
    offering_ = UnsavedWork::Offer({this, answer});
}

void PaintManager::Clear() {
    // Makes the routines and callbacks still under way drop out, as they compare their number with
    // this one.
    ++edit_;
    unsaved_.Forget();
    if (offering_)
        Destroy(offering_);
    ShowLoading(false);
    hidden_.clear();
    isStroke_ = false;
    operationType = Operation::Sticker;
    mCloth = nullptr;
    mHitController = nullptr;
    // The texture was made by CreateEditClothScene and is reached through the camera, so it goes
    // before the scene that holds the camera.
    if (textCamera_)
        Destroy(textCamera_->target);
    if (mEditClothScene)
        Destroy(std::exchange(mEditClothScene, nullptr));
    if (stage_)
        stage_->Clear();
    stage_ = nullptr;
    dir_ = 0;
}

// -- How one sees it -----------------------------------------------------------------------------------------

Ref<engine::Camera> PaintManager::Camera() const {
    auto scene = stage_ ? stage_->Scene() : nullptr;
    return scene ? scene->Find("RenderCamera")->Get<engine::Camera>() : nullptr;
}

// The height is counted from the stage, not from the world's zero: a middle at 11.2 on a stage at
// 10 gives 1.2.
static float MiddleOf(const PaintObject& garment, const AvatarStage& stage) {
    return garment.Painting().Surface().Bounds().Centre().y - stage.Scene()->Position().y;
}

// The shop's pictures show garments alone.
void PaintManager::ShowPerson(bool show) {
    // What was hidden is shown again before anything is hidden anew, so repeated calls don't pile
    // up. A part may have been destroyed meanwhile, hence the test.
    for (const auto& part : std::exchange(hidden_, {}))
        if (part)
            part->SetEnabled(true);
    if (show)
        return;
    // Only parts that are enabled now are switched off and noted, so one that was off before stays
    // off when the rest come back.
    for (const auto& part : stage_->Scene()->GetAllBelow<engine::Renderer>())
        if (part->IsEnabled() && part->ThisNode().GetAbove<PaintObject>() != mCloth) {
            part->SetEnabled(false);
            hidden_.push_back(part);
        }
}

void PaintManager::SeeGarment() {
    ShowPerson(true);
    if (!mCloth || !stage_ || !stage_->Scene())
        return;
    auto cloth = UICreateClothDataModel::Get()->CurrentCloth();
    const auto slot = ClothType(engine::ToInt(cloth->element_sub_type_id));
    const bool isLong = slot == ClothType::Lianyiqun || slot == ClothType::Taozhuang;
    AvatarStage::View view;
    view.eye.y = MiddleOf(*mCloth, *stage_);
    view.seen = isLong ? 0.7f : 0.55f;
    // Only Behind turns the wearer to 0 degrees; any other direction gives 180.
    view.facing = dir_ == int(EnumPaintClothDir::Behind) ? 0 : 180;
    stage_->GlideTo(view);
}

void PaintManager::SetTargetDir(int dir) {
    // A number that names no direction is ignored.
    if (EnumName(EnumPaintClothDir(dir)).empty())
        return;
    dir_ = dir;
    SeeGarment();
}

void PaintManager::ClothWearOnModel(const Callback<bool>& shown) {
    if (!mCloth)
        return shown(false);
    const Rect cloth = mCloth->Painting().Surface().Bounds();
    constexpr float Part = 512 / 2400.f; // of the screen's height that is on the photo
    AvatarStage::View view;
    view.eye.y = MiddleOf(*mCloth, *stage_);
    // The longer side and a tenth more shall fill the photo's part of the screen, and seen is half
    // the height shown. For 0.6 m: 0.66 divided by 0.2133 is about 3.09, so seen is about 1.55.
    view.seen = std::max(cloth.width, cloth.height) * 1.1f / Part / 2;
    view.facing = 180;
    stage_->GlideTo(view);
    constexpr float Glide = 0.4f;
    // The others are hidden only when the glide is over. If another garment came or the page was
    // cleared meanwhile, nothing is hidden and shown hears false.
    engine::CallLater(this, Glide, [=, this, edit = edit_] {
        if (edit == edit_)
            ShowPerson(false);
        shown(edit == edit_);
    });
}

// Of the world, where one sees a place of the screen.
Vector2 PaintManager::PlaceOf(Vector2 pixel) const {
    auto camera = Camera();
    if (!camera)
        return {};
    // The pixel becomes a place within the stage's rectangle, then a share of it, then a place in
    // the world. In an area of 300 by 600, a place 150 right and 150 up is 0.5 and 0.25. Depth is
    // dropped, as the brush works on a flat plane.
    const Rect area = stage_->ThisNode().Rectangle().Area();
    const Vector2 place = engine::Canvas::ToLocal(stage_->ThisNode(), pixel) - area.Low();
    const Vector3 seen = camera->ViewportToWorld({place.x / area.width, place.y / area.height, 1});
    return {seen.x, seen.y};
}

// -- What is painted -----------------------------------------------------------------------------------------

std::string PaintManager::GetSaveData() const { return mCloth ? mCloth->GetSaveData() : ""; }
bool PaintManager::CanSave() const { return mCloth && mCloth->Painting().Picture().IsChanged(); }
bool PaintManager::HasPending() const { return mCloth && mCloth->Painting().IsPending(); }

void PaintManager::UpdateStateBtn() const {
    const auto* painted = mCloth ? &mCloth->Painting().Picture() : nullptr;
    Watcher::Dispatch(UpdateUndoRedo, HasPending() || (painted && painted->CanUndo()),
                      painted && painted->CanRedo());
}

void PaintManager::Undo() { Step(&engine::MeshPainting::Undo); }
void PaintManager::Redo() { Step(&engine::MeshPainting::Redo); }

// A picture that isn't stuck on yet isn't a step: it stays where it is.
void PaintManager::Step(void (engine::MeshPainting::*step)()) {
    // An open stroke is finished first, so that the step applies to the whole of it.
    EndStroke();
    if (mCloth) {
        (mCloth->Painting().*step)();
        // Moves by nothing, but marks the brush as changed: the next frame paints the preview
        // again over the picture that the step has altered.
        mHitController->Move(0, 0);
    }
    UpdateStateBtn();
    Toast("操作成功", 0.5f);
}

// -- Pictures ------------------------------------------------------------------------------------------------

void PaintManager::Paint() {
    EndStroke();
    if (!mHitController || mHitController->MyDecal().texture.IsEmpty())
        return;
    // This has to come before Begin, which empties the texture and resets operationType. The
    // garment counts as made with a photo only if the photo really touched it.
    if (mHitController->Paint(false) && operationType == Operation::Photo)
        paintType_ = WithPhoto;
    Begin(Operation::Sticker);
    UpdateStateBtn();
}

void PaintManager::Begin(Operation operation) {
    EndStroke();
    operationType = operation;
    // Drops a text that is still waiting to be drawn; it would otherwise replace the picture
    // chosen next.
    ++writing_;
    mHitController->ChangePaintTex({});
}

void PaintManager::ChangePaintTex(const engine::Stamp& picture) {
    if (!mHitController)
        return;
    const bool isPhoto =
        UICreateClothDataModel::Get()->Find<EnumPaintClothResourceType>(
            UICreateClothDataModel::SelectType) == EnumPaintClothResourceType::PhoneTex;
    // Begin takes the old picture away, so the new one is set after it.
    Begin(isPhoto ? Operation::Photo : Operation::Sticker);
    mHitController->ChangePaintTex(picture);
}

// The pen ignores turning and scaling; its width comes from ChangePaintScale alone.
void PaintManager::DecalRotate(float degrees) {
    if (mHitController && !IsPen())
        mHitController->DecalRotate(degrees);
}
void PaintManager::DecalScale(float factor) {
    if (mHitController && !IsPen())
        mHitController->DecalScale(factor);
}

// -- Texts ---------------------------------------------------------------------------------------------------

void PaintManager::ChangeTextPaintTex() {
    if (!mHitController)
        return;
    // UpdateTextPaintVal ignores any text until this operation is set.
    Begin(Operation::Text);
    mText->SetText("");
}

void PaintManager::UpdateTextPaintVal(const std::string& text) {
    if (!mText || operationType != Operation::Text)
        return;
    mText->SetText(text);
    // Each change gets a new number, so of several within one frame only the last is drawn.
    StartRoutine(DrawText(++writing_));
}

// Without what is empty around it.
static engine::Image Trimmed(const engine::Image& image) {
    // The bounds start crossed over, so the first visible pixel sets all four; if right is still
    // less than left at the end, there was none. Alpha of 8 or less counts as empty.
    int left = image.Width(), right = -1, upper = image.Height(), lower = -1;
    for (int y = 0; y < image.Height(); ++y)
        for (int x = 0; x < image.Width(); ++x)
            if (image.At(x, y)[3] > 8) {
                left = std::min(left, x);
                right = std::max(right, x);
                upper = std::min(upper, y);
                lower = std::max(lower, y);
            }
    if (right < left)
        return {};
    // Both ends belong to the part, hence the 1: columns 10 to 19 make a width of 10.
    engine::Image part(right - left + 1, lower - upper + 1);
    for (int y = 0; y < part.Height(); ++y)
        std::copy_n(image.At(left, upper + y), part.Width() * 4, part.At(0, y));
    return part;
}

Routine PaintManager::DrawText(int writing) {
    co_await EndOfFrame(); // it is laid out
    // Another text, another tool or Clear came while this waited.
    if (writing != writing_ || !textCamera_)
        co_return;
    textCamera_->Render();
    mHitController->ReplacePaintTex(
        engine::Stamp(Trimmed(engine::ReadImage(*textCamera_->target))));
}

// -- The pen -------------------------------------------------------------------------------------------------

void PaintManager::ChangeToDynamicPaint() {
    if (!mHitController)
        return;
    Begin(Operation::Pen);
    // Set after Begin, which puts the radius back to First by way of the brush's ChangePaintTex.
    mHitController->SetDecalScale(UICreateClothDataModel::PenSizes[0]);
}
void PaintManager::PutPenAway() {
    // With another tool chosen nothing happens, so a picture not yet stuck on isn't lost.
    if (mHitController && IsPen())
        Begin(Operation::Sticker);
}
void PaintManager::ChangePaintColor(Colour colour) {
    if (mHitController && IsPen())
        mHitController->SetDecalColor(colour);
}
void PaintManager::ChangePaintScale(float radius) {
    if (mHitController && IsPen())
        mHitController->SetDecalScale(radius);
}

// -- One finger ----------------------------------------------------------------------------------------------

// Where that finger is now, which may be further than its last event told.
static std::optional<Vector2> PlaceOfFinger(std::optional<int> pointer) {
    // An empty pointer equals no finger's number, so the result is empty then too.
    for (const auto& finger : engine::Pointers::Down())
        if (finger.pointer == pointer)
            return finger.position;
    return {};
}

void PaintManager::MoveToPaintBrush(Vector2 pixel) {
    EndStroke();
    float nearest = 1e9f;
    // The event tells only a place, so the finger nearest to it is taken as the one that went
    // down. Its number is what later calls follow.
    for (const auto& finger : engine::Pointers::Down())
        if (const float away = Vector2::Distance(finger.position, pixel); away < nearest) {
            nearest = away;
            pointer_ = finger.pointer;
        }
    finger_ = pixel;
    if (!mHitController || !IsPen())
        return;
    // Set whether or not the pen is on the garment: a stroke may begin beside it and run onto it.
    isStroke_ = true;
    mHitController->BeginStroke(PlaceOf(pixel));
}

// The place given is ignored in favour of where the finger is now. The pen isn't handled here, as
// PerFrame continues its stroke.
void PaintManager::MovePaintBrush(Vector2) {
    const auto finger = PlaceOfFinger(pointer_);
    if (!mHitController || IsPen() || !finger) // a drag may glide on without a finger
        return;
    // Only the way between two places counts, so the picture keeps its distance from the finger
    // instead of jumping under it.
    const Vector2 way = PlaceOf(*finger) - PlaceOf(finger_);
    finger_ = *finger;
    mHitController->Move(way.x, way.y);
}

void PaintManager::MoveEndPaintBrush(Vector2 pixel) {
    // The last place is added before the stroke ends, since PerFrame may not have seen it.
    if (isStroke_)
        mHitController->ContinueStroke(PlaceOf(pixel));
    EndStroke();
    pointer_.reset(); // the next finger may get the same number
}

void PaintManager::EndStroke() {
    // Does nothing without an open stroke, so other methods can call it first without asking.
    if (!std::exchange(isStroke_, false) || !mHitController)
        return;
    mHitController->EndStroke();
    UpdateStateBtn();
}

// With two fingers down, no event tells that the first was lifted: so it is looked for here.
void PaintManager::PerFrame() {
    // Moving a picture onto the garment or off it changes this without any call to UpdateStateBtn,
    // so it is watched here and told once per change.
    if (const bool isPending = HasPending(); std::exchange(wasPending_, isPending) != isPending)
        UpdateStateBtn();
    // For a picture, finger_ keeps up while two fingers are down; otherwise the next drag with one
    // finger would add the whole way made meanwhile and the picture would jump.
    const auto finger = PlaceOfFinger(pointer_);
    if (isStroke_ && finger)
        mHitController->ContinueStroke(PlaceOf(*finger));
    else if (isStroke_)
        EndStroke();
    else if (finger && engine::Pointers::Down().size() > 1)
        finger_ = *finger;
}
