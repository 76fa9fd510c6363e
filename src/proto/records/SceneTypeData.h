// SceneTypeData: a kind of scene that people can publish, and SceneStyleData, a style of one.
#pragma once

class SceneTypeData final : public Record {
    DESCRIBED(SceneTypeData)

    Text scene_type_id;
    Text scene_sub_type_id;
    Text scene_sub_type_name;
};

class SceneStyleData final : public Record {
    DESCRIBED(SceneStyleData)

    Text scene_style_id;
    Text scene_style_name;
};
