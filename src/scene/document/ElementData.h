// ElementData: a thing of the catalogue that scenes are made of. What is placed somewhere is a BuildsData
// with the id of one.
#pragma once

class ElementData final : public Record {
    DESCRIBED(ElementData)

    Text element_id, element_name, element_desc, element_buy_type;
    Text element_jb, element_zs; // the price in coins and in diamonds
    Text element_category;       // see the questions below
    Text element_type_id, element_sub_type_id, element_third_type_id;
    Text element_gender;
    Text load_level; // "1": it comes before people can walk in the scene
    Text model_id, model_name, model_icon, model_shard;
    Text model_prefab_type; // "2": a model file of its own instead of a bundle
    Text model_prefab;      // the name of its bundle or file
    Text model_operate;     // "1": it can't be moved
    Text model_mesh;        // "3*4"
    Text model_mapping, model_mapping_json, model_mask;
    Text model_components; // JSON: the settings of the components that every copy has
    Text bag_id;
    int haved = 0;  // 1: the user owns it
    int usable = 0; // 2: it stands in the scene that is edited
    Text goods_id;
    int model_size = 0;    // bytes to download
    Json family_structure; // where the guide puts it: a SceneHomeExtendItemData; null for most

    struct Cost {
        int coins = 0, diamonds = 0; // one of the two
    };
    Cost Price() const; // what has none of its own costs as much as most

    bool Is(std::string_view category) const {
        return std::string_view(element_category) == category;
    }
    bool isbronpoint() const { return Is("1"); }
    bool isfloor() const { return Is("2"); }
    bool isdoor() const { return Is("4"); }
    bool isskyobject() const { return Is("35"); }
    bool islight() const { return Is("81"); }
    bool iseffect() const { return Is("82"); }
    bool iswall() const { return Is("117"); }
    bool ismesagepan() const { return Is("121"); }
    bool isphotowall() const { return Is("122"); }
    bool ismusicbox() const { return Is("123"); }
    bool isobjprefab() const { return std::string_view(model_prefab_type) == "2"; }
    bool isdmmshape() const;             // people can hide as one
    bool caneditor(bool ugc) const;      // `ugc`: in a scene of one's own
    Vector2 getmodelmesh() const;        // the two numbers; zero unless there are two
    std::string DecObjectSelect() const; // the three types as "3_19_1"
};
