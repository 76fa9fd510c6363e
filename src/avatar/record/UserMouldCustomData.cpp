/*
 * Registers the look record's fields by name, so JSON can fill them.
 */
#include "avatar/record/UserMouldCustomData.h"

namespace VantaClient {

DESCRIBE(UserMouldCustomData, Record,
         FIELDS(mould_gender, mould_face, mould_body, mould_wear, element_data))

} // namespace VantaClient
