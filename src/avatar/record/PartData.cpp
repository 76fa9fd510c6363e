/*
 * Copies a part, so its numbers can change without touching the first.
 */
#include "avatar/record/PartData.h"

namespace VantaClient {

DESCRIBE(PartData, Record)

Shared<PartData> PartData::Copy() const { return Create<PartData>(*this); }

} // namespace VantaClient
