#include "avatar/record/UserFaceData.h"

namespace VantaClient {

DESCRIBE(UserFaceData, Record,
         FIELDS(face_id, face_name, face_desc, face_icon, face_prefab, face_color, face_mapping,
                face_blendshape, face_type_id, face_style))

} // namespace VantaClient
