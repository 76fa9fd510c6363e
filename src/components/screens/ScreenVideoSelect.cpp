#include "components/screens/ScreenVideoSelect.h"

namespace AnimatorEditor {

DESCRIBE(ScreenVideoSelect, Record,
         FIELDS(videoId, videoName, video_url, video_img, video_type, isaddLink, type, guid,
                videoLimit))

} // namespace AnimatorEditor
