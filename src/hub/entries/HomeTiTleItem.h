// HomeTiTleItem: an entry below the hub's banners. The server says what a tap does: "enterScene|<room>",
// "enterOther|paidui" or "enterTab|3".
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class HomeTitleData;

class HomeTiTleItem final : public Behaviour {
    DESCRIBED(HomeTiTleItem)

    void SetData(const Shared<HomeTitleData>& title);
    void OnClick();

    // For templates whose entry has one fixed place to go to.
    void GoToGroup();
    void OnClickYuYinPipei();
    void OnClickGame();
    void OnClickZhiNengTuiJian();
    void OnClickDaShiJie();

private:
    void EnterRoom();
    void GoToCollection();
    void OnClickPiaDui();
    void GoToShop();
    void OnActivity();
    void GoToAvatar();
    void OnPlayMate();
    void NotOpen();
    void EnterTab();

    // From the template.
    Ref<engine::Label> titletext;
    Ref<engine::Picture> title_icon;

    Shared<HomeTitleData> homeTitleData;
    std::string value_; // behind the "|"
    void (HomeTiTleItem::*action_)() = nullptr;
};
