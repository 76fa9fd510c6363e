// PaintManager: where garments are painted: somebody wears one, and a brush paints what one sees of it. Whoever shows that
// has an AvatarStage in their page.
//
//   PaintManager::GetInstance()->Init(stage); // with the garment that UICreateClothDataModel holds
//   PaintManager::GetInstance()->ChangePaintTex(photo);
#pragma once

#include "core/Singleton.h"
#include "core/events/Watcher.h"
#include "engine/painting/Stamp.h"
#include "ui/dialogs/UnsavedWork.h"

class AvatarStage;
class ElementData;
class PaintHitController;
class PaintObject;
namespace engine {
class Camera;
class Label;
class MeshPainting;
class Renderer;
} // namespace engine

class PaintManager final : public BaseManager<PaintManager> {
    DESCRIBED(PaintManager)

    static constexpr Event<bool, bool> UpdateUndoRedo{"UpdateUndoRedo"}; // whether one can
    static constexpr Event<bool> UpdateCanPaint{"UpdateCanPaint"};       // the brush has a picture

    void Init(const Ref<AvatarStage>& stage);
    void Clear();               // nothing is painted any more
    void SetTargetDir(int dir); // an EnumPaintClothDir: the side that one sees

    // -- What is painted ---------------------------------------------------------------------------
    std::string GetSaveData() const;              // see PaintObject
    bool IsReady() const { return bool(mCloth); } // the garment is there
    bool CanSave() const;                         // something is painted on it
    bool HasPending() const;                      // a picture is not stuck on yet
    void UpdateStateBtn() const;
    void Undo();
    void Redo();
    int PaintType() const { return paintType_; } // for the server: WithoutPhoto or WithPhoto

    // -- Pictures ----------------------------------------------------------------------------------
    void Paint(); // sticks it on
    void ChangePaintTex(const engine::Stamp& picture);
    void ChangeTextPaintTex(); // what is written next
    void UpdateTextPaintVal(const std::string& text);
    void DecalRotate(float degrees);
    void DecalScale(float factor);

    // -- The pen -----------------------------------------------------------------------------------
    void ChangeToDynamicPaint();
    void PutPenAway(); // a finger does nothing until something is chosen
    void ChangePaintColor(Colour colour);
    void ChangePaintScale(float radius);

    // -- One finger, in pixels of the screen -------------------------------------------------------
    void MovePaintBrush(Vector2 delta);
    void MoveToPaintBrush(Vector2 pixel); // it went down
    void MoveEndPaintBrush(Vector2 pixel);

    // Shows the garment as it is photographed for its icon; false when it is gone.
    void ClothWearOnModel(const Callback<bool>& shown);
    void SeeGarment(); // as one paints it
    Ref<engine::Camera> Camera() const;

protected:
    void PerFrame() override;
    void AppPaused(bool isPaused) override;

private:
    enum { WithoutPhoto = 1, WithPhoto }; // of the phone
    enum class Operation { Sticker, Photo, Text, Pen };

    void CreateEditClothScene();
    void ShowEditCloth();
    Routine WaitForCloth(Shared<ElementData> cloth, int edit);
    void InitCloth(const Ref<Node>& garment);
    void OfferUnsaved();
    void ShowLoading(bool show);
    void ShowPerson(bool show);
    void Fail(const std::string& name);
    Routine DrawText(int writing);
    void Begin(Operation operation);
    void Step(void (engine::MeshPainting::*step)());
    void EndStroke();
    Vector2 PlaceOf(Vector2 pixel) const;
    bool IsPen() const { return operationType == Operation::Pen; }

    Ref<AvatarStage> stage_;
    Ref<Node> mEditClothScene;
    Ref<PaintObject> mCloth;
    Ref<PaintHitController> mHitController;
    std::vector<Ref<engine::Renderer>> hidden_; // while it is photographed
    Ref<engine::Camera> textCamera_;
    Ref<engine::Label> mText;
    int paintType_ = WithoutPhoto;
    Operation operationType = Operation::Sticker; // what the brush is for
    bool isStroke_ = false;                       // a finger paints
    std::optional<int> pointer_; // of the finger that went down last, until it is lifted
    Vector2 finger_;             // where it was
    bool wasPending_ = false;
    int writing_ = 0;
    int edit_ = 0; // what comes for one before this is too late
    int dir_ = 0;
    bool isLoading_ = false;
    UnsavedWork unsaved_;
    Ref<Node> offering_; // the question about it
};
