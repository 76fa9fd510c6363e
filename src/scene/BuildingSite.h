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
    void AddFloorBuild(const Ref<Node>& thing, const Shared<ItemData>& data);
    void RemoveFloorBuild(const Ref<BuildObject>& build);
    // -- Since it was saved last -----------------------------------------------------------------------------------
    bool BuildUseing(const ElementData& element) const;
    bool HasChanges() const { return !added_.empty(); }
    void ClearDecorateData() { added_.clear(); } // it is saved

    virtual float CurFloorHeight() const = 0;

protected:
    virtual void Join(const Ref<BuildObject>& build) = 0; // it stands on the floor that shows now
    virtual void TellOfChange() {}

private:
    std::vector<Ref<BuildObject>> added_;
};
