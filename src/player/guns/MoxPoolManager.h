// MoxPoolManager: keeps what a game shows often and briefly, such as darts, for the next time.
#pragma once

namespace Mox_HL {

class MoxPoolManager final : public Behaviour {
    DESCRIBED(MoxPoolManager)

    // Active, in the template's shape and place. None without a template.
    Ref<Node> GetGameObject(const Ref<Node>& model);
    template <class T>
    Ref<T> GetGameObject(const Ref<Node>& model) {
        auto node = GetGameObject(model);
        return node ? node->template Get<T>() : nullptr;
    }
    // One that is hidden already is only taken back when it may be `active` or not.
    void RecoverGameObject(const Ref<Node>& obj, bool active);
    void ClearPool(); // ends the pool, too

private:
    Map<std::string, List<Ref<Node>>> Sprite3DDic; // by the templates' names
};

} // namespace Mox_HL
