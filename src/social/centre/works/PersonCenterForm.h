// PersonCenterForm: the page of PersonalCenterController: the user's avatar with what they chose to stand behind it, and
// a panel with their works, which they pull down to dress up.
#pragma once

#include "core/module/MoxForm.h"
#include "server/AskedPerson.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class AvatarStage;
class FanAndFollowView;
class JsonUserInfoData;
class PulledPanel;
class showroleview;

class PersonCenterForm final : public MoxForm {
    DESCRIBED(PersonCenterForm)

    void ShowForm(const Any& args = {}) override;
    void ShowAgain(); // after another page: what was open and listed stays
    void CloseForm() override;
    void ClosePhoto(); // photo mode was before it

    const Ref<AvatarStage>& Avatar() const { return Stage; }

    // -- What its buttons do ------------------------------------------------------------------------------------
    void OpenSetting();
    void OpenPhoto();
    void HomeClick();    // the newer page of the user
    void OnClickModel(); // dresses them up
    void SetGuanZhu();   // whom they follow
    void SetFenShi();    // who follows them
    void ClosePeople();

protected:
    void OnAwake() override;
    void Listen(bool on) override;

private:
    void GetUserInfo();
    void OnUser(const Shared<JsonUserInfoData>& user);
    void OnFollowed(const std::string&, const int&) { GetUserInfo(); }
    void OnFan(const std::string&) { GetUserInfo(); }
    void ShowPeople(bool areFans);

    Ref<AvatarStage> Stage;
    Ref<PulledPanel> inforpan;
    Ref<showroleview> mshowview;
    Ref<engine::Picture> iconitem;
    Ref<engine::Label> nametext, guanzhutext, genshitext;
    Ref<Node> guideslide, settingpan;       // the hint that one can pull; the panel with People
    Ref<Node> preshowsceneview, deleteview; // the pages that cells of scenes open
    Ref<FanAndFollowView> People;
    AskedPerson own_{this, {this, &PersonCenterForm::OnUser}};
};
