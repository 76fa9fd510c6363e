// UIGifPrefab: a gift that fills the screen for a while. It stands on a small stage of its own, far from the world, and
// shows in a picture above all pages.
//
//   UIGifPrefab::Show(gift, {this, &GiftSystem::ShowNextOnScreen}); // which hears of its end
#pragma once

namespace engine {
class RenderTexture;
}
struct CFG_Vantor_Gifts;

class UIGifPrefab final : public Behaviour {
    DESCRIBED(UIGifPrefab)

    static Ref<UIGifPrefab> Show(const Shared<CFG_Vantor_Gifts>& gift, const Callback<>& ended);

protected:
    void LateFrame() override;
    void Destroyed() override;

private:
    void SetData(const Ref<Node>& effect);
    Routine IEEnd(float seconds);

    Shared<CFG_Vantor_Gifts> cFG_Vantor_Gifts;
    Callback<> ended_;
    Ref<Node> stage_, effect_;
    Ref<engine::RenderTexture> seen_;
};
