// GoodsStage: what goods look like: the user with them on, or a thing alone. A picture in a page that fingers turn, on
// AvatarStage.
//
//   /Stage: {goods-stage: , size: [fill, 1400]}
//   Stage->Show({hat, glasses}); // over what the user wears; {} is their own look again
#pragma once

#include "avatar/stage/AvatarStage.h"
#include "core/util/Latest.h"

namespace engine {
class Picture;
}
class GoodBase;

class GoodsStage final : public Behaviour {
    DESCRIBED(GoodsStage)

    // Each call stands for itself: what it doesn't name comes off. Garments and faces go together; of other goods the
    // first one is shown alone. `done` hears whether all of it could be shown; nobody hears when something else is
    // asked for meanwhile.
    void Show(const List<Shared<GoodBase>>& goods, const Callback<bool>& done = {});
    const List<Shared<GoodBase>>& Shown() const { return shown_; }
    const List<Shared<GoodBase>>& Missing() const { return missing_; } // of what is to be worn

    void SeeGoods(); // as at first, whatever fingers did
    void SeeAll();   // from head to foot, on a whole screen
    // From where one sees what these are about: shoes show the feet. Of several it is the last one.
    AvatarStage::View ViewOf(const List<Shared<GoodBase>>& goods) const;

protected:
    void Created() override;
    void PerFrame() override;

private:
    void OnOwnLook();
    void See(AvatarStage::View view);
    void Dress(const List<Shared<GoodBase>>& goods, const Callback<bool>& done);
    void OnDressed(const List<Shared<GoodBase>>& goods, const Callback<bool>& done);
    void Finish(const List<Shared<GoodBase>>& goods, const Callback<bool>& done);
    void ShowThing(const Shared<GoodBase>& goods, const Callback<bool>& done);
    void ShowFlat(const GoodBase& goods); // its picture from the lists

    Ref<AvatarStage> stage_;
    List<Shared<GoodBase>> shown_, missing_;
    Latest asked_{this};
    bool isBusy_ = false; // with what was asked for last
    float waited_ = 0;    // seconds

    // From the template.
    Ref<Node> Waits;
    Ref<engine::Picture> Flat;
};
