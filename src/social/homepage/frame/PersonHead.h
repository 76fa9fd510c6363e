// PersonHead: who the person of a page is: their head and name, what they like, and how many follow them.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class JsonUserInfoData;
class ProfileTags;

class PersonHead final : public Behaviour {
    DESCRIBED(PersonHead)

    void Show(const Shared<JsonUserInfoData>& user);
    // Below the name. What leads somewhere has the colour for it, and an arch before it.
    enum class Way { None, ToRoom };
    void ShowPlace(const std::string& text, Way way = Way::None);
    void ShowBlocked(bool isBlocked); // nothing but head and name

    // -- What its pills open ------------------------------------------------------------------------------------
    void ShowVip();
    void ShowTags();

    bool countsLikes = false; // the first number counts likes, not posts

protected:
    void PerFrame() override;

private:
    void ShowFirstTags();
    void ShowCounts();

    Shared<JsonUserInfoData> user_;
    Ref<engine::Picture> Head, Frame;
    Ref<engine::Label> NickName, PlaceText;
    Ref<Node> First, Second, Third, Line1, Line2, Kind, PlaceIcon, Known, LevelPill, VipPill, Tags,
        MoreTags;
    Ref<ProfileTags> TagSheet;
};
