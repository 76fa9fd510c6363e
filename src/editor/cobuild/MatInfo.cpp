/*
 * Orders a paint by its mapping_id; a refusal is shown to the user here, so callers need not show
 * it again in `failed`.
 */
#include "editor/cobuild/MatInfo.h"

#include "commerce/shop/GoodsOrder.h"
#include "net/http/SharedCall.h"

DESCRIBE(MatInfo, texturedata, FIELDS(mapping_pkg_name))

void MatInfo::Buy(const Callback<Json>& done, const Callback<Json>& failed) const {
    auto refused = [failed](const Json& reply) {
        GoodsOrder::SayRefused(reply);
        failed(reply);
    };
    SharedCall::Ask(PROTOCOLS::sceneElementMappingBuy, {{"mapping_id", std::string(mapping_id)}},
                    done, {refused});
}
