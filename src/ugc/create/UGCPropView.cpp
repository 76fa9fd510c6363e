/*
 * Fills the tab with a tile for a new model, followed by the models from the server, and brings
 * each choice to OnClickBack. That one is static, since the cells of the user's drafts use it too.
 * It fetches the chosen model by its id, puts it where the builder looks for it and only then
 * sends the message that opens the builder.
 */
#include "ugc/create/UGCPropView.h"

#include "editor/modelbuilder/RTCEditorMono.h"
#include "net/http/SharedCall.h"
#include "room/RoomDoors.h"
#include "ugc/create/UGCDraftScrollView.h"
#include "ugc/create/UgcCreateProxy.h"
#include "ugc/create/UgcGrid.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UGCPropView, UgcTabPage, FIELDS(mUGCList, m_UGCDraftScrollView, waiting),
         METHODS(OnClickCreate, ShowDrafts))

void UGCPropView::OpenForm() {
    // The drafts may still be open from the last visit; the tab starts with its own list.
    m_UGCDraftScrollView->Close();
    UgcTabPage::OpenForm();
}

void UGCPropView::Load() {
    // Without a reply, Works gives just the tile for a new model, which can thus be used during
    // the wait.
    mUGCList->Begin(Works({}));
    waiting->SetActive(true);
    UgcCreateProxy::Get()->GetElementModelSystem({this, &UGCPropView::ShowList}, 1, 100, Refused());
}

List<Shared<RTCElementSegment>> UGCPropView::Models(const Json& reply) {
    auto models = SharedCall::Rows<RTCElementSegment>(reply["element_list"]["list"]);
    // Marked here, on arrival; OnClickBack later carries the mark over to the model it fetches.
    for (const auto& model : models)
        model->isofficial = true;
    return models;
}

void UGCPropView::ShowList(const Json& reply) {
    waiting->SetActive(false);
    mUGCList->Show(Works(reply));
}

std::vector<UgcWork> UGCPropView::Works(const Json& reply) {
    std::vector<UgcWork> works{{.icon = "",
                                .name = "创建模型",
                                .open = {this, &UGCPropView::OnClickCreate},
                                .kind = UgcWork::Kind::New}};
    for (const auto& model : Models(reply))
        works.push_back({.icon = model->model_icon, .name = model->element_name, .open = [model] {
                             OnClickBack(model);
                         }});
    return works;
}

void UGCPropView::ShowDrafts() { m_UGCDraftScrollView->Open(); }

void UGCPropView::OnClickBack(const Shared<RTCElementSegment>& data) {
    const Callback<Shared<RTCElementSegment>> open = [data](const auto& model) {
        // The fetched model is another object than the one in the list, so the mark is copied. For
        // a new model both are empty, and data is not touched.
        if (model)
            model->isofficial = data->isofficial;
        *RTCEditorMono::RtcElement = model;
        SendMessage(GameCustomEvent::Open_RTCBuildProView);
    };
    if (!data)
        return open({});
    auto refused = [](const Json& reply) { // it may have been deleted on another phone
        SayFailed(reply, "模型打不开");
    };
    SharedCall::Ask(PROTOCOLS::elementModelData, {{"element_id", data->element_id}},
                    SharedCall::Read("element_data", RoomDoors::IfStill(open)), refused);
}
