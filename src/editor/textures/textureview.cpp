/*
 * Offers surfaces for one part of a thing at a time, with a tab for each part and a search. All
 * ways in lead to ShowTabs, which makes the tabs and switches the first one on. That tab calls
 * ShowTextureEditor, which sets the part and asks the server through AskFor; a search asks again
 * for the same part.
 */
#include "editor/textures/textureview.h"

#include "building/BuildObject.h"
#include "components/framework/SpecaMeshData.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/textures/componentitem.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Label.h"
#include "net/http/PROTOCOLS.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"

DESCRIBE(textureview, TextureForm, FIELDS(componentrect, tab, search))

void textureview::OnAwake() {
    TextureForm::OnAwake();
    tab->ThisNode().SetActive(false);
    search->ended.Add({this, &textureview::OnSearch});
}

void textureview::ShowElementBuild(const Ref<BuildObject>& build) {
    ShowTabs(build, 0, int(build->Surfaces().size()));
}

void textureview::ShowElementBuild(const Ref<BuildTextureBar>& bar) {
    int part = bar->mspedata->MeshID;
    // A bar whose mesh has no surface of its own doesn't even open the form.
    if (part < int(bar->m_mbuild->Surfaces().size()))
        ShowTabs(bar->m_mbuild, part, 1);
}

void textureview::ShowTabs(const Ref<BuildObject>& build, int first, int count) {
    OpenForm();
    curbuild = build;
    for (const auto& old : std::exchange(showcomponents, {}))
        Destroy(&old->ThisNode());
    componentrect->SetActive(true); // tabs that are made below a hidden node wouldn't work
    for (int part = first; part < first + count; ++part) {
        auto item = tab->ThisNode().Copy(tab->ThisNode().Parent())->Get<componentitem>();
        item->ThisNode().SetActive(true);
        item->Init(part);
        item->chosen.Add({this, &textureview::ShowTextureEditor});
        showcomponents.push_back(item);
    }
    componentrect->SetActive(count > 1);
    // Needed also when a single tab is hidden, because switching it on is what loads the surfaces.
    if (count > 0)
        showcomponents.front()->SetOn();
}

void textureview::ShowTextureEditor(int part) {
    curindex = part;
    ShowTranslated(ThisNode().Find("Top/Title")->Get<engine::Label>(), "材质:{0}",
                   {ToText(part + 1)});
    // Forgotten with each part, so that the same word can be searched for again in the next one.
    searched_.clear();
    search->SetTextSilently("");
    AskFor("");
}

void textureview::OnSearch(const std::string& text) {
    // Ending the input twice with the same text asks once. While the form is hidden the text isn't
    // stored either, as the exchange is then skipped.
    if (Visible() && std::exchange(searched_, text) != text)
        AskFor(text);
}

void textureview::AskFor(const std::string& text) {
    const std::string thing = curbuild->mbuildata->elementData->element_id;
    // Parts count from 0 here but from 1 for the server: part 2 is asked for as "3".
    Map<std::string, std::string> about{{"element_id", thing}, {"index", ToText(curindex + 1)}};
    if (!text.empty())
        about["search_content"] = text;
    Ask(PROTOCOLS::sceneElementMappingNew, about);
}
