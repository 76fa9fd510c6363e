// PeopleList: people whom the server lists page by page, each on a PersonRow:
//
//   /People: {use: UI/People/people-list}
//   People->Show(PeopleList::Fans, userId);
#pragma once

#include "social/friends/RelatedPeople.h"

class PeopleList final : public RelatedPeople {
    DESCRIBED(PeopleList)

    void Show(Kind kind, const std::string& userId); // whose list; friends are always the user's
    // Who has it in their name or id. It is asked for once nothing else comes for a moment.
    void Search(const std::string& text);
    void SearchIn(const std::string& name);   // the same, among those whom it shows
    void PutToTop(const std::string& userId); // of whom the user follows
    void SortBy(int order);                   // whom the user follows; 0: as the server does

protected:
    void PerFrame() override;
    Kind Lists() const override { return kind_; }
    std::string Whose() const override { return wanted_; }
    void Begin() override;
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void BeginSoon();
    std::string More(const FollowData& person) const;

    Kind kind_ = Found;
    std::string wanted_; // whose they are, or what was searched for
    std::string name_;   // only people with this in their name show
    int order_ = 0;
    std::optional<double> due_;
};
