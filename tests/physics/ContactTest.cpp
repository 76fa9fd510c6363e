/*
 * Checks what handlers are told when colliders touch, overlap and part. Ear, added to nodes as a
 * behaviour, writes each message into one string, so a test compares who came and went, and in
 * which order, at once. The tests change the scene, run the physics for a few steps and then read
 * these strings. They cover triggers, solid contacts, layers, things that vanish while they touch,
 * and handlers that destroy things in the middle of a message.
 */
#include "engine/physics/CharacterController.h"
#include "engine/physics/ContactHandler.h"
#include "engine/physics/Physics.h"
#include "tests/physics/Things.h"

using engine::Collider;
using engine::Contact;

namespace {

// Writes down what it hears.
class Ear : public Behaviour, public engine::ContactHandler {
    DESCRIBED(Ear)
    std::string heard;
    int stays = 0;
    // Keeps the newest contact, so that a test can look at it after the handler has returned; the
    // next hit overwrites it.
    Contact last;
    void Note(const std::string& what, const Node& node) { heard += what + node.Name() + " "; }

    std::function<void(const Ref<Collider>&)> onEnter;

    void OnTriggerEnter(const Ref<Collider>& other) override {
        Note("+", other->ThisNode());
        // Called after the note is written, so that a "-" which the callback causes comes behind
        // its "+".
        if (onEnter)
            onEnter(other);
    }
    void OnTriggerStay(const Ref<Collider>&) override { ++stays; }
    void OnTriggerExit(const Ref<Collider>& other) override { Note("-", other->ThisNode()); }
    void OnContactEnter(const Contact& contact) override {
        last = contact;
        Note("hit ", *contact.node);
    }
    void OnContactExit(const Contact& contact) override { Note("left ", *contact.node); }
};
DESCRIBE(Ear, Behaviour)

class Breaks : public Behaviour, public engine::ContactHandler {
    DESCRIBED(Breaks)
    void OnContactEnter(const Contact& contact) override {
        DestroyNow(contact.node);
        // Its own node goes last, as this behaviour ends with it and must not be used afterwards.
        DestroyNow(&ThisNode());
    }
};
DESCRIBE(Breaks, Behaviour)

} // namespace

using ContactTest = Things;

TEST_F(ContactTest, TriggersTellWhoComesAndGoes) {
    auto zone = Block("zone", {5, 0, 0}, {2, 2, 2});
    zone->SetTrigger(true);
    auto atZone = zone->ThisNode().Add<Ear>();
    Block("pillar", {5, 0, 0.8f}, {0.3f, 5, 0.3f}); // neither of the two ever moves
    auto silent = Block("silent", {5, 0, 0}, {2, 2, 2});
    silent->SetTrigger(true);
    silent->ThisNode().SetLayer(engine::Layers::Number("Effects"));
    auto atSilent = silent->ThisNode().Add<Ear>();
    // This switches the pair of layers off for the whole physics, so the zone named silent must
    // hear nothing of the box that passes through it.
    engine::Physics::SetLayersMeet(engine::Layers::Number("Effects"), 0, false);

    // Its collider is below its body, and both nodes hear.
    auto cart = Create<Node>("cart");
    auto box = Block("box", {}, {1, 1, 1});
    box->ThisNode().SetParent(cart);
    auto body = cart->Add<RigidBody>();
    body->usesGravity = false;
    auto atCart = cart->Add<Ear>(), atBox = box->ThisNode().Add<Ear>();
    body->SetVelocity({5, 0, 0});
    Run(1);
    EXPECT_EQ(atZone->heard, "+box ");
    EXPECT_EQ(atCart->heard, "+zone ");
    EXPECT_EQ(atBox->heard, "+zone ");
    // The box touches the zone when its middle is at 3.5, after 0.7 s. The 0.3 s left of the first
    // second are 15 steps of 0.02 s.
    EXPECT_NEAR(atZone->stays, 15, 2);
    Run(1);
    EXPECT_EQ(atZone->heard, "+box -box ");
    EXPECT_EQ(atSilent->heard, "");

    // Characters are noticed too. Who is switched off leaves.
    auto person = Create<Node>("person");
    person->SetPosition({5, 0, 0});
    auto mover = person->Add<engine::CharacterController>();
    atZone->heard.clear();
    Run(0.1);
    // Switching the collider off inside the zone must count as leaving, and switching it on as
    // coming, though the person never moves.
    mover->SetEnabled(false);
    Run(0.1);
    mover->SetEnabled(true);
    Run(0.1);
    EXPECT_EQ(atZone->heard, "+person -person +person ");
    person->SetPosition({9, 0, 0});
    Run(0.1);
    EXPECT_EQ(atZone->heard, "+person -person +person -person ");
    atZone->heard.clear();

    // Somebody who rides in a thing, as its child, still counts as another body.
    zone->ThisNode().Add<RigidBody>()->SetKinematic(true);
    person->SetParent(&zone->ThisNode());
    person->SetLocalPosition({});
    Run(0.1);
    // The pillar still stands in the zone and must not be told, even now that the zone has a body.
    EXPECT_EQ(atZone->heard, "+person ");
}

// Each way in which something can go while it touches others, and what these and it hear.
TEST_F(ContactTest, WhatGoesLeaves) {
    int other = engine::Layers::Number("Effects");
    engine::Physics::SetLayersMeet(other, 0, false);
    struct Way {
        const char* name;
        std::function<void(Node&)> go;
        // What the crate itself hears as it goes. Only the change of layer leaves it a working
        // collider, and so only then it is told that it left the two others.
        const char* itHears;
    };
    for (const Way& way : {
             Way{"collider off", [](Node& node) { node.Get<Collider>()->SetEnabled(false); }, ""},
             Way{"node off", [](Node& node) { node.SetActive(false); }, ""},
             Way{"layer", [&](Node& node) { node.SetLayer(other); }, "-zone left floor "},
             Way{"destroyed", [](Node& node) { Destroy(&node); }, ""},
             Way{"collider destroyed", [](Node& node) { Destroy(node.Get<Collider>()); }, ""},
         }) {
        SCOPED_TRACE(way.name);
        auto floor = Floor(), zone = Block("zone", {0, 0, 0}, {4, 4, 4});
        zone->SetTrigger(true);
        auto atFloor = floor->ThisNode().Add<Ear>(), atZone = zone->ThisNode().Add<Ear>();
        Ref<Node> crate = &Crate({0, 0.5f, 0})->ThisNode();
        auto atCrate = crate->Add<Ear>();
        Run(0.1);
        EXPECT_EQ(atFloor->heard, "hit crate ");
        EXPECT_EQ(atZone->heard, "+crate ");
        // Drops the news of its arrival, so that what follows holds only what the way of going
        // causes.
        atCrate->heard.clear();
        way.go(*crate);
        // Two steps are enough for the news to arrive; the others must hear it even if the crate
        // no longer exists.
        Run(0.04);
        EXPECT_EQ(atFloor->heard, "hit crate left crate ");
        EXPECT_EQ(atZone->heard, "+crate -crate ");
        // Empty once the node was destroyed, and then there is nobody left to ask or to bring
        // back.
        if (atCrate) {
            EXPECT_EQ(atCrate->heard, way.itHears);
            // It comes back where it was, and is noticed without a move.
            atZone->heard.clear();
            // Undoes each of the ways at once, whichever it was. Only a destroyed collider can't
            // come back, and then the zone must stay silent.
            crate->SetActive(true);
            crate->SetLayer(0);
            if (auto collider = crate->Get<Collider>())
                collider->SetEnabled(true);
            Run(0.04);
            EXPECT_EQ(atZone->heard, crate->Get<Collider>() ? "+crate " : "");
        }
        // The next way builds its own floor, zone and crate at the same places, and leftovers
        // would add to what these hear.
        for (const Ref<Node>& node :
             {crate, Ref<Node>(&floor->ThisNode()), Ref<Node>(&zone->ThisNode())})
            DestroyNow(node);
    }
}

// Who hears that something came hears that it goes, also when the first one that hears ends it.
TEST_F(ContactTest, GoingInTheMiddleOfTheNews) {
    for (bool destroys : {false, true}) {
        std::vector<Ref<Ear>> ears;
        Ref<Node> guest = &Block("guest", {}, {1, 1, 1})->ThisNode();
        // The zones have no bodies, so the guest needs one for them to notice it; being kinematic,
        // it stays where it is.
        guest->Add<RigidBody>()->SetKinematic(true);
        for (int i = 0; i < 3; ++i) {
            auto zone = Block("zone", {}, {2, 2, 2});
            zone->SetTrigger(true);
            ears.push_back(zone->ThisNode().Add<Ear>());
            // Only the middle zone ends the guest, by copies of i and destroys. The other two may
            // get their news before or after that, which is why hearing nothing is as good as
            // hearing both.
            ears.back()->onEnter = [=](const Ref<Collider>& other) {
                if (i == 1 && destroys)
                    DestroyNow(other);
                else if (i == 1)
                    other->SetEnabled(false);
            };
        }
        Run(0.1);
        for (const Ref<Ear>& ear : ears) {
            // A lone "+guest " is what must not happen: that zone would believe for ever that
            // somebody is inside.
            EXPECT_TRUE(ear->heard == "+guest -guest " || ear->heard.empty()) << ear->heard;
            DestroyNow(&ear->ThisNode());
        }
        DestroyNow(guest);
    }
}

TEST_F(ContactTest, SolidThingsTellHowHardTheyMet) {
    Floor();
    auto ball = Ball({0, 2, 0});
    ball->mass = 3;
    auto atBall = ball->ThisNode().Add<Ear>();
    Run(0.7);
    EXPECT_EQ(atBall->heard, "hit floor ");
    const Contact& contact = atBall->last;
    // The ball's radius is 0.25, so from 2 it falls 1.75 m and arrives with about 5.86 m/s after
    // 0.6 s. With a mass of 3 the impulse that stops it is about 17.6.
    float speed = std::sqrt(2 * 9.81f * 1.75f);
    EXPECT_NEAR(contact.impulse.y, 3 * speed, 1.5f);
    EXPECT_NEAR(contact.velocity.Length(), speed, 0.4f);
    ASSERT_EQ(contact.points.size(), 1u);
    EXPECT_NEAR(contact.points[0].place.y, 0, 0.01f);
    EXPECT_EQ(contact.points[0].normal, Vector3::Up);
    // The floor is a collider without a rigid body, so there is none to tell of.
    EXPECT_FALSE(contact.body);

    // After 0.2 s at 4 m/s upwards it is about 0.6 m above the floor, so it has left and not come
    // back.
    ball->SetVelocity({0, 4, 0});
    Run(0.2);
    EXPECT_EQ(atBall->heard, "hit floor left floor ");

    // A handler may end what it touched, itself included.
    Ref<Node> glass = &Crate({5, 0.6f, 0})->ThisNode();
    glass->Add<Breaks>();
    Run(0.5);
    EXPECT_FALSE(glass);
    EXPECT_FALSE(Node::FindInWorld("floor"));
}
