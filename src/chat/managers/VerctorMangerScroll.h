// VerctorMangerScroll: those who help to rule a room, each with a box to tick.
#pragma once

#include "core/timers/Retry.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
class Toggle;
} // namespace engine

class VerctorMangerScroll final : public Behaviour {
    DESCRIBED(VerctorMangerScroll)

    struct VerticalUserSet {
        std::string userid;
        std::string nickname, avatar; // of who isn't here once the server has told them
        bool select = false, isKnown = false;
    };

    void OnClick(const List<Text>& userIds); // shows them
    bool IsEmpty() const { return CommonList.empty(); }
    void SetUserStatus(bool select); // all
    void Add(const std::string& userId);
    void RemoveList(const std::vector<std::string>& userIds);

    std::vector<VerticalUserSet> Ticked() const;
    Listeners<> changed; // who is ticked, or their names

protected:
    void Created() override;

private:
    friend class VerctorMangerItem;
    void AskWho(const std::string& userId);
    void AskForMissing();
    void OnProfile(const std::string& userId, const Json& reply);
    void Select(int index, bool select);
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void ShowAll();

    std::vector<VerticalUserSet> CommonList;
    Retry again_{this, 3}; // for the names that were refused
    Ref<engine::ListView> list_;
    Ref<Node> nothing;
};

class VerctorMangerItem final : public Behaviour {
    DESCRIBED(VerctorMangerItem)

    void SetItemData(const VerctorMangerScroll::VerticalUserSet& user);
    void OnSelect(bool on);

private:
    Ref<engine::Picture> Photo;
    Ref<engine::Label> nickText;
    Ref<engine::Toggle> selectButton;
};
