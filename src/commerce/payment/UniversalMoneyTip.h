// UniversalMoneyTip: the user's coins and diamonds, as they are at any moment, and the way to more. Pages have it as
// the component money-bar.
#pragma once

namespace engine {
class Button;
class Label;
} // namespace engine

class UniversalMoneyTip final : public Behaviour {
    DESCRIBED(UniversalMoneyTip)

    void PayMoneyEvent(const Any& value); // the coins and the diamonds

    void Created() override;

private:
    // From the template; each may be missing.
    Ref<engine::Label> m_zs_text, m_jb_text;
    std::vector<Ref<engine::Button>> m_charge_but;

    int curZs = 0, curJb = 0; // that show
};
