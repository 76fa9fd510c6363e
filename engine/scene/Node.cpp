/*
 * Keeps the links between nodes, their active state, their behaviours and their end. A node stands
 * in one list of siblings, its parent's children or the top nodes of SceneTree; Join puts it in
 * and Leave takes it out. Follow carries the active state downwards and then tells the behaviours,
 * so it has to run after a change of switch or parent. Ending builds on this: it switches
 * everything off, tells everybody, destroys what is below and only then leaves the list.
 */
#include "engine/scene/Node.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneTree.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(Node, Object, METHODS(SetActive))

Node::Node(std::string name, const Ref<Node>& parent) : name_(std::move(name)) {
    Join(parent.Get(), &Scene::Current());
    // Set without Follow, as a new node has no behaviours or children to tell yet.
    active_ = !parent_ || parent_->active_;
    ChildrenChanged();
}

Node::~Node() = default;

// -- The tree ----------------------------------------------------------------------------------------

std::vector<Node*>& Node::Siblings() const {
    // The list is found through parent_, so Leave has to run while the old parent is still set,
    // and Join sets the new one before it asks.
    return parent_ ? parent_->children_ : SceneTree::Tops();
}

void Node::Join(Node* parent, Scene* scene) {
    parent_ = parent;
    // Only a top node stores its scene; for the others InScene asks the root.
    scene_ = parent ? nullptr : scene;
    Siblings().push_back(this);
    ++SceneTree::changes_;
    // The matrix belongs to the old parent. Without this mark it would pass as current at the top
    // of the scene, or if the new parent's version happened to equal parentVersion_.
    moved_ = true;
    Stir();
}

void Node::Leave() {
    auto& siblings = Siblings();
    auto place = std::find(siblings.rbegin(), siblings.rend(), this); // the last go first, mostly
    // The base of a reverse iterator lies one element behind it, so stepping on by one first makes
    // it point at this node.
    if (place != siblings.rend())
        siblings.erase(std::next(place).base());
    ++SceneTree::changes_;
    ChildrenChanged();
}

// Tells the layout of the parent.
void Node::ChildrenChanged() const {
    if (parent_ && parent_->rectangle_)
        parent_->rectangle_->ChildrenChanged();
}

void Node::SetParent(const Ref<Node>& parent, Keep keep) {
    Node* above = parent.Get();
    if (above == parent_)
        return;
    // IsUnder is true of the node itself, so that is refused as well. Either case would close a
    // loop which the walks up through parent_ never leave.
    if (above && above->IsUnder(*this))
        throw Error("the node " + name_ + " can't stand below itself");
    // Behaviours hear of the end while the parent's TellDestroyed goes through its children by
    // index; a move would change that list under it.
    if (toldDestroyed_)
        throw Error("the node " + name_ + " is being destroyed and can't move");

    // The world place and the scene are read before Leave, since they are worked out through the
    // old parent.
    Vector3 position = Position(), scale = Scale();
    Quaternion rotation = Rotation();
    // Going through the new parent and back can change the last digits of the rotation. If angles_
    // stood for the world rotation before, anglesOf_ is set anew below so that Angles still
    // returns them.
    bool hasWorldAngles = IsSame(rotation, anglesOf_);
    Scene* scene = InScene();
    Leave();
    Join(above, scene);
    // Join marked only this node; the new count makes the nodes below compare their parents'
    // versions again.
    CountMove();
    if (rectangle_)
        rectangle_->ParentChanged();
    if (keep == Keep::WorldPlace) {
        Vector3 parentScale = above ? above->Scale() : Vector3::One;
        // A world scale of 6 below a parent of 3 becomes a local 2. A parent scale of 0 can't be
        // divided out, so the world value is taken as it is.
        auto part = [](float whole, float by) { return by == 0 ? whole : whole / by; };
        SetLocalScale({part(scale.x, parentScale.x), part(scale.y, parentScale.y),
                       part(scale.z, parentScale.z)});
        SetRotation(rotation);
        SetPosition(position);
        if (hasWorldAngles)
            anglesOf_ = Rotation();
    }
    ChildrenChanged();
    Follow();
}

Ref<Node> Node::Child(int index) const {
    if (index < 0 || index >= ChildCount())
        throw Error("the node " + name_ + " has no child " + std::to_string(index));
    return Ref<Node>(children_[index]);
}

int Node::SiblingIndex() const {
    auto& siblings = Siblings();
    return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    auto from = siblings.begin() + SiblingIndex();
    // An index below 0 means the first place, one too large the last.
    auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    if (from == to)
        return;
    // The nodes in between shift by one and keep their order: in A B C D, moving B to 3 gives A C
    // D B, and moving D to 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    ChildrenChanged();
}

void Node::SetLastSibling() { SetSiblingIndex(int(Siblings().size()) - 1); }

bool Node::IsUnder(const Node& other) const {
    const Node* node = this;
    while (node && node != &other)
        node = node->parent_;
    return node != nullptr;
}

Node& Node::Root() {
    Node* node = this;
    while (node->parent_)
        node = node->parent_;
    return *node;
}

Scene* Node::InScene() const { return const_cast<Node*>(this)->Root().scene_; }

void Node::Persist() {
    if (!InScene())
        return;
    // Has to come before scene_ is cleared, because Join gives a node that comes to the top its
    // old scene again.
    SetParent({});
    scene_ = nullptr;
}

// -- Life --------------------------------------------------------------------------------------------

void Node::SetLayer(int layer) {
    if (layer < 0 || layer > 31)
        return Log::Warning("there is no layer " + std::to_string(layer) + " for " + name_);
    if (std::exchange(layer_, layer) == layer)
        return;
    Stir();
    CountMove(); // whoever follows places follows layers, too
    // CountMove has just emptied this entry, so the id can only go in after it.
    recent_[moves_ % KnownMoves] = Id();
}

void Node::SetActive(bool on) {
    if (switchedOn_ == on)
        return;
    switchedOn_ = on;
    ChildrenChanged();
    Follow();
}

// Marks everything below first and tells the behaviours afterwards, so that those see the tree as it
// is now. What they change in turn is settled by the time it is their turn.
void Node::Follow() {
    static std::vector<Ref<Behaviour>> told; // nested calls use it like a stack
    std::size_t first = told.size();
    auto mark = [](auto& self, Node& node) -> void {
        bool active =
            node.switchedOn_ && !node.leaving_ && (!node.parent_ || node.parent_->active_);
        // A child's state depends on its own flags and on this node's state, so where this one
        // stays as it was, the walk needn't go deeper.
        if (active == node.active_)
            return;
        node.active_ = active;
        told.insert(told.end(), node.behaviours_.begin(), node.behaviours_.end());
        for (Node* child : node.children_)
            self(self, *child);
    };
    mark(mark, *this);
    // Goes by index up to a fixed end: a nested Follow appends to the same vector, which may move
    // its memory, and cuts it back to its own start when it is through.
    for (std::size_t i = first, end = told.size(); i < end; ++i)
        if (Behaviour* behaviour = told[i].Get())
            behaviour->Follow();
    told.resize(first);
}

// Everybody hears of the end while all are still there.
void Node::TellDestroyed() {
    // The flag goes up before anybody is told, so the later call from a child's own Ending does
    // nothing.
    if (std::exchange(toldDestroyed_, true))
        return;
    // The size is read anew each time, as a behaviour may add others while it is told.
    for (std::size_t i = 0; i < behaviours_.size(); ++i)
        behaviours_[i]->TellDestroyed();
    for (std::size_t i = 0; i < children_.size(); ++i)
        children_[i]->TellDestroyed();
}

void Node::Ending() {
    // Follow counts a leaving node as inactive, so everything below goes off while switchedOn_
    // keeps its value.
    leaving_ = true;
    Follow();
    TellDestroyed();
    auto end = [](auto& objects) {
        while (!objects.empty()) {
            auto* last = objects.back();
            DestroyNow(last); // takes itself off, unless it is in the middle of its own end
            // Only the address is compared, as the object may be gone. Popping it by hand keeps
            // the loop from meeting the same one forever.
            if (!objects.empty() && objects.back() == last)
                objects.pop_back();
        }
    };
    end(children_);
    end(behaviours_);
    Leave();
}

class Rectangle& Node::Rectangle() const {
    if (!rectangle_)
        throw Error("the node " + name_ + " has no rectangle");
    return *rectangle_;
}

class Rectangle& Node::AddRectangle() {
    if (!rectangle_)
        rectangle_ = std::make_unique<class Rectangle>(*this);
    return *rectangle_;
}

// -- Behaviours --------------------------------------------------------------------------------------

Ref<Behaviour> Node::AddBehaviour(const Type& type) {
    if (!type.Is(Behaviour::StaticType()) || !type.CanMake())
        throw Error(std::string(type.Name()) + " can't be added to a node");
    KeepMemory keep;
    // Make takes no arguments, so the node is handed over in this static. It is set right before
    // the call, because a nested AddBehaviour sets it too.
    Behaviour::nextNode_ = this;
    auto behaviour = type.Make().As<Ref<Behaviour>>();
    behaviours_.push_back(behaviour.Get());
    ++SceneTree::changes_;
    // Runs once the behaviour is listed, so that whatever it sets off can find it through
    // GetBehaviour.
    behaviour->Follow();
    return behaviour;
}

Ref<Behaviour> Node::GetBehaviour(const Type& type) const {
    for (Behaviour* behaviour : behaviours_)
        if (behaviour->GetType().Is(type))
            return Ref<Behaviour>(behaviour);
    return {};
}

bool Node::Send(std::string_view method, const Any& argument) {
    // The loop reads the id even of behaviours that an earlier call destroyed, so their memory has
    // to last until the end.
    KeepMemory keep;
    bool isKnown = false;
    auto behaviours = behaviours_; // what is called may change them
    for (Behaviour* behaviour : behaviours)
        if (Object::IsAlive(behaviour->Id()) && behaviour->GetType().FindMethod(method)) {
            // Set before the call: the result says that somebody has the method, not that it
            // succeeded.
            isKnown = true;
            Guarded(method, [&] { (void)CallMethod(*behaviour, method, argument); });
        }
    return isKnown;
}

} // namespace engine
