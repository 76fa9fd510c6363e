// Litter falls where the user's avatar stands, and notices avatars only.
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/RigidBody.h"
#include "player/PlayerController.h"
#include "player/RubbishController.h"
#include "tests/World.h"

namespace {

// Time is handed to the litter by hand, and then passers with different tags are moved away from
// it. Noticed counts the lines with "OnTrigger" in the log, so it sees what was reported, whoever
// reported it.
class RubbishTest : public World {
protected:
    long Noticed() const {
        return std::ranges::count_if(
            log, [](const std::string& line) { return line.find("OnTrigger") != line.npos; });
    }
};

} // namespace

TEST_F(RubbishTest, FallsInItsTime) {
    auto litter = RubbishController::GetInstance();
    for (int i = 1; i <= 8; ++i) {
        litter->Timer(0.3f);
        // Steps of 0.3 seconds add up: none after three, the first piece at the fourth and the
        // second at the eighth, as i / 4 rounds down.
        EXPECT_EQ(int(Node::FindBehaviours<Rubbish>().size()), i / 4) << i;
    }
}

TEST_F(RubbishTest, NoticesAvatarsOnly) {
    RubbishController::GetInstance()->Timer(1);
    for (const char* tag : {"dog", "player"}) {
        auto passer = Create<Node>("Passer");
        passer->SetTag(tag);
        passer->Add<engine::CapsuleCollider>();
        passer->Add<engine::RigidBody>()->SetKinematic(true);
        Run(0.1);
        passer->SetPosition({9, 0, 0});
        Run(0.1);
    }
    // The dog must add no line, so both belong to the passer tagged "player", who touches the
    // litter and then leaves.
    EXPECT_EQ(Noticed(), 2);
}
