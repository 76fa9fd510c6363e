// FirstChargeView: the page of the offer for the first top-up.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class ChargeRaid;

// One of the presents.
class Chargetem final : public Behaviour {
    DESCRIBED(Chargetem)

    enum Type { Thing, Diamonds, Coins };
    void SetData(const std::string& icon, Type type, int amount);
    void SetName(const std::string& name);

private:
    Ref<engine::Picture> m_rawImage;
    Ref<engine::Label> m_content_text;
};

class FirstChangeMono final : public Behaviour {
    DESCRIBED(FirstChangeMono)

    void SetObjectCount(const ChargeRaid& offer);
    void SetPaying(bool isPaying);
    void Close();

protected:
    void Created() override;
    void PerFrame() override;

private:
    Ref<Chargetem> NextCell();

    // From the template: two rows for nine presents at most.
    Ref<engine::Button> m_close_but, m_pauMoeny_but;
    Ref<engine::Label> m_discountprice_txt, m_normalprice_txt;
    Ref<Node> layoutTop1Game, layoutTop2Game;

    int count_ = 0;
};

class FirstChargeView final : public brask::uikit::BaseView {
    DESCRIBED(FirstChargeView)
    FirstChargeView() // the purse opens it, too
        : BaseView({.mPrefabPath = "FirstCharge/FirstCharge",
                    .mRootNodeLayer = UILayer::System,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;
    void OnActive() override;
    Ref<FirstChangeMono> firstChange;
};
