// RoomsSection: the rooms that somebody made, two in a row. On one's own page there is more to do with them: see
// MyCenterSceneItem.
#pragma once

#include "proto/records/SceneListData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class RoomsSection : public GrowingList {
public:
    DESCRIBED(RoomsSection)

    void OnShut(const std::string& roomId); // drops the room, and asks whether it is still there

protected:
    int Count() const override { return int(pages_.rows.size() + 1) / 2; }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

    ListPages<SceneListData> pages_;
};

// One of them. A tap walks in.
class RoomCell : public Behaviour {
public:
    DESCRIBED(RoomCell)

    virtual void Show(const Shared<SceneListData>& room);
    virtual void Enter();

protected:
    Shared<SceneListData> data;

private:
    Ref<engine::Picture> Icon;
    Ref<engine::Label> RoomName, Visits;
};
