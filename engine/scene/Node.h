// Node: one thing in the scene tree: a name, a place, children, and behaviours that make it do
// something. The tree owns its nodes; everybody else holds a Ref<Node>.
#pragma once

#include "engine/base/Any.h"
#include "engine/base/Create.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Rect.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Behaviour;
class Rectangle;
class Scene;

enum class Keep { LocalPlace, WorldPlace };
enum class Inactive { Skip, Include };

// The fixed table of 32 layers, by which cameras, lights and rays choose nodes.
namespace Layers {
int Number(std::string_view name); // -1 for an unknown name
std::string_view Name(int layer);
int Mask(std::initializer_list<std::string_view> names);
inline constexpr int Default = 0, UI = 5;
} // namespace Layers

class alignas(64) Node final : public Object {
    DESCRIBED(Node)

    // Create<Node>("Door") makes a node at the top of the scene; Create<Node>("Door", parent)
    // under another node.
    explicit Node(std::string name = {}, const Ref<Node>& parent = {});
    ~Node() override;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    int Layer() const { return layer_; }
    void SetLayer(int layer); // 0 to 31; with another number, as that of an unknown name, it stays

    // A node is active when it and all above it are switched on.
    bool IsActive() const { return active_; }
    bool IsSwitchedOn() const { return switchedOn_; }
    void SetActive(bool on);

    // -- The tree ----------------------------------------------------------------------------
    Ref<Node> Parent() const { return Ref<Node>(parent_); }
    void SetParent(const Ref<Node>& parent, Keep keep = Keep::WorldPlace); // none: top of the scene
    const std::vector<Node*>& Children() const { return children_; } // copy it to change the tree
    int ChildCount() const { return int(children_.size()); }
    Ref<Node> Child(int index) const; // throws outside [0, ChildCount())
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // later siblings are drawn on top
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling();
    bool IsUnder(const Node& other) const; // true of the node itself, too
    Node& Root();
    Scene* InScene() const; // none while it persists

    // Stays when scenes are loaded. Unless what is above it persists too, it moves to the top.
    void Persist();

    // -- Place -------------------------------------------------------------------------------
    Vector3 LocalPosition() const { return position_; }
    Quaternion LocalRotation() const { return rotation_; }
    Vector3 LocalAngles() const; // exactly what SetLocalAngles was given
    Vector3 LocalScale() const { return scale_; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalAngles(Vector3 degrees);
    void SetLocalScale(Vector3 scale);

    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 Angles() const; // exactly what it was given, while nothing turned it since
    Vector3 Scale() const;  // what all scales together come to
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
    void SetAngles(Vector3 degrees);

    // From this node's space to the world's.
    Matrix4 ToWorld() const {
        const float* m = Placed();
        return {
            {m[0], m[1], m[2], 0, m[3], m[4], m[5], 0, m[6], m[7], m[8], 0, m[9], m[10], m[11], 1}};
    }
    // Another number whenever the place in the world has changed.
    unsigned PlaceVersion() const { return Placed(), placeVersion_; }
    // Counts up whenever a node anywhere moves. RecentMove tells which one that was; none when it
    // went to another parent. Only the last ones are known.
    static std::uint32_t Moves() { return moves_; }
    static constexpr std::uint32_t KnownMoves = 64;
    static ObjectId RecentMove(std::uint32_t count) { return recent_[count % KnownMoves]; }
    // Has TakeStirred tell, once, when the node or one above it moves, comes elsewhere or changes its layer: of all
    // those that stand still, nobody has to ask.
    void Watch();
    static std::vector<ObjectId> TakeStirred() { return std::exchange(stirred_, {}); }
    Vector3 PointToWorld(Vector3 local) const { return ToWorld().Point(local); }
    Vector3 PointToLocal(Vector3 world) const;
    Vector3 Right() const { return Rotation() * Vector3::Right; }
    Vector3 Up() const { return Rotation() * Vector3::Up; }
    Vector3 Forward() const { return Rotation() * Vector3::Forward; }
    void LookAt(Vector3 target, Vector3 up = Vector3::Up);
    void Turn(Vector3 degrees); // about its own axes

    // UI nodes have a rectangle, which places them. Rectangle() throws on others.
    bool HasRectangle() const { return rectangle_ != nullptr; }
    class Rectangle& Rectangle() const;
    class Rectangle& AddRectangle(); // the one that is there, if any

    // -- Finding nodes, depth first ------------------------------------------------------------
    // Below this node by path, inactive ones too: "Panel/List/Title". "" is the node itself.
    Ref<Node> Find(std::string_view path) const;
    // The first one of that name at any depth below.
    Ref<Node> FindDeep(std::string_view name, Inactive inactive = Inactive::Include) const;

    // Among all active nodes of the world, by name or by path from a top node: "UGUI/UGUIRoot".
    static Ref<Node> FindInWorld(std::string_view path);
    static Ref<Node> FindWithTag(std::string_view tag);
    static std::vector<Ref<Node>> FindAllWithTag(std::string_view tag);

    // -- Behaviours ------------------------------------------------------------------------------
    // None when it destroyed itself while it was created.
    template <class T>
    Ref<T> Add() {
        static_assert(std::same_as<typename T::DescribedAs, T>,
                      "the class lacks its DESCRIBED line");
        return AddBehaviour(T::StaticType()).template As<T>();
    }
    // By class, base class or interface. None when there is none.
    template <class T>
    Ref<T> Get() const;
    template <class T>
    Ref<T> GetOrAdd() {
        auto found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T>
    std::vector<Ref<T>> GetAll() const;
    // In this node and all below it.
    template <class T>
    Ref<T> GetBelow(Inactive inactive = Inactive::Skip) const;
    template <class T>
    std::vector<Ref<T>> GetAllBelow(Inactive inactive = Inactive::Skip) const;
    // In this node and those above it.
    template <class T>
    Ref<T> GetAbove() const;
    // Among all active nodes of the world.
    template <class T>
    static Ref<T> FindBehaviour(Inactive inactive = Inactive::Skip);
    template <class T>
    static std::vector<Ref<T>> FindBehaviours(Inactive inactive = Inactive::Skip);

    // For classes known by name only; see Type::Find.
    Ref<Behaviour> AddBehaviour(const Type& type);
    Ref<Behaviour> GetBehaviour(const Type& type) const;
    const std::vector<Behaviour*>& Behaviours() const { return behaviours_; }

    // Calls a described method on every behaviour of this node that has it; errors are logged. False
    // when nobody has it.
    bool Send(std::string_view method, const Any& argument = {});

    // A copy with everything below it; references inside the copied part point into the copy.
    // Its name ends in "(Clone)".
    Ref<Node> Copy(const Ref<Node>& parent = {}, Keep keep = Keep::LocalPlace) const {
        return CopyAs(name_ + "(Clone)", parent, keep);
    }
    Ref<Node> CopyAs(std::string name, const Ref<Node>& parent = {},
                     Keep keep = Keep::LocalPlace) const;

private:
    friend class Behaviour;
    friend class Scene;
    friend class SceneTree;
    void Ending() override;

    std::vector<Node*>& Siblings() const;
    void Join(Node* parent, Scene* scene); // at the end of its new siblings
    void Leave();
    void Follow(); // switches on or off with what is above
    void TellDestroyed();
    void ChildrenChanged() const;
    void CopyInto(Node& copy, struct NodeCopier& copier) const;

    const float* Placed() const {
        if (checkedAt_ != moves_)
            UpdatePlace();
        return toWorld_;
    }
    void UpdatePlace() const;
    void Moved(); // some local value changed
    void Stir() {
        if (std::exchange(isWatched_, false))
            stirred_.push_back(Id());
    }
    static void CountMove();
    static bool IsSame(Quaternion a, Quaternion b) { // in every digit
        return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
    }

    // The place. Whatever moves anywhere counts up `moves_`; a node that was checked before that
    // compares its parent's version to see whether its own matrix still holds. So moving a node
    // costs nothing for those below it until somebody asks where they are. With the start of the
    // object this fills two cache lines, which is what reading many places costs.
    static inline std::uint32_t moves_ = 1;
    static inline ObjectId recent_[KnownMoves];
    static inline std::vector<ObjectId> stirred_;
    mutable bool moved_ = true;
    bool isWatched_ = false;
    mutable std::uint32_t checkedAt_ = 0;
    Node* parent_ = nullptr;
    mutable std::uint32_t placeVersion_ = 0, parentVersion_ = 0;
    Vector3 position_, scale_{1, 1, 1};
    Quaternion rotation_;
    mutable float toWorld_[12]; // without the last row

    // The angles somebody gave, and the rotation, local or in the world, that they stand for.
    Vector3 angles_;
    Quaternion anglesOf_;

    std::string name_;
    std::string tag_;
    int layer_ = 0;
    bool active_ = false;
    bool switchedOn_ = true;
    bool leaving_ = false; // being destroyed
    bool toldDestroyed_ = false;
    std::vector<Node*> children_;
    std::vector<Behaviour*> behaviours_;
    std::unique_ptr<class Rectangle> rectangle_;
    Scene* scene_ = nullptr; // of a top node
};

} // namespace engine

#include "engine/scene/NodeLookup.h"
