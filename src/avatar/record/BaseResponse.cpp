/*
 * Names the fields by which a BaseResponse is described.
 */
#include "avatar/record/BaseResponse.h"

namespace VantaClient {

DESCRIBE(BaseResponse, Record, FIELDS(t, code, message))

} // namespace VantaClient
