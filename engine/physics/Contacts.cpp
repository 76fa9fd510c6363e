/*
 * Turns the meetings that the world reports into calls on the nodes that listen. Find sees each
 * meeting from both sides, sets the touches against those of the Find before, and files what
 * began, lasts or ended as news. Tell hands that news out afterwards, one by one. Leave may cut in
 * between, even from a handler that Tell is calling: told_ marks how far the news has got, so that
 * Leave can tell the touches already heard of from those that nobody knows yet.
 */
#include "engine/physics/Contacts.h"

#include "engine/physics/ContactCalls.h"

namespace engine {

// News that nobody was told by now is dropped, and what touched at the last call becomes the
// measure for this one.
void Contacts::Find(const BodyWorld& world) {
    std::swap(touches_, before_);
    touches_.clear();
    for (const auto& meeting : world.Meetings()) {
        Add(meeting, true);
        Add(meeting, false);
    }
    // Compares nodes, not colliders: a body that slides from one collider of a floor's body to
    // another goes on touching the same node and hears a stay, no exit and enter.
    auto isIn = [](const std::vector<Touch>& touches, const Touch& touch) {
        return std::any_of(touches.begin(), touches.end(), [&](const Touch& one) {
            return one.node == touch.node && one.contact.node == touch.contact.node;
        });
    };
    // Exits are filed first, so a node that goes from one thing to another within a step hears
    // that it left the old one before it hears of the new one.
    news_.clear();
    for (Touch& touch : before_)
        if (!isIn(touches_, touch))
            news_.emplace_back(touch, ContactHandler::ContactExit);
    for (const Touch& touch : touches_)
        news_.emplace_back(touch, isIn(before_, touch) ? ContactHandler::ContactStay
                                                       : ContactHandler::ContactEnter);
}

// How one side sees the meeting, if anybody there wants to know.
void Contacts::Add(const BodyWorld::Meeting& meeting, bool isFirst) {
    const btPersistentManifold& contacts = *meeting.contacts;
    const btCollisionObject& own = *(isFirst ? contacts.getBody0() : contacts.getBody1());
    const btCollisionObject& other = *(isFirst ? contacts.getBody1() : contacts.getBody0());
    auto nodeOf = [](const btCollisionObject& object) {
        SimulatedBody* body = BodyWorld::BodyOf(object);
        return Ref<Node>(body ? &body->ThisNode()
                              : &BodyWorld::ShapeAt(object, 0).collider.ThisNode());
    };
    Touch touch{nodeOf(own), {}, {}};
    // The exit bit counts too: a node that only hears exits still needs its touches kept, or Find
    // couldn't see them end.
    if (!HearsContacts(*touch.node, ContactHandler::ContactEnter | ContactHandler::ContactStay |
                                        ContactHandler::ContactExit))
        return;

    Contact& contact = touch.contact;
    contact.node = nodeOf(other);
    if (SimulatedBody* body = BodyWorld::BodyOf(other))
        contact.body = &body->owner;
    // Bullet's normal points from the second object to the first, which is right for the first
    // one's view and is turned round for the second's. The velocity takes the opposite sign, as it
    // belongs to the other one.
    float side = isFirst ? 1 : -1;
    contact.velocity = FromBullet(meeting.velocity * -side);
    for (int i = 0; i < contacts.getNumContacts(); ++i) {
        const btManifoldPoint& point = contacts.getContactPoint(i);
        // Bullet keeps points of shapes that are close but apart. A point 0.01 apart counts only
        // if the step pushed there, one 0.003 apart counts in any case.
        constexpr float near = 0.005f;
        if (point.getDistance() > near && point.getAppliedImpulse() <= 0)
            continue;
        int ownIndex = isFirst ? point.m_index0 : point.m_index1;
        int otherIndex = isFirst ? point.m_index1 : point.m_index0;
        Vector3 normal = FromBullet(point.m_normalWorldOnB * side);
        // The place is taken on the second object for both views, so both sides hear of the same
        // spot.
        contact.points.push_back({FromBullet(point.getPositionWorldOnB()), normal,
                                  &BodyWorld::ShapeAt(own, ownIndex).collider,
                                  &BodyWorld::ShapeAt(other, otherIndex).collider});
        // Only the push along the normal is summed; friction isn't in it.
        contact.impulse += normal * point.getAppliedImpulse();
    }
    // Without a point that counts there is no touch, so a pair that touched before gets its exit
    // from Find.
    if (contact.points.empty())
        return;
    contact.collider = contact.points.front().other;
    touch.own = contact.points.front().own;

    // A kinematic body has an object for each of its colliders.
    for (Touch& known : touches_)
        if (known.node == touch.node && known.contact.node == contact.node) {
            // Further meetings of the same two nodes add their points and impulse. The velocity
            // and the first colliders stay those of the meeting that came first.
            known.contact.impulse += contact.impulse;
            known.contact.points.insert(known.contact.points.end(), contact.points.begin(),
                                        contact.points.end());
            return;
        }
    touches_.push_back(std::move(touch));
}

void Contacts::Tell() {
    told_ = 0;
    while (told_ < news_.size()) {
        // Taken out and counted before the call, so that a Leave from within the handler looks
        // only at the news after this one.
        News news = std::move(news_[told_++]);
        Tell(news);
    }
    news_.clear();
}

// Whoever was switched off since hears nothing more, as with triggers.
void Contacts::Tell(const News& news) {
    const auto& [touch, call] = news;
    // Asked at the time of telling, not of finding, since a handler called earlier may have
    // switched off or destroyed one of the two.
    if (!touch.own || !touch.own->IsRunning() || !touch.contact.node || !touch.contact.collider)
        return;
    if (call == ContactHandler::ContactEnter)
        return TellContact(touch.node, call, &ContactHandler::OnContactEnter, touch.contact);
    if (call == ContactHandler::ContactStay)
        return TellContact(touch.node, call, &ContactHandler::OnContactStay, touch.contact);
    Contact ended = touch.contact;
    ended.points.clear();
    TellContact(touch.node, call, &ContactHandler::OnContactExit, ended);
}

void Contacts::Leave(const Collider& gone) {
    // The ends are gathered first and told last, so no handler runs while touches_ is being
    // changed. Touches that belong to the collider itself go without a word.
    std::vector<News> ends;
    std::erase_if(touches_, [&](const Touch& touch) {
        if (touch.contact.collider != &gone)
            return touch.own == &gone;
        ends.emplace_back(touch, ContactHandler::ContactExit);
        return true;
    });
    // Who hasn't heard yet that it came won't hear of it; who hasn't heard yet that it left hears it now.
    for (std::size_t i = told_; i < news_.size(); ++i) {
        // A waiting enter strikes the end for that node, as it never heard of a beginning. A
        // waiting exit is added, because Find has already taken that pair out of touches_. A
        // waiting stay changes nothing: its end is among those gathered above.
        const auto& [touch, call] = news_[i];
        if (touch.contact.collider != &gone)
            continue;
        if (call == ContactHandler::ContactEnter)
            std::erase_if(ends, [&](const News& end) { return end.first.node == touch.node; });
        else if (call == ContactHandler::ContactExit)
            ends.push_back(news_[i]);
    }
    for (const News& end : ends)
        Tell(end);
}

} // namespace engine
