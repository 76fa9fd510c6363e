// GoodsStage: what goods look like: the user with them on, or a thing alone. A picture in a page that fingers turn, on
// AvatarStage.
//
//   /Stage: {goods-stage: , size: [fill, 1400]}
//   Stage->Show({hat, glasses}); // over what the user wears; {} is their own look again
#pragma once

class GoodBase;

class GoodsStage final : public Behaviour {
    DESCRIBED(GoodsStage)

    // Each call stands for itself: what it doesn't name comes off. Garments and faces go together; of other goods the
    // first one is shown alone. `done` hears whether all of it could be shown; nobody hears when something else is
    // asked for meanwhile.
    void Show(const List<Shared<GoodBase>>& goods, const Callback<bool>& done = {});
    const List<Shared<GoodBase>>& Shown() const { return shown_; }

private:
    List<Shared<GoodBase>> shown_;
};
