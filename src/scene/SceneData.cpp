/*
 * Describes the fields of saved scene data and reads camera vectors from its flat number list.
 */
#include "scene/SceneData.h"

DESCRIBE(SpecialSceneExtend::TranslateSpecialScene, Record, FIELDS(position, rotate))
DESCRIBE(SpecialSceneExtend, Record, FIELDS(pictrue, fov, width, height, translate))
DESCRIBE(SceneData, Record,
         FIELDS(mbuilds, mfloorhights, camerames, tqv_Extend, lightRenderData, LightShowData,
                sceneskymaterial, ids, md5))

Vector3 SceneData::CameraAt(std::size_t first) const {
    // With six numbers, `first` = 3 reads indices 3 to 5; 4 gives a default vector.
    if (camerames.size() < first + 3)
        return {};
    return {float(camerames[first]), float(camerames[first + 1]), float(camerames[first + 2])};
}
