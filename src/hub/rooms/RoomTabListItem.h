// RoomTabListItem: a room on the hub: its door, who is inside, and how many like it. A tap opens its page.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class RoomData;

class RoomTabListItem final : public Behaviour {
    DESCRIBED(RoomTabListItem)

    void InitData(const Shared<RoomData>& room); // none hides the cell
    void SetActive(bool show) { ThisNode().SetActive(show); }
    void OnClick();

    void Enabled() override;
    void Disabled() override;

private:
    void ShowIcon();
    void ShowTags();
    void ShowFriends();
    void FadeIn();
    void OnLikes(const std::string& scene_id, const int& zan_num);

    // From the template.
    Ref<engine::Picture> tex;
    Ref<engine::Label> _name, dianzan, human;
    Ref<Node> tagNode; // with "quib", "ugc", "sound" and "game"; it may be missing
    Ref<Node> friendNode, heads, Heart, Person;
    Ref<engine::Label> num;

    Shared<RoomData> roomData;
};

// RoomTabListItemss: a row of them.
class RoomTabListItemss final : public Behaviour {
    DESCRIBED(RoomTabListItemss)

    void InitData(int i, const Shared<RoomData>& room) { items.at(i)->InitData(room); }
    void SetActive(int i, bool show) { items.at(i)->SetActive(show); }

    void Created() override;

private:
    std::vector<Ref<RoomTabListItem>> items;
};
