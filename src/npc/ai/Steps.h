// Steps: how people who live in a room move, whoever decides where they go.
#pragma once

namespace engine {
class Animator;
}

namespace Steps {

void TurnTo(Node& person, Vector3 way); // a little in each frame, upright; nothing for no way
void TowardsPoint(Node& person, Vector3 point, float speed);
void Along(Node& person, float speed); // where they look
bool IsAt(const Node& person, Vector3 point);
void Show(const Ref<engine::Animator>& figure, const char* state); // goes on if it shows already

} // namespace Steps
