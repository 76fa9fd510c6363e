// Dongtaifollowplane: people whom the user may like to follow, all of them ticked, and a button that follows those who
// still are.
#pragma once

#include "ui/stack/HiddenPages.h"

class UserRecommendList;
namespace engine {
class Label;
class Picture;
} // namespace engine

class Dongtaifollowuseritem final : public Behaviour {
    DESCRIBED(Dongtaifollowuseritem)

    void InitData(const Shared<UserRecommendList>& user);
    void Click();
    std::string GetFollowId() const; // "" for one who isn't ticked
    const std::string& UserId() const { return userid; }

private:
    Ref<engine::Picture> icon;
    Ref<Node> goufalse, goutrue; // without a tick, and with one
    Ref<engine::Label> name, people;
    std::string userid;
};

class Dongtaifollowplane final : public Behaviour {
    DESCRIBED(Dongtaifollowplane)

    void SetDate(const List<Shared<UserRecommendList>>& users); // fills the list, and shows it
    void SetActive(bool isshow);
    void Close() { SetActive(false); }
    void FinishClick();

protected:
    void Enabled() override { tabs_.HideTabs(); }
    void Disabled() override { tabs_.Show(); }

private:
    void ClearItem();

    Ref<Node> grid, useritem;
    std::vector<Ref<Dongtaifollowuseritem>> dongtaifollowuseritems;
    std::set<std::string> leftOut_; // as the server refused: they get no tick the next time
    HiddenPages tabs_;
};
