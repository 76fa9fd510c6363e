// HoldInArms: who carries a pet about has it in their arms, whatever the rest of them does.
#pragma once

namespace engine {
class Animator;
class AnimatorGraph;
} // namespace engine

// `own` is their graph at other times. Says whether anything is new.
bool HoldInArms(const Ref<engine::Animator>& owner, const Ref<engine::AnimatorGraph>& own,
                bool holds);
