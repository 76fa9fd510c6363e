// Contacts: which solid things touch, and who hears when that changes.
#pragma once

#include "engine/physics/BodyWorld.h"
#include "engine/physics/ContactHandler.h"

namespace engine {

class Contacts {
public:
    void Find(const BodyWorld& world); // as the last step left them
    void Tell();
    void Leave(const Collider& gone); // ends what it touches; while it can still be asked

private:
    // One node touching another, told to the first.
    struct Touch {
        Ref<Node> node;
        Ref<Collider> own; // its first that touches
        Contact contact;
    };
    using News = std::pair<Touch, ContactHandler::Call>;
    static void Tell(const News& news);
    void Add(const BodyWorld::Meeting& meeting, bool isFirst);

    std::vector<Touch> touches_, before_;
    std::vector<News> news_;
    std::size_t told_ = 0; // of the news
};

} // namespace engine
