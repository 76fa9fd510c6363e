// RelatedPeople: a list of whom somebody follows, or who follows them. It keeps up with whom the user follows meanwhile,
// and who follows the user.
#pragma once

#include "social/friends/PeopleOpening.h"
#include "social/friends/UserInfoData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class RelatedPeople : public GrowingList {
public:
    DESCRIBED(RelatedPeople)
    using Kind = PeopleOpening::Kind;
    using enum PeopleOpening::Kind;

protected:
    void Created() override;
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    virtual Kind Lists() const { return Found; }
    virtual std::string Whose() const { return ""; } // friends are always the user's
    bool ListsWhomTheUserFollows() const;
    virtual void Begin(); // with the first page

    ListPages<FollowData> pages_;

private:
    Shared<FollowData> RowOf(const std::string& userId) const;
    void OnFollowed(const std::string& whom, const int& follow);
    void OnFan(const std::string& whom);
    void OnTold(const std::string& whom, const std::string& name, const std::string& head);
    void Remove(const std::string& userId);
    void LookForMore();
};
