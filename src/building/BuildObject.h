// BuildObject: a placed object that can be edited: furniture, floors, lights. The editors move it under the finger,
// turn, scale and colour it, and write down what it has become.
// Not in use yet: GreenModel, LeftRot, LeftLerpRot, FocusOn.
#pragma once

#include "building/EntityObject.h"
#include "building/OperatingStepManager.h"
#include "core/module/HDictionary.h"
#include "engine/physics/Physics.h"

class BuildsData;
class texturedata;
namespace engine {
class Camera;
class Light;
} // namespace engine
namespace MoxSaveMaterial {
class BuildMaterialData;
class SaveMaterialData;
} // namespace MoxSaveMaterial

class BuildObject : public EntityObject, public DecorateStep::IOperatingSteps {
    DESCRIBED(BuildObject)
    using StepType = DecorateStep::StepType;
    using Hit = std::optional<engine::PhysicsHit>;

    void OnInit() override;
    void OnClear() override;
    void OnHide(bool hide) override;

    // -- Its looks -----------------------------------------------------------------------------------------------
    std::vector<Ref<engine::Renderer>> Surfaces() const; // each can have its own material
    void SaveMaterial(int renderer,
                      const texturedata& choice); // nothing unless its material is loaded
    void SaveMaterial(Colour tint);               // of everything
    void TakeOffMaterials();                      // back to how it came
    struct Look {
        // The bundles of those that it was given, by its renderers.
        std::vector<std::string> materials;
        std::optional<Colour> colour; // none when it has its own ones
        List<int> uncoloured;         // those that were covered after it got its colour
        bool operator==(const Look&) const = default;
    };
    Look GetLook() const { return {materials_, maincolor, uncoloured_}; }
    void SetLook(const Look& look);
    void SetMaterial(const std::string& names,
                     const Callback<>& completed); // one for each renderer, with commas

    // -- Being edited: its colliders are off, and a grid shows how much room it takes --------------------------------
    virtual void GetEditor();
    virtual void PlaceBuild(); // the end of it
    virtual void GetModel();   // its colliders are back
    void BlueModel() override; // the grid only
    void RedModel() override;
    void GreenModel(); // all of it

    // -- Its place -------------------------------------------------------------------------------------------------
    void InitPlace(Vector3 position, Vector3 angles, Vector3 scale); // on what is below
    void SetPosAbs();                                                // to the next quarter
    virtual void PlaceCheck(Vector2 pixel);                          // onto what is there
    virtual void Adsorbent(const engine::PhysicsHit& hit);           // its foot comes there
    // On the floor, unless it is small, and not in what stands there.
    void StandAside();
    bool IsFlat() const; // like a carpet, on which other things stand
    Vector3 OwnSize();   // however it is turned
    // To where it is seen at that pixel. `movey`: up and down, else over the ground; `tile`: onto what is there.
    virtual void MoveBuild(Vector2 pixel, bool movey, bool tile);
    float HeightAbove() const;                           // what is below; 0 if nothing is
    void OnBuildToBottom(const Ref<BuildObject>& build); // if it is this one, it falls
    engine::Box GetCenterBound() const;                  // of all of it, without the grid
    void SetMove(Vector3 offset);
    void DragMoveBuild(Vector2 pixel); // there, as far away as it is

    // About an axis of the world: 0 is x, 1 is y. The slow ones are called in each frame.
    virtual void LeftRot(int axis) { Turn(axis, 45); }
    virtual void RightRot(int axis) { Turn(axis, -45); }
    virtual void LeftLerpRot(int axis);
    virtual void RightLerpRot(int axis);
    virtual void UpLerpScale();
    virtual void DownLerpScale();

    void Revoke(StepType type, const Any& data) override;
    void Recovery(StepType type, const Any& data) override;

    // -- What is kept of it ----------------------------------------------------------------------------------------
    bool isTakenAway = false; // it may come back as long as the editor is open, but isn't saved
    Shared<BuildsData> GetSaveData(bool savelocalpos) const; // false: its place in the world
    std::string materialdata() const;
    Shared<MoxSaveMaterial::BuildMaterialData> GetMaterialData() const;
    float getbuildheight() const; // of the part on which the next floor stands; 0 without one
    Vector3 FocusOn(engine::Camera& camera) const; // the camera goes where it sees all of it

    Shared<ItemData> mbuildata;
    // Of its kind, by their places.
    HDictionary<int, Shared<MoxSaveMaterial::SaveMaterialData>> materialdic;
    std::optional<Colour> maincolor; // none when it has its own colours
    bool showeditor = false;         // it stands in a scene of the user's own

protected:
    void LeanOn(const engine::PhysicsHit& wall); // its foot comes there, its back to the wall

    bool iseditor = false;
    Ref<Node> sbnode; // the grid, while it is edited

private:
    void InitBuildMaterial();
    void ReadLooks();
    void ShowLooks();
    void ShowColour();
    void Cover(const std::vector<std::string>& names);
    void CreateBoxSB(int across, int deep);
    Vector3 CentreOffset() const; // from its place to its foot
    void MoveUpAndDown(const engine::Ray& view);
    void MoveOverGround(const engine::Ray& view);
    void Turn(int axis, float degrees);
    void ScaleBy(float factor);
    void Show(bool show);
    void Moved();

    std::vector<std::string> materials_; // the bundles of those that it was given, by its renderers
    List<int> uncoloured_;               // those that were covered after it got its colour
    std::vector<Ref<engine::Light>> dark_; // its lamps, while it is taken away
};
