/*
 * Shows one surface and puts it on when tapped, at once if its material is loaded, otherwise after
 * a download. Choices that still wait are kept in `awaited`, shared by all cells of a world, so
 * they outlast the cell. ClickItem first drops the older choice for the same part, and the
 * callback applies a surface only if its choice is still in the list. Apply then sends walls and
 * floors out as an event and saves other things directly.
 */
#include "editor/textures/textureitem.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "building/BuildingManager.h"
#include "building/LookStep.h"
#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/document/ElementData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(textureitem, Behaviour, FIELDS(img, state, none, jb, zs), METHODS(ClickItem))

namespace {

// What still comes. Of two for the same part the later one holds, whichever is there first.
struct Choice {
    Ref<BuildObject> build;
    int part;
    Shared<texturedata> surface;
};
PerWorld<std::vector<Choice>> awaited;

} // namespace

// Below 0 it is for all parts.
static void Forget(const Ref<BuildObject>& build, int part) {
    std::erase_if(*awaited, [&](const Choice& choice) {
        return choice.build == build && (part < 0 || choice.part == part);
    });
}

static void Apply(const Ref<BuildObject>& build, int part, const Shared<texturedata>& surface) {
    if (!build)
        return;
    // Only for a real surface: below 0 the one tapped is the entry that takes surfaces off.
    if (auto editor = BuildingManager::Current(); editor && part >= 0)
        editor->UseShopMaterial(*surface);
    auto entry = build->mbuildata ? build->mbuildata->elementData : nullptr;
    if (entry && (entry->isfloor() || entry->iswall()))
        return Watcher::Dispatch(MoxEventType::ApplyBuildTextureBar, build, part, surface);
    LookStep::Take({build}, [&] {
        if (part < 0)
            build->TakeOffMaterials();
        else
            build->SaveMaterial(part, *surface);
    });
}

void textureitem::SetData(const Ref<BuildObject>& build, int index,
                          const Shared<::texturedata>& data) {
    mbuild = build;
    // Stored before SetIndexState, which reads the prices from it.
    texturedata = data;
    bool takesOff = data->id == texturedata::TakeOff;
    // -1 stands for all parts from here on: Forget then drops every waiting choice of the thing,
    // and Apply takes all its materials off.
    curindex = takesOff ? -1 : index;
    none->SetActive(takesOff);
    SetIndexState(data->haved);
    PictureLoader::Show(img, data->mapping_icon, DownType::Texture);
}

void textureitem::SetIndexState(int index) {
    for (int i = 0; i < state->ChildCount(); ++i)
        state->Child(i)->SetActive(i == index);
    auto price = [](const Ref<engine::Label>& label, const std::string& amount) {
        // The parent goes too, so an amount that is empty or "0" leaves no bare frame or icon of a
        // price.
        label->ThisNode().Parent()->SetActive(!amount.empty() && amount != "0");
        label->SetText(MainAccountData::MoneyNumShow(engine::ToInt(amount)));
    };
    price(jb, texturedata->mapping_jb);
    price(zs, texturedata->mapping_zs);
}

void textureitem::GiveUp() { awaited->clear(); }

// The panel may close or show something else before it is there.
void textureitem::ClickItem() {
    if (!texturedata)
        return;
    Forget(mbuild, curindex);
    std::string name = texturedata->mapping_url;
    if (curindex < 0 || ResourceManager::GetInstance()->materialdic().contains(name))
        return Apply(mbuild, curindex, texturedata);
    awaited->push_back({mbuild, curindex, texturedata});
    // Saving waits for the surface, but not for ever: without a link it may never come.
    constexpr float Patience = 10;
    auto busy = std::make_shared<Awaited>();
    busy->Set(true);
    // This ends only the wait. The choice stays in `awaited`, so a surface that comes later is
    // still put on.
    engine::CallLater(mbuild, Patience, [busy] { busy->Set(false); });
    auto came = [name, busy, build = mbuild, part = curindex, surface = texturedata](bool isThere) {
        busy->Set(false);
        auto resources = ResourceManager::GetInstance();
        auto material = isThere ? resources->LoadMaterialByBundle(name) : nullptr;
        // Added even if the choice was dropped meanwhile, so that the next tap on this surface
        // needs no download.
        if (material)
            resources->AddMaterial(name, material);
        // Tap A and then B for one part: A's choice is gone, so its arrival erases nothing and is
        // ignored, and only B is applied. The surface is compared as well, or A would use up B's
        // choice.
        bool isWanted = std::erase_if(*awaited, [&](const Choice& choice) {
            return choice.build == build && choice.part == part && choice.surface == surface;
        });
        if (!isWanted || !build)
            return;
        if (material)
            Apply(build, part, surface);
        else
            Toast("加载失败");
    };
    DownLoadController::GetInstance()->Download(name, Callback<bool>(came), DownType::SceneDef,
                                                true);
}
