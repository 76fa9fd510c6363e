#include "editor/modelbuilder/ModelPointData.h"

#include "components/music/MusicController.h"

namespace AnimatorEditor {
void ModelPointData::Clear() { MusicSet->clear(); }
} // namespace AnimatorEditor
