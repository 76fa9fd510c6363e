/*
 * Keeps in isEnter whether something tagged as the player is inside, and reads the two places from
 * nodes found by name; if one is missing, its place stays as it was.
 */
#include "components/rules/CheckDoor.h"

#include "engine/physics/Collider.h"

DESCRIBE(CheckDoor, Behaviour)

void CheckDoor::FirstRun() {
    isEnter = false;
    for (auto [name, place] : {std::pair{"outbirthpos", &outbirthpos}, {"inbirthpos", &inbirthpos}})
        if (auto mark = ThisNode().Find(name))
            *place = mark->Position();
}

void CheckDoor::OnTriggerEnter(const Ref<engine::Collider>& other) {
    // This and the &= below leave the flag alone when something else passes.
    isEnter |= other->ThisNode().Tag() == "player";
}
void CheckDoor::OnTriggerExit(const Ref<engine::Collider>& other) {
    isEnter &= other->ThisNode().Tag() != "player";
}
