/*
 * Describes the fields with which the records of answers begin.
 */
#include "net/http/BaseResponse.h"

namespace VantaClient {

DESCRIBE(BaseResponse, Record, FIELDS(t, code, message))

} // namespace VantaClient
