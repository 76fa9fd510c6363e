// VideoCategory: a shelf of ready-made films for screens.
#pragma once

class VideoCategory final : public Record {
    DESCRIBED(VideoCategory)

    Text video_category_id;
    Text video_category_name, video_category_icon, video_category_desc;
};
