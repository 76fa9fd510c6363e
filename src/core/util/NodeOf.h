// NodeOf: an argument that may be a node or any behaviour of one.
//
//   void Show(const NodeOf& panel);
//   Show(node), Show(this), Show(mButton), Show(nullptr)
#pragma once

class NodeOf : public Ref<Node> {
public:
    NodeOf(std::nullptr_t = nullptr) {}
    template <class T>
        requires(std::derived_from<T, Node> || std::derived_from<T, Behaviour>)
    NodeOf(T* that) {
        if constexpr (std::derived_from<T, Node>)
            Ref::operator=(that);
        else if (that)
            Ref::operator=(&that->ThisNode());
    }
    template <class T>
    NodeOf(const Ref<T>& that) : NodeOf(that.Get()) {}
};
