/*
 * Dresses the chosen thing in a listed material, a photo or a tint. Each choice is written to
 * m_Componnetdata first; worn_, which was given that record in DataSet, is then told to update,
 * and ShowState redraws the panel last because it reads the mesh's material. The list of materials
 * comes from the server or from vdic. Both a reply and a photo can arrive after another thing has
 * been chosen, so each checks that before it touches the panel.
 */
#include "editor/components/panels/DECMaterialBinderUI.h"

#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "components/album/UniversityMapMaterialList.h"
#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/libraries/ColorListUI.h"
#include "engine/controls/Button.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "scene/document/ElementData.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(DECMaterialBinderUI, FoldingPanel,
         FIELDS(m_mainTexture_Texture, m_color, openTextureList, m_color_button))

void DECMaterialBinderUI::Created() {
    FoldingPanel::Created();
    openTextureList->clicked.Add({this, [this] { HttpWeb({this, &DECMaterialBinderUI::Choose}); }});
    m_color_button->clicked.Add(
        {this, [this] { ColorListUI::Instance()->Enter({this, &DECMaterialBinderUI::OnColour}); }});
}

void DECMaterialBinderUI::DataSet() {
    FlodUiBase::DataSet();
    worn_ = m_selement->ThisNode().GetOrAdd<MaterialBinderComponent>();
    worn_->Init(ComponentClass::MaterialBinderSave, m_selement, m_Componnetdata);
    ShowState();
}

// Closes its lists. The thing keeps the material.
void DECMaterialBinderUI::Exit() {
    FlodUiBase::Exit();
    if (auto palette = ColorListUI::Instance()) // it may have gone with the page
        palette->Exit();
    if (auto album = UniversityMapMaterialList::Instance())
        album->Close();
}

// -- What it wears ---------------------------------------------------------------------------------------------------

void DECMaterialBinderUI::HttpWeb(const Callback<List<Material>>& callback) {
    const std::string id =
        m_selement->elementData ? std::string(m_selement->elementData->element_id) : "";
    // A list that was fetched before answers at once, an empty one too, because only the pointer
    // is tested.
    if (const auto* known = vdic.Get(id))
        return callback(*known);
    auto take = [=, this](const Json& reply) {
        auto materials = List<Material>::Empty();
        for (const Json& one : reply["mapping"].Items()) {
            auto material = Create<AnimatorEditor::PersonList>();
            material->desc = one["mapping_url"].AsText();
            material->info = one["mapping_pkg_name"].AsText();
            material->pathUrl = one["mapping_icon"].AsText();
            materials.push_back(material);
        }
        // Kept before the check below, so a reply that comes too late for the panel still spares
        // the next request for this id.
        vdic[id] = materials;
        if (ThisNode().IsActive() && m_selement && m_selement->elementData &&
            m_selement->elementData->element_id == id) // unless another thing is chosen by now
            callback(materials);
    };
    // vdic gets no entry until a reply has been read, so after a failed request the next tap asks
    // again.
    SharedCall::Ask(PROTOCOLS::sceneElementMapping, {{"element_id", id}, {"index", 1}},
                    Callback<Json>(this, take), &SharedCall::Ignore);
}

void DECMaterialBinderUI::Choose(const List<Material>& materials) {
    if (auto album = UniversityMapMaterialList::Open())
        album->Enter(materials, {this, &DECMaterialBinderUI::Wear}, WearPhoto(), worn_);
}

void DECMaterialBinderUI::Wear(const Material& material) {
    // Tells ShowState to load the icon as DownType::Texture; left true from an earlier photo, it
    // would be loaded as DownType::Mapping.
    m_Componnetdata->isPhoneAlbum = false;
    m_Componnetdata->texture2dDesc = material->desc;
    m_Componnetdata->texture2dIcon = material->pathUrl;
    m_Componnetdata->texture2dName = material->info;
    worn_->UpdateMAtTexture();
    ShowState();
}
Callback<std::string> DECMaterialBinderUI::WearPhoto() {
    // Holds the record and binder of now, since the members point to another thing's once the
    // panel is entered again.
    auto wear = [panel = Ref(this), worn = worn_,
                 data = m_Componnetdata](const std::string& address) {
        data->isPhoneAlbum = true;
        data->texture2dDesc = data->texture2dIcon = address;
        data->texture2dName = Translated("自定义");
        worn->UpdateMAtTexture();
        if (auto editor = BuildingManager::Current())
            editor->buildmanager->openeditor = true; // saved before the photo came
        // Comparing records tells whether the panel still shows this thing; if not, the photo is
        // worn but the panel is left alone.
        if (panel && panel->m_Componnetdata == data)
            panel->ShowState();
    };
    return {worn_, wear};
}
void DECMaterialBinderUI::OnColour(Colour colour) {
    m_Componnetdata->color = colour;
    // Without this flag ShowState would put the material's own _BaseColor back over the picked
    // colour.
    m_Componnetdata->iscolorChange = true;
    worn_->UpdataColor();
    ShowState();
}

void DECMaterialBinderUI::ShowState() {
    auto& data = *m_Componnetdata;
    auto mesh = worn_->Mesh();
    auto material = mesh ? mesh->GetMaterial() : nullptr;
    if (!data.texture2dIcon.empty())
        PictureLoader::Show(m_mainTexture_Texture, data.texture2dIcon,
                            data.isPhoneAlbum ? DownType::Mapping : DownType::Texture);
    else if (material)
        m_mainTexture_Texture->SetTexture(material->GetTexture("_BaseMap"));
    if (!data.iscolorChange && material)
        data.color = material->GetColour("_BaseColor");
    m_color->SetFill(engine::Fill{data.color});
}
