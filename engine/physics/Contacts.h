// Contacts: which solid things touch, and who hears when that changes.
#pragma once

#include "engine/physics/BodyWorld.h"
#include "engine/physics/ContactHandler.h"

namespace engine {

class Contacts {
public:
    void Find(const BodyWorld& world); // as the last step left them
    void Tell();

private:
    // One node touching another, told to the first.
    struct Touch {
        Ref<Node> node;
        Contact contact;
    };
    void Add(const BodyWorld::Meeting& meeting, bool isFirst);

    std::vector<Touch> touches_, before_;
    std::vector<std::pair<Touch, ContactHandler::Call>> news_;
};

} // namespace engine
