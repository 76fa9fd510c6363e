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
    Contact last;
    void Note(const std::string& what, const Node& node) { heard += what + node.Name() + " "; }

    void OnTriggerEnter(const Ref<Collider>& other) override { Note("+", other->ThisNode()); }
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
    EXPECT_NEAR(atZone->stays, 15, 2);
    Run(1);
    EXPECT_EQ(atZone->heard, "+box -box ");
    EXPECT_EQ(atSilent->heard, "");

    // Characters are noticed too. Who is switched off leaves without a word, and comes anew.
    auto person = Create<Node>("person");
    person->SetPosition({5, 0, 0});
    auto mover = person->Add<engine::CharacterController>();
    atZone->heard.clear();
    Run(0.1);
    mover->SetEnabled(false);
    Run(0.1);
    mover->SetEnabled(true);
    Run(0.1);
    EXPECT_EQ(atZone->heard, "+person +person ");
    person->SetPosition({9, 0, 0});
    Run(0.1);
    EXPECT_EQ(atZone->heard, "+person +person -person ");

    // Who rides in a thing is still told apart from it.
    zone->ThisNode().Add<RigidBody>()->SetKinematic(true);
    person->SetParent(&zone->ThisNode());
    person->SetLocalPosition({});
    Run(0.1);
    EXPECT_EQ(atZone->heard, "+person +person -person +person ");
}

TEST_F(ContactTest, SolidThingsTellHowHardTheyMet) {
    Floor();
    auto ball = Ball({0, 2, 0});
    ball->mass = 3;
    auto atBall = ball->ThisNode().Add<Ear>();
    Run(0.7);
    EXPECT_EQ(atBall->heard, "hit floor ");
    const Contact& contact = atBall->last;
    float speed = std::sqrt(2 * 9.81f * 1.75f);
    EXPECT_NEAR(contact.impulse.y, 3 * speed, 1.5f);
    EXPECT_NEAR(contact.velocity.Length(), speed, 0.4f);
    ASSERT_EQ(contact.points.size(), 1u);
    EXPECT_NEAR(contact.points[0].place.y, 0, 0.01f);
    EXPECT_EQ(contact.points[0].normal, Vector3::Up);
    EXPECT_FALSE(contact.body);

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
