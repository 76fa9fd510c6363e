// GameComponentManager: finds the placed things of a scene by what they are for: by category, or by the tags that the
// scene's author gave them. It also brings boards, photo walls and music boxes to life.
// Not in use yet: GetComponentByCategory, CheckPlayerDis.
#pragma once

#include "core/module/ManagerBase.h"

class ElementData;
class GameObjComponent;
class SceneElement;
class TagComponent;

namespace Mox_HL {

class GameComponentManager final : public ManagerBase {
    DESCRIBED(GameComponentManager)

    static Ref<GameComponentManager> Instance(); // of the newest scene; none without one

    const List<Ref<SceneElement>>& m_elements() const { return elements; }
    List<Ref<SceneElement>> GetDMMShapeComponents() const; // what people can hide as
    Ref<SceneElement> GetComponentByCategory(const std::string& category) const;
    List<Ref<SceneElement>> GetComponentsByCategory(const std::string& category) const;
    // Without `args`, those of the tag with any.
    Ref<TagComponent> GetComponentByTag(const std::string& tag, const std::string& args = "") const;
    List<Ref<GameObjComponent>> GetComponentsByTag(const std::string& tag,
                                                   const std::string& args = "") const;

    // For scenes with very many things: whatever is far from the avatar can't be bumped into, and shows no effects.
    void CheckPlayerDis();

protected:
    void OnAwake() override;
    void Listen(bool on) override;
    void OnClear() override;

private:
    void OnAddElement(const Ref<SceneElement>& element, const std::string& scene);
    void CheckObjectTypr(const Ref<SceneElement>& element, const std::string& scene);

    static inline PerWorld<Ref<GameComponentManager>> newest_;
    List<Ref<SceneElement>> elements;
    List<Ref<TagComponent>> tagcomponents;
    double checkTime = 0;
};

} // namespace Mox_HL
