/*
 * Lists the record's fields by name for the description of its type.
 */
#include "components/effects/ParticleBinderData.h"

namespace AnimatorEditor {
DESCRIBE(ParticleBinderData, Record, FIELDS(triggerType, BinderParticles))
}
