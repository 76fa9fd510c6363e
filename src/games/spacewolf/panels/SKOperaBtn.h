// SKOperaBtn: what the user may do in a round on the ship: use what a task needs, report, put to sleep, climb through vents.
// Each button has the children `on` and `off`; while it is off, a tap says why nothing happens.
#pragma once

namespace engine {
class Label;
class TimeRing;
} // namespace engine

class SKOperaBtn final : public Behaviour {
    DESCRIBED(SKOperaBtn)

    void SetActive(bool isshow, bool isgood); // good: of the crew

    // -- For the template ----------------------------------------------------------------------------------------------------
    void KillBtnClick();
    void PoHuaiBtnClick();
    void BaoGaoBtnClick();
    void ShiYongBtnClick();
    void TongDaoBtnClick();

protected:
    void Created() override;

private:
    void ShowKillBtn(bool can);
    void ShowKillBtnPro(float t, float pro); // how long a wolf still waits
    void ShowPoHuaiBtn(bool can);
    void ShowBaoGaobtn(bool can);
    void ShowShiYongBtn(bool can);
    void ShowTongDaoBtn(bool can);
    void HideAllBtn();
    void OnUsed();
    bool May(const Ref<Node>& button, const char* whyNot);

    // From the template.
    Ref<Node> _killbtn, _pohuaiBtn, _baogaoBtn, _shiyongBtn, _tongdaoBtn;
    Ref<Node> waits; // over _killbtn
    Ref<engine::TimeRing> _killfill;
    Ref<engine::Label> _killdaojishi;

    struct {
        Ref<Node> button;
        double since = 0;
    } used_; // the last one that could be
};
