/*
 * Shows one bed: its plants, their effects, the icon to tap and the bars. The manager brings the
 * server's plant to OnLandUpdate; ShowStage then picks the model for its stage, and Plant builds
 * it once it has loaded. PerFrame checks the clock and the user's distance, and refreshes the icon
 * and bars when one of them crosses a line. A tap goes back to the manager, and the answer returns
 * through OnLandUpdate. The shown plants hang below plants_, a node of its own that follows the
 * bed.
 */
#include "inventory/garden/LandObject.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/Fetch.h"
#include "assets/scenebundle/ABLoader.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Tween.h"
#include "engine/templates/Template.h"
#include "home/page/SceneHomeForm.h"
#include "inventory/garden/AnimatorControlMain.h"
#include "inventory/garden/CropBar.h"
#include "inventory/garden/CropProgressBar.h"
#include "inventory/garden/GardenManager.h"
#include "inventory/garden/seedview.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"

DESCRIBE(LandObject, BuildObject)

static constexpr std::string_view Name = "land_"; // and the number

void LandObject::OnInit() {
    BuildObject::OnInit();
    // A second call stops here, or the bed would be listed twice with the manager.
    if (plants_)
        return;
    plants_ = Create<Node>("plants");
    if (mbuildata && !mbuildata->elementbuilddata)
        mbuildata->elementbuilddata = Create<BuildsData>();
    // "land_3" gives 3. A new bed or one with another name stays at 0, which asks the manager for
    // a number.
    if (auto name = mbuildata ? std::string(mbuildata->elementbuilddata->name) : "";
        name.starts_with(Name) && !isnewcreate) // a copy has the name of the first bed
        id_ = std::max(engine::ToInt(name.substr(Name.size())), 0);
    // Set before the bed is announced, since numbering asks for it when two beds claim the same
    // number.
    wasSaved_ = id_ > 0;
    GardenManager::LandObjectCreate(this);
}
// The number is saved with the home, so that the bed keeps its plants when another one goes.
void LandObject::SetNumber(int id) {
    id_ = id;
    if (mbuildata)
        mbuildata->elementbuilddata->name = std::string(Name) + ToText(id);
}
void LandObject::Destroyed() {
    BuildObject::Destroyed();
    // These don't hang below the bed's own node, so they have to be taken away by hand.
    Destroy(plants_);
    if (icon_)
        icon_->Clear();
    for (const Planting& planting : Plantings)
        if (planting.bar)
            planting.bar->Clear();
    GardenManager::LandObjectGone(this);
}
void LandObject::OnHide(bool hide) {
    BuildObject::OnHide(hide);
    Show(!hide);
}
void LandObject::Show(bool show) {
    if (plants_)
        plants_->SetActive(show && !hide());
    if (show)
        return;
    if (icon_)
        icon_->SetVisible(false);
    // ShowBars hides the bars because of this. It also makes PerFrame see a change when the bed is
    // back and the user is still near, and so show everything again.
    isNear = false;
    ShowBars();
}

// -- What grows there ----------------------------------------------------------------------------------------------------

// The server's word, unless the time of its stage has run out since.
int LandObject::StageNow() const {
    // Needs plant_. With stage ends at 100 and 200, a time of 99 gives 1, 150 gives 2 and 200
    // gives Ripe. The larger of clock and server counts, so a plant never falls back behind the
    // server's stage; one that needs help doesn't grow by the clock.
    const double now = MainAccountData::Instance()->ExactServerTime();
    int stage = now >= plant_->stage_end_2 ? plant_data::Ripe : now >= plant_->stage_end_1 ? 2 : 1;
    return plant_->NeedsHelp() ? plant_->stage : std::max(stage, plant_->stage);
}

void LandObject::OnLandUpdate(const Shared<plant_data>& plant) {
    // Read before plant_ is replaced, as only the change from ill to well or back starts a clip.
    bool wasIll = plant_ && plant_->NeedsHelp();
    plant_ = plant;
    seed_ = plant ? plant->mseeddata() : nullptr;
    growTime_ = seed_ ? seed_->GetSeedTimeKey(1) + seed_->GetSeedTimeKey(2) : 0;
    ShowStage();
    if (plant_ && plant_->NeedsHelp() != wasIll) {
        Move(wasIll ? "recovery" : "droop");
        // Does nothing for a plant that has recovered; its colours come back in OnClipEnd.
        Wither();
    }
    ShowHelp();
    ShowBars();
}

void LandObject::ShowStage() {
    // 0 stands for nothing growing, so a bed that is sown or picked counts as a change, too.
    int before = std::exchange(stage_, plant_ ? StageNow() : 0);
    bool isRipe = stage_ == plant_data::Ripe;
    ShowEffect(insecteffect, plant_ && plant_->worm == 1, "3.16insect");
    ShowEffect(flasheffect, isRipe && !plant_->NeedsHelp(), "3.16flash");
    std::string key = seed_ ? seed_->GetSeedPrefabKey(stage_) : "";
    // Two stages may share a model. Then the plants stay, and only ripening gets a clip.
    if (std::exchange(curprefabkey, key) == key) {
        if (isRipe && before != stage_)
            Move("transit");
        return;
    }
    // The list is emptied first: the old plants play their last clip on their own, and later moves
    // of the bed don't reach them.
    for (const Planting& planting : std::exchange(Plantings, {}))
        Leave(planting, key.empty());
    if (!key.empty())
        ABLoader::WhenThere(key, {this, [=, this] {
                                      // Loading takes time. If the key went from A to B and back
                                      // to A, two calls for A may arrive: the first plants, the
                                      // second finds the bed full. A late B finds another key.
                                      if (key == curprefabkey && Plantings.empty())
                                          Plant(key);
                                  }});
}

// One plant for each child of Plantpoint. plant_ is set here, since a key comes only from a seed,
// and a seed only from a plant.
void LandObject::Plant(const std::string& model) {
    auto places = ThisNode().Find("Plantpoint");
    for (Node* place : places ? places->Children() : std::vector<Node*>()) {
        auto plant = engine::BuildTemplate("Model/garden_plant", plants_);
        plant->SetLocalPosition(place->LocalPosition());
        auto made = ResourceManager::GetInstance()->LoadPrefabByBundle(model, plant->Find("Plant"));
        // Seed and stage are kept with the plant, because its last clip is chosen after the bed's
        // own have moved on.
        Planting planting{plant->Get<AnimatorControlMain>(), seed_, stage_, {}, {}};
        planting.moves->Init(made, {this, &LandObject::OnClipEnd});
        // Before Wither below changes the materials, so that there is a healthy look to put back.
        planting.fresh = engine::WornMaterials(plant->GetAllBelow<engine::Renderer>());
        Plantings.push_back(planting);
    }
    Move(plant_->NeedsHelp() ? "droop" : stage_ == plant_data::Ripe ? "transit" : "grow");
    Wither();
    ShowBars();
}

// -- How its plants move and look ----------------------------------------------------------------------------------------

void LandObject::Move(const char* move) {
    for (const Planting& planting : Plantings)
        Move(planting, move);
}
// Hands over the seed's own clip and, unless isOwnOnly, the general one by its plain name.
void LandObject::Move(const Planting& planting, const char* move, bool isOwnOnly) {
    if (planting.moves)
        planting.moves->PlayPlantAnimation(
            planting.seed ? planting.seed->GetSeedAnimationKey(move, planting.stage) : "",
            isOwnOnly ? "" : move);
}

// When the plant is picked, or grows into the next model.
void LandObject::Leave(const Planting& planting, bool isPicked) {
    if (planting.bar)
        planting.bar->Clear();
    if (!planting.moves)
        return;
    Ref<Node> plant = &planting.moves->ThisNode();
    // Replaces the bed's callback before the last clip starts, so that its end removes this plant.
    planting.moves->OnClipEnd = {plant, [plant] { Destroy(plant); }};
    constexpr float longest = 4; // its clip may not come
    engine::CallLater(plant, longest, [plant] { Destroy(plant); });
    // A picked plant may use the general harvest clip; one that makes way for the next model plays
    // only a transit of its seed's own.
    Move(planting, isPicked ? "harvest" : "transit", !isPicked);
}

void LandObject::OnClipEnd() { // a watered plant gets its fresh colours once it has risen
    if (plant_ && !plant_->NeedsHelp())
        for (const Planting& planting : Plantings)
            planting.fresh.PutBack();
}

void LandObject::Wither() {
    if (plant_ && plant_->NeedsHelp())
        for (const Planting& planting : Plantings)
            ChangeTexture(planting.seed ? planting.seed->GetSeedDroopTextureKey(planting.stage)
                                        : "",
                          planting);
}

void LandObject::ChangeTexture(const std::string& key, const Planting& planting) {
    // The renderers are copied, since the list of plants may change before the material arrives.
    // By then the plant may also have been watered, so its need is checked again.
    auto wear = [this, parts = planting.fresh.Renderers()](const Ref<engine::Material>& material) {
        constexpr Colour dry = {0.95f, 0.78f, 0.45f}; // for those without a material for it
        if (!plant_ || !plant_->NeedsHelp())
            return;
        for (const auto& part : parts)
            if (part && material)
                part->SetAllMaterials(material);
            else if (part)
                for (const auto& own : part->OwnMaterials())
                    if (own)
                        own->SetColour("_BaseColor", dry);
    };
    // No key, or a material that didn't come, leads to the dry tint.
    if (key.empty())
        return wear({});
    FetchMaterial(key, {this, wear});
}

// Can be called as often as one likes. The node is there before its content has loaded, so a
// second call meanwhile doesn't load it twice.
void LandObject::ShowEffect(Ref<Node>& shown, bool isWanted, const char* name) {
    if (!isWanted)
        return Destroy(std::exchange(shown, nullptr));
    if (shown)
        return;
    shown = Create<Node>(name, plants_);
    FetchCopy(name, DownType::Fx, {}, shown);
}

void LandObject::AddEffect(const std::string& effectkey) {
    // Not held in a field: several may overlap, and each goes by itself after 2.5 seconds.
    auto came = [](const Ref<Node>& effect) {
        if (effect)
            engine::CallLater(effect, 2.5f, [effect] { Destroy(effect); });
    };
    FetchCopy(effectkey, DownType::Fx, {this, came}, plants_);
}

// -- For who stands there ------------------------------------------------------------------------------------------------

void LandObject::PerFrame() {
    BuildObject::PerFrame();
    if (!plants_)
        return;
    plants_->SetPosition(ThisNode().Position()); // it may be moved about
    plants_->SetRotation(ThisNode().Rotation());
    plants_->SetLocalScale(ThisNode().LocalScale());
    constexpr float reach = 2.2f, sight = 7;
    auto player = OwnPlayer(); // hidden while the home is looked at from above
    // With no active player, or a hidden bed, the distance is endless, which turns off both ranges
    // and so the icon and bars.
    float away = player && player->ThisNode().IsActive() && !hide()
                     ? (player->ThisNode().Position() - ThisNode().Position()).Length()
                     : std::numeric_limits<float>::max();
    // Asked before ShowStage, which sets stage_ to the new value.
    bool grew = plant_ && StageNow() != stage_;
    if (grew)
        ShowStage();
    bool stands = away < reach, sees = away < sight;
    // At 5 metres the user sees the bed but doesn't stand there. The last case tries again each
    // frame while the page that holds the icon isn't open.
    if (grew || stands != enter || sees != isNear || (sees && !icon_)) {
        enter = stands;
        isNear = sees;
        ShowHelp();
        ShowBars();
    }
}

// Everybody who passes sees a plant that needs help. The other icons are for a user who stands there.
void LandObject::ShowHelp() {
    auto page = SceneHomeForm::Instance(); // the page opens after the home
    if (!icon_ && page)
        icon_ = CropBar::Make(&ThisNode(), page->ThisNode().Find("barparent"),
                              {this, &LandObject::OnTap});
    if (!icon_)
        return;
    bool isRipe = plant_ && StageNow() == plant_data::Ripe, isIll = plant_ && plant_->NeedsHelp();
    // The worm goes before the drought, in the same order as in OnTap, so that the icon fits what
    // the tap does. A healthy plant that still grows gets the reap icon as well, but it stays
    // hidden below.
    icon_->InitPlant(!plant_             ? planttooltype::nullland
                     : plant_->worm == 1 ? planttooltype::worm
                     : isIll             ? planttooltype::water
                                         : planttooltype::reap);
    icon_->SetReachable(enter);
    icon_->SetVisible(isIll ? isNear : enter && (!plant_ || isRipe));
}

void LandObject::ShowBars() {
    auto page = SceneHomeForm::Instance();
    // The page is part of the condition, so it is there whenever a bar is made. A bar is made on
    // first need and then only shown or hidden.
    bool grows = plant_ && !plant_->NeedsHelp() && StageNow() < plant_data::Ripe && isNear && page;
    for (Planting& planting : Plantings) {
        if (!planting.bar && grows && planting.moves)
            planting.bar = CropProgressBar::Make(this, &planting.moves->ThisNode(),
                                                 page->ThisNode().Find("barparent"));
        if (planting.bar)
            planting.bar->SetVisible(grows);
    }
}

// A plant with both troubles is rid of its worm first and watered by a later tap. One that still
// grows ignores the tap.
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
