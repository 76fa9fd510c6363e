#include "editor/modelbuilder/ModelSaving.h"

#include "editor/modelbuilder/RTCEditorMono.h"
#include "net/http/Order.h"
#include "ui/dialogs/SayWhy.h"

void ModelSaving::Save(SharedCall::Form form, const Callback<std::string>& done) {
    if (form["element_id"].empty())
        form.erase("element_id");
    constexpr int model = 12, drafts = 1, published = 2;
    form["element_mesh"] = ToText(model);
    auto saved = [done](const Json& reply) { // or its row, when the answer got lost
        done((reply.Has("element_info") ? reply["element_info"] : reply)["element_id"].AsText());
    };
    auto refused = [done](const Json& reply) {
        SayWhy(reply);
        done("");
    };
    const std::string icon = form["element_icon"]; // another one with each try
    auto isIt = [icon](const Json& row) {
        return !icon.empty() && row["model_icon"].AsText().ends_with(icon);
    };
    Order::Send(PROTOCOLS::elementModelUpload, form,
                Order::In("model " + icon,
                          {"element/elementModelDraft",
                           {{"page", 1}, {"source", form["is_sell"] == "-1" ? drafts : published}},
                           "element_list.list"},
                          isIt),
                Callback<Json>(saved), refused);
}

void ModelSaving::SayWhy(const Json& refusal) { ::SayWhy(refusal, "上传失败"); }

std::string ModelSaving::PublishedId() {
    constexpr int draft = 1;
    const auto& opened = *RTCEditorMono::RtcElement;
    return opened && !opened->isofficial && opened->is_draft != draft
               ? std::string(opened->element_id)
               : "";
}
