// seedview: which seed to sow on a bed of the garden at home: a card with those that the user has.
#pragma once

#include "proto/records/seeddata.h"

class LandObject;
namespace engine {
class Label;
class Picture;
} // namespace engine

class seedview final : public Behaviour {
    DESCRIBED(seedview)

    static void ShowForm(const Ref<LandObject>& land);
    void InitSeedData(); // also after a refusal
    void CloseForm();
    void OnGenerateCrop(const Shared<seeddata>& seed);

protected:
    void PerFrame() override;

private:
    void InitComplete(const List<Shared<seeddata>>& seeds);
    void OnRefused(const Json& reply);

    Ref<Node> itemprefab, Nothing, Failed;
    Ref<LandObject> showbuild;
};

class SeedItem final : public Behaviour {
    DESCRIBED(SeedItem)

    void Init(const Shared<seeddata>& seed);
    void OnTap();

private:
    Ref<engine::Label> Name;
    Ref<engine::Picture> Icon;
    Shared<seeddata> seed_;
};
