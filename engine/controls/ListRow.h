// ListRow: marks the node of a row that a ListView shows. Rows are used again for other indexes.
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class ListRow final : public Behaviour {
    DESCRIBED(ListRow)

    int Index() const { return index_; }
    const std::string& TemplateName() const { return templateName_; }

    // For lists whose rows change places by themselves: whom or what the row is about, while it is bound. A finger that
    // rests on it when that changes taps nothing.
    void SetThing(const std::string& id);
    const std::string& Thing() const { return thing_; }

    // For the owner: set it once the row's buttons are wired. New rows don't have it.
    bool isInitialised = false;
    // Free space after this row; the list's own gap unless the owner sets it while it binds the row.
    float gap = 0;

private:
    friend class ListView;
    int index_ = -1;
    std::string templateName_, thing_;
};

} // namespace engine
