// EntityObject: a placed object with materials of its own, which it gets back after it was shown blue, where it may
// stand, or red, where it may not.
// Not in use yet: OnRecovery, ColorModel, curgreen.
#pragma once

#include "building/HGObject.h"
#include "engine/draw/WornMaterials.h"

class ItemData;

class EntityObject : public HGObject {
    DESCRIBED(EntityObject)

    void OnInit() override;
    void OnClear() override;
    Shared<ItemData> mitemdata() const; // none when its data is of another kind

    void InitMaterial();      // these are its own
    void StartSaveMaterial(); // these come back after it was tinted
    void ClearMaterial();     // back to its own

    virtual void OnRecovery() {}
    virtual void BlueModel();
    virtual void RedModel();
    virtual void ColorModel(bool getcolor); // true: also when it isn't tinted
    bool curgreen() const { return greenmodel; }
    bool curred() const { return redmodel; }

    int GetModelFaceCount() const; // triangles
    bool isnewcreate = false;      // fresh from the catalogue

protected:
    static Ref<engine::Material> Tint(const char* name); // of the editor
    static void Paint(const std::vector<Ref<engine::Renderer>>& renderers,
                      const Ref<engine::Material>& material);
    bool BeginTint(bool red); // false when it has that tint

    bool greenmodel = false, redmodel = false;

private:
    engine::WornMaterials Now() const;

    engine::WornMaterials startmaterials, initmaterials;
};
