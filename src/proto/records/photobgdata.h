// photobgdata: a background, an effect or a sticker of photo mode.
#pragma once

class photobgdata : public Record {
    DESCRIBED(photobgdata)

    Text id;
    Text type; // a number
    Text type_name;
    Text url;
    Text icon;
    Text prefab;
    Text font_size;
    Text font_count;
    bool isscene = false;
    Text scene_name;
    Text scene_id;
    int state = 0;
};
