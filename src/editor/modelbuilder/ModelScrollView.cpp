/*
 * Fills a list with one copied row for each ready-made model; a tap on a row moves the mark to it
 * and has the builder create that model.
 */
#include "editor/modelbuilder/ModelScrollView.h"

#include "config/language/MultipleLanguageManager.h"
#include "editor/modelbuilder/RTCBuildProProxy.h"
#include "editor/modelbuilder/RTCBuilderModelUI.h"
#include "editor/modelbuilder/RTCServices.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ModelItem, Behaviour, FIELDS(rawIcon, m_text, Chosen), METHODS(OnTap))
DESCRIBE(ModelScrollView, Behaviour, FIELDS(m_perfabs))

void ModelItem::SetItemData(const Shared<BaseModelMessage>& itemData) {
    data = itemData;
    PictureLoader::Show(rawIcon, data->model_icon, DownType::Texture);
    ShowTranslated(m_text, data->model_name);
}

void ModelItem::OnTap() {
    // The old mark goes before the new one is set, so a second tap on the same row leaves it
    // marked.
    if (*m_itemButton)
        (*m_itemButton)->Chosen->SetActive(false);
    *m_itemButton = this;
    Chosen->SetActive(true);
    (*IRTCStartMono::Inst)->rTCBuilderModel()->CreateTemplateModel(data->model_prefab);
}

void ModelScrollView::OnClick(const List<Shared<BaseModelMessage>>& list) {
    CommonList = list;
    auto content = m_perfabs->Parent();
    // The template hangs among the rows and has to stay, as each new row is copied from it.
    for (Node* old : content->Children()) // also while the shapes show instead
        if (old != m_perfabs)
            Destroy(old);
    for (const auto& model : list) {
        auto item = m_perfabs->Copy(content);
        // The template is switched off, and its copy would stay hidden too.
        item->SetActive(true);
        item->Get<ModelItem>()->SetItemData(model);
    }
}
