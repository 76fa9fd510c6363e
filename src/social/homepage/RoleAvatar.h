// RoleAvatar: a user's head picture with his name and the frame of his VIP level. It shows the user
// who is signed in, or another one, whose home page opens with a tap.
#pragma once

class MasterData;
namespace engine {
class Label;
class Picture;
} // namespace engine

class RoleAvatar final : public Behaviour {
    DESCRIBED(RoleAvatar)
    RoleAvatar();
    ~RoleAvatar() override;

    // Another user. The callback is for when his home page closes again.
    void InitData(const Shared<MasterData>& masterData, const Callback<>& tojumpotherbackFuc);
    void UpdateInfo(bool isself, const Shared<MasterData>& masterData);
    void Click();
    // The frame of a VIP level; "" for none. Around somebody's head it is shown by VipFrame.
    static std::string GetUrl(int lv);
    // None once the time is over, in server seconds. 0: some answers leave it out.
    static std::string GetUrl(int lv, int endTime);

    void FirstRun() override;

private:
    void OnUserChanged(const bool& isself, const Shared<MasterData>& masterData);
    void ShowFrame(int level, int endTime);

    Ref<engine::Label> _name;
    Ref<engine::Picture> _vip;
    Ref<engine::Picture> _icon;
    bool ISSELF = false;
    bool CanClick = false;
    std::string userid;
    Callback<> tojumpotherbackFuc;
    static PerWorld<Map<int, std::string>> vipleveliconurl;
};
