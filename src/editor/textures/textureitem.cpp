#include "editor/textures/textureitem.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/gfx/Material.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "home/manager/BuildObject.h"
#include "home/manager/texturedata.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(textureitem, Behaviour, FIELDS(img, state, jb, zs), METHODS(ClickItem))

static PerWorld<Ref<textureitem>> tapped; // the last one: of two for the same part, the later holds

void textureitem::SetData(const Ref<BuildObject>& build, int index,
                          const Shared<::texturedata>& data) {
    mbuild = build;
    curindex = index;
    texturedata = data;
    SetIndexState(data->haved);
    PictureLoader::Show(img, data->mapping_icon, DownType::Texture);
}

void textureitem::SetIndexState(int index) {
    for (int i = 0; i < state->ChildCount(); ++i)
        state->Child(i)->SetActive(i == index);
    auto price = [](const Ref<engine::Label>& label, const std::string& amount) {
        label->ThisNode().Parent()->SetActive(!amount.empty() && amount != "0");
        label->SetText(amount);
    };
    price(jb, texturedata->mapping_jb);
    price(zs, texturedata->mapping_zs);
}

void textureitem::ClickItem() {
    if (!texturedata)
        return;
    *tapped = this;
    std::string name = texturedata->mapping_url;
    auto resources = ResourceManager::GetInstance();
    if (resources->materialdic().contains(name))
        return Apply();
    auto take = [=, this, wanted = texturedata](bool isThere) {
        auto material = isThere ? resources->LoadMaterialByBundle(name) : nullptr;
        if (!material)
            return;
        resources->AddMaterial(name, material);
        bool isOvertaken = *tapped && *tapped != this && (*tapped)->mbuild == mbuild &&
                           (*tapped)->curindex == curindex;
        if (wanted == texturedata && !isOvertaken)
            Apply();
    };
    DownLoadController::GetInstance()->Download(name, {this, take}, DownType::SceneDef, true);
}

void textureitem::Apply() {
    if (!mbuild)
        return;
    auto entry = mbuild->mbuildata ? mbuild->mbuildata->elementData : nullptr;
    if (entry && (entry->isfloor() || entry->iswall()))
        Watcher::Dispatch(MoxEventType::ApplyBuildTextureBar, mbuild, curindex, texturedata);
    else
        mbuild->SaveMaterial(curindex, *texturedata);
}
