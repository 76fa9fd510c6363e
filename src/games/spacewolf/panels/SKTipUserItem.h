// SKTipUserItem: somebody on the ship: their head, seat and name. A cell needs no name. Its template of the same name is a tag.
#pragma once

class SKUser;
namespace engine {
class Label;
class Picture;
} // namespace engine

class SKTipUserItem final : public Behaviour {
    DESCRIBED(SKTipUserItem)

    void SetInfo(const Shared<SKUser>& user); // the user's own has "(You)"
    void SetInfo(const std::string& url, int sit, const std::string& name); // -1 and "": not shown
    void SetSit(int sit);
    void SetColor(bool isred); // a fellow wolf's
    void SetPosition(float x, float y);
    void SetActive(bool on);
    class engine::Rectangle& Rect() const { return ThisNode().Rectangle(); }

private:
    void SetName(const std::string& name); // with tags

    Ref<engine::Picture> icon;
    Ref<Node> Number;
    Ref<engine::Label> sit, _name;
};
