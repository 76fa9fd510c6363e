// NewMainItem: a large button of the hub. The server says what a tap does: "enterScene|<room>" or
// "enterOther|shopcenter".
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class NewMainButtonData;

class NewMainItem final : public Behaviour {
    DESCRIBED(NewMainItem)

    void InitData(const Shared<NewMainButtonData>& button);
    bool HasData() const { return bool(newMainButtonData); }
    void Click();

private:
    void TellGuide(const std::string& shownTitle);
    void EnterRoom(const std::string& roomId);
    void EnterOther(const std::string& page);
    void ToShopCenter();

    // From the template; each may be missing.
    Ref<engine::Picture> icon;
    Ref<engine::Label> title, content;

    Shared<NewMainButtonData> newMainButtonData;
};
