// VideoScene_Info: the scene in which a video was made.
#pragma once

class VideoScene_Info : public Record {
    DESCRIBED(VideoScene_Info)

    Text scene_id;
    Text scene_name;
    Text scene_icon;
};
