// Juno's dog runs along, and over a fence; Milo sees it run, and it is gone when she has put it away.
#include "config/account/MainAccountData.h"
#include "engine/models/PlacedModel.h"
#include "engine/scene/Assets.h"
#include "inventory/bag/BagUse.h"
#include "inventory/pets/SimplePetMgr.h"
#include "inventory/pets/SimplePetSp.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

static Ref<Node> FindDog() {
    auto dog = Node::FindBehaviour<SimplePet::SimplePetSp>();
    return dog ? Ref<Node>(&dog->ThisNode()) : nullptr;
}

static SimplePet::PetGait Gait() {
    auto dog = Node::FindBehaviour<SimplePet::SimplePetSp>();
    return dog ? SimplePet::PetGait(dog->GetAniType()) : SimplePet::PetGait::Stay;
}

// The same in both clients.
static void Fence(float z) {
    auto fence = Create<Node>("Fence");
    fence->SetActive(false); // until it knows what it is
    fence->Add<engine::PlacedModel>()->model =
        *engine::FindAsset<engine::Model>("models/props/deck_rail");
    fence->SetLocalScale({2, 0.6f, 1});
    fence->SetPosition({0, 0, z});
    fence->SetActive(true);
}

void TourDog(Tour& tour) {
    using SimplePet::PetGait;
    Two two(tour, "workshop");
    Fence(-7);
    two.isFirst ? StandAt({0, 0.1f, -5}, 180) : StandAt({3.8f, 0.1f, -5.6f}, 270);
    two.Meet("there");
    if (two.isFirst)
        BagUse::CallPet("2001");
    two.Expect("the dog is there", [] { return bool(FindDog()); }, 15);
    two.Live(2);
    tour.Snap("dog");
    two.Meet("called");

    // Round the fence, as it were.
    if (two.isFirst)
        StandAt({0, 0.1f, -9.5f}, 0);
    two.Expect("it runs", [] { return Gait() == PetGait::Run; });
    two.Expect("it jumps", [] { return Gait() == PetGait::Jump; });
    two.Live(0.4);
    tour.Snap("jumps");
    Vector3 last = FindDog()->Position();
    float farthest = 0;
    two.Expect("it is over the fence, and stands", [&] {
        Vector3 now = FindDog()->Position();
        farthest = std::max(farthest, (now - last).Length());
        last = now;
        return now.z < -7.3f && now.y < 0.2f && Gait() != PetGait::Run;
    });
    two.Say(Format("at most {0} in a frame", farthest));
    constexpr float Leap = 1; // the longest frame takes it 0.4 ahead, a late message further
    two.Expect("it never leaps from place to place", farthest < Leap);
    two.Live(1);
    tour.Snap("over");
    two.Meet("over");
    if (two.isFirst)
        SimplePetMgr::GetInstance()->UnUseFun(OwnId());
    two.Expect("it is gone", [] { return !FindDog(); });
    two.Meet("the end");
}
