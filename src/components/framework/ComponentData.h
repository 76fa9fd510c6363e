// ComponentData: the saved settings of one component of a placed object. Each kind has a record class
// of its own, named after its key: "LadderComponent" is saved as a LadderComponentData.
//
//   class TagComponentData final : public ComponentData {   // in namespace ObjComponentConfig
//       DESCRIBED(TagComponentData)
//       Text tag = "0", args = "";
//   };
//   DESCRIBE(TagComponentData, ComponentData, FIELDS(tag, args)) // .cpp; and a line in Classes.cpp
#pragma once

namespace ObjComponentConfig {

class ComponentData : public Record {
    DESCRIBED(ComponentData)
    ENUM_INSIDE(ComponentDataType, componentkey, collidertrigger, istrigger, isInstance, hlstatic,
                colliderboxpos, colliderboxerot, colliderboxscale, iseditor, enabled, defulat,
                priorityLoad)

    Text componentkey = "";
    int collidertrigger = 0; // 1: an untyped behaviour gets a box collider
    Text istrigger = "";     // "1": that box is a trigger
    bool isInstance = false; // the key names a behaviour, or a record to be applied once
    bool hlstatic = false;   // with isInstance: applied once, see StaticApply
    Text colliderboxpos = "0,0,0", colliderboxerot = "0,0,0", colliderboxscale = "1,1,1";
    bool iseditor = false;
    int enabled = 1;      // 1: the behaviour starts enabled
    bool defulat = false; // came with the catalogue's entry, not with the placed object
    int priorityLoad = 0; // 1: set up before the others

    // The box's texts as vectors; zero unless they are three numbers.
    Vector3 getboxpos() const;
    Vector3 getboxerot() const;
    Vector3 getboxscale() const;

    // Any of these fields as a text. Flags are "1" and "0"; whatever isn't "1" switches one off.
    std::string GetData(ComponentDataType type) const { return OldGetData(type); }
    void SetData(ComponentDataType type, const std::string& text); // "null" empties it
    std::string OldGetData(ComponentDataType type) const;
    void OldSetData(ComponentDataType type, const std::string& text);

    virtual void StaticApply(const Ref<Node>&) {}
    virtual void ClearApply(const Ref<Node>&) {}
};

} // namespace ObjComponentConfig
