/*
 * Asks the server for one kept look by its id, puts it on through ElementModule, and calls back
 * after that.
 */
#include "avatar/editor/CustomRoleProxy.h"

#include "avatar/record/ElementModule.h"
#include "net/http/SharedCall.h"

DESCRIBE(CustomRoleProxy, brask::uikit::BaseProxy)
DESCRIBE(CustomRoleModel, brask::uikit::BaseModel)
DESCRIBE(UICharacterProxy, brask::uikit::BaseProxy)

using VantaClient::ElementModule, VantaClient::UserMouldCustomData;

void CustomRoleProxy::UserMouldData(const std::string& mould_id, const Callback<>& completeCb) {
    auto take = [=](const Json& reply) {
        // If mould_data can't be read as a look, a newly created one is worn instead, and
        // completeCb still runs. A failed request goes to Ignore, without completeCb.
        auto look = engine::FromJson<UserMouldCustomData>(reply["mould_data"]);
        ElementModule::WearNow(mould_id, look ? look : Create<UserMouldCustomData>(),
                               ElementModule::Others::HearFromLogin);
        completeCb();
    };
    SharedCall::Ask(PROTOCOLS::mouldData, {{"mould_id", mould_id}}, take, &SharedCall::Ignore);
}
