#include "inventory/garden/LandObject.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoader.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Tween.h"
#include "engine/templates/Template.h"
#include "home/page/SceneHomeForm.h"
#include "inventory/garden/CropFarmClick.h"
#include "inventory/garden/GardenManager.h"
#include "inventory/garden/seedview.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"

DESCRIBE(LandObject, BuildObject)

static constexpr std::string_view Name = "land_"; // and the number

static double ServerNow() { return MainAccountData::Instance()->ExactServerTime(); }

void LandObject::OnInit() {
    BuildObject::OnInit();
    if (plants_)
        return;
    plants_ = Create<Node>("plants");
    if (mbuildata && !mbuildata->elementbuilddata)
        mbuildata->elementbuilddata = Create<BuildsData>();
    if (auto name = mbuildata ? std::string(mbuildata->elementbuilddata->name) : "";
        name.starts_with(Name))
        id_ = std::max(engine::ToInt(name.substr(Name.size())), 0);
    wasSaved_ = id_ > 0;
    GardenManager::LandObjectCreate(this);
}
// It is saved with the home: else a bed would get its neighbour's plants once another one is gone.
void LandObject::SetNumber(int id) {
    id_ = id;
    if (mbuildata)
        mbuildata->elementbuilddata->name = std::string(Name) + ToText(id);
}
void LandObject::Destroyed() {
    BuildObject::Destroyed();
    Destroy(plants_);
    if (icon_)
        Destroy(&icon_->ThisNode());
    GardenManager::LandObjectGone(this);
}
void LandObject::OnHide(bool hide) {
    BuildObject::OnHide(hide);
    Show(!hide);
}
void LandObject::Show(bool show) {
    if (plants_)
        plants_->SetActive(show && !hide());
    if (icon_ && !show)
        icon_->Show(CropFarmClick::Offer::Nothing, false);
}

// -- What grows there ----------------------------------------------------------------------------------------------------

// The server's word, unless the time of its stage has run out since.
int LandObject::StageNow() const {
    double now = ServerNow();
    int stage = now >= plant_->stage_end_2 ? plant_data::Ripe : now >= plant_->stage_end_1 ? 2 : 1;
    return plant_->NeedsHelp() ? plant_->stage : std::max(stage, plant_->stage);
}

void LandObject::OnLandUpdate(const Shared<plant_data>& plant) {
    bool wasIll = plant_ && plant_->NeedsHelp();
    plant_ = plant;
    seed_ = plant ? plant->mseeddata() : nullptr;
    growTime_ = seed_ ? seed_->GetSeedTimeKey(1) + seed_->GetSeedTimeKey(2) : 0;
    ShowStage();
    if (plant_ && plant_->NeedsHelp() != wasIll) {
        Move(wasIll ? "recovery" : "droop");
        Wither(!wasIll);
    }
    ShowIcon();
}

void LandObject::Move(const char* clip) {
    for (const auto& plant : moves_)
        if (plant)
            plant->Play(clip);
}
void LandObject::Wither(bool withers) {
    constexpr Colour dry = {0.95f, 0.78f, 0.45f};
    for (const auto& plant : moves_)
        for (const auto& part : plant ? plant->ThisNode().GetAllBelow<engine::Renderer>()
                                      : List<Ref<engine::Renderer>>())
            for (const auto& material : part->OwnMaterials())
                if (material)
                    material->SetColour("_BaseColor", withers ? dry : Colour::White);
}

void LandObject::ShowStage() {
    int before = std::exchange(stage_, plant_ ? StageNow() : 0);
    bool isRipe = stage_ == plant_data::Ripe;
    ShowEffect(insecteffect, plant_ && plant_->worm == 1, "3.16insect");
    ShowEffect(flasheffect, isRipe && !plant_->NeedsHelp(), "3.16flash");
    std::string key = seed_ ? seed_->GetSeedPrefabKey(stage_) : "";
    if (std::exchange(curprefabkey, key) == key) {
        if (isRipe && before != stage_)
            Move("transit");
        return;
    }
    if (key.empty())
        Move("harvest");
    constexpr float seconds = 0.6f; // that it takes
    for (const auto& plant : std::exchange(moves_, {}))
        engine::CallLater(plant, key.empty() ? seconds : 0,
                          [plant] { Destroy(&plant->ThisNode()); });
    if (!key.empty())
        ABLoader::Start(key, ABLoader::Loaded(this, [this, key](const std::string&,
                                                                const Ref<AssetBundle>& bundle) {
                            if (bundle && key == curprefabkey && moves_.empty())
                                Plant(key);
                        }));
}

void LandObject::Plant(const std::string& model) {
    auto places = ThisNode().Find("Plantpoint");
    for (Node* place : places ? places->Children() : std::vector<Node*>()) {
        auto plant = engine::BuildTemplate("Model/garden_plant", plants_);
        plant->SetLocalPosition(place->LocalPosition());
        ResourceManager::GetInstance()->LoadPrefab(model, plant->Find("Plant"), "", true);
        moves_.push_back(plant->Get<engine::ClipPlayer>());
    }
    Move(plant_->NeedsHelp() ? "droop" : "grow");
    Wither(plant_->NeedsHelp());
}

void LandObject::ShowEffect(Ref<Node>& shown, bool isWanted, const char* name) {
    if (!isWanted)
        return Destroy(std::exchange(shown, nullptr));
    if (shown)
        return;
    shown = Create<Node>(name, plants_);
    auto came = [name, place = shown](bool isThere) {
        if (isThere && place)
            ResourceManager::GetInstance()->LoadPrefab(name, place, "", true);
    };
    DownLoadController::GetInstance()->Download(name, {this, came}, DownType::Fx, true);
}

void LandObject::AddEffect(const std::string& effectkey) {
    auto came = [=, this](bool isThere) {
        auto effect = isThere
                          ? ResourceManager::GetInstance()->LoadPrefab(effectkey, plants_, "", true)
                          : nullptr;
        if (effect)
            engine::CallLater(effect, 2.5f, [effect] { Destroy(effect); });
    };
    DownLoadController::GetInstance()->Download(effectkey, {this, came}, DownType::Fx, true);
}

// -- For who stands there ------------------------------------------------------------------------------------------------

void LandObject::PerFrame() {
    BuildObject::PerFrame();
    if (!plants_)
        return;
    plants_->SetPosition(ThisNode().Position()); // it may be moved about
    plants_->SetRotation(ThisNode().Rotation());
    plants_->SetLocalScale(ThisNode().LocalScale());
    constexpr float reach = 2.2f;
    auto player = OwnPlayer(); // hidden while the home is looked at from above
    bool isNear = player && player->ThisNode().IsActive() && !hide() &&
                  (player->ThisNode().Position() - ThisNode().Position()).Length() < reach;
    if (plant_ && StageNow() != stage_)
        ShowStage();
    if (std::exchange(enter, isNear) || isNear)
        ShowIcon();
}

void LandObject::ShowIcon() {
    auto page = SceneHomeForm::Instance(); // it comes after the home
    if (!icon_ && page)
        icon_ = CropFarmClick::Init(std::string(Name) + ToText(id_), &ThisNode(),
                                    {this, &LandObject::OnTap}, page->ThisNode().Find("barparent"));
    if (!icon_)
        return;
    using enum CropFarmClick::Offer;
    auto offer = !plant_                          ? Sow
                 : plant_->worm == 1              ? Worm
                 : plant_->droop == 1             ? Water
                 : StageNow() == plant_data::Ripe ? Pick
                                                  : Grow;
    icon_->Show(offer, enter);
    if (offer == Grow && growTime_ > 0)
        icon_->PrograssFunc(
            float(std::clamp(1 - (plant_->stage_end_2 - ServerNow()) / growTime_, 0., 1.)));
}

void LandObject::OnTap() {
    auto garden = GardenManager::Instance();
    if (!plant_)
        seedview::ShowForm(this);
    else if (plant_->worm == 1)
        garden->WormPlant(this);
    else if (plant_->droop == 1)
        garden->WaterPlant(this);
    else if (StageNow() == plant_data::Ripe)
        garden->ReapPlant(this);
}
