// UGCGuideVideoData: one picture or video of the guides for people who build scenes.
#pragma once

class UGCGuideVideoData final : public Record {
    DESCRIBED(UGCGuideVideoData)

    Text id;
    Text scene_id;
    Text category_id;
    Text category_name;
    Text type;
    Text url;
    Text url_img;
    Text url_size;
    Text content;
    Text status;
};
