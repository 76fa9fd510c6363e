/*
 * Checks the tree of nodes that scenes are made of: searching by path, name and tag, the order of
 * children, activity passed down from parents, places and angles in the world and below a parent,
 * and deep copies. Each test builds a small tree in a fresh world and compares it after every few
 * steps, so later expectations depend on the earlier calls. Note and Card exist for the copy test
 * alone: their described fields hold references into and out of the copied tree, which shows where
 * a copy makes them point.
 */
#include "engine/scene/Node.h"
#include "engine/base/Type.h"
#include "tests/World.h"

using namespace engine;

namespace {

class NodeTest : public World {};

// Joins the names without a gap, which is clear only as long as each has one letter.
std::string Names(const std::vector<Node*>& nodes) {
    std::string names;
    for (const Node* node : nodes)
        names += node->Name();
    return names;
}

std::string Text(Vector3 v) { return Format("({0}, {1}, {2})", v.x, v.y, v.z); }

TEST_F(NodeTest, FindsByPathNameAndTag) {
    auto ui = Create<Node>("UI");
    auto panel = Create<Node>("Panel", ui);
    auto second = Create<Node>("Panel", ui);
    auto list = Create<Node>("List", second);
    auto title = Create<Node>("Title", list);
    title->SetTag("heading");

    EXPECT_EQ(ui->Find("Panel"), panel);
    // Both children are called Panel and the first is empty. The search has to go back and try the
    // second, not give up at the first match.
    EXPECT_EQ(ui->Find("Panel/List/Title"), title) << "not in the first Panel";
    EXPECT_EQ(ui->Find(""), ui);
    EXPECT_EQ(ui->Find("List"), nullptr) << "only from the start";
    EXPECT_EQ(ui->FindDeep("List"), list);
    EXPECT_EQ(Node::FindInWorld("UI/Panel/List"), list);
    EXPECT_EQ(Node::FindInWorld("Title"), title);
    EXPECT_EQ(Node::FindWithTag("heading"), title);

    second->SetActive(false);
    // Find() goes through nodes that are switched off, whereas the searches in the world and by
    // tag leave them out. FindDeep() does so when told to skip them.
    EXPECT_EQ(ui->Find("Panel/List"), list);
    EXPECT_EQ(ui->FindDeep("List", Inactive::Skip), nullptr);
    EXPECT_EQ(Node::FindInWorld("UI/Panel/List"), nullptr);
    // The title itself is still switched on. It is left out because a node above it isn't.
    EXPECT_TRUE(Node::FindAllWithTag("heading").empty());
}

TEST_F(NodeTest, KeepsItsChildrenInOrder) {
    auto top = Create<Node>("top");
    for (const char* name : {"a", "b", "c", "d"})
        Create<Node>(name, top);
    auto a = top->Find("a"), c = top->Find("c");
    // The index counts after the node has been taken out: "bcd" with a put at 2 gives "bcad".
    a->SetSiblingIndex(2);
    EXPECT_EQ(Names(top->Children()), "bcad");
    c->SetFirstSibling();
    a->SetLastSibling();
    EXPECT_EQ(Names(top->Children()), "cbda");
    EXPECT_EQ(a->SiblingIndex(), 3);
    // An index behind the end means the end.
    c->SetSiblingIndex(99);
    EXPECT_EQ(Names(top->Children()), "bdac");
    // Destroy() takes effect later, so the node still counts among the children. DestroyNow()
    // removes b at once, and a is still there in "dac".
    Destroy(a);
    EXPECT_EQ(top->ChildCount(), 4);
    DestroyNow(top->Child(0));
    EXPECT_EQ(Names(top->Children()), "dac");
    EXPECT_THROW(top->Child(3), Error);
    // c is below top, so this would close a circle.
    EXPECT_THROW(top->SetParent(c), Error);
}

TEST_F(NodeTest, ActivityComesFromAbove) {
    auto top = Create<Node>("top");
    auto middle = Create<Node>("middle", top);
    auto low = Create<Node>("low", middle);
    middle->SetActive(false);
    // Off and on again at the top must not switch on the middle one, which was switched off by
    // itself.
    top->SetActive(false);
    top->SetActive(true);
    EXPECT_TRUE(top->IsActive());
    EXPECT_FALSE(low->IsActive());
    // Its own switch is untouched; IsActive() also asks everything above.
    EXPECT_TRUE(low->IsSwitchedOn());
    low->SetParent(top);
    EXPECT_TRUE(low->IsActive());
    low->SetParent(middle);
    EXPECT_FALSE(low->IsActive());
}

TEST_F(NodeTest, PlacesFollowTheParents) {
    auto table = Create<Node>("table");
    auto cup = Create<Node>("cup", table);
    auto spoon = Create<Node>("spoon", cup);
    spoon->SetLocalPosition({0, 0, 1});
    EXPECT_EQ(spoon->Position(), Vector3(0, 0, 1));
    unsigned version = spoon->PlaceVersion();

    table->SetPosition({10, 0, 0});
    cup->SetLocalAngles({0, 90, 0}); // forward turns to the right
    cup->SetLocalScale({2, 2, 2});
    // The spoon's (0, 0, 1) is doubled by the cup's scale to (0, 0, 2), turned to the right to (2,
    // 0, 0) and moved by the table to (12, 0, 0).
    EXPECT_EQ(spoon->Position(), Vector3(12, 0, 0)) << Text(spoon->Position());
    EXPECT_EQ(spoon->Forward(), Vector3::Right);
    EXPECT_EQ(spoon->Scale(), Vector3(2, 2, 2));
    // The point is (0, 3, 0) away from the spoon, and half of that in a space scaled by 2.
    EXPECT_EQ(spoon->PointToLocal({12, 3, 0}), Vector3(0, 1.5f, 0));
    EXPECT_NE(spoon->PlaceVersion(), version);
    version = spoon->PlaceVersion();
    Create<Node>("other")->SetPosition({1, 1, 1});
    // The version changes with the node's own place in the world, also when only a parent moved,
    // but not when an unrelated node does.
    EXPECT_EQ(spoon->PlaceVersion(), version);

    // Another parent, once keeping the place in the world and once the local one.
    spoon->SetParent(table);
    // By default the world place is kept, so the spoon takes over what the cup gave it: 12 - 10
    // leaves a local x of 2, and the scale of 2 becomes its own.
    EXPECT_EQ(spoon->Position(), Vector3(12, 0, 0));
    EXPECT_EQ(spoon->LocalPosition(), Vector3(2, 0, 0));
    EXPECT_EQ(spoon->LocalScale(), Vector3(2, 2, 2));
    EXPECT_EQ(spoon->Forward(), Vector3::Right);
    spoon->SetParent(cup, Keep::LocalPlace);
    EXPECT_EQ(spoon->LocalPosition(), Vector3(2, 0, 0));
    // Now (2, 0, 0) is read within the cup: doubled to (4, 0, 0), turned to (0, 0, -4), and moved
    // by 10 along x.
    EXPECT_EQ(spoon->Position(), Vector3(10, 0, -4)) << Text(spoon->Position());

    spoon->SetPosition({7, 7, 7});
    EXPECT_EQ(spoon->Position(), Vector3(7, 7, 7));
    spoon->LookAt({7, 7, 0});
    EXPECT_EQ(spoon->Forward(), Vector3::Back);
}

TEST_F(NodeTest, GivesBackTheVeryAngles) {
    auto home = Create<Node>("home");
    auto area = Create<Node>("area", home);
    // A rotation alone can't tell 270 from -90 or 450 from 90. To give back the same numbers, the
    // node has to remember the angles it was set to.
    for (Vector3 angles : {Vector3(0, 90, 0), Vector3(0, -90, 0), Vector3(10, 270, 33.3f),
                           Vector3(-89.5f, 180, 0), Vector3(0, 450, 0)}) {
        // With the home turned by 30, local and world angles differ, so each kind has to be
        // remembered for its own getter.
        for (float turn : {0.0f, 30.0f}) {
            home->SetAngles({0, turn, 0});
            area->SetLocalAngles(angles);
            Vector3 local = area->LocalAngles();
            area->SetAngles(angles);
            Vector3 world = area->Angles();
            for (Vector3 back : {local, world}) {
                // Compared number by number and exactly, so that not even a rounding error gets
                // through.
                EXPECT_TRUE(back.x == angles.x && back.y == angles.y && back.z == angles.z)
                    << Text(back) << " instead of " << Text(angles) << " in a home at " << turn;
            }
        }
    }
    home->SetAngles({});
    area->SetLocalAngles({0, 90, 0});
    EXPECT_EQ(area->Angles().y, 90) << "nothing above it is turned";
    area->SetParent({});
    EXPECT_EQ(area->Angles().y, 90);
    area->Turn({0, 90, 0});
    // Turning is calculated and not remembered, hence the tolerance.
    EXPECT_NEAR(area->Angles().y, 180, 0.001f);
}

TEST_F(NodeTest, ScaleSurvivesManyParents) {
    auto pool = Create<Node>("pool");
    auto hand = Create<Node>("hand");
    pool->SetAngles({11, 22, 33});
    hand->SetAngles({-40, 170, 5});
    hand->SetPosition({3, 1, 4});
    auto ball = Create<Node>("ball", pool);
    ball->SetLocalScale({0.3f, 0.3f, 0.3f});
    // The parents are turned differently, so each change works out the local place anew. If the
    // scale were worked out each time as well, rounding would add up over 1000 changes. The last
    // one, i = 999, ends at the pool.
    for (int i = 0; i < 1000; ++i)
        ball->SetParent(i % 2 ? pool : hand);
    EXPECT_EQ(ball->LocalScale().x, 0.3f);
}

// -- Copies ------------------------------------------------------------------------------------------

class Note : public Record {
    DESCRIBED(Note)
    std::string text;
    // A reference inside a record, not in the component itself: copying has to follow it there
    // too.
    Ref<Node> about;
};
// The list decides what a copy takes along. A field that isn't in it starts with its default value
// in the copy.
DESCRIBE(Note, Record, FIELDS(text, about))

class Card : public Behaviour {
    DESCRIBED(Card)
    int number = 0;
    Ref<Node> title, elsewhere;
    Ref<Card> next;
    List<Ref<Node>> all;
    Shared<Note> note;
    bool seenWhenCreated = false; // not described
    // Notes whether the fields were filled by the time of this call. For the original they
    // weren't, as Add() comes before the test sets them.
    void Created() override { seenWhenCreated = title && number == 7; }
};
DESCRIBE(Card, Behaviour, FIELDS(number, title, elsewhere, next, all, note))

TEST_F(NodeTest, CopiesWithAllThatIsBelow) {
    auto outside = Create<Node>("outside");
    auto original = Create<Node>("card");
    auto title = Create<Node>("title", original);
    title->SetTag("heading");
    title->SetLayer(Layers::UI);
    title->SetLocalAngles({0, 90, 0});
    Create<Node>("hidden", original)->SetActive(false);
    auto card = original->Add<Card>();
    card->number = 7;
    card->title = title;
    // Points out of the tree, so the copy must keep it as it is; `title` points into the tree and
    // must change.
    card->elsewhere = outside;
    card->next = title->Add<Card>();
    card->all = {title, outside};
    card->note = Create<Note>();
    card->note->text = "hello";
    card->note->about = title;

    // The new parent is the very node that `elsewhere` refers to, which must not confuse the
    // copying.
    auto copy = original->Copy(outside);
    EXPECT_EQ(copy->Name(), "card(Clone)");
    EXPECT_EQ(copy->Parent(), outside);
    auto copiedTitle = copy->Find("title");
    EXPECT_EQ(copiedTitle->Tag(), "heading");
    EXPECT_EQ(copiedTitle->Layer(), Layers::UI);
    EXPECT_EQ(copiedTitle->LocalAngles().y, 90);
    EXPECT_FALSE(copy->Find("hidden")->IsActive());
    auto copied = copy->Get<Card>();
    EXPECT_EQ(copied->number, 7);
    EXPECT_EQ(copied->title, copiedTitle);
    EXPECT_EQ(copied->elsewhere, outside);
    // Both cards are copied, so the reference between them has to lead from copy to copy.
    EXPECT_EQ(copied->next, copiedTitle->Get<Card>());
    // Each entry of a list is decided by itself: one is replaced, the other stays.
    EXPECT_EQ(copied->all, (List<Ref<Node>>{copiedTitle, outside}));
    // A record held by a field is copied too, so changing one card's note leaves the other's
    // alone.
    EXPECT_NE(copied->note, card->note);
    EXPECT_EQ(copied->note->text, "hello");
    EXPECT_EQ(copied->note->about, copiedTitle);
    EXPECT_TRUE(copied->seenWhenCreated) << "everything stands when it is created";

    original->SetActive(false);
    EXPECT_FALSE(original->Copy()->IsActive());
    // The original has two children, title and hidden. If copying went over the list while the
    // copy was already in it, the copy would contain itself.
    EXPECT_EQ(original->Copy(original)->ChildCount(), 2) << "into itself, once";
}

} // namespace
