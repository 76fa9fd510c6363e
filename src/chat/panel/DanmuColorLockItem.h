// DanmuColorLockItem: a colour in which what the user says stands over their head. Some are for VIPs only.
#pragma once

struct CFG_vantor_VIP_Prerogative;
namespace engine {
class ColourDot;
class Toggle;
} // namespace engine

class DanmuColorLockItem final : public Behaviour {
    DESCRIBED(DanmuColorLockItem)

    // Of the entry: `power_extend` is the colour, `open_level` the VIP level that it takes.
    using Entry = Shared<CFG_vantor_VIP_Prerogative>;
    static bool IsOpen(const Entry& entry);
    static Colour ColourOf(const CFG_vantor_VIP_Prerogative& entry);

    void SetData(const Entry& entry, bool isChosen);
    void OnChosen(bool on);
    void OnLocked();

private:
    Entry dataPre;
    Ref<engine::Toggle> m_colot_but;
    Ref<engine::ColourDot> m_rectColor;
    Ref<Node> m_lock_but; // lies over it
};
