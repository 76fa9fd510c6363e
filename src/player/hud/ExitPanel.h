// ExitPanel: asks whoever wants to leave a room, and shows who else is in it, to follow them before.
#pragma once

#include "core/util/Latest.h"
#include "engine/controls/ListView.h"

#include <set>

class ImageCard2View;
struct UserOnLineRecommendList;
namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

// Somebody in the list.
class ExitPanelRow final : public Behaviour {
    DESCRIBED(ExitPanelRow)

    void Show(const Shared<UserOnLineRecommendList>& user);
    void OpenCard();
    void Follow();

private:
    void ShowFollow();

    Ref<engine::Picture> head;
    Ref<engine::Label> nickname;
    Ref<engine::Button> follow;
    Shared<UserOnLineRecommendList> user_;
};

class ExitPanel final : public Behaviour {
    DESCRIBED(ExitPanel)

    // Opens at once: who can't reach the server must get out too.
    void Open(const Callback<>& leave);
    void Stay();
    void Exit();
    void StandAside(const Ref<ImageCard2View>& card); // until that closes

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;

private:
    void ComeBack();
    void OnTurned(const Any& = {}); // the screen
    void Close();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void ShowUsers();
    void ShowRows();
    void OnUsers(const Json& reply);
    void OnLeft(const std::string& whom);
    void OnFollowed(const std::string& whom, const int& follow);

    Ref<engine::ListView> m_listSco_rect;
    Ref<engine::Label> m_lineFriend_text;
    Ref<Node> Box;
    Ref<Node> page_; // the room's, which it returns to
    List<Shared<UserOnLineRecommendList>> users_;
    Callback<> leave_;
    std::set<std::string> left_; // who has left since it opened
    Latest asked_{this};
};
