// temporary measurements
#include "app/Classes.h"
#include "config/tables/DataController.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "player/Player.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include <cstdio>
namespace {
// Puts a player on level ground with a block further off, moves it by input and prints how it goes
// to stderr. Nothing is expected of the numbers; they are there to be read. OwnData stands before
// World among the bases, so it is set up first and goes last.
class FeelTest : protected OwnData, public World {
protected:
    FeelTest() {
        RegisterClasses();
        DataController::CustomArg->AcceleratedSpeed = 12;
        Floor({0, -0.5f, 0}, {50, 1, 50});
        Floor({0, 0.5f, 20}, {10, 1, 4}); // 1 m high block: z 18..22
        auto node = Create<Node>("Player");
        node->SetLayer(engine::Layers::Number("player"));
        auto animator = Create<Node>("Body", node)->Add<engine::Animator>();
        animator->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        auto mover = node->Add<engine::CharacterController>();
        // Half the height of 1.6, which puts the feet at the node's own position.
        mover->SetCentre({0, 0.8f, 0});
        mover->SetSize(0.26f, 1.6f);
        mover->stepOffset = 0.15f;
        mover->skinWidth = 0.01f;
        mover->minMoveDistance = 0.001f;
        mover->slopeLimit = 90;
        // Added last, when the layer, the animator and the mover are already in place.
        player = node->Add<Player>();
        // Lets the player settle on the ground before anything is measured.
        Run(0.5);
    }
    static Ref<Node> Floor(Vector3 place, Vector3 size) {
        auto floor = Create<Node>("Floor");
        floor->SetPosition(place);
        floor->Add<engine::BoxCollider>()->SetSize(size);
        return floor;
    }
    // Runs the frames itself and prints a sample about every 0.05 seconds: the time, the clip, the
    // mean velocity since the sample before and, after the bar, the heading.
    void Trace(const char* what, double frame, double seconds) {
        Vector3 last = player->ThisNode().Position();
        double t = 0, next = 0;
        std::fprintf(stderr, "%s @%.0f:", what, 1 / frame);
        Vector3 from = last; double from_t = 0;
        while (t < seconds) {
            engine::RunFrame(frame);
            t += frame;
            Vector3 now = player->ThisNode().Position();
            // Samples fall on whole frames: at 30 frames a second on every second one, 0.067
            // apart, and at 144 on every eighth, 0.056 apart.
            if (t >= next + 0.0499) {
                // Divides by the time that really passed, so the speeds can be compared between
                // frame rates though the samples lie differently far apart.
                double dt = t - from_t;
                Vector3 v = (now - from) / float(dt);
                std::fprintf(stderr, " %.2f:%s[%.2f %.2f %.2f|%.0f]", t, player->curClipname.c_str(), v.x, v.y, v.z, player->ThisNode().Angles().y);
                from = now; from_t = t; next = t;
            }
        }
        std::fprintf(stderr, "\n");
    }
    Ref<Player> player;
};
}
TEST_F(FeelTest, Trace) {
    // The same course at a low and a high frame rate, so the two printouts can be held side by
    // side.
    for (double frame : {1 / 30., 1 / 144.}) {
        // The second round would otherwise begin where the first one ended. The player starts 0.02
        // above the ground and has 0.3 seconds to come down.
        player->ThisNode().SetPosition({0, 0.02f, 0});
        player->ThisNode().SetAngles({0, 0, 0});
        Run(0.3, frame);
        player->SetInput(0, 1, true);
        Trace("start walk", frame, 0.4);
        player->SetInput(0, 1, false);
        Trace("run", frame, 0.4);
        player->SetInput(1, 0, false);
        Trace("turn 90", frame, 0.5);
        player->SetInput(-1, 0, false);
        Trace("turn back", frame, 0.5);
        player->StopMove();
        Trace("stop", frame, 0.3);
        player->SetInput(0, 1, false);
        Trace("run", frame, 0.3);
        player->Jump();
        Trace("jump running", frame, 1.0);
        // Stands still first, so that this jump shows the upward movement alone, unlike the
        // running one before.
        player->StopMove();
        Run(0.3, frame);
        player->Jump();
        Trace("jump", frame, 1.2);
        // Just above the block, whose top is at height 1. It ends at z = 22, so a run along z
        // leaves it after 2 metres, and the longer trace takes in the fall.
        player->ThisNode().SetPosition({0, 1.02f, 20});
        Run(0.3, frame);
        player->SetInput(0, 1, false);
        Trace("off a ledge", frame, 1.6);
        player->StopMove();
        Trace("stop", frame, 0.2);
    }
}
