// ParticleBinderData: the effects that somebody bound to a thing of his own making.
#pragma once

#include "proto/records/PersonList.h"

namespace AnimatorEditor {

class ParticleBinderData final : public Record {
    DESCRIBED(ParticleBinderData)

    int triggerType = 0; // kept, not used
    List<Shared<PersonList>> BinderParticles;
};

} // namespace AnimatorEditor
