#include "engine/physics/Contacts.h"

#include "engine/physics/ContactCalls.h"

namespace engine {

void Contacts::Find(const BodyWorld& world) {
    std::swap(touches_, before_);
    touches_.clear();
    for (const auto& meeting : world.Meetings()) {
        Add(meeting, true);
        Add(meeting, false);
    }
    auto isIn = [](const std::vector<Touch>& touches, const Touch& touch) {
        return std::any_of(touches.begin(), touches.end(), [&](const Touch& one) {
            return one.node == touch.node && one.contact.node == touch.contact.node;
        });
    };
    news_.clear();
    for (Touch& touch : before_)
        if (!isIn(touches_, touch)) {
            touch.contact.points.clear();
            news_.emplace_back(touch, ContactHandler::ContactExit);
        }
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
    Touch touch{nodeOf(own), {}};
    if (!HearsContacts(*touch.node, ContactHandler::ContactEnter | ContactHandler::ContactStay |
                                        ContactHandler::ContactExit))
        return;

    Contact& contact = touch.contact;
    contact.node = nodeOf(other);
    if (SimulatedBody* body = BodyWorld::BodyOf(other))
        contact.body = &body->owner;
    float side = isFirst ? 1 : -1;
    contact.velocity = FromBullet(meeting.velocity * -side);
    for (int i = 0; i < contacts.getNumContacts(); ++i) {
        const btManifoldPoint& point = contacts.getContactPoint(i);
        constexpr float near = 0.005f;
        if (point.getDistance() > near && point.getAppliedImpulse() <= 0)
            continue;
        int ownIndex = isFirst ? point.m_index0 : point.m_index1;
        int otherIndex = isFirst ? point.m_index1 : point.m_index0;
        Vector3 normal = FromBullet(point.m_normalWorldOnB * side);
        contact.points.push_back({FromBullet(point.getPositionWorldOnB()), normal,
                                  &BodyWorld::ShapeAt(own, ownIndex).collider,
                                  &BodyWorld::ShapeAt(other, otherIndex).collider});
        contact.impulse += normal * point.getAppliedImpulse();
    }
    if (contact.points.empty())
        return;
    contact.collider = contact.points.front().other;

    // A kinematic body has an object for each of its colliders.
    for (Touch& known : touches_)
        if (known.node == touch.node && known.contact.node == contact.node) {
            known.contact.impulse += contact.impulse;
            known.contact.points.insert(known.contact.points.end(), contact.points.begin(),
                                        contact.points.end());
            return;
        }
    touches_.push_back(std::move(touch));
}

void Contacts::Tell() {
    auto news = std::exchange(news_, {});
    for (const auto& [touch, call] : news) {
        auto function = call == ContactHandler::ContactEnter  ? &ContactHandler::OnContactEnter
                        : call == ContactHandler::ContactStay ? &ContactHandler::OnContactStay
                                                              : &ContactHandler::OnContactExit;
        const Ref<Collider>& other = touch.contact.collider;
        if (touch.contact.node && other && other->IsRunning())
            TellContact(touch.node, call, function, touch.contact);
    }
}

} // namespace engine
