/*
 * Fetches the ready-made models and the kinds and styles from the server, and deletes elements of
 * the user's own. Both fetched things are kept for each world, and later calls are answered from
 * there at once. So a callback may run before the call returns or some time after it, and callers
 * have to cope with both.
 */
#include "editor/modelbuilder/RTCBuildProProxy.h"

#include "net/http/UntilThere.h"
#include "ugc/create/ElementReplies.h"

DESCRIBE(BaseModelMessage, Record,
         FIELDS(model_id, model_name, model_icon, model_prefab, model_mapping, model_mapping_json))

static PerWorld<List<Shared<BaseModelMessage>>> m_baseModeldatas;
static PerWorld<Shared<ElementModelTypeAndStyle>> m_elementModelTypeAndStyle;

void RTCBuildProProxy::GetModelDataList(const Callback<List<Shared<BaseModelMessage>>>& callback) {
    // An empty list counts as not fetched yet, so after an empty reply the next call asks again.
    if (!m_baseModeldatas->empty())
        return callback(*m_baseModeldatas);
    Callback<List<Shared<BaseModelMessage>>> keep = [callback](const auto& models) {
        *m_baseModeldatas = models;
        callback(models);
    };
    SharedCall::Ask(PROTOCOLS::elementModelList, {}, SharedCall::Read("model_list", keep),
                    &SharedCall::SayRefused, Asking::Quiet);
}

void RTCBuildProProxy::GetModelStyleAndType(
    UntilThere& asked, const Callback<Shared<ElementModelTypeAndStyle>>& callback) {
    if (*m_elementModelTypeAndStyle)
        return callback(*m_elementModelTypeAndStyle);
    Callback<Shared<ElementModelTypeAndStyle>> keep = [callback](const auto& kinds) {
        *m_elementModelTypeAndStyle = kinds;
        callback(kinds);
    };
    asked.Ask(PROTOCOLS::elementModelTypes, {}, SharedCall::Read("", keep));
}

void RTCBuildProProxy::ElementMineDelete(const std::string& element_id,
                                         const Callback<bool>& callback) {
    // A refusal reaches the callback as a mere false; its reason is dropped here.
    SharedCall::Ask(
        PROTOCOLS::elementMineDelete, {{"element_id", element_id}},
        [callback](const Json&) { callback(true); }, [callback](const Json&) { callback(false); },
        Asking::Quiet);
}
