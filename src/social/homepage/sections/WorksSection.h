// WorksSection: what somebody has made besides rooms.
#pragma once

#include "ui/lists/GrowingList.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

ENUM(WorkKind, Shows, Clothes, Actions)

struct Work {
    std::string id, name, icon;
};

class WorksSection final : public GrowingList {
    DESCRIBED(WorksSection)

protected:
    int Count() const override { return int(works_.size() + 2) / 3; }
    bool IsComplete() const override { return isComplete_; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    WorkKind kind = WorkKind::Shows; // from the template
    std::vector<Work> works_;
    bool isComplete_ = false; // the server gives them all at once
};

class WorkCell final : public Behaviour {
    DESCRIBED(WorkCell)

    void Show(const Work& work, WorkKind kind);

private:
    Ref<engine::Picture> Icon, Thing; // a photo fills the cell, a thing has room around it
    Ref<engine::Label> WorkName;
};
