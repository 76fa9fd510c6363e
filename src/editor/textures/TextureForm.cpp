/*
 * Asks the server for surfaces and builds a panel for each group in the reply, copied from a
 * hidden template. Ask remembers the question, so that the button shown after a refusal can repeat
 * it through AskAgain. Asking and answering both start with ClearView, so panels of two replies
 * don't mix. Derived forms must set curbuild and curindex before they ask, since AddGroup hands
 * both on to the new panels.
 */
#include "editor/textures/TextureForm.h"

#include "building/BuildObject.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/textures/texturepanitem.h"
#include "engine/controls/Button.h"
#include "net/http/SharedCall.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/document/ElementData.h"

DESCRIBE(TextureForm, MoxForm, FIELDS(texturenode, nothing, mitem, failed))

void TextureForm::OnAwake() {
    MoxForm::OnAwake();
    mitem->ThisNode().SetActive(false);
    failed->clicked.Add({this, &TextureForm::AskAgain});
    ThisNode()
        .Find("Top/Close")
        ->Get<engine::Button>()
        ->clicked.Add({this, &TextureForm::OnClickClose});
}

void TextureForm::OnClickClose() {
    CloseForm();
    closed();
}

void TextureForm::ShowSpecialElement(const Ref<BuildTextureBar>& bar) {
    OpenForm();
    curbuild = bar->m_mbuild;
    curindex = 0;
    canTakeOff_ = true;
    Ask(PROTOCOLS::familySceneMapping,
        {{"scene_id", bar->cursceneid},
         {"type", bar->curtype},
         {"element_id", curbuild->mbuildata->elementData->element_id}});
}

void TextureForm::Ask(const std::string& path, const Map<std::string, std::string>& about) {
    path_ = path;
    about_ = about;
    AskAgain();
}

void TextureForm::AskAgain() {
    ClearView();
    // The turn changes before the callbacks are wrapped, so they belong to this question and not
    // to the one before.
    asked_.Next();
    auto refused = [this](const Json&) { failed->ThisNode().SetActive(true); };
    SharedCall::Ask(path_, about_, asked_.IfWanted(this, &TextureForm::OnGetRefreshData),
                    asked_.IfWanted(refused));
}

void TextureForm::OnGetRefreshData(const Json& reply) {
    ClearView();
    for (const Json& group : reply["mapping"].Items())
        AddGroup(group["mapping_type_name"].AsText(),
                 SharedCall::Rows<texturedata>(group["mapping_list"]));
    // Even without groups there is a cell that takes the surface off, so `nothing` appears only
    // where that isn't offered.
    if (mitems.empty() && canTakeOff_)
        AddGroup("材质", {});
    nothing->SetActive(mitems.empty());
}

void TextureForm::AddGroup(const std::string& name, List<Shared<texturedata>> surfaces) {
    // No panels yet means that this is the first group: of three groups with four surfaces each,
    // the first gets five cells.
    if (mitems.empty() && canTakeOff_) {
        auto none = Create<texturedata>();
        none->id = texturedata::TakeOff;
        surfaces.insert(surfaces.begin(), none);
    }
    auto panel = mitem->ThisNode().Copy(texturenode)->Get<texturepanitem>();
    panel->ThisNode().SetActive(true);
    panel->InitDatas(curbuild, curindex, name, surfaces);
    mitems.push_back(panel);
}

void TextureForm::ClearView() {
    nothing->SetActive(false);
    failed->ThisNode().SetActive(false);
    for (const auto& panel : std::exchange(mitems, {}))
        Destroy(&panel->ThisNode());
}
