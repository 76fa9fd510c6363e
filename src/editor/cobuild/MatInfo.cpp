#include "editor/cobuild/MatInfo.h"

#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(MatInfo, texturedata, FIELDS(mapping_pkg_name))

void MatInfo::Buy(const Callback<Json>& done, const Callback<Json>& failed) const {
    auto refused = [failed](const Json& reply) {
        const std::string code = reply["code"].AsText();
        if (code != "888886" && code != "888888") // that money lacks is said already
            Toast("购买失败");
        failed(reply);
    };
    SharedCall::Ask(PROTOCOLS::sceneElementMappingBuy, {{"mapping_id", std::string(mapping_id)}},
                    done, {refused});
}
