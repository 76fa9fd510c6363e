/*
 * Describes the banner records and unpacks banner_jump, reading an empty Json where it doesn't
 * parse.
 */
#include "hub/HomeBannerData.h"

DESCRIBE(JumpTabData, Record, FIELDS(jump_type, id, gender))
DESCRIBE(HomeBannerData, Record, FIELDS(banner_id, banner_type, banner_url, banner_jump))

void HomeBannerData::ToObj() {
    jumpTabData = engine::FromJson<JumpTabData>(Json::Parse(banner_jump).value_or(Json()));
}
