#include "editor/modelbuilder/ModelSaving.h"

#include "editor/modelbuilder/RTCEditorMono.h"
#include "net/http/Pages.h"
#include "ui/dialogs/SayWhy.h"

// A lost answer may have been a yes, and nobody can look into the list while they build. Each save has a picture of its own.
static void FindSaved(SharedCall::Form form, const Callback<std::string>& done) {
    constexpr int drafts = 1, published = 2;
    auto isIt = [icon = form["element_icon"]](const Json& row) {
        return !icon.empty() && row["model_icon"].AsText().ends_with(icon);
    };
    auto end = [done](const Json& row) {
        const std::string id = row["element_id"].AsText();
        if (id.empty())
            ModelSaving::SayWhy(Json::Object());
        done(id);
    };
    Pages::Find({"element/elementModelDraft",
                 {{"page", 1}, {"source", form["is_sell"] == "-1" ? drafts : published}},
                 "element_list.list"},
                isIt, Callback<Json>(end), Asking::Busy);
}

void ModelSaving::Save(SharedCall::Form form, const Callback<std::string>& done) {
    if (form["element_id"].empty())
        form.erase("element_id");
    constexpr int model = 12;
    form["element_mesh"] = ToText(model);
    auto saved = [done](const Json& reply) { done(reply["element_info"]["element_id"].AsText()); };
    auto refused = [=](const Json& reply) {
        if (reply.IsNull())
            return FindSaved(form, done);
        SayWhy(reply);
        done("");
    };
    SharedCall::Ask(PROTOCOLS::elementModelUpload, form, Callback<Json>(saved), refused,
                    Asking::Unseen);
}

void ModelSaving::SayWhy(const Json& refusal) { ::SayWhy(refusal, "上传失败"); }

std::string ModelSaving::PublishedId() {
    constexpr int draft = 1;
    const auto& opened = *RTCEditorMono::RtcElement;
    return opened && !opened->isofficial && opened->is_draft != draft
               ? std::string(opened->element_id)
               : "";
}
