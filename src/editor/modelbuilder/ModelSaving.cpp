/*
 * Uploads a model's form and reports its id, and works out from what is opened which entry an
 * upload replaces and which draft is then left over; HowToPublish just names the ids and changes
 * nothing itself.
 */
#include "editor/modelbuilder/ModelSaving.h"

#include "editor/modelbuilder/RTCEditorMono.h"
#include "ui/dialogs/SayWhy.h"

void ModelSaving::Save(SharedCall::Form form, const Callback<std::string>& done) {
    if (form["element_id"].empty())
        form.erase("element_id");
    constexpr int model = 12;
    form["element_mesh"] = ToText(model);
    auto saved = [done](const Json& reply) { done(reply["element_info"]["element_id"].AsText()); };
    auto refused = [=](const Json& reply) {
        SayWhy(reply);
        done("");
    };
    SharedCall::Ask(PROTOCOLS::elementModelUpload, form, Callback<Json>(saved), refused);
}

void ModelSaving::SayWhy(const Json& refusal) { ::SayWhy(refusal, "上传失败"); }

std::string ModelSaving::PublishedId() {
    const auto& opened = *RTCEditorMono::RtcElement;
    return opened && !opened->isofficial && !opened->IsDraft() ? std::string(opened->element_id)
                                                               : "";
}

ModelSaving::Publishing ModelSaving::HowToPublish(bool isAlone) {
    if (!isAlone)
        return {};
    const std::string published = PublishedId(), draft = *RTCEditorMono::element_id;
    if (published.empty())
        return {.replaced = draft, .spentDraft = ""};
    // Draft "7" of the published "5" gives "5" to replace and "7" to delete. When both ids are the
    // same none is spent, or the model just published would be deleted.
    return {.replaced = published, .spentDraft = draft == published ? "" : draft};
}
