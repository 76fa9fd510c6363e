// PoolManager: copies of template nodes that are used again: cells of lists, tabs, prompts. Copies are
// filed by their names, so templates of one name share theirs.
//
//   auto tab = PoolManager::GetGameObject<SwitchButton>(itemprefab); // then give it a parent
//   PoolManager::RecoverGameObject(node);
//
// As a behaviour it marks the node under which those wait that were given back.
#pragma once

#include "core/util/NodeOf.h"

#include <deque>

class PoolManager final : public Behaviour {
    DESCRIBED(PoolManager)

    // Active, without a parent, and in the template's place.
    static Ref<Node> GetGameObject(const NodeOf& _obj);
    template <class T>
    static Ref<T> GetGameObject(const NodeOf& _obj) {
        return GetGameObject(_obj)->template Get<T>();
    }
    // With `_active` false, a node that is switched off counts as given back already.
    static void RecoverGameObject(const NodeOf& _obj, bool _active = false);
    static void ClearPool(); // destroys those that wait

    void Created() override { instance = this; }

    static constexpr int PoolSize = 30; // what scripts read; there is no limit

private:
    static inline Ref<PoolManager> instance;
    static PerWorld<Map<std::string, std::deque<Ref<Node>>>> Sprite3DDic;
};
