// BuildingSite: a place that somebody furnishes, a scene or their home. What an editor takes away there stays, unseen,
// as long as the editor is open: the user may want it back.
#pragma once

class BuildObject;
class ElementData;
class ItemData;

class BuildingSite {
public:
    virtual ~BuildingSite() = default;

    // It was just placed, and stays where it is. From `data` comes what is known of it: a copy brings a record.
    virtual void AddFloorBuild(const Ref<Node>& thing, const Shared<ItemData>& data) = 0;
    virtual void RemoveFloorBuild(const Ref<BuildObject>& build) = 0;
    virtual bool BuildUseing(const ElementData& element) const = 0; // since it was saved last
    virtual float CurFloorHeight() const = 0;
};
