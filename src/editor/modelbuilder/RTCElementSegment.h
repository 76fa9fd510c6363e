// RTCElementSegment: a model that a user built, published or a draft.
#pragma once

class RTCElementSegment : public Record {
    DESCRIBED(RTCElementSegment)

    Text element_id, element_type_id, element_sub_type_id, element_third_type_id, element_name;
    Text model_icon, model_prefab, element_style, element_shard, element_mesh;
    Text model_shard; // JSON of its materials
    int is_draft = 0;
    Text model_prefab_json; // of a draft
    Text element_jb;
    bool isofficial = false; // set here, not by the server

    bool IsDraft() const { return is_draft == 1; }
};
