// LandObject: a bed in the garden at the user's home. It shows what grows there, and to who stands near what it needs.
#pragma once

#include "building/BuildObject.h"
#include "engine/draw/WornMaterials.h"
#include "inventory/garden/GardenData.h"

class AnimatorControlMain;
class CropBar;
class CropProgressBar;

class LandObject final : public BuildObject {
    DESCRIBED(LandObject)

    void OnInit() override;
    void OnHide(bool hide) override;

    int curlandid() const { return id_; } // by which the server knows it
    bool wasSaved() const { return wasSaved_; }
    void SetNumber(int id);

    void OnLandUpdate(const Shared<plant_data>& plant); // none: nothing grows there
    void AddEffect(const std::string& effectkey);       // over it, for a moment
    const Shared<plant_data>& curplantdata() const { return plant_; }
    int countnum() const { return growTime_; } // how long it takes to ripen, in seconds
    const Ref<CropBar>& Icon() const { return icon_; }
    const Ref<Node>& Plants() const { return plants_; }

    bool isBusy = false; // the server hasn't answered yet

protected:
    void PerFrame() override;
    void Enabled() override { Show(true); }
    void Disabled() override { Show(false); } // taken away, but it may come back
    void Destroyed() override;

private:
    // One of its plants.
    struct Planting {
        Ref<AnimatorControlMain> moves;
        Shared<garden_seed> seed;
        int stage = 0; // of the model
        engine::WornMaterials fresh;
        Ref<CropProgressBar> bar;
    };

    void Show(bool show);
    int StageNow() const;
    void ShowStage();
    void Plant(const std::string& model);
    void Move(const char* move); // see templates/Model/garden_plant.yaml
    static void Move(const Planting& planting, const char* move, bool isOwnOnly = false);
    static void Leave(const Planting& planting, bool isPicked);
    void OnClipEnd();
    void Wither();
    void ChangeTexture(const std::string& key, const Planting& planting);
    void ShowEffect(Ref<Node>& shown, bool isWanted, const char* name);
    void ShowHelp();
    void ShowBars();
    void OnTap();

    int id_ = 0;
    bool wasSaved_ = false; // with its number
    Shared<plant_data> plant_;
    Ref<Node> plants_; // beside the bed, which is saved with all that is below it
    Shared<garden_seed> seed_;
    int growTime_ = 0; // in seconds
    int stage_ = 0;    // that shows
    std::string curprefabkey;
    std::vector<Planting> Plantings;
    Ref<CropBar> icon_;
    Ref<Node> insecteffect, flasheffect;
    bool enter = false;  // the user stands there
    bool isNear = false; // they see how far it is
};
