// AreaWatch: of the user's own avatar: in which parts of a room it is. Each is a trigger, below a node that says of
// what kind they are.
#pragma once

#include "engine/scene/Routine.h"

#include <set>

class AreaWatch : public Behaviour {
protected:
    using Names = std::set<std::string>;
    explicit AreaWatch(std::string_view kind) : kind_(kind) {}
    void Enabled() override;

    const Names& Inside() const { return inside_; }
    virtual void OnChange(const Names& before) = 0;

private:
    Routine Watch();
    Names Find() const;

    std::string kind_;
    Names inside_;
};
