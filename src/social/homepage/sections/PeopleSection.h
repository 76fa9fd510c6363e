// PeopleSection: whom somebody follows, or with `fans` who follows them.
#pragma once

#include "social/friends/RelatedPeople.h"

class PeopleSection final : public RelatedPeople {
    DESCRIBED(PeopleSection)

protected:
    Kind Lists() const override { return fans ? Fans : Follows; }
    std::string Whose() const override;
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    bool fans = false;
};
