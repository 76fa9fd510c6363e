/*
 * Turns nodes so that the end of a limb or chain reaches a point, and runs the callbacks that do
 * so in each frame. BendLimb solves two bones directly, BendChain approaches in rounds, and both
 * turn nodes through TurnBy. Callbacks wait in one list for each SolveOrder, and Solve goes
 * through the lists in that order.
 */
#include "engine/animation/Kinematics.h"

#include "engine/base/PerWorld.h"
#include "engine/scene/Frame.h"

namespace engine {

void TurnBy(Node& node, Vector3 from, Vector3 to, float share) {
    Quaternion turn = Quaternion::FromTo(from, to);
    if (share < 1)
        turn = Quaternion::Slerp(Quaternion::Identity, turn, share);
    node.SetRotation(turn * node.Rotation());
}

void BendLimb(Node& upper, Node& lower, Node& end, Vector3 target, Vector3 side) {
    Vector3 start = upper.Position();
    float first = Vector3::Distance(start, lower.Position());
    float second = Vector3::Distance(lower.Position(), end.Position());
    Vector3 way = (target - start).Normalised();
    if (first < 1e-4f || second < 1e-4f || way == Vector3::Zero)
        return;
    // Never quite straight, or the joint would jump out of its line.
    float reach = std::clamp(Vector3::Distance(start, target), std::abs(first - second) * 1.001f,
                             (first + second) * 0.9995f);

    // First the whole limb swings until its end lies on the line to the target; the middle joint
    // is then placed beside that line.
    TurnBy(upper, end.Position() - start, way);
    auto across = [&](Vector3 v) { return v - way * Vector3::Dot(v, way); };
    Vector3 out = across(lower.Position() - start);
    // A joint within a hundredth of the upper bone's length from the line gives no dependable
    // side, so the caller's is taken.
    if (out.Length() < 0.01f * first)
        out = across(side);
    // By the law of cosines: bones of 3 and 4 with a reach of 5 put the joint (9 + 25 - 16) / 10 =
    // 1.8 along the line and 2.4 beside it.
    float along = (first * first + reach * reach - second * second) / (2 * reach);
    float height = std::sqrt(std::max(0.0f, first * first - along * along));
    Vector3 middle = start + way * along + out.Normalised() * height;
    TurnBy(upper, lower.Position() - start, middle - start);
    // The positions are read again here, since turning the upper bone has moved both the joint and
    // the end.
    TurnBy(lower, end.Position() - lower.Position(), start + way * reach - lower.Position());
}

// Each round goes from the last link back to the first and points the end at the target as seen
// from that link. Empty links and the end itself are passed over.
void BendChain(std::span<const ChainLink> links, Node& end, Vector3 target, int rounds) {
    for (int round = 0; round < rounds; ++round)
        for (std::size_t i = links.size(); i-- > 0;)
            if (Node* node = links[i].node.Get(); node && node != &end) {
                Vector3 place = node->Position();
                TurnBy(*node, end.Position() - place, target - place, links[i].share);
            }
}

// -- The stage ---------------------------------------------------------------------------------------

namespace {

void Solve();

struct Solvers {
    Solvers() { OnStage(Stage::Kinematics, &Solve); }
    std::array<std::vector<Callback<>>, 3> work; // by SolveOrder
};
PerWorld<Solvers> solvers;

void Solve() {
    for (auto& list : solvers->work) {
        std::size_t count = list.size(); // what is added from here on waits for the next frame
        for (std::size_t i = 0; i < count; ++i) {
            // A copy, as the work may add to this list and so move its elements while it runs.
            Callback<> one = list[i];
            Guarded("inverse kinematics", [&] { one(); });
        }
        std::erase_if(list, [](const Callback<>& one) { return !one.IsAlive(); });
    }
}

} // namespace

void OnSolve(SolveOrder order, const Callback<>& work) {
    solvers->work[int(order)].push_back(work);
}

void OffSolve(SolveOrder order, const Callback<>& work) {
    // Emptied, not erased: it may be called from inside the loop over the list.
    auto& list = solvers->work[int(order)];
    if (auto there = std::ranges::find(list, work); there != list.end())
        *there = nullptr;
}

} // namespace engine
