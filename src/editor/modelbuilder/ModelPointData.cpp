/*
 * Empties both maps of bound data, so that no guid finds an entry any more.
 */
#include "editor/modelbuilder/ModelPointData.h"

#include "components/effects/ParticleBinderData.h"
#include "components/music/MusicController.h"

namespace AnimatorEditor {
void ModelPointData::Clear() {
    MusicSet->clear();
    EffectorSet->clear();
}
} // namespace AnimatorEditor
